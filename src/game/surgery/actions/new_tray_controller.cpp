/*
 * Brings the tray in and out by animator triggers and answers where it is on the screen. Showing
 * and hiding share one flag, so repeated calls do nothing, and both note the tray's position as
 * the start for `deltaScreenPos`. Places for things on the tray come from layouts in the scene,
 * which are gathered at the first request and then kept.
 */
#include "game/surgery/actions/new_tray_controller.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/raycast.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "game/ui/audio_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<NewTrayController> registered;

constexpr float trayReach = 1000;

}  // namespace

void NewTrayController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(trayCamera, trayAnimator, trayObject, trayShowTime, trayHideTime, trayCenter,
                                    _placementParent, randomScreenHeight));
}

void NewTrayController::showTray() {
    if (std::exchange(_isShowing, true)) return;
    trayAnimator->setTrigger("EnterTray");
    AudioManager::Instance()->PlaySFX(AudioEventsType::TrayEnterOrExit);
    _lastScreenPos = trayOnScreen();
    _shownAt = Clock::get().gameTime();
}

// Compares times only and doesn't ask the animator, so `trayShowTime` has to fit the animation.
// `hideTray` leaves `_shownAt` alone, so this stays true after the tray has gone.
bool NewTrayController::hasArrived() const { return Clock::get().gameTime() - _shownAt >= trayShowTime; }

void NewTrayController::hideTray() {
    if (!std::exchange(_isShowing, false)) return;
    _lastScreenPos = trayOnScreen();
    trayAnimator->setTrigger("ExitTray");
    AudioManager::Instance()->PlaySFX(AudioEventsType::TrayEnterOrExit);
}

// Each call moves the starting point: from x 100 to 130 it gives 30, and 0 if asked again at once.
// Two callers would therefore take movement from each other.
glm::vec2 NewTrayController::deltaScreenPos() {
    const glm::vec2 before = std::exchange(_lastScreenPos, trayOnScreen());
    return _lastScreenPos - before;
}

glm::vec2 NewTrayController::trayOnScreen() const { return trayCamera->worldToScreen(trayObject->position()); }

// Anything on the tray object's layer counts as the tray, up to `trayReach` away.
bool NewTrayController::checkOverTray(glm::vec2 screenPos) const {
    return castRay(trayCamera->rayThrough(screenPos), trayReach, onlyLayer(trayObject->layer)).has_value();
}

glm::vec3 NewTrayController::GetTrayCenterScreenPosition() const {
    return trayCamera->worldToScreen(trayCenter->position());
}

// Projects the two ends of the mesh along its own x axis and subtracts them: ends at 900 and 300
// give 600. The result is positive only while that axis points to the right on the screen.
float NewTrayController::widthOnScreen() const {
    auto& dish = trayObject->require<MeshRenderer>();
    const Mesh::Bounds bounds = dish.sharedMesh()->bounds();
    const auto end = [&](float side) {
        const glm::vec3 place = bounds.center() + glm::vec3(side * bounds.size().x / 2, 0, 0);
        return trayCamera->worldToScreen(trayObject->toWorldPoint(place * dish.meshScale())).x;
    };
    return end(1) - end(-1);
}

std::vector<glm::vec3> NewTrayController::GetTrayPositions(int elements) {
    if (!_placementCalculated) CalculatePlacements();
    // On a screen 1000 pixels high, the default share of 0.01 moves each thing by up to 10 pixels
    // either way.
    const float jitter = trayCamera->pixelSize().y * randomScreenHeight;
    const auto places = _trayPlacements.find(elements);
    std::vector<glm::vec3> positions;
    for (int i = 0; i < elements; ++i) {
        // Only a layout with exactly this many places will do, which also keeps the index in
        // range. Without one, all things gather around the tray's centre.
        glm::vec3 place = places == _trayPlacements.end()
                              ? GetTrayCenterScreenPosition()
                              : trayCamera->worldToScreen(places->second[static_cast<std::size_t>(i)]->position());
        place.x += Random::ofThisThread().between(-jitter, jitter);
        place.y += Random::ofThisThread().between(-jitter, jitter);
        positions.push_back(place);
    }
    return positions;
}

void NewTrayController::CalculatePlacements() {
    // Set even if there is no parent, so the search is made just once; layouts added later go
    // unnoticed.
    _placementCalculated = true;
    if (!_placementParent) return;
    for (const auto& layout : _placementParent->children()) {
        std::vector<Ref<SceneObject>> places;
        for (const auto& place : layout->children()) places.emplace_back(place.get());
        // `std::move` is only a cast here, so the size is still read from the full list. Of two
        // layouts with equally many places, the later one stays.
        _trayPlacements[static_cast<int>(places.size())] = std::move(places);
    }
}

}  // namespace game
