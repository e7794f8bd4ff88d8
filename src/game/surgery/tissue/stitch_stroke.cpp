/*
 * Follows a finger across a wound and turns its way into a stitch: a thread while it is drawn,
 * then yarn and paint on the skin. `touch` is called while the finger is down, and `lift` lets the
 * next touch begin a new stroke. `_start` and `_end` outlast the lift, so the finished stroke can
 * still be measured, sewn and painted. `trim` changes both, so it has to come before whatever
 * should see the shorter stitch.
 */
#include "game/surgery/tissue/stitch_stroke.h"

#include "engine/base/random.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/fields.h"
#include "game/surgery/look/yarn.h"
#include "game/surgery/tissue/texture_draw.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

namespace game {
namespace {

/// The cosine from which on a stroke runs along the wound.
constexpr float alongWound = 0.95f;

}  // namespace

void StitchLook::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(stitchWoundTexture, stitchlineWidth, threadColor));
}

StitchStroke::StitchStroke(Ref<LineRenderer> thread, float width, float wayBack)
    : _thread(thread), _longestWayBack(wayBack) {
    thread->startWidth = thread->endWidth = width;
}

StitchStroke::Touch StitchStroke::touch(const End& touched, const glm::vec3& world, bool isInReach) {
    if (!std::exchange(_isUnderWay, true)) {
        // A finger that comes down out of reach has missed until it is lifted: with both flags
        // set, all its further touches answer `GoesOn`.
        _isOver = _hasTurnedBack = !isInReach;
        _length = 0;
        if (_isOver) return Touch::Missed;
        _start = _end = touched;
        // Drawn once for a stroke, so painting it again turns its marks the same way.
        for (bool& flip : _flips) flip = Random::ofThisThread().between(0, 1) == 1;
        _thread->points = {world, world};
        _thread->object().setActive(true);
        return Touch::GoesOn;
    }
    if (_isOver) return goOn(isInReach ? glm::distance(touched.screen, _end.screen) : 0);
    if (isInReach) {
        _end = touched;
        _length = std::max(_length, glm::length(onScreen()));
        // The way back is what the stroke has lost from its longest: at most 100 before and 70 now
        // makes 30.
        return goOn(_length - glm::length(onScreen()));
    }
    _isOver = true;
    _thread->object().setActive(false);
    return Touch::Done;
}

StitchStroke::Touch StitchStroke::goOn(float wayBack) {
    // Turning back is told once and doesn't end the stroke, which can still be `Done`.
    if (_hasTurnedBack || wayBack <= _longestWayBack) return Touch::GoesOn;
    _hasTurnedBack = true;
    return Touch::TurnedBack;
}

void StitchStroke::follow(const glm::vec3& world) const {
    if (_isUnderWay && !_isOver) _thread->points.back() = world;
}

bool StitchStroke::lift() {
    if (!std::exchange(_isUnderWay, false)) return false;
    _thread->object().setActive(false);
    // True only if the finger was lifted within reach. A stroke that missed or left the reach has
    // already had its answer from `touch`.
    return !_isOver;
}

float StitchStroke::lengthOnTexture() const { return glm::distance(_start.texture, _end.texture); }

std::optional<StitchStroke::Crossing> StitchStroke::crossing(std::span<const glm::vec2> line) const {
    // The first segment in the line's order wins, even if the stroke meets a later one sooner.
    for (std::size_t i = 0; i + 1 < line.size(); ++i)
        if (const auto met = Constants::hasLineIntersection(line[i], line[i + 1], _start.screen, _end.screen))
            return Crossing{i, *met};
    return std::nullopt;
}

bool StitchStroke::runsAlong(glm::vec2 wound) const {
    // A cosine of 0.95 allows about 18 degrees between the two. The absolute value lets the stroke
    // run either way.
    return std::abs(glm::dot(glm::normalize(wound), glm::normalize(onScreen()))) >= alongWound;
}

void StitchStroke::trim(float crossing, float longest) {
    // A stroke of length 4 with a longest of 2 gives 0.25, so a crossing at 0.5 keeps the part
    // from 0.25 to 0.75. Near an end the clamp cuts off the rest, and the stitch gets shorter than
    // `longest`.
    const float half = longest / std::max(glm::distance(_start.local, _end.local), longest) / 2;
    const auto at = [&](float part) {
        part = std::clamp(part, 0.f, 1.f);
        return End{glm::mix(_start.local, _end.local, part), glm::mix(_start.screen, _end.screen, part),
                   glm::mix(_start.texture, _end.texture, part)};
    };
    // Both ends are worked out before either is stored, since `at` reads the old ones.
    std::tie(_start, _end) = std::pair(at(crossing - half), at(crossing + half));
}

void StitchStroke::sew(const glm::vec3& top, SceneObject& skin, const Camera& eye) const {
    sewYarn(skin, _start.local, _end.local, eye,
            top.z - Constants::closestPointOnLine(_start.local, _end.local, top).z);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
}

void StitchStroke::sewAround(const glm::vec3& middle, float length, SceneObject& skin, const Camera& eye) const {
    // The stroke gives only the direction here; its own length and place don't matter.
    const glm::vec3 half = glm::normalize(_end.local - _start.local) * length / 2.f;
    sewYarn(skin, middle - half, middle + half, eye);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
}

void StitchStroke::paint(const StitchLook& look, Texture& skin, std::span<Color> pixels) const {
    const glm::ivec2 from = _start.texture, to = _end.texture;
    if (const auto& mark = look.stitchWoundTexture) {
        const std::vector<Color> colors = mark->colors();
        const auto stamp = [&](glm::ivec2 at, bool flipX, bool flipY) {
            TextureDraw::drawTextureInPosColors(skin, at.x, at.y, pixels, colors, skin.width(), mark->width(), flipX,
                                                flipY);
        };
        // The marks come first, so that the thread is drawn over them.
        stamp(from, _flips[0], _flips[1]);
        stamp(to, _flips[2], _flips[3]);
    }
    if (look.stitchlineWidth <= 0) return;
    TextureDraw::DrawAALineWidthColors(skin, from.x, from.y, to.x, to.y, look.stitchlineWidth, look.threadColor, pixels,
                                       skin.width());
}

}  // namespace game
