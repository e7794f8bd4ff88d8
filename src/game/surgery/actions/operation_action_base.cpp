/*
 * Gives tool work its common ground: following the finger, finding what lies under it, telling the
 * player about mistakes, and painting on textures. `followFinger` splits the finger's way into
 * touches and passes each to the virtual `onPressing` and, where a mesh is hit, to `checkHit`.
 * Nearly everything goes through the stage, so `registerStage` has to come before any of this
 * work. Lengths on the screen are shares of its height, so they fit different resolutions.
 */
#include "game/surgery/actions/operation_action_base.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/texture.h"
#include "game/core/device/device_utility.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/drape.h"
#include "game/surgery/look/missing_thing.h"
#include "game/surgery/tissue/texture_draw.h"
#include "game/surgery/tools/finger_reach.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

namespace game {
namespace {

// Compared with a squared distance, so it stands for 0.00001 of a texture pixel.
constexpr float samePlace = 1e-10f;
/// As shares of the screen's height.
constexpr float longestTap = 0.02f;

glm::vec2 texturePosition(const Texture& texture, glm::vec2 uv) {
    return uv * glm::vec2(texture.width(), texture.height());
}

}  // namespace

void OperationActionBase::awakeActions(OperationActionController& controller) {
    _opActionController = &controller;
    // Set only here, so an action that never gets this call doesn't skip any painting.
    if (DeviceUtility::useLQ) _framesToNotPaint = 1;
}

void OperationActionBase::registerStage(ToolWorkStage& stage) {
    _operationstage = &stage;
    _woundHelperLogic = stage.getWoundHelper();
}

void OperationActionBase::followFinger(glm::vec2 fingerPos) {
    const Camera& camera = *_operationstage->MainCamera();
    const Clock& clock = Clock::get();
    // The stroke goes on only if the finger was followed in this frame or the one before. After a
    // longer pause a new stroke starts at the finger, so no line is drawn across the gap.
    const bool goesOn = leavesTrace() && _strokeEnd && clock.frame() - _frameOfStrokeEnd <= 1;
    const glm::vec2 from = goesOn ? *_strokeEnd : fingerPos;
    _strokeEnd = fingerPos;
    _frameOfStrokeEnd = clock.frame();

    // On a screen 1000 pixels high, the default stride is 20 pixels. A way of 50 gives 1 +
    // floor(2.5) = 3 touches, about 17 pixels apart, so the stride is never exceeded. Work without
    // a trace has no way to cover and gets one touch.
    const float touches = 1 + std::floor(glm::distance(from, fingerPos) / (longestStride() * camera.pixelSize().y));
    // Shared out among the touches, so that work measured in seconds doesn't speed up with a fast
    // finger.
    _secondsOfTouch = clock.delta() / touches;
    // What is left of the way when a step is done isn't meant for the next one.
    const int steps = _operationstage->stepsDone();
    const bool isOfUse = _operationstage->asksFor(_operationstage->getCurrentSelectedTool());
    // Counting from 1 leaves out the starting point, which the last frame has already touched, and
    // ends exactly at the finger.
    for (float touch = 1; touch <= touches && _operationstage->stepsDone() == steps; ++touch) {
        const glm::vec2 place = glm::mix(from, fingerPos, touch / touches);
        onPressing(place);
        const auto hit = castRay(camera.rayThrough(place), endlessSight, reachedLayers());
        // A tool that is asked for reaches through the cloth; with another one, a hit under the
        // cloth is passed over. `onPressing` has been called by then, whether or not there was a
        // hit.
        if (!hit || (!isOfUse && isUnderCloth(*hit))) continue;
        if (auto* filter = hit->object->component<MeshRenderer>()) checkHit(place, *filter, *hit);
    }
}

bool OperationActionBase::worksWith(OperationToolEntries tool) {
    const OperationToolEntries selected = _operationstage->getCurrentSelectedTool();
    // `MAX` stands for no tool in hand, so it gives false without a mistake.
    if (selected != tool && selected != OperationToolEntries::MAX) _operationstage->operationMistake(_lastFingerPos);
    return selected == tool;
}

// Goes through the rings in the order given and stops at the first in which something may be
// taken; later rings can't win with a nearer object. Each ray yields one hit, so an object that
// may not be taken hides what is behind it. Gives nothing if no ring finds any.
std::optional<RayHit> OperationActionBase::grabbed(glm::vec2 fingerPos,
                                                   const std::function<bool(const SceneObject&)>& mayTake) const {
    const Camera& camera = *_operationstage->MainCamera();
    for (const auto& ring : placesUnderFinger(fingerPos, camera.pixelSize().y)) {
        std::optional<RayHit> nearest;
        float shortest = 0;
        for (const glm::vec2& place : ring) {
            const auto hit = castRay(camera.rayThrough(place), endlessSight, reachedLayers());
            if (!hit || !mayTake(*hit->object)) continue;
            // Of two neighbours, the player means the one whose mark is nearer.
            const float distance = glm::distance(glm::vec2(camera.worldToScreen(hit->object->position())), fingerPos);
            if (nearest && distance >= shortest) continue;
            nearest = hit;
            shortest = distance;
        }
        if (nearest) return nearest;
    }
    return std::nullopt;
}

float OperationActionBase::fingerReach() const { return fingerRadius * _operationstage->MainCamera()->pixelSize().y; }

bool OperationActionBase::isTap(glm::vec2 way) const {
    return glm::length(way) <= longestTap * _operationstage->MainCamera()->pixelSize().y;
}

// Sends a ray through the hit's own place on the screen and asks whether the cloth lies on it
// within the hit's distance.
bool OperationActionBase::isUnderCloth(const RayHit& hit) const {
    const Camera& camera = *_operationstage->MainCamera();
    return Drape::covers(camera.rayThrough(glm::vec2(camera.worldToScreen(hit.point))), hit.distance);
}

// Moves the origin from the corner of the view to its middle. On a canvas of 1000 by 600, the view
// position (0.75, 0.5) becomes (250, 0).
glm::vec2 OperationActionBase::canvasPosition(const glm::vec3& world) const {
    return (glm::vec2(_operationstage->MainCamera()->worldToViewport(world)) - 0.5f) * _operationstage->canvasSize();
}

// If the dot sits 30 to the right of its mark, the mark has to go 30 to the left of the point.
glm::vec2 OperationActionBase::markOn(const glm::vec3& world) const {
    return canvasPosition(world) - _woundHelperLogic->wayToDragDot();
}

void OperationActionBase::tellOfMistake(const std::string& reason) {
    _operationstage->ShowBadFeedback();
    _operationstage->remind(reason);
    _operationstage->InflictLifeDamange();
}

void OperationActionBase::tellOfMistakeAt(const RayHit& hit, const std::string& reason) {
    isUnderCloth(hit) ? hint(reason) : tellOfMistake(reason);
}

void OperationActionBase::hint(const std::string& message) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::OperationIdle);
    _operationstage->remind(message);
}

void OperationActionBase::askForSingleStitches() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::OperationIdle);
    _operationstage->explainTool("OneStitch");
}

void OperationActionBase::tellOfSlip() { hint("StillHolds"); }

void OperationActionBase::tellOfMiss() {
    // There may be nothing to take at the moment.
    if (!_woundHelperLogic->isActive()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    _operationstage->showReminder(CommonMessages::takeHold);
}

void OperationActionBase::askForTray() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    _operationstage->showReminder(CommonMessages::ontoTheTray);
}

void OperationActionBase::pointToPlace(SceneObject& mark) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    _operationstage->remind("ItsPlace");
    start(pointOut(&mark));
}

// Shows the screws, collects their places on the canvas for the effects, and reports the wound as
// fully done. An empty list still completes it.
void OperationActionBase::screwPlateOn(const std::vector<Ref<SceneObject>>& screws) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::PlaceMetalPlateOnBone);
    AudioManager::Instance()->PlaySFX(AudioEventsType::QTEPlasticKnobTurning);
    std::vector<glm::vec2> places;
    for (const auto& screw : screws) {
        screw->setActive(true);
        places.push_back(canvasPosition(screw->position()));
    }
    _woundHelperLogic->setAndShowScrewEffects(places);
    changeWoundReadyRatio(1);
}

void OperationActionBase::changeWoundReadyRatio(float value) {
    // Caps only the upper end: 1.3 becomes 1, while a negative value is passed on as it is.
    _operationstage->changeWoundRatio(std::min(value, 1.f), _lastFingerPos);
}

void OperationActionBase::paintTextureWithBrushColors(Texture& baseTexture, glm::vec2 uv,
                                                      std::span<const Color> texPixels,
                                                      std::span<const Color> brushPixels,
                                                      std::span<const Color> drawTexturePixels, int brushWidth,
                                                      int texWidth, std::span<float> paintAlphas) {
    const glm::vec2 place = texturePosition(baseTexture, uv), way = place - _lastTexturePos;
    // The place is compared with the last one painted, so a resting finger doesn't paint again and
    // again. It comes before the counter, so resting doesn't use up a skipped turn either.
    if (glm::dot(way, way) < samePlace) return;
    // This counts calls, not frames: with `_framesToNotPaint` at 1, one call is skipped and the
    // next paints. A skipped call leaves `_lastTexturePos` alone, so the next is still measured
    // from real paint.
    if (_framesFromLastPaint < _framesToNotPaint) {
        ++_framesFromLastPaint;
        return;
    }
    _lastTexturePos = place;
    TextureDraw::drawTextureInPosWithBrushColors(baseTexture, static_cast<int>(place.x), static_cast<int>(place.y),
                                                 texPixels, brushPixels, drawTexturePixels, brushWidth, texWidth,
                                                 paintAlphas);
    _framesFromLastPaint = 0;
}

// Shares `_lastTexturePos` with the method above, but skips no turns on slow devices.
void OperationActionBase::paintTextureWithBrush(Texture& baseTexture, glm::vec2 uv, const Texture& overTexture,
                                                const Texture& brush) {
    const glm::vec2 place = texturePosition(baseTexture, uv), way = place - _lastTexturePos;
    if (glm::dot(way, way) < samePlace) return;
    _lastTexturePos = place;
    TextureDraw::drawTextureInPosWithBrush(baseTexture, static_cast<int>(place.x), static_cast<int>(place.y),
                                           overTexture, brush);
}

// Keeps no last place, so each call paints, even at the same spot. On a texture of 512 by 256,
// `uv` (0.5, 0.25) becomes pixel (256, 64); fractions are cut off.
void OperationActionBase::paintTexture(Texture& baseTexture, glm::vec2 uv, const Texture& overTexture) {
    const glm::vec2 place = texturePosition(baseTexture, uv);
    TextureDraw::drawTexture(baseTexture, static_cast<int>(place.x), static_cast<int>(place.y), overTexture, false,
                             false);
}

// Works on pixels the caller already holds: `texPixels` can be written to, and the widths are
// passed along because a span doesn't know its rows.
void OperationActionBase::paintTextureColors(Texture& baseTexture, glm::vec2 uv, std::span<Color> texPixels,
                                             std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                             bool rotateX, bool rotateY) {
    const glm::vec2 place = texturePosition(baseTexture, uv);
    TextureDraw::drawTextureInPosColors(baseTexture, static_cast<int>(place.x), static_cast<int>(place.y), texPixels,
                                        overTexturePixels, texWidth, overTexWidth, rotateX, rotateY);
}

}  // namespace game
