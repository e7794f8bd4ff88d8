/*
 * Takes an entry wound through its list of steps, such as cleaning, cutting and stitching, and
 * bends the skin to match. At the start the wound is measured from coloured marks in the mesh;
 * after that, _currentStateIndex walks through woundStatesDef. A press goes to the handler of the
 * current step, while the "walls" deformer turns the length of the cut, or the gaps between
 * stitches, into an opening. With an openShape the whole skin moves towards that shape; without
 * one, just the two walls are pushed apart.
 */
#include "game/surgery/wounds/enter_wound.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/core/conventions/lines.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/look/foam.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/look/plaster.h"
#include "game/surgery/look/surgery_hand.h"
#include "game/surgery/look/yarn.h"
#include "game/surgery/tissue/soft_pull.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

namespace game {
namespace {

const Registered<EnterWound> registered;

// What the colours in the channel "marks" mean
constexpr glm::vec4 startMark{1, 1, 0, 1}, endMark{1, 0, 0, 1}, rightWallMark{0, 1, 0, 1}, leftWallMark{0, 0, 1, 1};

/// How far a torn wound gapes until it is sewn: cleaning doesn't make it worse.
constexpr float tornShare = 0.75f;
/// How far one gapes around what sticks in it or has just left, and how softly any closes once it is clean.
constexpr float stuckShare = 0.4f, gapeElasticity = 7;
/// The last stitch is to be seen before a plaster covers it. That comes sooner where the operation goes on elsewhere.
constexpr float secondsToPlaster = 0.9f, secondsToPlasterOnTheWay = 0.3f, secondsToSeePlaster = 0.9f;

// A step with no guide, such as RemoveGlass, gives an empty result, and callers build on that:
// startState skips the tool setup, pressInMesh ignores the press and changeToNextState counts no
// tool usage. A new step that is worked with a tool needs a case here.
std::optional<HelperType> guideOf(EnterWoundState state) {
    switch (state) {
        case EnterWoundState::Antiseptic: return HelperType::Antiseptic;
        case EnterWoundState::Cut: return HelperType::Cut;
        case EnterWoundState::Stitch: return HelperType::Stitch;
        default: return {};
    }
}

}  // namespace

void StatePartDef::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(state, message, correctToolMessage, wrongToolMessage, mistakeMessage, inactivityMessage));
}

void EnterWoundVfxEventConfig::describe(Fields& fields) {
    VfxEventConfig::describe(fields);
    fields("eventToShowVFX", eventToShowVFX);
}

void EnterWound::describe(Fields& fields) {
    WoundBase::describe(fields);
    describeMembers(fields, MEMBERS(materialNumber, _meshRenderer, woundStatesDef, cutFactor, skinElasticity,
                                    distanceToCut, distanceForAntiseptic, antisepticNeededCompletition,
                                    stitchCloseDistance, maxStitchDist, longestStitch, helperLineWidth,
                                    antisepticMatrixSizeX, antisepticMatrixSizeY, minStitchUVSideLength,
                                    cutWoundTexture, cutBrushTexture, bodyAntisepticTexture, antisepticBrushTexture,
                                    cutWoundOpenTexture, cutHealedTexture, VfxsForStates, foam, plaster, openShape));
    _stitchLook.describe(fields);
    fields.check([this] {
        // findWound subtracts the two meshes vertex by vertex, so both need the same number of
        // vertices. They must also come in the same order, which a count can't tell.
        if (openShape && openShape->vertices().size() != _myMeshFilter->sharedMesh()->vertices().size())
            throw ContentError(openShape->name + " has another number of vertices than " +
                               _myMeshFilter->sharedMesh()->name);
        if (woundStatesDef.empty()) throw ContentError("Don't have any states to run the operation");
        const std::shared_ptr<Texture>& skin = _meshRenderer->sharedMaterial(materialNumber)->texture;
        if (!skin) throw ContentError("the skin of an entry wound needs a picture");
        // A look that is left out passes, but one that is given must match the skin in pixels. The
        // two brush textures are not held to this.
        for (const auto& look : {cutWoundTexture, bodyAntisepticTexture, cutWoundOpenTexture, cutHealedTexture})
            if (look && (look->width() != skin->width() || look->height() != skin->height()))
                throw ContentError(look->name() + " has another size than " + skin->name());
    });
}

const StatePartDef* EnterWound::stepAt(int index) const {
    return index >= 0 && index < static_cast<int>(woundStatesDef.size()) ? &woundStatesDef[static_cast<size_t>(index)]
                                                                         : nullptr;
}

// Before the first step and past the last one this gives a default definition, so callers can read
// the state and messages without checking the index.
const StatePartDef& EnterWound::step() const {
    static const StatePartDef none;
    const StatePartDef* current = stepAt(_currentStateIndex);
    return current ? *current : none;
}

// The start

void EnterWound::internalStart() {
    WoundBase::internalStart();
    prepareTextures();
    findWound();
    trimCutLook();
    _currentStateIndex = 0;
    // Begins at the goal itself, so that a torn wound already gapes when it is first seen.
    // Starting from 0, openSkin would ease it open before the player's eyes.
    _gape = gapeWhileCleaned();
    const int steps = static_cast<int>(woundStatesDef.size());
    // A step may already count when it starts.
    _operationstage->addSurgeryAction(steps);
    _operationstage->setProgressSteps(steps);
    startState(step());
}

void EnterWound::internalEnable() {
    WoundBase::internalEnable();
    addDeformer("walls", [this](float dt) { updateCut(dt); });
}

void EnterWound::internalDisable() {
    WoundBase::internalDisable();
    removeDeformer("walls");
}

// Finds the wound's ends by their marks, then lists the wall vertices by how far along the line
// between the ends they lie. The marks are compared exactly, so a colour that is slightly off
// counts as unmarked; if several vertices carry the same end mark, the last one wins.
void EnterWound::findWound() {
    const std::vector<glm::vec4>& marks = _myMeshFilter->mesh().channel("marks");
    const std::vector<glm::vec3>& vertices = startVertices();
    const std::vector<glm::vec2>& uvs = _myMeshFilter->mesh().uvs();
    for (std::size_t i = 0; i < marks.size(); ++i) {
        if (marks[i] == startMark) _woundStartPos = vertices[i], _woundStartUv = uvs[i];
        if (marks[i] == endMark) _woundEndPos = vertices[i], _woundEndUv = uvs[i];
    }
    _woundTotalLength = glm::distance(_woundStartPos, _woundEndPos);
    if (_woundTotalLength <= 0) throw ContentError(_myMeshFilter->sharedMesh()->name + " marks no wound");
    _woundDirection = (_woundEndPos - _woundStartPos) / _woundTotalLength;
    // Lies across the wound in the plane of x and y, and points to where the right wall goes. A
    // wound running along (0, 1, 0) gets (1, 0, 0); the left wall uses the same vector with a
    // multiplier of -1.
    _woundHorizontaldirection = glm::normalize(glm::cross(glm::vec3(0, 0, -1), _woundDirection));
    _woundCurrentCutPosition = _woundStartPos;

    for (std::size_t i = 0; i < marks.size(); ++i) {
        const bool isRight = marks[i] == rightWallMark;
        if (!isRight && marks[i] != leftWallMark) continue;
        const float distance = glm::distance(closestOnLine(vertices[i]), _woundStartPos);
        (isRight ? _pointsRightWall : _pointsLeftWall)
            .push_back({.vertexNumber = i, .distanceStart = distance, .initialPosition = vertices[i]});
    }
    // The binary search for the nearest wall point below relies on this order.
    for (auto* wall : {&_pointsRightWall, &_pointsLeftWall})
        std::ranges::stable_sort(*wall, {}, &WoundVertex::distanceStart);

    // With no open shape _openWay stays empty, and that is how updateCutWallPoints knows that it
    // has to move the walls itself.
    if (!openShape || _pointsRightWall.empty()) return;
    _openWay = openShape->vertices();
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        _openWay[i] -= vertices[i];
        const glm::vec3 onLine = closestOnLine(vertices[i]);
        _placesAlong.push_back(glm::distance(onLine, _woundStartPos));
        const float away = glm::dot(vertices[i] - onLine, _woundHorizontaldirection);
        // Skin further from the line averages the opening over a longer stretch, growing with the
        // square of the distance: 0.1 away reaches 0.06 to either side, 0.2 away reaches 0.24.
        // openShares uses this to smooth the skin around the cut.
        _reachAlong.push_back(6 * away * away);
        // At its very ends the wall never moves, but the skin around them does.
        const float distance = std::clamp(_placesAlong.back(), 0.1f * _woundTotalLength, 0.9f * _woundTotalLength);
        // Takes the first wall point at or beyond the place, or the last point if there is none.
        // With points at 0.2, 0.5 and 0.8, a place of 0.6 takes the one at 0.8, and so does 0.85.
        const auto after = std::ranges::lower_bound(_pointsRightWall, distance, {}, &WoundVertex::distanceStart);
        _nearestWall.push_back(
            std::min(static_cast<std::size_t>(after - _pointsRightWall.begin()), _pointsRightWall.size() - 1));
    }
}

glm::vec3 EnterWound::closestOnLine(const glm::vec3& point) const {
    return Constants::closestPointOnLine(_woundStartPos, _woundEndPos, point);
}

glm::vec2 EnterWound::onScreen(const glm::vec3& meshPoint) const {
    return _mainCamera->worldToScreen(_meshRenderer->object().toWorldPoint(meshPoint));
}

void EnterWound::OnCameraFinishedMovement() {
    const glm::vec3 start = _meshRenderer->object().toWorldPoint(_woundStartPos);
    const glm::vec2 from = canvasPosition(start);
    const float antisepticWidth = glm::distance(from, canvasPosition(start + glm::vec3(distanceForAntiseptic, 0, 0)));
    // Where a limb falls off, the surgeon sees more of its near side.
    const glm::vec3 middle = (_woundStartPos + _woundEndPos) * 0.5f;
    // Looks distanceForAntiseptic to either side of the wound's middle, takes the vertex nearest
    // to each spot by x and y alone, and averages the two on the canvas. Using real vertices
    // brings in the depth of the skin there.
    glm::vec2 antisepticMiddle(0);
    for (const float side : {-distanceForAntiseptic, distanceForAntiseptic}) {
        const glm::vec2 above(middle + side * _woundHorizontaldirection);
        const auto away = [&](const glm::vec3& vertex) { return glm::distance(glm::vec2(vertex), above); };
        antisepticMiddle += onCanvas(*std::ranges::min_element(startVertices(), {}, away)) * 0.5f;
    }
    _woundHelperLogic->setCutPosition(from, onCanvas(_woundEndPos), antisepticWidth, 0, antisepticMiddle);
    if (const auto guide = guideOf(step().state)) _woundHelperLogic->activeHelper(*guide);
}

glm::vec2 EnterWound::onCanvas(const glm::vec3& meshPoint) const {
    return canvasPosition(_meshRenderer->object().toWorldPoint(meshPoint));
}

// Takes the wall vertex nearest to the place and slides it along the wound until it is level with
// the place, keeping its distance across. A vertex at 0.42 asked for 0.4 moves back by 0.02. It
// reads the deformed vertices, so the mark follows the lip as the wound closes.
glm::vec2 EnterWound::lipAt(const std::vector<WoundVertex>& wall, float place) const {
    const glm::vec3 onLine = _woundStartPos + _woundDirection * place;
    if (wall.empty()) return onCanvas(onLine);
    const auto nearest = std::ranges::min_element(
        wall, {}, [&](const WoundVertex& each) { return std::abs(each.distanceStart - place); });
    const glm::vec3& lip = _meshVertices[nearest->vertexNumber];
    return onCanvas(lip + _woundDirection * glm::dot(_woundDirection, onLine - lip));
}

void EnterWound::markStitches() {
    std::vector<WoundLips> places;
    for (const float place : _stitches.missing(stitchCloseDistance))
        places.push_back({lipAt(_pointsRightWall, place), lipAt(_pointsLeftWall, place)});
    _woundHelperLogic->setStitchPlaces(places, onCanvas(_woundEndPos) - onCanvas(_woundStartPos));
}

void EnterWound::onEndQte() { _operationstage->showSpecialMessage(step().message); }

// Steps

void EnterWound::startState(const StatePartDef& stateDef) {
    _operationstage->operationChangeState();
    _operationstage->ResetToolGlows();
    _operationstage->showSpecialMessage(stateDef.message);
    _inactivityMessage = stateDef.inactivityMessage;
    cancelWorkingInWound();
    takeVfx(VfxsForStates, &EnterWoundVfxEventConfig::eventToShowVFX, stateDef.state);
    const auto guide = guideOf(stateDef.state);
    // Steps without a guide end here and keep the cut factor and elasticity of the step before;
    // openings during RemoveGlass are still worked out from them.
    if (!guide) return;

    _depressionDepthMultiplier = 1;
    _internalCutFactor = cutFactor;
    _internalSkinElasticity = skinElasticity;
    if (stateDef.state == EnterWoundState::Stitch) startStitching();
    if (stateDef.state == EnterWoundState::Antiseptic) startAntiseptic();
    if (stateDef.state == EnterWoundState::Cut) {
        _operationstage->ShowSelectToolGlow(OperationToolEntries::SCALPEL);
        _woundCurrentLength = _yieldedLength = 0;
        _cutDirection = 0;
    }
    // The first guide waits for the camera.
    if (_currentStateIndex > 0) _woundHelperLogic->activeHelper(*guide);
    _cloneMeshPixels = _cloneMeshTexture->colors();
    _paintAlphas.assign(_cloneMeshPixels.size(), 0.f);
}

void EnterWound::endState(const StatePartDef& stateDef) {
    _operationstage->succeedProgressStep();
    if (stateDef.state == EnterWoundState::Stitch) removeDeformer("stitch");
}

// The index moves on before endState and startState run, so step() already means the next step in
// both. The finished one is held by reference, which stays valid because the list itself doesn't
// change.
void EnterWound::changeToNextState() {
    const StatePartDef& finished = step();
    if (const auto guide = guideOf(finished.state))
        ProfileManager::Instance()->LocalProfileData->SetToolUsage(static_cast<int>(*guide));
    ++_currentStateIndex;
    endState(finished);
    if (stepAt(_currentStateIndex)) {
        startState(step());
    } else {
        if (plaster && finished.state != EnterWoundState::Cut) putPlaster();
        woundReady();
    }
    // The thing on the tray has been heard. The last stitch sounds like those before it.
    if (finished.state == EnterWoundState::RemoveGlass)
        _operationstage->ShowSilentGoodFeedback();
    else
        _operationstage->ShowGoodFeedback();
}

float EnterWound::secondsOfPride() const {
    return plaster && plaster->object().isActive() ? secondsToSeePlaster : WoundBase::secondsOfPride();
}

void EnterWound::putPlaster() {
    if (auto* hand = World::get().find<SurgeryHand>()) hand->leave();
    const float delay = _operationstage->isEndOperationBlock() ? secondsToPlaster : secondsToPlasterOnTheWay;
    // The stitches and the treated skin are swapped for the healed look in the callback, not here,
    // so that the last stitch stays in view during the delay.
    plaster->land(delay, _meshRenderer->object().component<Fur>(), [this] {
        for (SceneObject* stitch : stitchesOn(_meshRenderer->object())) stitch->setActive(false);
        _meshRenderer->material(materialNumber).texture = cutHealedTexture ? cutHealedTexture : bodyAntisepticTexture;
    });
}

// Only presses on the wound's own submesh count. The right tool goes to the handler of the step,
// another tool is a mistake, and MAX is neither.
void EnterWound::pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) {
    WoundBase::pressInMesh(relativePoint, hit);
    if (!triangleSubmesh.contains(hit.triangle)) return;
    const EnterWoundState state = step().state;
    if (!guideOf(state)) return;
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    if (state == EnterWoundState::Antiseptic && tool == OperationToolEntries::APPLICATOR)
        antisepticPress(relativePoint, hit);
    else if (state == EnterWoundState::Cut && tool == OperationToolEntries::SCALPEL)
        cutPress(relativePoint, hit);
    else if (state == EnterWoundState::Stitch && tool == OperationToolEntries::NEEDLE_THREAD)
        stitchPress(relativePoint, hit);
    else if (tool != OperationToolEntries::MAX)
        _operationstage->operationMistake(_lastFingerPos);
}

// Walls

void EnterWound::updateCut(float dt) {
    // The order matters: openSkin reads the deltas set by the walls, markStitches reads the
    // vertices after they have moved, and checkCloseWound comes last because it may change the
    // step. _woundStartOpen is cleared once both walls have used it, so it makes them jump open
    // for a single update.
    updateCutWallPoints(dt, _pointsRightWall, 1);
    updateCutWallPoints(dt, _pointsLeftWall, -1);
    _woundStartOpen = false;
    openSkin(dt);
    if (step().state == EnterWoundState::Stitch) markStitches();
    checkCloseWound();
}

bool EnterWound::isTorn() const {
    const auto isCut = [](const StatePartDef& each) { return each.state == EnterWoundState::Cut; };
    return woundStatesDef.front().state == EnterWoundState::Antiseptic &&
           woundStatesDef.back().state == EnterWoundState::Stitch && std::ranges::none_of(woundStatesDef, isCut);
}

// Something stuck in the wound goes before the tear. For Antiseptic, RemoveGlass, Antiseptic,
// Stitch both cleanings gape by 0.4, although isTorn holds; without the RemoveGlass step, cleaning
// would gape by 0.75.
float EnterWound::gapeWhileCleaned() const {
    const auto holdsThing = [](const StatePartDef* each) {
        return each && each->state == EnterWoundState::RemoveGlass;
    };
    if (step().state != EnterWoundState::Antiseptic) return 0;
    if (holdsThing(stepAt(_currentStateIndex + 1)) || holdsThing(stepAt(_currentStateIndex - 1))) return stuckShare;
    return isTorn() ? tornShare : 0;
}

void EnterWound::openSkin(float dt) {
    const bool isCleaned = stateOfWalls() == EnterWoundState::Antiseptic;
    const float most = isTorn() ? tornShare : 1;
    if (isCleaned) _gape += (gapeWhileCleaned() - _gape) * elasticShare(gapeElasticity, dt);
    if (stateOfWalls() == EnterWoundState::Cut)
        _yieldedLength += (_woundCurrentLength - _yieldedLength) * elasticShare(_internalSkinElasticity, dt);
    if (stateOfWalls() == EnterWoundState::Cut || stateOfWalls() == EnterWoundState::Stitch) {
        const std::vector<float> shares = openShares();
        for (std::size_t i = 0; i < _openWay.size(); ++i) _meshVertices[i] += _openWay[i] * most * shares[i];
        return;
    }
    // While a thing is being removed, _gape is collected anew as the widest opening on the skin. A
    // cleaning that follows eases on from that value, so the wound doesn't jump between the steps.
    if (!isCleaned) _gape = 0;
    for (std::size_t i = 0; i < _nearestWall.size(); ++i) {
        const WoundVertex& wall = _pointsRightWall[_nearestWall[i]];
        const float widest = openingAt(wall.distanceStart, _woundTotalLength, cutFactor);
        const float open = isCleaned ? _gape : widest > 0 ? most * std::min(1.f, wall.currentDelta / widest) : 0;
        _meshVertices[i] += _openWay[i] * open;
        _gape = std::max(_gape, open);
    }
}

// Gives each vertex the mean of openShareAt over its reach. Running sums over 128 pieces make each
// mean one subtraction and one division, however long the reach is.
std::vector<float> EnterWound::openShares() const {
    constexpr int pieces = 128;
    const float length = _woundTotalLength / pieces;
    std::array<float, pieces + 1> sums{};
    for (std::size_t i = 0; i < pieces; ++i)
        sums[i + 1] = sums[i] + length * openShareAt((static_cast<float>(i) + 0.5f) * length);
    const auto sumTo = [&](float place) {
        const float at = place / length;
        // The far end of the wound gives 128, which has no piece after it; it is held at piece 127
        // and blended fully to the last sum.
        const auto piece = std::min(static_cast<std::size_t>(at), sums.size() - 2);
        return std::lerp(sums[piece], sums[piece + 1], at - static_cast<float>(piece));
    };
    std::vector<float> shares;
    for (std::size_t i = 0; i < _openWay.size(); ++i) {
        // A reach of at least half a piece keeps the stretch from shrinking to nothing, which
        // would divide by zero for vertices right on the line.
        const float reach = std::max(_reachAlong[i], length / 2), from = std::max(0.f, _placesAlong[i] - reach),
                    to = std::min(_woundTotalLength, _placesAlong[i] + reach);
        shares.push_back((sumTo(to) - sumTo(from)) / (to - from));
    }
    return shares;
}

// Says how much of the open shape applies at a place. The shape already narrows to its ends, so
// its own profile is divided out and that of the gap put in. A fully yielded cut gives 1
// everywhere; one yielded over the first half gives about 0.71 at a quarter of the wound, from
// 0.66 / 0.92.
float EnterWound::openShareAt(float place) const {
    const bool isCut = stateOfWalls() == EnterWoundState::Cut;
    const Stitches::StitchPoint gap =
        isCut ? Stitches::StitchPoint{_cutDirection < 0 ? _woundTotalLength - _woundCurrentLength : 0,
                                      _woundCurrentLength}
              : _stitches.gapAt(place);
    if (gap.length <= (isCut ? 0 : stitchCloseDistance)) return 0;
    const auto eye = [](float part) {
        return std::pow(std::max(0.f, 1 - std::pow(std::abs(2 * part - 1), 3.f)), 0.6f);
    };
    // Keeping clear of 0 and 1 stops eye(part) from becoming zero in the division. Places outside
    // the gap are clamped to its edge, where the eye is 0, and so stay shut.
    const float part = std::clamp(place / _woundTotalLength, 0.001f, 0.999f),
                inGap = std::clamp((part * _woundTotalLength - gap.start) / gap.length, 0.f, 1.f),
                wide = std::pow((isCut ? _yieldedLength : gap.length) / _woundTotalLength, 0.6f);
    return std::min(1.f, wide * eye(inGap) / eye(part));
}

void EnterWound::updateCutWallPoints(float deltaTime, std::vector<WoundVertex>& wall, float deltaMultiplier) {
    // Stitches are measured from the wound's start, a cut from where it began.
    const bool fromEnd = _cutDirection < 0 && stateOfWalls() != EnterWoundState::Stitch;
    // With a cut begun at the far end of a wound 2 long, a vertex at 1.5 has a place of 0.5.
    // Vertices the cut hasn't reached are passed over.
    for (WoundVertex& vertex : wall) {
        const float place = fromEnd ? _woundTotalLength - vertex.distanceStart : vertex.distanceStart;
        if (place > _woundCurrentLength) continue;
        const float wanted = getcenterDelta(place);
        float& delta = vertex.currentDelta;
        // Narrowing is followed at once, so a pulled stitch closes the lips directly, while
        // widening eases in like yielding skin.
        if (wanted < delta || _woundStartOpen)
            delta = wanted;
        else
            delta += elasticShare(_internalSkinElasticity, deltaTime) * (wanted - delta);
        if (_openWay.empty()) _meshVertices[vertex.vertexNumber] += _woundHorizontaldirection * delta * deltaMultiplier;
    }
}

// Once the last step is over, the walls still take its state, so a finished wound keeps its form
// instead of falling back to the default step.
EnterWoundState EnterWound::stateOfWalls() const {
    const StatePartDef* last = stepAt(_currentStateIndex - 1);
    return stepAt(_currentStateIndex) || !last ? step().state : last->state;
}

// When stitching, each gap opens like a small wound of its own: in a gap from 0.3 to 0.7, place
// 0.4 is 0.1 into a length of 0.4. Gaps up to stitchCloseDistance count as shut, a limit
// openShareAt applies as well, so the two must agree.
float EnterWound::getcenterDelta(float posLength) const {
    switch (stateOfWalls()) {
        case EnterWoundState::Cut:
        case EnterWoundState::RemoveGlass: return openingAt(posLength, _woundCurrentLength, _internalCutFactor);
        case EnterWoundState::Stitch: {
            const Stitches::StitchPoint gap = _stitches.gapAt(posLength);
            return gap.length > stitchCloseDistance ? openingAt(posLength - gap.start, gap.length, _internalCutFactor)
                                                    : 0;
        }
        default: return 0;
    }
}

void EnterWound::checkCloseWound() {
    if (step().state != EnterWoundState::Stitch || _stitchWoundClosed || !_stitches.isClosed(stitchCloseDistance))
        return;
    // Set before the step changes, so the closing is rated and reported once.
    _stitchWoundClosed = true;
    calculateStitchEfficiency(woundSize, _stitchCount);
    changeToNextState();
    GameLog::Log("Wound closed");
}

}  // namespace game
