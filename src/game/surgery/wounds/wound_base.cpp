/*
 * Gives wounds what they share: the dent under a tool, the reminder after idle time, painting with
 * a brush, carrying pieces to a tray, and rating how well a tool was used. Touches on the body go
 * from checkHit() to pressInMesh(), while dent and reminder run as deformers for as long as the
 * wound is enabled. internalStart() has to run before anything that looks through the camera or
 * tests for the tray. placeTray() has to come before moveTray() and layOnTray(), which follow the
 * pointers it sets.
 */
#include "game/surgery/wounds/wound_base.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/animator.h"
#include "engine/scene/easing.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "game/data/data_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/surgery_hand.h"
#include "game/surgery/tools/screen_shape.h"
#include "game/surgery/wounds/tray_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <fmt/format.h>
#include <algorithm>
#include <limits>

namespace game {
namespace {

constexpr float secondsToReminder = 5, secondsToSink = 0.2f;
/// Skin gives way into the body, along the mesh's own z.
constexpr glm::vec3 intoBody{0, 0, -1};
/// How far the tray that has come reaches below its place, in its own units.
constexpr float trayReach = 0.434f;
/// Its floor reaches down to here; the front wall is below.
constexpr float frontOfTray = -0.225f;

/// The lowest place of a thing's body, as its parent sees it.
float footOf(SceneObject& thing) {
    // Measured in the parent's space, because layOnTray() compares the result with frontOfTray and
    // corrects the local position by it. The thing has to have a parent.
    const glm::mat4 toParent = glm::inverse(thing.parent()->toWorld());
    // Starting from the thing's own origin, the result is never above it, and a thing without
    // meshes still gives a usable height.
    float foot = thing.localPosition().y;
    for (MeshRenderer* body : thing.componentsBelow<MeshRenderer>()) {
        const glm::mat4 toTray = toParent * body->object().toWorld();
        const Mesh& mesh = *body->sharedMesh();
        // Goes through the triangles and not the vertex list, so vertices that submesh 0 doesn't
        // use have no say.
        for (const std::uint32_t vertex : mesh.triangles(0))
            foot = std::min(foot, (toTray * glm::vec4(mesh.vertices()[vertex] * body->meshScale(), 1)).y);
    }
    return foot;
}

/// What hangs in the air would throw its shadow far away.
void throwShadow(SceneObject& thing, bool doesThrow) {
    for (MeshRenderer* body : thing.componentsBelow<MeshRenderer>())
        for (int submesh = 0; submesh < body->sharedMesh()->submeshCount(); ++submesh)
            if (body->sharedMaterial(submesh)->throwsShadow != doesThrow)
                body->material(submesh).throwsShadow = doesThrow;
}

}  // namespace

// currentPos is copied from the member originalPos, so that one has to be declared before it.
ScatterPiece::ScatterPiece(SceneObject& piece)
    : partTransform(&piece),
      partMeshFilter(piece.component<MeshRenderer>()),
      partCollider(piece.component<MeshCollider>()),
      originalPos(piece.position()),
      originalRotation(piece.rotation()),
      currentPos(originalPos) {}

void WoundBase::describe(Fields& fields) {
    InteractiveMeshBase::describe(fields);
    describeMembers(
        fields, MEMBERS(cameras, useDepression, trayTemplate, trayScale, trayCameraDistance, sizeOnTray, woundSize));
    _dent.describe(fields);
}

// The flag set here makes lateStep() drive internalLateUpdate(). With internalStart() alone,
// lateStep() does nothing and the updates have to come from whoever started the wound.
void WoundBase::startAlone() {
    internalStart();
    _startedAlone = true;
}

void WoundBase::lateStep() {
    if (_startedAlone) internalLateUpdate(Clock::get().delta());
}

void WoundBase::internalStart() {
    InteractiveMeshBase::internalStart();
    _dent.begin(startVertices().size());
    _operationstage->showStartMessage();
    _mainCamera = _operationstage->MainCamera();
    // The share of the screen's width at either side that isn't tray. With 0.21, a drop counts
    // from 0.21 to 0.79.
    _sideTrayDistance = byScreenShape(_mainCamera->pixelSize(), 0.22f, 0.21f, 0.12f);
    cancelWorkingInWound();
}

void WoundBase::internalEnable() {
    InteractiveMeshBase::internalEnable();
    if (useDepression)
        addDeformer("dent", [this](float dt) {
            _dent.shape(_meshVertices, startVertices(), intoBody, dt, _depressionDepthMultiplier);
        });
    addDeformer("reminder", [this](float dt) { updateInactivityTime(dt); });
}

void WoundBase::internalDisable() {
    InteractiveMeshBase::internalDisable();
    // Removed without asking useDepression, so the name may be one that was never added.
    removeDeformer("dent");
    removeDeformer("reminder");
}

// A hit on another renderer does nothing here and is left to the overriding class. The point goes
// on in the body's own space, and the whole hit with it for its uv and triangle.
void WoundBase::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (&filter == _myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

// The dent is told of every touch, also with a tool that has no use there. Only the tool's sound
// and effects depend on hasUse().
void WoundBase::pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) {
    _dent.press(relativePoint);
    if (hasUse(hit))
        _operationstage->PlaySfxForActiveTool();
    else
        stopToolEffects();
}

void WoundBase::onRelease() { stopToolEffects(); }

void WoundBase::stopToolEffects() {
    VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());
    _operationstage->StopSfxForActiveTool();
}

// Reports work and asks nothing, in spite of its name: it restarts the idle time and lets the
// reminder count.
void WoundBase::isWorkingInWound() {
    _inactivityTime = 0;
    _workingInWound = true;
}

// Counts only after work has been reported, and stands still during a pause. Work last reported at
// 10 seconds of play brings the reminder at 15.
void WoundBase::updateInactivityTime(float dt) {
    if (!_workingInWound || _operationstage->isPaused()) return;
    _inactivityTime += dt;
    if (_inactivityTime < secondsToReminder) return;
    // The idle time stays above the limit, so without this the reminder would come again with
    // every frame.
    cancelWorkingInWound();
    _operationstage->showReminder(_inactivityMessage);
    AudioManager::Instance()->PlaySFX(AudioEventsType::OperationIdle);
}

void WoundBase::woundReady() {
    // What comes next may bring its own guide.
    _woundHelperLogic->deactiveHelper();
    cancelWorkingInWound();
    // After an emergency the stage goes on by itself.
    if (_operationstage->IsOnQte()) return;
    _operationstage->showEndMessage();
    // Just one of the two is told. A wound under a controller leaves it to the controller how
    // things go on.
    if (_opActionController)
        _opActionController->endOpAction();
    else
        _operationstage->woundReady();
}

// Hits number the triangles through the whole mesh, submesh after submesh. If submesh 0 has 100
// triangles, those of submesh 1 begin at 100. Nothing is cleared, so calls for several submeshes
// add up.
void WoundBase::getSubmeshTriangleInfo(int submesh) {
    const Mesh& mesh = *_myMeshFilter->sharedMesh();
    const auto count = [&](int each) { return static_cast<int>(mesh.triangles(each).size() / 3); };
    int first = 0;
    for (int before = 0; before < submesh; ++before) first += count(before);
    for (int triangle = 0; triangle < count(submesh); ++triangle) triangleSubmesh[first + triangle] = submesh;
}

bool WoundBase::checkCompletition(PaintTextureConfig& currentPt, glm::vec2 texCoord) {
    if (!currentPt.covers(texCoord)) return false;
    const bool isDone = currentPt.mark(texCoord);
    // The ratio is the healed share against the share needed: 0.4 of 0.8 gives 0.5. At the end a
    // plain 1 is reported, so an overshoot doesn't show.
    changeWoundReadyRatio(isDone ? 1 : currentPt.healFraction / currentPt.healFractionNeeded);
    return isDone;
}

// Blends one brush mark from the present look towards the next, until the needed share is covered;
// then the whole place takes the next look at once. That fills the spots the brush has missed, up
// to a fifth of the place if 0.8 is enough.
bool WoundBase::paintOrFinish(PaintTextureConfig& painting, glm::vec2 uv, PaintTextureState look, const Texture& brush,
                              const std::vector<Color>& brushPixels) {
    PaintTextures& looks = *painting.polypTextures;
    if (!checkCompletition(painting, uv)) {
        paintTextureWithBrushColors(*painting.textureBase, uv, looks.pixels(painting.ptState), brushPixels,
                                    looks.pixelsTowards(look), brush.width(), looks.ImagesWidth(), looks.PaintAlphas());
        return false;
    }
    painting.resetMatrix();
    // The next pass blends from pixels(ptState), so it has to start from the look just finished.
    // Matrix and alphas are reset for the same reason: they belong to the old pass.
    painting.ptState = look;
    // Copies pixel for pixel, so the picture and the painted texture have to be of the same size.
    std::ranges::transform(looks.pixels(look), painting.textureBase->edit().begin(), toRgba8);
    looks.resetPaintAlphas();
    return true;
}

// Turns the way of worldToScreen() round, whose z is the depth. A place sent through both with
// another depth moves along its line of sight and stays put on the screen.
glm::vec3 WoundBase::underFinger(glm::vec2 fingerPos, float depth) const {
    return _mainCamera->screenToWorld({fingerPos, depth});
}

float WoundBase::depthOf(const glm::vec3& world) const { return _mainCamera->worldToScreen(world).z; }

void WoundBase::movePiece(ScatterPiece& piece, const glm::vec3& way) {
    piece.currentPos += way;
    piece.partTransform->setPosition(piece.currentPos);
}

void WoundBase::moveToDepth(ScatterPiece& piece, float depth) const {
    movePiece(piece, underFinger(_mainCamera->worldToScreen(piece.currentPos), depth) - piece.currentPos);
}

void WoundBase::lift(ScatterPiece& piece, float depth) const {
    // A piece caught while sinking would otherwise be pushed on down by its routine.
    piece.sinking.stop();
    // Undoes what putDown() did on the tray, and just once: with sizeOnTray at 0.5 the piece was
    // halved and is doubled again.
    if (std::exchange(piece.isSmall, false))
        piece.partTransform->setLocalScale(piece.partTransform->localScale() / sizeOnTray);
    piece.carryingDepth = depth;
    moveToDepth(piece, depth);
    takeUp(*piece.partTransform);
}

void WoundBase::putDown(ScatterPiece& piece) {
    if (!checkIfOnTray(piece.currentPos)) {
        piece.sinking = start(sink(piece));
        return;
    }
    // It stays above the tray, which would hide it.
    piece.isSmall = true;
    piece.partTransform->setLocalScale(piece.partTransform->localScale() * sizeOnTray);
}

// The routine keeps a reference to the piece across frames, so the piece must not move in memory
// or go away before it ends. Depth is set from the start value and not added up: half way through
// the 0.2 seconds a quarter of the way is done, and the capped timer makes it end exactly at the
// ground.
Routine WoundBase::sink(ScatterPiece& piece) {
    const float from = depthOf(piece.currentPos), way = roomBelow(piece);
    layDown(*piece.partTransform);
    for (float timer = 0; timer < secondsToSink;) {
        co_await nextFrame();
        timer = std::min(timer + Clock::get().delta(), secondsToSink);
        moveToDepth(piece, from + way * eased(Easing::quadIn, timer / secondsToSink));
    }
}

float WoundBase::roomBelow(const ScatterPiece& piece) const {
    // Tries at most this many vertices, spread over the mesh: 480 give a step of 11 and 44 tries,
    // while 30 give a step of 1 and are all tried.
    constexpr std::size_t places = 48;
    const std::vector<glm::vec3>& vertices = piece.partMeshFilter->sharedMesh()->vertices();
    float room = endlessSight;
    for (std::size_t i = 0; i < vertices.size(); i += vertices.size() / places + 1) {
        const glm::vec3 place = piece.partTransform->toWorldPoint(vertices[i] * piece.partMeshFilter->meshScale());
        // It goes below the tray.
        if (reachesTray(place)) continue;
        const Ray sight = _mainCamera->rayThrough(_mainCamera->worldToScreen(place));
        const float length = lengthOfSight(sight, *_mainCamera);
        if (length < endlessSight) room = std::min(room, depthOf(sight.at(length)) - depthOf(place));
    }
    // The tightest spot decides, so that no tried vertex sinks below what lies under it. With
    // nothing under the piece, or when it is already too deep, it stays where it is.
    return room < endlessSight ? std::max(room, 0.f) : 0;
}

void WoundBase::bringOntoScreen(ScatterPiece& piece, float depth) const {
    const glm::vec2 place = _mainCamera->worldToScreen(piece.currentPos);
    const glm::vec2 inside = _operationstage->withinReach(place);
    // Both points lie at the same depth, so the piece moves across the view and keeps its
    // distance. The given depth has to be the piece's own for it to arrive exactly inside.
    if (inside != place) movePiece(piece, underFinger(inside, depth) - underFinger(place, depth));
}

// Starts with an area turned inside out that the first place sets right, so there has to be at
// least one place.
WoundBase::CanvasArea WoundBase::canvasArea(const std::vector<glm::vec3>& places) const {
    glm::vec2 low(std::numeric_limits<float>::max()), high = -low;
    for (const glm::vec3& world : places) {
        const glm::vec2 place = canvasPosition(world);
        low = glm::min(low, place);
        high = glm::max(high, place);
    }
    return {low, high};
}

void WoundBase::moveTray(const char* trigger) {
    _trayAnimator->setTrigger(trigger);
    AudioManager::Instance()->PlaySFX(AudioEventsType::TrayEnterOrExit);
}

// Builds a tray in a scene of its own to ask it for its layouts, away from the one being played.
// layOnTray() wouldn't complain: without a layout it puts every piece in the middle.
void WoundBase::checkTrayFor(int pieces) const {
    Scene aside("Tray");
    const auto tray = SceneFiles::get().buildTemplate(trayTemplate, aside);
    if (!tray->require<TrayController>().GetProperConfiguration(pieces))
        throw ContentError(fmt::format("{} has no places for {} pieces", trayTemplate, pieces));
}

// The length of the matrix's first column is the scale along x. It stands for all three axes, so
// the operation has to be scaled evenly.
float WoundBase::worldSize() const { return glm::length(glm::vec3(object().toWorld()[0])); }

float WoundBase::trayDepth() const { return trayCameraDistance * std::min(1.f, worldSize()); }

void WoundBase::placeTray() {
    SceneObject& tray = World::get().instantiate(trayTemplate, &object());
    const glm::vec2 screen = _mainCamera->pixelSize();
    tray.setRotation(_mainCamera->object().rotation());
    // At its fixed distance it keeps its size, also when a wide screen enlarges the operation.
    tray.setLocalScale(glm::vec3(trayScale / std::max(1.f, worldSize())));
    // What is dropped onto its picture counts, and nothing does just below.
    const glm::vec3 edge = _mainCamera->screenToWorld({screen.x / 2, screen.y * trayBottom, trayDepth()});
    // The difference is trayReach along the tray's own y in world units, so turn and scale have to
    // be set before. It raises the tray until its lower end lies on the edge.
    tray.setPosition(edge + tray.toWorldPoint({0, trayReach, 0}) - tray.position());
    _trayContainerObj = &tray;
    _trayAnimator = &tray.require<Animator>();
    // The wound is switched off during an emergency.
    _trayAnimator->keepsStateWhileOff = true;
    _trayHighlight = tray.require<TrayController>().TrayHighlight;
    if (const auto* surface = tray.componentBelow<MeshRenderer>()) _trayObjTransform = &surface->object();
}

bool WoundBase::checkIfOnTray(const glm::vec3& pos) const { return isOverTray(_mainCamera->worldToViewport(pos)); }

bool WoundBase::isFingerOverTray() const { return isOverTray(_lastFingerPos / _mainCamera->pixelSize()); }

// The finger counts only for a piece that has come off. One still attached has to be over the tray
// itself.
bool WoundBase::isDroppedOnTray(const ScatterPiece& piece) const {
    return checkIfOnTray(piece.currentPos) || (piece.breakFromBody && isFingerOverTray());
}

bool WoundBase::isOverTray(glm::vec2 place) const {
    return place.y >= trayBottom && place.x >= _sideTrayDistance && place.x <= 1 - _sideTrayDistance;
}

// Begins 0.03 of the screen's height below the tray's edge, and unlike isOverTray() pays no heed
// to the sides.
bool WoundBase::reachesTray(const glm::vec3& end) const {
    return _mainCamera->worldToViewport(end).y > trayBottom - 0.03f;
}

void WoundBase::takeUp(SceneObject& piece) {
    piece.setLayerOfAll(SurgeryHand::layer);
    throwShadow(piece, false);
}

void WoundBase::layDown(SceneObject& piece) const {
    piece.setLayerOfAll(object().layer);
    throwShadow(piece, true);
}

void WoundBase::layOnTray(SceneObject& piece, int index, int all) {
    piece.setLayerOfAll(_trayObjTransform->layer);
    throwShadow(piece, false);
    // Hung on the tray first, since the position, turn and scale set below are meant in the tray's
    // space.
    piece.setParentKeepingPlace(_trayObjTransform.get());
    glm::vec3 place = middleOfTray;
    if (const auto layout = _trayContainerObj->require<TrayController>().GetProperConfiguration(all)) {
        const SceneObject& given = *layout->TrayPositions[static_cast<std::size_t>(index)];
        place = given.localPosition();
        piece.setLocalRotation(given.localRotation() * piece.localRotation());
    }
    // footOf() needs the piece in its final turn, size and place, so it is set down once before
    // measuring. A foot at -0.3 is then lifted by 0.075 to the front wall's height; one above that
    // stays.
    piece.setLocalPosition(place);
    piece.setLocalScale(piece.localScale() * sizeOnTray);
    // Nothing goes through the front wall.
    place.y += std::max(frontOfTray - footOf(piece), 0.f);
    piece.setLocalPosition(place);
}

void WoundBase::reportEfficiency(EfficiencyTypes type, float used) {
    const float value = DataManager::Instance()->EfficiencyConfigurationData.get(type);
    // Less is better: with a value of 4, using 8 gives 0.5, and using 2 is capped at 1. If nothing
    // was used there is no division, and any value above zero earns the full 1.
    _operationstage->addToolEfficiency(used > 0 ? std::clamp(value / used, 0.f, 1.f) : value > 0 ? 1.f : 0.f);
}

void WoundBase::reportEfficiency(WoundSize size, EfficiencyTypes big, EfficiencyTypes small, float used) {
    reportEfficiency(size == WoundSize::Big ? big : small, used);
}

void WoundBase::calculateCutEfficiency(WoundSize size, float finalTime) {
    reportEfficiency(size, EfficiencyTypes::ScarpelBigCut, EfficiencyTypes::ScarpelSmallCut, finalTime);
}

void WoundBase::calculateRepelCutEfficiency(float finalTime) {
    reportEfficiency(EfficiencyTypes::ScarpelRepelCut, finalTime);
}

void WoundBase::calculateLaserEfficiency(WoundSize size, float finalTime) {
    reportEfficiency(size, EfficiencyTypes::LaserBigWound, EfficiencyTypes::LaserSmallWound, finalTime);
}

void WoundBase::calculateAntisepticWoundEfficiency(WoundSize size, float finalTime) {
    reportEfficiency(size, EfficiencyTypes::AntisepticBigWound, EfficiencyTypes::AntisepticSmallWound, finalTime);
}

void WoundBase::calculateAntisepticCutEfficiency(WoundSize size, float finalTime) {
    reportEfficiency(size, EfficiencyTypes::AntisepticBigCut, EfficiencyTypes::AntisepticSmallCut, finalTime);
}

// Rated by the number of stitches where the others pass seconds, by the same rule.
void WoundBase::calculateStitchEfficiency(WoundSize size, int amount) {
    reportEfficiency(size, EfficiencyTypes::StitchBigCut, EfficiencyTypes::StitchSmallCut, static_cast<float>(amount));
}

void WoundBase::calculatePincerToTrayEfficiency(float finalTime) {
    reportEfficiency(EfficiencyTypes::PincerMoveToTray, finalTime);
}

void WoundBase::calculatePincerFromTrayEfficiency(float finalTime) {
    reportEfficiency(EfficiencyTypes::PincerMoveFromTray, finalTime);
}

}  // namespace game
