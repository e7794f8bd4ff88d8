#include "textures/place_pictures.h"

#include "media/noise.h"
#include "textures/picture.h"
#include "textures/surgery_pictures.h"

#include <stb_image_write.h>
#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <cmath>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace tools {
namespace {

using glm::vec2, glm::vec3, glm::vec4;

/// Half of a place, as it is moulded.
const vec2 halfPlace(3.2f, 2.0f);
constexpr int width = 640, height = 400;

/// The tint at a place; what is not opaque can't be painted there.
using Tint = std::function<vec4(vec2)>;

void save(const std::filesystem::path& file, const Tint& tint, int columns = width, int rows = height) {
    std::vector<std::uint8_t> bytes;
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            const vec2 part = (vec2(x, rows - 1 - y) + 0.5f) / vec2(columns, rows) * 2.f - 1.f;
            const vec4 color = tint(part * halfPlace);
            for (int i = 0; i < 4; ++i)
                bytes.push_back(static_cast<std::uint8_t>(std::lround(255 * glm::clamp(color[i], 0.f, 1.f))));
        }
    if (!stbi_write_png(file.c_str(), columns, rows, 4, bytes.data(), 0))
        throw std::runtime_error("can't write " + file.string());
}

struct Spot {
    vec2 at;
    vec2 half;
};
using Spots = std::vector<Spot>;

using Add = std::function<void(const std::string& name, const Tint& tint)>;

/// Below 1 within a spot, whose edge is uneven.
float toSpot(vec2 p, const Spots& spots) {
    float nearest = 9;
    for (const Spot& spot : spots) {
        const vec2 way = (p - spot.at) / spot.half;
        const float around = std::atan2(way.y, way.x);
        nearest = std::min(nearest, glm::length(way) + 0.05f * std::sin(around * 3 + spot.at.x * 7));
    }
    return nearest;
}

/// Colours of a spot in its middle and at its edge.
struct Stain {
    vec3 middle, edge;
    /// How much darker and lighter its blotches are.
    float grain = 0;
    /// A swelling has no edge.
    bool isSoft = false;
};
const Stain reddened{.middle = {1.0f, 0.60f, 0.62f}, .edge = {1.0f, 0.80f, 0.80f}, .isSoft = true},
    throbbing{.middle = {1.0f, 0.46f, 0.56f}, .edge = {1.0f, 0.62f, 0.70f}, .isSoft = true},
    flushed{.middle = {1.0f, 0.76f, 0.82f}, .edge = {1.0f, 0.88f, 0.92f}, .isSoft = true},
    bruised{{0.82f, 0.68f, 0.95f}, {0.92f, 0.84f, 0.99f}},
    tender{.middle = {0.98f, 0.89f, 0.78f}, .edge = {1.0f, 0.97f, 0.94f}, .isSoft = true},
    tartar{{0.80f, 0.64f, 0.30f}, {0.94f, 0.84f, 0.52f}, 0.07f},
    swelling{.middle = {0.90f, 0.84f, 1.0f}, .edge = {1.0f, 0.95f, 1.0f}, .isSoft = true}, clean{{1, 1, 1}, {1, 1, 1}},
    hot{.middle = {1.0f, 0.47f, 0.36f}, .edge = {1.0f, 0.80f, 0.62f}, .isSoft = true},
    shine{.middle = {0.90f, 0.98f, 1.0f}, .edge = {0.95f, 1.0f, 1.0f}, .isSoft = true},
    steel{{0.58f, 0.66f, 0.84f}, {0.58f, 0.66f, 0.84f}}, glowing{{1, 0.50f, 0.16f}, {1, 0.50f, 0.16f}, 0.06f};

Tint stained(const Spots& spots, const Stain& stain) {
    return [=](vec2 p) {
        const float away = toSpot(p, spots);
        if (stain.isSoft)
            return vec4(glm::mix(glm::mix(stain.middle, stain.edge, glm::smoothstep(0.3f, 0.95f, away)), vec3(1),
                                 glm::smoothstep(0.86f, 0.96f, away)),
                        1);
        // A patch on a paler one, as of felt.
        const float patch = away + 0.3f * (noise(p * 5.f) - 0.5f), blotches = noise(p * 9.f);
        const vec3 color = glm::mix(stain.middle, stain.edge, glm::smoothstep(0.60f, 0.63f, patch)) +
                           stain.grain * (2 * glm::smoothstep(0.48f, 0.52f, blotches) - 1);
        return vec4(glm::mix(color, vec3(1), glm::smoothstep(0.93f, 0.955f, away)), 1);
    };
}

/// What lumps have left on spots, each turned another way.
vec4 lumpStains(vec2 p, const Spots& spots, bool isBurnt) {
    for (const Spot& spot : spots) {
        const float turn = 7 * spot.at.x + 3 * spot.at.y, cosine = std::cos(turn), sine = std::sin(turn);
        const vec2 q = 0.83f * (p - spot.at) / spot.half;
        if (const vec4 stain = lumpStain({cosine * q.x - sine * q.y, sine * q.x + cosine * q.y}, isBurnt); stain.a > 0)
            return stain;
    }
    return vec4(0);
}

/// A place with what lumps have left there.
Tint withLumpStains(const Spots& spots, const Tint& below) {
    return [=](vec2 p) {
        const vec4 stain = lumpStains(p, spots, false), ground = below(p);
        return vec4(glm::mix(vec3(ground), vec3(stain), stain.a), ground.a);
    };
}

/// The same once it is wiped: all of it at once, so that no corner is forgotten. `half` is how far that reaches.
Tint wiped(const Tint& below, const vec2& half) {
    return [=](vec2 p) {
        const vec2 way = glm::abs(p - vec2(0, 0.08f)) - half;
        return vec4(vec3(below(p)), std::max(way.x, way.y) < 0 ? 1 : 0);
    };
}

/// A place with what lumps have left there, and then the looks that tools give to just these spots. What is tinted has
/// the colour of the `body` itself.
void addLumpStains(const Add& add, const std::string& name, const Spots& spots, const Tint& below,
                   const vec3& body = vec3(1)) {
    const auto stained = [&](bool isBurnt) {
        return [&, isBurnt](vec2 p) {
            const vec4 stain = lumpStains(p, spots, isBurnt);
            return vec4(glm::mix(vec3(below(p)), vec3(stain) / body, stain.a), stain.a > 0 ? 1 : 0);
        };
    };
    add(name, [&](vec2 p) { return vec4(vec3(stained(false)(p)), below(p).a); });
    add(name + "_after", stained(true));
    add(name + "_soothed", [&](vec2 p) { return vec4(vec3(below(p)), lumpStains(p, spots, true).a > 0 ? 1 : 0); });
}

/// As `stained`, but only the spots can be painted: all of them, or their edges would stay.
Tint within(const Spots& spots, const Stain& stain) {
    return [=, look = stained(spots, stain)](vec2 p) { return vec4(vec3(look(p)), toSpot(p, spots) < 0.98f ? 1 : 0); };
}

/// The white of the teeth, as far as it stands out of the gum and of what swells between them.
float onTeeth(vec2 p) {
    const auto bow = [](float away) { return std::sqrt(std::max(1 - away * away, 0.f)); };
    const float x = std::abs(p.x - 0.78f * glm::clamp(std::round(p.x / 0.78f), -2.f, 2.f)),
                z = p.y + 0.08f + 0.05f * p.x * p.x, wide = 0.365f - 0.05f * glm::smoothstep(-0.2f, 0.5f, z),
                out = std::pow(x / wide, 3.6f) + std::pow(std::abs(z / 0.52f), 3.6f),
                tooth = 0.10f + 0.33f * std::pow(std::max(1 - out, 0.f), 1 / 2.6f),
                gum = 0.40f * bow((z - 0.58f) / 0.40f),
                between = 0.11f + 0.20f * bow(glm::length(vec2((0.39f - x) / 0.15f, (z - 0.24f) / 0.24f)));
    return glm::smoothstep(-0.01f, 0.02f, tooth - std::max(gum, between));
}

/// Drops of honey in an ear. Only they and their shade can be cleaned away.
void saveWax(const std::filesystem::path& folder) {
    constexpr int columns = 1280, rows = 800;
    constexpr float edge = 0.13f, shadeFrom = 0.02f;
    constexpr vec2 towardsShade(-0.035f, 0.045f);
    // Simple light makes what has a picture paler.
    constexpr vec3 skin(0.92f);
    const auto toDrops = [](vec2 p) {
        constexpr vec2 drops[] = {{0.50f, 1.12f}, {0.96f, 0.48f}, {-0.62f, 0.58f}};
        constexpr vec3 circles[] = {
            {-0.16f, 0.02f, 0.10f}, {0.00f, 0.08f, 0.11f}, {0.05f, -0.06f, 0.12f}, {0.20f, -0.01f, 0.07f}};
        float nearest = 9;
        for (const vec2& drop : drops) {
            // Each lies another way.
            const float turn = 0.35f * std::sin(9 * drop.y), cosine = std::cos(turn), sine = std::sin(turn);
            const vec2 q(cosine * (p.x - drop.x) + sine * (p.y - drop.y),
                         cosine * (p.y - drop.y) - sine * (p.x - drop.x));
            float sum = 0;
            for (const vec3& circle : circles) sum += std::exp(-(glm::distance(q, vec2(circle)) - circle.z) / 0.035f);
            nearest = std::min(nearest, -0.035f * std::log(std::max(sum, 1e-9f)));
        }
        return nearest;
    };
    save(
        folder / "place_ear.png",
        [&](vec2 p) {
            const float away = toDrops(p), round = glm::clamp(1 + away / edge, 0.f, 1.f),
                        towardsLamp = toDrops(p + vec2(-0.02f, 0.02f)) - away;
            const vec3 honey = glm::mix(vec3(0.95f, 0.76f, 0.26f),
                                        towardsLamp > 0 ? vec3(0.98f, 0.93f, 0.36f) : vec3(0.86f, 0.66f, 0.22f),
                                        std::min(std::abs(towardsLamp) * 40, 1.f) * round);
            const float gleam = glm::smoothstep(0.5f, 0.9f, towardsLamp / 0.028f) *
                                glm::smoothstep(0.25f, 0.45f, round) * glm::smoothstep(0.85f, 0.65f, round),
                        shade = glm::smoothstep(shadeFrom, -0.05f, toDrops(p + towardsShade));
            const vec3 around = skin * glm::mix(vec3(1), vec3(0.90f, 0.72f, 0.74f), shade);
            return vec4(glm::mix(glm::mix(honey, vec3(1, 1, 0.95f), 0.8f * gleam), around,
                                 glm::smoothstep(-0.008f, 0.004f, away)),
                        1);
        },
        columns, rows);
    save(
        folder / "place_ear_after.png",
        [&](vec2 p) {
            const bool isStained = toDrops(p) < 0.004f || toDrops(p + towardsShade) < shadeFrom;
            return vec4(skin, isStained ? 1 : 0);
        },
        columns, rows);
}

void saveBrushes(const std::filesystem::path& folder) {
    const auto round = [](float edge) {
        return [=](vec2 p) { return vec4(vec3(1), glm::smoothstep(0.97f, 0.97f - edge, glm::length(p / halfPlace))); };
    };
    save(folder / "work_brush_small.png", round(0.15f), 32, 32);
    save(folder / "work_brush_fine.png", round(0.15f), 120, 120);  // for pictures that are twice as fine
    save(folder / "work_brush_wide.png", round(0.1f), 66, 66);
    save(folder / "work_brush_widest.png", round(0.15f), 240, 240);
    save(folder / "work_brush_soft.png", round(0.8f), 240, 240);
    save(folder / "work_brush_widest_fine.png", round(0.15f), 480, 480);
}

vec4 stubbly(vec2 p) {
    const float stubble = glm::smoothstep(0.62f, 0.78f, noise(p * vec2(60, 45)));
    return vec4(glm::mix(vec3(0.98f, 0.95f, 0.94f), vec3(0.86f, 0.80f, 0.80f), 0.6f * stubble), 1);
}

void addShavedPlaces(const Add& add) {
    const Spots patch{{{0, 0}, {1.75f, 0.95f}}};
    add("fur", stubbly);
    // Shorn, it is smooth in the middle, and nearly goes over into the stubble around it: what looks the same as before
    // doesn't count as shorn.
    const Tint bare = [=](vec2 p) {
        const float away = toSpot(p, patch);
        return vec4(glm::mix(vec3(1), vec3(stubbly(p)), 0.75f * glm::smoothstep(0.65f, 0.97f, away)),
                    away < 0.98f ? 1 : 0);
    };
    // Nobody knew about the heart before.
    add("shaved", [&](vec2 p) {
        const vec2 q = (p - vec2(0.55f, 0.12f)) / 0.30f, m(std::abs(q.x), q.y - 0.25f);
        const float heart = std::pow(m.x * m.x + std::pow(m.y + 0.35f - 0.75f * std::sqrt(m.x), 2.f), 0.5f);
        return bare(p) * vec4(glm::mix(vec3(1, 0.74f, 0.76f), vec3(1), glm::smoothstep(0.72f, 0.80f, heart)), 1);
    });

    // Sore where wire or thorns have been in the skin.
    const struct {
        const char* name;
        std::vector<vec2> places;
    } finds[] = {
        {"shaved_wire", {{-0.80f, -0.04f}, {0.02f, -0.46f}, {0.80f, -0.08f}}},
        {"shaved_brambles",
         {{-0.45f, -0.18f}, {-0.02f, -0.28f}, {0.46f, -0.32f}, {-0.48f, 0.30f}, {-0.04f, 0.29f}, {0.41f, 0.20f}}}};
    for (const auto& find : finds)
        add(find.name, [&](vec2 p) {
            float away = 9;
            for (const vec2& at : find.places) away = std::min(away, glm::distance(p, at));
            return bare(p) * vec4(glm::mix(vec3(1, 0.75f, 0.78f), vec3(1), glm::smoothstep(0.08f, 0.36f, away)), 1);
        });

    // Shaved, and closed again with five stitches.
    add("sewn_head", [](vec2 p) {
        const vec2 q = (p - vec2(0, 0.9f)) / 1.2f;
        const float bow = q.y + 0.10f * q.x * q.x, seam = std::max(std::abs(bow) - 0.022f, std::abs(q.x) - 1.25f),
                    aside = std::abs(q.x - 0.5f * glm::clamp(std::round(q.x / 0.5f), -2.f, 2.f)),
                    yarn = std::max(aside - 0.045f, std::abs(bow) - 0.26f);
        const vec3 rosy = glm::mix(vec3(1, 0.82f, 0.82f), vec3(1), glm::smoothstep(0.05f, 0.5f, std::max(seam, 0.f))),
                   closed = glm::mix(vec3(0.92f, 0.62f, 0.64f), rosy, glm::smoothstep(-0.01f, 0.02f, seam));
        return vec4(glm::mix(vec3(0.36f, 0.62f, 1.0f), closed, glm::smoothstep(-0.01f, 0.015f, yarn)), 1);
    });

    add("shorn", within({{{0, 0}, {3.0f, 1.88f}}}, clean));
}

/// Shaved in two halves, with the ninth heart between them, where it was never furry.
void addHearts(const Add& add) {
    const auto isBetween = [](vec2 p) { return p.x > 0 && p.x < 0.01f; };
    const Tint rosy = [bare = within({{{0, 0}, {2.45f, 1.24f}}}, clean)](vec2 p) {
        const float away = glm::length((p - vec2(0, -0.06f)) / vec2(0.95f, 0.72f));
        return bare(p) * vec4(glm::mix(vec3(1, 0.80f, 0.82f), vec3(1), glm::smoothstep(0.6f, 1.f, away)), 1);
    };
    add("hearts", [&](vec2 p) { return isBetween(p) ? vec4(1, 1, 1, 0) : rosy(p); });
    add("hearts_in_fur", [&](vec2 p) {
        const vec4 bare = rosy(p);
        return isBetween(p) && bare.a > 0 ? vec4(vec3(bare), 1) : stubbly(p);
    });
}

/// What lives got lost in: ice, which the laser turns into water, and soot, but for the eyes of who was in the chimney.
void addLostLives(const Add& add) {
    add("ice", [](vec2 p) {
        // Cracks run through it, white as frost.
        const float way = p.x + 0.5f * p.y, crack = std::abs(noise(vec2(way * 0.9f, p.y * 0.5f)) - 0.5f),
                    frost = glm::smoothstep(0.3f, 0.7f, noise(p * 0.8f + 7.f));
        return vec4(glm::mix(vec3(1), glm::mix(vec3(0.70f, 0.88f, 1), vec3(0.82f, 0.95f, 1), frost),
                             glm::smoothstep(0.008f, 0.022f, crack)),
                    1);
    });
    add("ice_after", [](vec2) { return vec4(0.36f, 0.74f, 1, 1); });
    add("soot", [](vec2 p) {
        const float cloud = glm::smoothstep(0.40f, 0.60f, noise(p * 1.7f)),
                    toEyes = glm::length((vec2(std::abs(p.x), p.y) - vec2(0.95f, 0.30f)) / vec2(0.62f, 0.66f));
        return vec4(glm::mix(vec3(0.92f), glm::mix(vec3(0.36f, 0.33f, 0.41f), vec3(0.50f, 0.46f, 0.54f), cloud),
                             glm::smoothstep(0.85f, 1.05f, toEyes)),
                    1);
    });
    add("soot_after", [](vec2) { return vec4(1); });
}

/// Where something was stuck in a face: small stars and scratches, each at a place and turned by an angle.
struct Ouches {
    std::vector<vec3> stars, scratches;
};

Tint scratched(const Ouches& ouches) {
    const auto turned = [](vec2 p, const vec3& mark) {
        const float cosine = std::cos(mark.z), sine = std::sin(mark.z);
        const vec2 way = p - vec2(mark);
        return vec2(cosine * way.x + sine * way.y, cosine * way.y - sine * way.x);
    };
    return [=](vec2 p) {
        float away = 9;
        for (const vec3& star : ouches.stars) {
            const vec2 q = turned(p, star);
            const float ray = 5 * std::atan2(q.y, q.x) / glm::two_pi<float>(), toRay = std::abs(ray - std::round(ray)),
                        length = 0.13f + 0.03f * std::sin(4 * std::round(ray));
            away = std::min(away, glm::length(q) - glm::mix(length, 0.045f, std::sqrt(2 * toRay)));
        }
        for (const vec3& scratch : ouches.scratches) {
            const vec2 q = turned(p, scratch) / 0.15f;
            away = std::min(away, 0.15f * (std::abs(q.y + 0.2f * q.x * q.x) - 0.16f * (1 - q.x * q.x)));
        }
        return vec4(glm::mix(vec3(0.96f, 0.52f, 0.54f), vec3(1), glm::smoothstep(-0.004f, 0.006f, away)), 1);
    };
}

/// Faces that something was stuck in. The skin around the marks is soothed with them.
void addSoreFaces(const Add& add) {
    const struct {
        const char* name;
        Spots skin;
        Ouches ouches;
    } faces[] = {
        {"muzzle",
         {{{0, -0.14f}, {1.10f, 0.56f}}},
         {.stars = {{-0.81f, 0.03f, 0.3f}, {0.62f, -0.18f, 1.1f}},
          .scratches = {{-0.55f, -0.21f, 0.6f},
                        {-0.46f, -0.30f, 0.8f},
                        {0.81f, 0.05f, -0.5f},
                        {-0.74f, -0.36f, -0.3f},
                        {0.36f, -0.02f, 2.0f}}}},
        {"lip",
         {{{-0.66f, -0.20f}, {0.50f, 0.38f}}},
         {.stars = {{-0.84f, -0.15f, 0.3f}},
          .scratches = {{-0.36f, -0.14f, 1.0f}, {-0.62f, -0.32f, 0.2f}, {-0.58f, -0.02f, -0.4f}}}},
    };
    for (const auto& face : faces) {
        const Tint soothed = within(face.skin, clean);
        add(face.name, [&, marks = scratched(face.ouches)](vec2 p) {
            // Only what changes its colour counts as soothed.
            return marks(p) * (soothed(p).a > 0 ? vec4(1, 0.98f, 0.98f, 1) : vec4(1));
        });
        add(face.name + std::string("_after"), soothed);
    }
}

/// Like a sweet's wrapper, all over a stomach but for its face.
vec3 striped(vec2 p) {
    const float stripe = std::abs(glm::fract((p.x - 0.12f) / 0.29f) - 0.5f) * 0.29f;
    // They leave out the lining of its tear.
    const float toTear = line(p, {-0.28f, -0.12f}, {0.54f, -0.12f}, 0.015f);
    const float toFace = glm::length((p - vec2(-1.13f, -0.09f)) / vec2(0.36f, 0.30f));
    const bool isBare = p.x < -1.60f || p.x > 1.40f || toTear < 0 || toFace < 1;
    return glm::mix(vec3(1, 0.76f, 0.58f), vec3(1), isBare ? 1 : glm::smoothstep(0.068f, 0.078f, stripe));
}

/// Spots that tools work on, before and after.
void addSpots(const Add& addCoarse, const Add& addFine) {
    const struct {
        const char* name;
        Spots spots;
        std::vector<const Stain*> looks;
        /// Where it can be seen at all.
        float (*share)(vec2) = [](vec2) { return 1.f; };
        bool isFine = true;
        vec3 (*ground)(vec2) = [](vec2) { return vec3(1); };
    } places[] = {
        {"eye", {{{-0.98f, -0.03f}, {0.56f, 0.72f}}, {{0.98f, -0.03f}, {0.56f, 0.72f}}}, {&reddened, &clean}},
        {.name = "barb", .spots = {{{0, 0}, {3.6f, 2.3f}}}, .looks = {&steel, &glowing}, .isFine = false},
        {"teeth",
         {{{-1.56f, 0.08f}, {0.40f, 0.30f}}, {{0, 0.18f}, {0.42f, 0.36f}}, {{1.56f, 0.08f}, {0.40f, 0.30f}}},
         {&tartar, &hot, &shine},
         onTeeth},
        {"gums",
         {{{-0.78f, 0.38f}, {0.38f, 0.23f}}, {{0.78f, 0.38f}, {0.38f, 0.23f}}},
         {&flushed, &clean},
         // Not what lies below the gum's edge.
         [](vec2 p) { return glm::smoothstep(0.19f, 0.20f, p.y + 0.05f * p.x * p.x); }},
        {"stomach", {{{0.46f, -0.02f}, {0.40f, 0.28f}}}, {&bruised, &clean}},
        {.name = "bag", .spots = {{{0.10f, -0.14f}, {0.62f, 0.36f}}}, .looks = {&tender, &clean}, .ground = striped},
        {"pool", {{{0, 0.08f}, {0.62f, 0.34f}}}, {&bruised, &clean}},
        {.name = "bump", .spots = {{{0, 0}, {3.8f, 2.4f}}}, .looks = {&throbbing}, .isFine = false},
    };
    for (const auto& place : places) {
        const Add& add = place.isFine ? addFine : addCoarse;
        add(place.name, [&, look = stained(place.spots, *place.looks[0])](vec2 p) {
            return vec4(place.ground(p) * glm::mix(vec3(1), vec3(look(p)), place.share(p)), 1);
        });
        for (std::size_t i = 1; i < place.looks.size(); ++i)
            add(place.name + std::string(i == 1 ? "_after" : "_soothed"),
                [&, look = within(place.spots, *place.looks[i])](vec2 p) {
                    const vec4 color = look(p);
                    const float share = place.share(p);
                    return vec4(place.ground(p) * glm::mix(vec3(1), vec3(color), share), share > 0 ? color.a : 0);
                });
    }
    // Birds went round that bump, and it ends as one of their eggs.
    addCoarse("bump_after", [](vec2 p) {
        const float speckles = noise(p / halfPlace * 11.f + 20.f);
        return vec4(glm::mix(vec3(0.58f, 0.98f, 1), vec3(0.46f, 0.66f, 0.86f), glm::smoothstep(0.72f, 0.78f, speckles)),
                    1);
    });
}

/// Where lumps have sat.
void addLumpBeds(const Add& add) {
    const Spots lumps{{{-1.22f, 0.02f}, {0.36f, 0.32f}},
                      {{-0.42f, 0.16f}, {0.36f, 0.32f}},
                      {{0.42f, 0.12f}, {0.36f, 0.32f}},
                      {{1.22f, 0.04f}, {0.36f, 0.32f}}},
        nest{{{-0.69f, 0.02f}, {0.32f, 0.28f}},
             {{-0.02f, 0.30f}, {0.32f, 0.28f}},
             {{0.68f, 0.02f}, {0.32f, 0.28f}},
             {{0, -0.36f}, {0.32f, 0.28f}}},
        brain{{{-0.66f, 0.38f}, {0.34f, 0.28f}}, {{0.37f, 0.12f}, {0.30f, 0.22f}}, {{0.74f, 0.54f}, {0.30f, 0.22f}}};
    // The skin over the lumps is all picture, so that the pouch below can have another colour.
    const Tint bare = [](vec2 p) {
        return glm::mix(vec4(1), vec4(1, 0.784f, 0.722f, 1),
                        glm::smoothstep(1.f, 0.88f, glm::length(p / vec2(2.1f, 1.15f))));
    };
    // They lie on a striped mattress.
    const Tint bed = [](vec2 p) {
        const float away = glm::length(p / vec2(1.85f, 0.88f)), stripe = std::abs(glm::fract(p.x * 2.5f) - 0.5f);
        const vec3 ticking =
            glm::mix(vec3(0.80f, 0.74f, 0.98f), vec3(0.89f, 0.85f, 1), glm::smoothstep(0.23f, 0.25f, stripe));
        return vec4(glm::mix(ticking, vec3(1, 0.88f, 0.80f), glm::smoothstep(0.965f, 0.98f, away)),
                    away < 1.06f ? 1 : 0);
    };
    add("lumps", [&, under = stained(lumps, swelling)](vec2 p) { return under(p) * bare(p); });
    add("lumps_open", withLumpStains(lumps, bed));
    add("lumps_wiped", wiped(bed, {1.60f, 0.42f}));
    // One has only sat on the skin.
    add("seat", withLumpStains({{{0, 0.08f}, {0.72f, 0.50f}}}, bare));
    add("seat_wiped", wiped(bare, {0.76f, 0.54f}));
    // So is the floor of the nest: these live in a flat with tiles, up to its walls.
    addLumpStains(add, "nest", nest, [](vec2 p) {
        const float away = glm::length(p / vec2(1.30f, 0.82f));
        const vec2 tile = glm::abs(glm::fract(p * 2.2f) - 0.5f) - 0.25f;
        const vec3 wall(0.89f, 0.85f, 1), tiles = glm::mix(vec3(0.74f, 0.69f, 0.98f), vec3(0.94f, 0.91f, 1),
                                                           glm::smoothstep(-0.002f, 0.002f, tile.x * tile.y));
        return vec4(away < 1 ? glm::mix(tiles, wall, glm::smoothstep(0.87f, 0.89f, away)) : vec3(1), 1);
    });
    addLumpStains(add, "brain", brain, [](vec2) { return vec4(1); }, {1, 0.82f, 0.81f});
}

void addBoulderCracks(const Add& add) {
    // The laser draws two cracks on a boulder, beside its face. They come from its edge, and run out to a point.
    add("boulder_cracks", [](vec2 p) {
        const vec2 at = p / halfPlace * vec2(1.1f, 0.8f);
        const float zigzag = 0.40f + 0.06f * (4 * std::abs(glm::fract(2.4f * at.y + 0.1f) - 0.5f) - 1),
                    narrow = std::max(glm::smoothstep(0.05f, 0.21f, std::abs(at.y)), 0.01f),
                    away = (std::abs(at.x - zigzag) + 0.015f * noise(p * 20.f)) / narrow;
        const vec3 heated = glm::mix(vec3(1.0f, 0.72f, 0.36f), vec3(1), glm::smoothstep(0.04f, 0.08f, away));
        return vec4(glm::mix(vec3(0.36f, 0.24f, 0.34f), heated, glm::smoothstep(0.022f, 0.034f, away)),
                    away < 0.08f && at.y < 0.62f && at.y > -0.66f ? 1 : 0);
    });
}

}  // namespace

void savePlacePictures(const std::filesystem::path& folder) {
    const auto add = [&](const std::string& name, const Tint& tint) {
        save(folder / ("place_" + name + ".png"), tint);
    };
    // What has edges of its own.
    const auto addFine = [&](const std::string& name, const Tint& tint) {
        save(folder / ("place_" + name + ".png"), tint, 2 * width, 2 * height);
    };
    add("clean", [](vec2) { return vec4(1); });
    addShavedPlaces(add);
    addHearts(add);
    addLostLives(add);
    addSoreFaces(addFine);
    addSpots(add, addFine);
    addLumpBeds(addFine);
    addBoulderCracks(add);
    saveWax(folder);
    saveBrushes(folder);
}

}  // namespace tools
