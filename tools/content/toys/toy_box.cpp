/*
 * Turns text lines into toys and loops that can refer to each other. The constructor reads the
 * sorted files; readLine cuts off comments and either lets begin open a new entry or hands the
 * line to readLoop or readToy for the entry that is open. Of toy_ and loop_ at most one is set,
 * and it decides where a line goes. Toys are looked up while reading, so what a toy is made from,
 * wears or holds must come before it, whereas colours are checked after the last file and their
 * loops may come later. The helpers throw bare messages, to which read adds file and line.
 */
#include "toys/toy_box.h"

#include "engine/base/color.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace tools {
namespace {

using glm::vec3;

vec3 colorOf(const std::string& html) {
    const auto color = engine::parseColor(html);
    if (!color) throw std::runtime_error("\"" + html + "\" is no colour");
    return {color->r, color->g, color->b};
}

vec3 readVector(std::istream& words) {
    vec3 value;
    if (!(words >> value.x >> value.y >> value.z)) throw std::runtime_error("three numbers are missing");
    return value;
}

// Names and colours alternate until the line ends. A later pair replaces an earlier one of the
// same name, including one copied from a pattern.
void readColors(std::map<std::string, vec3>& colors, std::istream& words) {
    for (std::string name, html; words >> name >> html;) colors[name] = colorOf(html);
}

/// Left becomes right.
std::string otherSide(std::string bone) {
    // Only a final L changes: "armL" gives "armR", while "body" stays as it is, so parts in the
    // middle keep their bone.
    if (bone.ends_with('L')) bone.back() = 'R';
    return bone;
}

// Reflects at the plane x = 0. Turns around y and z change their sign under such a reflection,
// while a turn around x stays.
ToyPart mirrored(ToyPart part) {
    part.at.x *= -1, part.to.x *= -1, part.turn.y *= -1, part.turn.z *= -1;
    part.bone = otherSide(part.bone);
    return part;
}

ToyPart::Shape shapeOf(const std::string& word) {
    using enum ToyPart::Shape;
    static const std::map<std::string, ToyPart::Shape> shapes{
        {"ball", Ball}, {"box", Box}, {"rod", Rod}, {"tube", Tube}, {"ring", Ring}, {"gem", Gem}, {"face", Face}};
    const auto found = shapes.find(word);
    if (found == shapes.end()) throw std::runtime_error("toys don't know \"" + word + "\"");
    return found->second;
}

/// One line may give several parts: a twin on the other side, or a row.
void readPart(Toy& toy, const std::string& shape, std::istream& words) {
    ToyPart part;
    part.shape = shapeOf(shape);
    bool hasTwin = false;
    int count = 1;
    vec3 step(0);
    // The three maps point into `part`, so that reading a word's value fills the field at once.
    // The copies pushed into the toy later are independent of them.
    const std::map<std::string, float*> numbers{{"melt", &part.melt}, {"round", &part.round}, {"gloss", &part.gloss}};
    const std::map<std::string, vec3*> vectors{
        {"at", &part.at}, {"size", &part.size}, {"to", &part.to}, {"turn", &part.turn}};
    const std::map<std::string, std::string*> names{{"in", &part.bone}, {"mouth", &part.mouth}, {"brows", &part.brows}};
    words >> part.color;
    for (std::string word; words >> word;) {
        if (const auto number = numbers.find(word); number != numbers.end())
            words >> *number->second;
        else if (const auto vector = vectors.find(word); vector != vectors.end())
            *vector->second = readVector(words);
        else if (const auto name = names.find(word); name != names.end())
            words >> *name->second;
        else if (word == "lashes")
            part.hasLashes = true;
        else if (word == "paint")
            part.use = ToyPart::Use::Paint;
        else if (word == "cut")
            part.use = ToyPart::Use::Cut;
        else if (word == "twin")
            hasTwin = true;
        else if (word == "row")
            words >> count, step = readVector(words);
        else
            throw std::runtime_error("parts don't know \"" + word + "\"");
    }
    // The twin is mirrored after the shift, so both rows move apart: "at 0.2 0 0 twin row 3 0.1 0
    // 0" puts parts at x = 0.2, 0.3 and 0.4, and at -0.2, -0.3 and -0.4. `to` moves along with
    // `at`, which keeps length and direction.
    for (int i = 0; i < count; ++i) {
        toy.parts.push_back(part);
        if (hasTwin) toy.parts.push_back(mirrored(part));
        part.at += step, part.to += step;
    }
}

void readBone(Toy& toy, std::istream& words) {
    std::string name, on, parent;
    words >> name;
    const vec3 place = readVector(words);
    // The mirrored place goes in first: a bone without a final L has the same name on both sides,
    // and then the place as written must win.
    toy.bones[otherSide(name)] = {-place.x, place.y, place.z};
    toy.bones[name] = place;
    // The word before the parent is read but not looked at. Both sides get the same parent.
    if (words >> on >> parent) toy.parents[name] = toy.parents[otherSide(name)] = parent;
}

/// Adds the parts of a haircut, a hat or a coat, and its colours where the toy has not chosen any.
void wear(Toy& toy, const Toy& thing) {
    toy.parts.insert(toy.parts.end(), thing.parts.begin(), thing.parts.end());
    // Inserting into a map keeps entries that exist, so the toy's own colours, bones and parents
    // win over those of the thing.
    toy.colors.insert(thing.colors.begin(), thing.colors.end());
    toy.bones.insert(thing.bones.begin(), thing.bones.end());
    toy.parents.insert(thing.parents.begin(), thing.parents.end());
    toy.source += thing.source;
}

/// Puts a smaller or larger copy of something into the toy.
void hold(Toy& toy, const Toy& thing, const vec3& place, float scale) {
    // Scales around the thing's origin, then moves: x = 0.1 at scale 0.5 and place 0.3 ends at
    // 0.35. Rounding and melting are lengths and shrink too; turn and gloss don't. Bones are not
    // taken over, though the parts keep their bone names.
    for (ToyPart part : thing.parts) {
        part.at = place + part.at * scale, part.to = place + part.to * scale;
        part.size *= scale, part.round *= scale, part.melt *= scale;
        toy.parts.push_back(part);
    }
    toy.colors.insert(thing.colors.begin(), thing.colors.end());
    toy.source += thing.source;
}

// Works on the parts gathered so far; those that later lines add stay, even with the same bone or
// colour.
void takeOff(Toy& toy, const std::string& boneOrColor) {
    std::erase_if(toy.parts,
                  [&](const ToyPart& part) { return part.bone == boneOrColor || part.color == boneOrColor; });
}

}  // namespace

ToyBox::ToyBox(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".txt") files.push_back(file.path());
    // A directory is listed in no particular order, but files may use only what earlier ones have
    // defined.
    std::ranges::sort(files);
    for (const std::filesystem::path& file : files) read(file);
    for (auto& [name, toy] : toys_)
        if (!toy.isPattern) check(name, toy);
}

const ToyLoop& ToyBox::loop(const std::string& name) const {
    const auto found = loops_.find(name);
    if (found == loops_.end()) throw std::runtime_error("there is no loop \"" + name + "\"");
    return found->second;
}

const Toy& ToyBox::known(const std::string& name) const {
    const auto found = toys_.find(name);
    if (found == toys_.end()) throw std::runtime_error("there is no \"" + name + "\" above");
    return found->second;
}

void ToyBox::read(const std::filesystem::path& file) {
    std::ifstream stream(file);
    int number = 0;
    for (std::string line; std::getline(stream, line);) try {
            ++number;
            // Without a comment, find gives npos and substr takes the whole line.
            readLine(line.substr(0, line.find("//")));
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), number, error.what()));
        }
}

void ToyBox::readLine(const std::string& line) {
    std::istringstream words(line);
    std::string word;
    if (!(words >> word)) return;
    if (word == "toy" || word == "pattern" || word == "loop") return begin(word, words);
    if (!toy_ && !loop_) throw std::runtime_error("this belongs to no toy and no loop");
    (loop_ ? loop_->source : toy_->source) += line + '\n';
    loop_ ? readLoop(word, words) : readToy(word, words);
}

void ToyBox::begin(const std::string& kind, std::istream& words) {
    std::string name, like, pattern;
    words >> name;
    toy_ = nullptr, loop_ = nullptr;
    if (kind == "loop") {
        if (loops_.contains(name)) throw std::runtime_error("there is a loop of this name already");
        // A std::map never moves its entries, so this pointer and the one to the toy stay valid
        // while more are added.
        loop_ = &loops_[name];
        words >> loop_->frames >> loop_->eyes;
        loop_->source = fmt::format("{} {}\n", loop_->frames, loop_->eyes);
        return;
    }
    if (toys_.contains(name)) throw std::runtime_error("there is a toy of this name already");
    words >> like >> pattern;
    // The toy starts as a full copy, with the pattern's parts, loops and source. Lines that follow
    // change the copy and not the pattern.
    Toy toy = pattern.empty() ? Toy{} : known(pattern);
    toy.like = pattern;
    toy.isPattern = kind == "pattern";
    toy_ = &(toys_[name] = std::move(toy));
}

void ToyBox::readLoop(const std::string& word, std::istream& words) {
    if (word == "color") {
        readColors(loop_->colors, words);
    } else if (word == "camera") {
        words >> loop_->camera.pitch >> loop_->camera.pixelsPerMetre;
        // The edges stay unset unless all four numbers are there.
        if (glm::vec4 edges; words >> edges.x >> edges.y >> edges.z >> edges.w) loop_->camera.edges = edges;
    } else {
        ToyLoop::Motion motion;
        motion.bone = word;
        // Numbers missing at the end keep their defaults, since reading from an exhausted stream
        // leaves the variable alone: times stays 1 and phase 0.
        words >> motion.channel >> motion.base >> motion.swing >> motion.times >> motion.phase;
        loop_->motions.push_back(motion);
    }
}

void ToyBox::readToy(const std::string& word, std::istream& words) {
    std::string name;
    if (word == "color") {
        readColors(toy_->colors, words);
    } else if (word == "bone") {
        readBone(*toy_, words);
    } else if (word == "wears") {
        while (words >> name) wear(*toy_, known(name));
    } else if (word == "holds") {
        words >> name;
        const vec3 place = readVector(words);
        float scale = 1;
        words >> scale;
        hold(*toy_, known(name), place, scale);
    } else if (word == "without") {
        while (words >> name) takeOff(*toy_, name);
    } else if (word == "loops") {
        // The names replace the default "still" or what the pattern had, instead of adding to it.
        toy_->loops.clear();
        while (words >> name) toy_->loops.push_back(name);
    } else if (word == "view") {
        words >> toy_->view;
    } else if (word == "glass") {
        words >> toy_->opacity;
    } else if (word == "scale") {
        words >> toy_->scale;
    } else if (word == "lies") {
        toy_->isFlat = true;
    } else if (word == "hangs") {
        toy_->isOnGround = false;
    } else {
        // Any other word is taken for a shape, so a misspelt keyword ends in the error of shapeOf.
        readPart(*toy_, word, words);
    }
}

/// Every colour must have come from somewhere.
void ToyBox::check(const std::string& name, const Toy& toy) const {
    // A colour that neither is HTML nor belongs to the toy must be in each of its loops, not just
    // in one of them.
    for (const std::string& each : toy.loops)
        for (const ToyPart& part : toy.parts)
            if (!part.color.starts_with('#') && !toy.colors.contains(part.color) &&
                !loop(each).colors.contains(part.color))
                throw std::runtime_error(fmt::format("{} has no colour {} in {}", name, part.color, each));
}

}  // namespace tools
