/*
 * Moves things between the patient and a tray, reckoning in screen pixels and turning the result
 * back into world positions. takeObjects in the header comes first: it copies the tray and then
 * calls prepare for each collider, which reads that copy and the main camera. A dropped thing gets
 * a size, then a place, and glides there; _covered remembers the places taken, so that later
 * things keep clear of them where they can. EndRoutine destroys the copy and makes the body
 * touchable again.
 */
#include "game/surgery/actions/tray_picking_base.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/actions/operation_action_controller.h"

#include <glm/geometric.hpp>

#include <fmt/format.h>
#include <algorithm>
#include <cmath>

namespace game {
namespace {

constexpr float noDistance = 1e-10f;
constexpr int lastLayer = 31;
/// Sideways, things glide only a part of the way to the tray's middle, so they stay side by side.
constexpr float glideSideways = 0.3f;
/// From the middle of the tray to where its floor ends in front, as a part of the tray's width.
constexpr float floorInFront = 0.05f;
/// Of the screen's height, above what stands in the tray.
constexpr float freeAboveHead = 0.01f;
constexpr float secondsOfGlide = 0.25f;

}  // namespace

void CarriedObject::liftAboveTray() const {
    myCamera->object().setActive(true);
    object().setLayerOfAll(myCameraLayer);
}

void TrayPickingBase::checkTray(std::size_t objects) const {
    const auto* controller = object().componentAbove<OperationActionController>();
    if (!controller || !controller->trayController)
        throw ContentError("Can't pick objects without a tray: add a tray to the operation action controller");
    // prepare gives the object at index i the layer tray + i + 1. With the tray on layer 28, three
    // objects use 29 to 31, and a fourth makes this throw.
    const int tray = controller->trayController->trayObject->layer;
    if (tray + static_cast<int>(objects) > lastLayer)
        throw ContentError(fmt::format("{} objects are too many above render layer {}", objects, tray));
}

void TrayPickingBase::awakeActions(OperationActionController& controller) {
    OperationActionBase::awakeActions(controller);
    for (const auto& collider : pickObjectsColliders) collider->setEnabled(false);
}

void TrayPickingBase::takeTray() {
    _mainCamera = _opActionController->mainCamera;
    _trayController =
        World::get().copy(_opActionController->trayController->object(), &object()).component<NewTrayController>();
    // The new copy is empty, so places taken on an earlier tray must not push things aside.
    _covered.clear();
}

void TrayPickingBase::EndRoutine() {
    _trayController->object().destroy();
    switchBody(true);
}

void TrayPickingBase::switchBody(bool isTouchable) const {
    auto* body = myMeshFilter ? myMeshFilter->object().component<MeshCollider>() : nullptr;
    if (body) body->setEnabled(isTouchable);
}

void TrayPickingBase::showTray() {
    _trayController->object().setActive(true);
    _trayController->showTray();
}

void TrayPickingBase::prepare(CarriedObject& carried, MeshCollider& collider, int index) const {
    carried.meshCollider = &collider;
    collider.setEnabled(true);
    carried.meshFilter = &collider.object().require<MeshRenderer>();
    carried.baseMeshVertices = carried.meshFilter->mesh().vertices();
    carried.dragCurrentPos = carried.object().position();
    carried.myCameraLayer = _trayController->trayObject->layer + index + 1;
    SceneObject& place = _mainCamera->object().addChild(fmt::format("cameraObject{}", index + 1));
    place.setActive(false);
    auto& camera = place.add<Camera>();
    // With the main camera's fields, the new camera sees the thing in the same view. Depth,
    // clearing and layers are set afterwards, because the copy could overwrite them.
    copyFields([&](Fields& fields) { _mainCamera->describe(fields); }, [&](Fields& fields) { camera.describe(fields); },
               {});
    camera.depth = _trayController->trayCamera->depth + static_cast<float>(index + 1);
    camera.clear = CameraClear::DepthOnly;
    camera.layers = {carried.myCameraLayer};
    carried.myCamera = &camera;
}

// The thing is held by reference over many frames, so the list it belongs to must not grow or be
// cleared until the glide ends. Size and way are worked out once, after the tray has arrived,
// because they depend on where its middle is on the screen.
Routine TrayPickingBase::layOnTray(CarriedObject& dropped) {
    while (!_trayController->hasArrived()) co_await nextFrame();
    const float sizeThere = sizeThatFits(dropped);
    const glm::vec2 way = wayOntoTray(dropped, sizeThere);
    const glm::vec3 size = dropped.object().localScale();
    for (float done = 0; done < 1;) {
        // The last step is cut to what is left, so the steps add up to the whole way at any frame
        // rate: frames of 0.1 s give 0.4, 0.4 and 0.2.
        const float step = std::min(Clock::get().delta() / secondsOfGlide, 1 - done);
        followTray(dropped, way * step, *_mainCamera);
        done += step;
        dropped.object().setLocalScale(size * glm::mix(1.f, sizeThere, done));
        co_await nextFrame();
    }
}

glm::vec2 TrayPickingBase::wayOntoTray(const CarriedObject& dropped, float size) {
    const glm::vec2 toMiddle =
        _trayController->GetTrayCenterScreenPosition() - _mainCamera->worldToScreen(dropped.dragCurrentPos);
    const float edge = _trayController->widthOnScreen() / 2, wish = toMiddle.x * glideSideways;
    Span own = spanOf(dropped, size);
    // From here on the span counts from the tray's middle, like those in _covered. For a thing 350
    // pixels to the right of it, toMiddle.x is -350, and a span of -50 to 50 becomes 300 to 400.
    own.from -= toMiddle.x;
    own.to -= toMiddle.x;

    // The nearest place where it fits, or else where it covers least.
    std::vector<float> ways{wish, -edge - own.from, edge - own.to};
    for (const Span& other : _covered) ways.insert(ways.end(), {other.to - own.from, other.from - own.to});
    const auto covers = [&](float way) {
        const float from = own.from + way, to = own.to + way;
        float length = std::max(-edge - from, 0.f) + std::max(to - edge, 0.f);
        for (const Span& other : _covered) length += std::max(std::min(to, other.to) - std::max(from, other.from), 0.f);
        return std::round(length);
    };
    // Covering least comes first, then nearness to the wish. On an empty tray 400 pixels wide, a
    // span of 300 to 400 wishes for -105 but would hang out by 95. Ways of -500 and -200 put it
    // flush with the left and right edges, and -200 wins as the nearer.
    const float way =
        *std::ranges::min_element(ways, {}, [&](float each) { return std::pair(covers(each), std::abs(each - wish)); });
    // The place is taken before the glide begins, so a thing dropped in the meantime already
    // reckons with it.
    _covered.push_back({own.from + way, own.to + way, own.foot, own.head});
    // Nothing hovers, and nothing hangs out of it in front: what is low lies in its middle, and what is high stands in
    // front.
    const float front = frontOfTray(), half = (own.head - own.foot) / 2;
    // The clamp gives the height at which the foot ends, counted from the tray's middle. With a
    // front of 20, a thing 30 high that comes from well above ends with its foot at -15, and one
    // 100 high at -20.
    const float above = std::max(-toMiddle.y, 0.f), foot = above + own.foot;
    return {way, toMiddle.y + above + std::clamp(foot, -front, -std::min(half, front)) - foot};
}

float TrayPickingBase::frontOfTray() const { return floorInFront * _trayController->widthOnScreen(); }

float TrayPickingBase::sizeThatFits(const CarriedObject& carried) const {
    const Span span = spanOf(carried, sizeOnTray);
    const float foot = _trayController->GetTrayCenterScreenPosition().y - frontOfTray();
    // On a screen 1000 pixels high with the foot at 100, the room is 890, so a thing that would be
    // 1780 high gets half of sizeOnTray. The factor stays at 0.1 or more even without room, and
    // the 1 prevents a division by zero.
    const float room = _mainCamera->pixelSize().y * (1 - freeAboveHead) - foot;
    return sizeOnTray * std::clamp(room / std::max(span.head - span.foot, 1.f), 0.1f, 1.f);
}

TrayPickingBase::Span TrayPickingBase::spanOf(const CarriedObject& carried, float size) const {
    const glm::vec2 middle = _mainCamera->worldToScreen(carried.object().position());
    Span span{0, 0, 0, 0};
    for (const glm::vec3& vertex : carried.baseMeshVertices) {
        const glm::vec3 place = carried.object().toWorldPoint(vertex * carried.meshFilter->meshScale());
        const glm::vec2 way = (glm::vec2(_mainCamera->worldToScreen(place)) - middle) * size;
        span = {std::min(span.from, way.x), std::max(span.to, way.x), std::min(span.foot, way.y),
                std::max(span.head, way.y)};
    }
    return span;
}

// The last drag point has to lie at the depth currentDragDistance, as fingerPoint returns it, or
// the thing would jump towards the camera or away from it. Object and drag point move by the same
// amount, which keeps the grip.
void TrayPickingBase::followTray(CarriedObject& carried, glm::vec2 way, const Camera& camera) {
    if (glm::dot(way, way) < noDistance) return;
    const glm::vec2 screen = glm::vec2(camera.worldToScreen(carried.lastDragPoint)) + way;
    const glm::vec3 point = camera.screenToWorld(glm::vec3(screen, carried.currentDragDistance));
    carried.dragCurrentPos += point - carried.lastDragPoint;
    carried.lastDragPoint = point;
    carried.place();
}

// The callback is taken by value and so lives in the routine, but whatever it refers to has to
// last until the tray is gone.
Routine TrayPickingBase::sendTrayAway(std::function<void(glm::vec2 way)> follow) {
    _operationstage->ResetToolGlows();
    while (!_trayController->hasArrived()) co_await nextFrame();
    _trayController->hideTray();
    for (float timer = 0; timer < _trayController->trayHideTime; timer += Clock::get().delta()) {
        follow(_trayController->deltaScreenPos());
        co_await nextFrame();
    }
}

glm::vec3 TrayPickingBase::ontoScreen(const glm::vec3& screen) const {
    return {_operationstage->withinReach(screen), screen.z};
}

LayerMask TrayPickingBase::reachedLayers() const { return ~onlyLayer(_trayController->trayObject->layer); }

glm::vec3 TrayPickingBase::fingerPoint(glm::vec2 fingerPos, const CarriedObject& carried) const {
    return _mainCamera->screenToWorld(glm::vec3(fingerPos, carried.currentDragDistance));
}

}  // namespace game
