#pragma once

#include "engine/render/texture_field.h"
#include "engine/scene/scene_object.h"
#include "game/core/conventions/lines.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <array>
#include <memory>
#include <span>
#include <vector>

namespace engine {
class Camera;
class LineRenderer;
}  // namespace engine

namespace game {

/// What a stitch looks like in the skin, under its yarn.
struct StitchLook {
    /// Where the needle went in and came out.
    std::shared_ptr<Texture> stitchWoundTexture;
    /// 0 paints no line.
    int stitchlineWidth = 2;
    Color threadColor{0.27f, 0, 0, 1};

    void describe(Fields& fields);
};

/// One stitch as the needle draws it: a stroke across the wound that ends where it leaves the wound's reach, or where
/// the finger is lifted.
class StitchStroke {
public:
    struct End {
        /// The point in the mesh's own space.
        glm::vec3 local{0};
        /// The same point in pixels of the screen and of the texture.
        glm::vec2 screen{0}, texture{0};
    };

    /// What is said of a stroke that holds nothing together.
    static constexpr const char *beside = "StitchBeside", *notAcross = "StitchNotAcross";

    StitchStroke() = default;
    /// The needle turns back when it has come so far, in pixels of the screen.
    StitchStroke(Ref<LineRenderer> thread, float width, float wayBack);

    enum class Touch { GoesOn, Missed, Done, TurnedBack };
    /// The needle is on the skin. A stroke that begins out of reach is missed; after its end it waits for a new finger.
    /// Whoever would sew several stitches in one stroke turns back, which is told once.
    Touch touch(const End& touched, const glm::vec3& world, bool isInReach);
    /// The thread runs from the first touch to here.
    void follow(const glm::vec3& world) const;
    /// The needle has left the skin. True when that ends a stroke which counts.
    bool lift();
    bool isUnderWay() const { return _isUnderWay; }

    glm::vec2 onScreen() const { return _end.screen - _start.screen; }
    float lengthOnTexture() const;
    const End& start() const { return _start; }
    const End& end() const { return _end; }

    struct Crossing {
        std::size_t segment;
        Constants::LineIntersection at;
    };
    /// Where it first crosses a line of the screen; the stroke is the second of the two that meet.
    std::optional<Crossing> crossing(std::span<const glm::vec2> line) const;
    /// Whether the stroke runs more along the wound than across it, so that it holds nothing together.
    bool runsAlong(glm::vec2 wound) const;

    /// Keeps only what is near enough to the wound, which it crosses after a part of its way. In the skin's space.
    void trim(float crossing, float longest);

    /// The yarn lies over the wound, with its sound. `top` is where the closed wound lies between its ends, and z leads
    /// out of the skin.
    void sew(const glm::vec3& top, SceneObject& skin, const Camera& eye) const;
    /// The same, but all stitches are of one length, and lie around a place in the skin's space.
    void sewAround(const glm::vec3& middle, float length, SceneObject& skin, const Camera& eye) const;
    /// Paints the stitch; it looks the same on each texture that it is painted on.
    void paint(const StitchLook& look, Texture& skin, std::span<Color> pixels) const;

private:
    Touch goOn(float wayBack);

    Ref<LineRenderer> _thread;
    float _longestWayBack = 0;
    /// Of the stroke, on the screen.
    float _length = 0;
    End _start, _end;
    bool _isUnderWay = false, _isOver = false, _hasTurnedBack = false;
    std::array<bool, 4> _flips{};
};

}  // namespace game
