// Makes the meshes that are seen from near, such as in surgeries: make_meshes MODELS TOYS FOLDER
//
// The README in MODELS tells how they are described; TOYS has the heads that some patients wear. `index.txt` lists what
// was made, with the size of each.

#include "engine/base/color.h"
#include "meshes/catalogue.h"
#include "meshes/operating_room.h"
#include "meshes/operation_meshes.h"
#include "meshes/pets.h"
#include "meshes/plasters.h"
#include "meshes/portrait.h"
#include "meshes/sculpture.h"
#include "meshes/thinning.h"
#include "meshes/wound.h"
#include "toys/toy_box.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>
#include <thread>
#include <tuple>

using namespace tools;
namespace fs = std::filesystem;
using nlohmann::json;

namespace {

// The last argument lets the files hold comments, and the one before it makes the parser throw on
// bad JSON. A file that can't be opened reads as empty and so throws too.
json readFile(const fs::path& file) {
    std::ifstream stream(file);
    return json::parse(stream, nullptr, true, true);
}

void read(const json& from, float& value) { value = from.get<float>(); }
void read(const json& from, bool& value) { value = from.get<bool>(); }
void read(const json& from, std::string& value) { value = from.get<std::string>(); }
// Takes every glm::vec3 for a colour written as text; a member that is three plain numbers can't
// be read with this.
void read(const json& from, glm::vec3& value) {
    const auto color = engine::parseColor(from.get<std::string>());
    if (!color) throw std::runtime_error(from.dump() + " is no colour");
    value = {color->r, color->g, color->b};
}
template <class Enum>
    requires std::is_enum_v<Enum>
void read(const json& from, Enum& value) {
    using enum Coat::Kind;
    using enum Coat::Pattern;
    using enum Coat::Feet;
    // The names of the three enums share this one table, so no name may stand in two of them. A
    // new value has to be added here, or reading it throws.
    static const std::map<std::string, int> values{
        {"Mammal", static_cast<int>(Mammal)},     {"Bird", static_cast<int>(Bird)},
        {"Turtle", static_cast<int>(Turtle)},     {"Crab", static_cast<int>(Crab)},
        {"Paws", static_cast<int>(Paws)},         {"Hooves", static_cast<int>(Hooves)},
        {"Flippers", static_cast<int>(Flippers)}, {"Plain", static_cast<int>(Plain)},
        {"Tabby", static_cast<int>(Tabby)},       {"Spots", static_cast<int>(Spots)},
        {"Patches", static_cast<int>(Patches)}};
    const auto found = values.find(from.get<std::string>());
    if (found == values.end()) throw std::runtime_error("there is no " + from.dump());
    value = static_cast<Enum>(found->second);
}

// Written as an array of numbers. Fewer than two throw, and further ones are ignored.
void read(const json& from, glm::vec2& value) { value = {from.at(0).get<float>(), from.at(1).get<float>()}; }
// Has to be declared before readMembers: when that template is used, overloads that were declared
// only after it in this namespace are not found.
void read(const json& from, std::vector<Coat::Marking>& markings);

/// Reads named members; "like" was seen to before, and the others that it skips are for the game.
template <class... Member>
void readMembers(const json& from, const std::pair<const char*, Member&>&... members) {
    // Goes through what is written and not through the members, so whatever is left out keeps its
    // value: the default, or what a coat has taken over from the one that it is like.
    for (const auto& [name, value] : from.items()) {
        // The line below compares the name with each member and reads into the one that fits. A
        // name that fits neither a member nor one of these four throws, so a misspelt "widht"
        // doesn't silently leave the default width.
        bool isKnown = name == "like" || name == "figure" || name == "plaything" || name == "isSplit";
        ((name == members.first ? (read(value, members.second), isKnown = true) : false), ...);
        if (!isKnown) throw std::runtime_error("nobody knows \"" + name + "\"");
    }
}
// Holds a reference, where std::make_pair would hold a copy and what is read would never reach the
// caller's struct.
template <class T>
std::pair<const char*, T&> member(const char* name, T& value) {
    return {name, value};
}

Wound readWound(const json& from) {
    Wound w;
    readMembers(from, member("width", w.width), member("height", w.height), member("cutLength", w.cutLength),
                member("cutWidth", w.cutWidth), member("depth", w.depth), member("bulge", w.bulge),
                member("bend", w.bend), member("zigzag", w.zigzag), member("shavedLength", w.shavedLength),
                member("shavedWidth", w.shavedWidth), member("windowLength", w.windowLength),
                member("windowWidth", w.windowWidth), member("leavesAtEdge", w.leavesAtEdge), member("on", w.on),
                member("below", w.below), member("firmness", w.firmness));
    return w;
}

void read(const json& from, std::vector<Coat::Marking>& markings) {
    // Markings that came from the coat that this one is like are replaced as a whole, not added
    // to.
    markings.clear();
    for (const json& each : from) {
        Coat::Marking& marking = markings.emplace_back();
        readMembers(each, member("at", marking.at), member("size", marking.size), member("isTwin", marking.isTwin),
                    member("isThird", marking.isThird));
    }
}

/// A coat may build on another one.
Coat readCoat(const json& coats, const std::string& name) {
    const json& from = coats.at(name);
    // The other coat is read first, with whatever that one is like in turn, and the members below
    // are written over it. A coat that is like Cat and names only a tail has all else from Cat.
    // Such a chain must end at a coat without "like".
    Coat c = from.contains("like") ? readCoat(coats, from.at("like")) : Coat{};
    readMembers(from, member("kind", c.kind), member("pattern", c.pattern), member("main", c.main),
                member("second", c.second), member("third", c.third), member("belly", c.belly), member("skin", c.skin),
                member("nose", c.nose), member("earLength", c.earLength), member("earWidth", c.earWidth),
                member("earDroop", c.earDroop), member("muzzle", c.muzzle), member("tail", c.tail),
                member("hair", c.hair), member("tailWidth", c.tailWidth), member("tuft", c.tuft),
                member("hoof", c.hoof), member("feet", c.feet), member("toy", c.toy), member("markings", c.markings),
                member("hasDarkEars", c.hasDarkEars), member("hasDarkPaws", c.hasDarkPaws),
                member("hasWhiskers", c.hasWhiskers), member("hasEars", c.hasEars), member("hasFlaps", c.hasFlaps));
    return c;
}

/// How much may get lost of a whole room with its patient.
constexpr float roomLoss = 0.005f;
/// One looks at faces from near.
constexpr float faceLoss = 0.002f;

/// Collects what to make, and makes it with all processors.
class MeshFolder {
public:
    // Empties the folder, so that meshes which are no longer made don't linger. Anything else that
    // lies in it goes too.
    explicit MeshFolder(fs::path folder) : folder_(std::move(folder)) {
        fs::remove_all(folder_);
        fs::create_directories(folder_);
    }

    void add(const std::string& name, MeshMaker maker) {
        if (!works_.emplace(name, Work{std::move(maker), {}, {}}).second)
            throw std::runtime_error("there are two meshes " + name);
    }

    /// A picture of a mesh that is kept for nothing else.
    void addPortrait(const std::string& name, const std::function<engine::MeshFile()>& make) {
        // The maker saves the picture itself and returns the mesh just for the index; carryOut
        // sees the ending .png and writes no .mesh. It keeps a pointer to this folder, which must
        // therefore stay where it is until make() is done.
        add(name + ".png", [=, this] {
            const engine::MeshFile mesh = make();
            savePortrait(mesh, folder_ / (name + ".png"));
            return mesh;
        });
    }

    void make() {
        // A list that the threads can take from by number. The map doesn't change from here on, so
        // the pointers into it stay valid.
        std::vector<std::pair<const std::string, Work>*> waiting;
        for (auto& work : works_) waiting.push_back(&work);
        // Each number is handed out once, so no two threads touch the same Work and no lock is
        // needed. A number past the end stops its thread.
        std::atomic<std::size_t> next = 0;
        {
            // The threads are joined where this block ends, so all the work is done before its
            // results are read below.
            std::vector<std::jthread> threads;
            // The number of processors is 0 where it can't be told, and one thread is needed even
            // then.
            for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
                threads.emplace_back([&] {
                    for (std::size_t at = next++; at < waiting.size(); at = next++)
                        carryOut(waiting[at]->first, waiting[at]->second);
                });
        }
        // Gathered in the order of the names, so the index doesn't depend on which thread was
        // faster. If anything failed, the first error by name is thrown and no index is written.
        std::string index;
        for (const auto& [name, work] : works_) {
            if (!work.error.empty()) throw std::runtime_error(name + ": " + work.error);
            index += work.line;
        }
        write("index.txt", index);
    }

private:
    struct Work {
        MeshMaker maker;
        std::string line, error;
    };

    using Channel = engine::MeshFile::Channel;

    // Runs in the threads of make(). An exception that left a thread would end the whole program,
    // so it is kept as text, and make() throws it again for main.
    void carryOut(const std::string& name, Work& work) const try {
        engine::MeshFile mesh = work.maker.make();
        // Work on a patient counts the vertices that it moves or finds by their marks.
        const bool isWorkedOn =
            mesh.shapes.size() > 1 || std::ranges::count(mesh.channels, "marks", &Channel::name) > 0;
        // A maker whose mostLost is 0 gets its mesh written just as it made it.
        if (!isWorkedOn && work.maker.mostLost > 0) mesh = thinned(mesh, work.maker.mostLost);
        if (!name.ends_with(".png")) write(name + ".mesh", mesh.toFile());
        std::size_t corners = 0;
        for (const auto& submesh : mesh.submeshes) corners += submesh.size();
        // Submeshes with 300 and 60 corners make 120 triangles. Of several shapes only the first
        // is counted, and there must be at least one.
        work.line = fmt::format("{} {} vertices {} triangles\n", name, mesh.shapes[0].vertices.size(), corners / 3);
    } catch (const std::exception& error) {
        work.error = error.what();
    }

    void write(const std::string& name, const std::string& bytes) const {
        std::ofstream stream(folder_ / name, std::ios::binary);
        // Flushed before the check, so that a full disk is noticed here and not passed over when
        // the stream closes.
        if (!stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
            throw std::runtime_error("can't write " + (folder_ / name).string());
    }

    fs::path folder_;
    std::map<std::string, Work> works_;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        fmt::print(stderr, "usage: make_meshes MODELS TOYS FOLDER\n");
        return 2;
    }
    try {
        const fs::path models = arguments[1];
        MeshFolder folder(arguments[3]);
        const ToyBox toys(models);
        // Makers run only in folder.make(), at the end. These refer to toys, which lives until
        // then; those in the loops further down copy their wound or pet, which is gone after its
        // turn. A toy that is no pattern needs at least one loop.
        for (const auto& [name, toy] : toys.toys())
            if (!toy.isPattern) folder.add(name, [&] { return sculpt(toy, toys.loop(toy.loops.front())); });
        for (const MeshMakers* makers :
             {&mouldedMeshes(), &workThings(),       &lumpMeshes(),         &stomachMeshes(),    &swallowedThings(),
              &zipMeshes(),     &headMeshes(),       &boneMeshes(),         &legMeshes(),        &tailMeshes(),
              &lungMeshes(),    &gutMeshes(),        &earAndMuzzleMeshes(), &furryPlaceMeshes(), &eyeMeshes(),
              &bladderMeshes(), &smallOrganMeshes(), &pawMeshes(),          &nestMeshes(),       &rescueThings()})
            for (const auto& [name, maker] : *makers) folder.add(name, maker);
        // Only the function is taken over; the loss that is allowed is roomLoss for each room.
        for (const auto& [name, maker] : roomMeshes()) folder.add(name, {maker.make, roomLoss});
        const json wounds = readFile(models / "wounds.json");
        for (const auto& [name, written] : wounds.items()) {
            const Wound wound = readWound(written);
            folder.add(name, [wound] { return wound.mesh(); });
            if (!wound.below.empty()) continue;  // it is closed once nothing is below
            MeshMaker plaster([wound] { return plasterFor(wound); });
            // Gauze lies in folds that thinning would flatten.
            if (wound.on == "Tail") plaster.mostLost = 0;
            folder.add(name + "_plaster", plaster);
        }
        folder.add("closing_plaster", [] { return closingPlaster(false); });
        folder.add("long_closing_plaster", [] { return closingPlaster(true); });
        // The 0 turns off the thinning in carryOut.
        folder.add("broken_tail_plaster", {brokenTailPlaster, 0});
        const ToyBox pets(arguments[2]);
        const json coats = readFile(models / "coats.json");
        for (const auto& [name, written] : coats.items()) {
            const SleepingPet pet(readCoat(coats, name), pets);
            // The loss is handed to mesh() itself, and the 0 keeps carryOut from thinning the
            // result afterwards.
            folder.add("pet_" + name, {[pet] { return pet.mesh(roomLoss); }, 0});
            folder.add("face_" + name, {[pet] { return pet.features(SleepingPet::Sleep::Calm); }, faceLoss});
            folder.add("uneasy_" + name, {[pet] { return pet.features(SleepingPet::Sleep::Uneasy); }, faceLoss});
            folder.add("plaster_Skull_" + name, {[pet] { return pet.headCloth(); }, roomLoss});
            for (const std::string& limb : SleepingPet::limbs())
                folder.add("plaster_" + limb + "_" + name, {[pet, limb] { return pet.plaster(limb); }, roomLoss});
            // This asks what is written for the coat itself, not what it has taken over: one that
            // is like another gets ears of its own only if it names a toy.
            if (pet.hasEars() && (written.contains("toy") || !written.contains("like"))) {
                folder.add("ears_" + name, [pet] { return pet.ears(SleepingPet::Around::Face); });
                folder.add("crown_" + name, [pet] { return pet.ears(SleepingPet::Around::Crown); });
            }
            // Drapes, shorn places and blankets are made only for coats that are not like another
            // one.
            if (written.contains("like")) continue;
            // The first entry spells out std::tuple, which gives the list its type; the second can
            // do with braces. A coat X gets drape_X, plaster_Belly_X and shorn_Belly_X, then
            // legs_X, plaster_Leg_X and shorn_Leg_X.
            for (const auto& [window, cloth, place, bare] :
                 {std::tuple(SleepingPet::Window::Belly, "drape_", "Belly_", glm::vec2(0.66f, 0.6f)),
                  {SleepingPet::Window::Thigh, "legs_", "Leg_", glm::vec2(0.62f, 0.68f)}}) {
                folder.add(cloth + name, {[pet, window] { return pet.drape(window); }, roomLoss});
                folder.add("plaster_" + (place + name), [pet, window] { return pet.plasterIn(window); });
                folder.add("shorn_" + (place + name), {[=] { return pet.furIn(window, bare); }, 0});
            }
            folder.add("blanket_" + name, {[pet] { return pet.blanket(); }, roomLoss});
        }
        // The pet is made at once and lives inside the maker. coats.json must have a "Cat", or
        // this throws.
        folder.add("furry_window", {[cat = SleepingPet(readCoat(coats, "Cat"), pets)] {
                                        return cat.furIn(SleepingPet::Window::Belly, glm::vec2(0.01f));
                                    },
                                    0});
        for (const auto& [name, maker] : toolPortraits()) folder.addPortrait(name, maker.make);
        // Up to here names and makers were only collected, so a mistake in the JSON files shows
        // before any mesh is made.
        folder.make();
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "make_meshes: {}\n", error.what());
        return 1;
    }
}
