/*
 * Draws each picture of a film. show() draws either a scene, that is, the enlarged stage, the
 * actors on it and the title, or a text card, and then ages a copy unless the scene is fresh. Toy
 * photos and letters are kept for reuse, as is the stage or card of the latest scene, which is
 * known by its address: scenes must therefore neither move nor change while they are shown.
 * Positions in a scene count in pixels of the 960 by 540 picture; the camera's look holds a middle
 * and an enlargement.
 */
#include "films/projector.h"

#include "toys/photo.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace tools {
namespace {

/// How near the camera may come without showing pixels.
constexpr float detail = 1.4f, photoDetail = 1.2f;
/// What a toy can take up around its feet, in metres: half its width, its height, and what lies before it.
constexpr float halfWidth = 1.7f, tallest = 2.2f, before = 0.5f;
// The stage is as much larger than the picture as `detail` says, 1344 by 756, so both numbers must
// change together.
constexpr int stageWidth = Projector::width * 14 / 10, stageHeight = Projector::height * 14 / 10;
/// Seconds in which the film's eye opens or closes.
constexpr double blink = 0.8;
/// Loops show a picture for a tenth of a second.
constexpr double framesPerSecond = 10;

// The share of a span that has passed, held between 0 and 1: at 3 seconds, a span of 4 that starts
// at 2 gives 0.25. The span must be longer than zero.
float progress(double time, double start, double seconds) {
    return static_cast<float>(std::clamp((time - start) / seconds, 0., 1.));
}
float eased(float x) { return x * x * (3 - 2 * x); }
/// Shoots a little past its goal and settles.
float pop(float x) { return 1 + 2.7f * std::pow(x - 1, 3.f) + 1.7f * std::pow(x - 1, 2.f); }

/// Cuts what is empty off the sides and the top, so that the middle and the lower edge stay where they are.
Sprite toSprite(const std::vector<glm::vec4>& photo, glm::ivec2 size) {
    // `side` is half the width to keep, measured from the middle: in a row of 10, a first pixel at
    // 1 gives 4, so columns 1 to 8 stay. An empty photo gives a sprite without pixels.
    int side = 0, top = size.y - 1;
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            if (photo[static_cast<std::size_t>(y * size.x + x)].a > 0.004f)
                side = std::max(side, std::abs(2 * x + 1 - size.x) / 2 + 1), top = std::min(top, y);
    Sprite sprite{std::min(2 * side, size.x), size.y - top, {}};
    const int left = (size.x - sprite.width) / 2;
    for (int y = top; y < size.y; ++y)
        for (int x = left; x < left + sprite.width; ++x) {
            const glm::vec4 color =
                glm::clamp(photo[static_cast<std::size_t>(y * size.x + x)], 0.f, 1.f) * 255.f + 0.5f;
            sprite.pixels.push_back({static_cast<std::uint8_t>(color.r), static_cast<std::uint8_t>(color.g),
                                     static_cast<std::uint8_t>(color.b), static_cast<std::uint8_t>(color.a)});
        }
    return sprite;
}

/// From 0 to 1 by a fixed rule: the same film is made each time.
struct Dice {
    // Taking the upper 24 bits of the state keeps a roll below 1, so a roll times the width is a
    // valid column.
    std::uint32_t state;
    float roll() { return static_cast<float>((state = state * 1664525u + 1013904223u) >> 8) / (1 << 24); }
};

}  // namespace

const Sprite& Projector::photo(const std::string& name, const std::string& loopName, float size, double time) {
    const auto toy = toys_.toys().find(name);
    if (toy == toys_.toys().end()) throw std::runtime_error("there is no toy \"" + name + "\"");
    ToyLoop loop = toys_.loop(loopName);
    const int frame = static_cast<int>(time * framesPerSecond) % loop.frames;
    // The key has the size as a whole number, so sizes that differ only behind the point share the
    // photo made first.
    const auto [known, isNew] = photos_.try_emplace({name, loopName, static_cast<int>(size), frame});
    if (!isNew) return known->second;
    loop.camera = {12, size * photoDetail, {}};
    const View view(loop.camera);
    const glm::ivec2 pixels(glm::vec2(2 * halfWidth, tallest + before) * view.pixelsPerMetre);
    return known->second = toSprite(
               takePhoto(toy->second, Pose(toy->second, loop, frame), view, {-halfWidth, -before}, pixels), pixels);
}

const Sprite& Projector::letter(const std::string& text, float size) {
    const auto known = letters_.find({text, size});
    return known != letters_.end()
               ? known->second
               : letters_.emplace(std::pair(text, size), makeSprite(fonts_, text, size)).first->second;
}

const Canvas& Projector::stage(const Scene& scene) {
    if (staged_ == &scene) return stage_;
    staged_ = &scene;
    stage_ = Canvas(stageWidth, stageHeight);
    for (const Scenery& piece : scene.scenery) {
        // Scenery is placed in picture pixels and drawn in the finer pixels of the stage. Toys
        // among it stand still in the first picture of their loop.
        const glm::vec2 at = piece.at * detail, extent = piece.size * detail;
        if (piece.kind == Scenery::Kind::Toy)
            drawToy(stage_, piece.toy, piece.loop, piece.size.x, 0, {.foot = at}, detail);
        else if (piece.kind == Scenery::Kind::Box)
            stage_.box(at, extent, piece.radius * detail, {piece.top, piece.bottom}, piece.softness * detail);
        else
            stage_.ellipse(at, extent, {piece.top, piece.bottom}, piece.softness * detail);
    }
    return stage_;
}

void Projector::drawToy(Canvas& canvas, const std::string& toy, const std::string& loop, float size, double time,
                        Placing placing, float zoom) {
    // The photo's lower edge lies half a metre before the feet, and `size` is the pixels of a
    // metre: with size 100 and zoom 1 the sprite goes down by 50. The photo was taken 1.2 times as
    // large, which the scale takes back.
    placing.foot.y += before * size * zoom;
    placing.scale *= zoom / photoDetail;
    canvas.sprite(photo(toy, loop, size, time), placing);
}

void Projector::drawActor(const Actor& actor, double time, glm::vec3 look) {
    std::string loop = actor.loop;
    glm::vec2 at = actor.at;
    float grown = 1, up = 0, tilt = 0;
    bool isMirrored = actor.isMirrored;
    const Action* thought = nullptr;
    // Actions work in the order of the script, each on what the ones before have left. A walk
    // starts from where earlier walks have led, and of the `Does` and `Thinks` already begun the
    // last in the list counts.
    for (const Action& action : actor.actions) {
        using enum Action::Kind;
        const double since = time - action.at;
        // Must come before the line that skips what lies ahead: until its time, this action hides
        // the actor.
        if (action.kind == Comes) grown = since < 0 ? 0 : pop(progress(since, 0, 0.35));
        if (since < 0) continue;
        if (action.kind == Leaves) grown = 1 - progress(since, 0, 0.2);
        if (action.kind == Does) loop = action.what;
        if (action.kind == Thinks) thought = &action;
        if (action.kind != Goes) continue;
        const float way = progress(since, 0, action.seconds);
        const glm::vec2 from = at;
        at = glm::mix(from, action.to, actor.rolls ? eased(way) : way);
        if (way >= 1 || actor.rolls) continue;
        // Short legs hop: one hop for as much way as they are long.
        const float hops = std::max(1.f, std::round(glm::distance(from, action.to) / (0.32f * actor.size)));
        // A way of 160 at size 100 has 5 hops; halfway, phase 2.5 is the top of the third one, 9
        // pixels up. The tilt changes sides with each hop.
        const float phase = way * hops;
        up = 0.09f * actor.size * std::sin(std::numbers::pi_v<float> * (phase - std::floor(phase)));
        tilt = 0.05f * (static_cast<int>(phase) % 2 ? 1.f : -1.f);
    }
    if (grown <= 0) return;

    const auto toScreen = [&](glm::vec2 place) {
        return (place - glm::vec2(look)) * look.z + glm::vec2(width, height) / 2.f;
    };
    // The starting place shifts the loop, so that equal toys needn't move in step; 30 pixels make
    // one picture of it. Half grown, the actor is 1.5 times as wide and half as high.
    drawToy(paper_, actor.toy, loop, actor.size, time + actor.at.x / 300,
            {toScreen(at - glm::vec2(0, up)), {2 - grown, grown}, tilt, isMirrored}, look.z);
    if (!thought) return;
    const double age = time - thought->at;
    // Measured on the first picture of the loop, so that the thought doesn't jump with the actor's
    // movements.
    const float tall =
        static_cast<float>(photo(actor.toy, loop, actor.size, 0).height) / photoDetail - before * actor.size;
    const glm::vec2 head = at - glm::vec2(0, tall + 10 * progress(age, 0, 1.5));
    paper_.sprite(letter(thought->what, 44), {toScreen(head), glm::vec2(pop(progress(age, 0, 0.25)) * look.z), 0, false,
                                              1 - progress(age, 1.3, 0.3)});
}

float Projector::lengthOf(const std::string& text, float size) {
    float length = 0;
    for (const char& each : text) length += letter({each}, size).advance;
    return length;
}

/// White with a dark blue rim, to be read on any sky.
void Projector::drawTitle(const std::string& title, double time) {
    constexpr float size = 92, line = 108, rimWidth = 5;
    constexpr int rimSteps = 16;
    float x = (width - lengthOf(title, size)) / 2;
    for (const char& each : title) {
        // Each letter comes 0.07 seconds after the one before, so the first one not yet due ends
        // the drawing.
        if (time < 0) return;
        const Sprite& sprite = letter({each}, size);
        const Sprite rim = silhouette(sprite, "#2f6fb5");
        const glm::vec2 grown(pop(progress(time, 0, 0.4)));
        const glm::vec2 foot(x + sprite.left + static_cast<float>(sprite.width) / 2,
                             line - sprite.top + static_cast<float>(sprite.height));
        for (int step = 0; step < rimSteps; ++step) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(step) / rimSteps;
            paper_.sprite(rim, {foot + glm::vec2(std::cos(angle), std::sin(angle) + 0.3f) * rimWidth, grown});
        }
        paper_.sprite(sprite, {foot, grown});
        x += sprite.advance;
        time -= 0.07;
    }
}

void Projector::drawCard(const std::vector<std::string>& lines) {
    paper_.box({0, 0}, {width, height}, 0, {"#3b2c28", "#2c201f"});
    // Each line is a light box with a dark one over it, 2 pixels smaller on every side, so the
    // outer frame must be drawn first.
    for (const float inset : {40.f, 50.f}) {  // two thin lines around
        const glm::vec2 corner(inset), size(width - 2 * inset, height - 2 * inset);
        paper_.box(corner, size, 22, "#e9d9b8");
        paper_.box(corner + 2.f, size - 4.f, 20, {"#3b2c28", "#2c201f"});
    }
    constexpr float line = 66, widest = 800;
    float size = 44;
    // The widest line sets the size for all: 1000 pixels at size 44 give 35.2. An empty line
    // divides by zero, and the infinite result changes nothing.
    for (const std::string& text : lines) size = std::min(size, 44 * widest / lengthOf(text, 44));
    float y = height / 2.f + 14 - line * static_cast<float>(lines.size() - 1) / 2;
    for (const std::string& text : lines) {
        float x = (width - lengthOf(text, size)) / 2;
        for (const char& each : text) {
            const Sprite& sprite = letter({each}, size);
            const glm::vec2 foot(x + sprite.left + static_cast<float>(sprite.width) / 2,
                                 y - sprite.top + static_cast<float>(sprite.height));
            if (each != ' ') paper_.sprite(sprite, {foot});
            x += sprite.advance;
        }
        y += line;
    }
}

void Projector::age(const Scene& scene, double time) {
    constexpr float faded = 0.5f, dark = 0.17f;
    constexpr glm::vec3 warm(1.04f, 0.97f, 0.82f);
    static const std::vector<float> corners = [] {
        std::vector<float> light;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // The fourth power of the distance leaves the middle bright: the light is 1.04
                // there, 0.87 halfway along the edges and 0.36 in the corners.
                const glm::vec2 way = (glm::vec2(x, y) / glm::vec2(width, height) - 0.5f) * 2.f;
                light.push_back(1.04f - dark * glm::dot(way, way) * glm::dot(way, way));
            }
        return light;
    }();

    // The seed counts aged pictures, not time, so the same film needs the same calls in the same
    // order.
    Dice dice{2654435761u * static_cast<std::uint32_t>(++shown_)};
    const float flicker = 0.975f + 0.04f * dice.roll();
    const int scratch = dice.roll() < 0.2f ? static_cast<int>(dice.roll() * width) : -1;
    const auto pixels = paper_.pixels();
    // Only the copy is aged, since a card is drawn on the paper once and used again for its later
    // pictures.
    aged_.assign(pixels.begin(), pixels.end());
    for (std::size_t i = 0; i < corners.size(); ++i) {
        std::uint8_t* pixel = &aged_[4 * i];
        const float light = flicker * corners[i];
        const float grey = 0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2];
        for (int part = 0; part < 3; ++part) {
            const float color = (1 - faded) * pixel[part] + faded * (grey * warm[part] + 8);
            pixel[part] = static_cast<std::uint8_t>(std::min(color * light, 255.f));
        }
    }
    for (int y = 0; scratch >= 0 && y < height; ++y)
        for (int part = 0; part < 3; ++part) {
            std::uint8_t& value = aged_[4 * static_cast<std::size_t>(y * width + scratch) + part];
            value = static_cast<std::uint8_t>(std::min(value + 24, 255));
        }
    for (int speck = static_cast<int>(dice.roll() * 3); speck > 0; --speck) {
        // Six pixels of margin keep a speck, at most 4 wide and 3 high, inside the picture.
        const int left = static_cast<int>(dice.roll() * (width - 6)),
                  top = static_cast<int>(dice.roll() * (height - 6));
        const int end = left + 2 + static_cast<int>(dice.roll() * 3);
        for (int y = top; y < top + 3; ++y)
            for (int x = left; x < end; ++x)
                for (int part = 0; part < 3; ++part) aged_[4 * static_cast<std::size_t>(y * width + x) + part] /= 3;
    }
    // The eye comes last, to cover dust and scratches too. In a last scene of 6 seconds it closes
    // from 5.0 to 5.8.
    if (isFirst) closeEye(progress(time, 0, blink));
    if (isLast) closeEye(1 - progress(time, scene.seconds - blink - 0.2, blink));
}

/// Darkens all but a round hole in the middle, as old films begin and end.
void Projector::closeEye(float open) {
    if (open >= 1) return;
    // Fully open, the radius of 576 reaches past the corners, which lie about 551 from the middle.
    const float radius = eased(open) * 0.6f * width;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const float light = std::clamp(radius - glm::length(glm::vec2(x - width / 2, y - height / 2)), 0.f, 1.f);
            for (int part = 0; part < 3; ++part) {
                std::uint8_t& value = aged_[4 * static_cast<std::size_t>(y * width + x) + part];
                value = static_cast<std::uint8_t>(static_cast<float>(value) * light);
            }
        }
}

// The result points into the paper or the aged copy and holds until the next call.
std::span<const std::uint8_t> Projector::show(const Scene& scene, double time) {
    if (scene.card.empty()) {
        glm::vec3 look = glm::mix(scene.look, scene.lookAtEnd, eased(progress(time, 0, scene.seconds)));
        // What lies outside the stage stays outside the picture.
        const glm::vec2 half = glm::vec2(width, height) / 2.f / look.z;
        // At an enlargement of 2 the middle may lie between 240 and 720 across. Below 1 the two
        // limits would cross.
        look = {glm::clamp(glm::vec2(look), half, glm::vec2(width, height) - half), look.z};
        paper_.enlarge(stage(scene), (glm::vec2(look) - half) * detail, detail / look.z);
        for (const Actor& actor : scene.actors) drawActor(actor, time, look);
        drawTitle(scene.title, time - scene.titleComes);
    } else if (staged_ != &scene) {
        staged_ = &scene;
        drawCard(scene.card);
    }
    if (scene.isFresh) return paper_.pixels();
    age(scene, time);
    return aged_;
}

}  // namespace tools
