/*
 * Turns touches of the applicator, the scalpel and the needle into progress on a straight wound,
 * and paints their marks on a private copy of the skin's texture. Each press is projected on the
 * wound's line: cleaning ticks off a grid around it, cutting pushes a tip along it, and stitching
 * gathers a stroke that has to cross it. prepareTextures must have made the copy before anything
 * is painted. Cleaning and cutting go on to the next step themselves, while stitching only reports
 * its share. Stitching also fills the healed picture that a following cleaning uncovers, so those
 * two steps depend on their order.
 */
#include "game/surgery/wounds/enter_wound.h"

#include "engine/base/clock.h"
#include "game/core/conventions/lines.h"
#include "game/surgery/look/foam.h"
#include "game/surgery/look/fur.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

// What the applicator, the scalpel and the needle do to an entry wound
namespace game {
namespace {

constexpr float secondsToClose = 0.25f, halfOfYarn = 0.045f;
/// So close together, dabs of foam leave no skin between them.
constexpr float betweenDabs = 0.13f;

// A missing picture gives an empty list, which the antiseptic code takes to mean that there is
// nothing to paint.
std::vector<Color> colorsOf(const std::shared_ptr<Texture>& picture) {
    return picture ? picture->colors() : std::vector<Color>{};
}

int widthOf(const std::shared_ptr<Texture>& picture) { return picture ? picture->width() : 0; }

}  // namespace

// Needs at least one step, because the first decides the look: a wound that begins with stitching
// or removal has no cut before it, so it takes the open picture if there is one.
void EnterWound::prepareTextures() {
    Material& skin = _meshRenderer->material(materialNumber);
    const EnterWoundState first = woundStatesDef.front().state;
    const bool isOpen = first == EnterWoundState::Stitch || first == EnterWoundState::RemoveGlass;
    // Painting changes pixels in place, so it works on a copy and leaves the source picture as it
    // was.
    _cloneMeshTexture = (isOpen && cutWoundOpenTexture ? cutWoundOpenTexture : skin.texture)->copy();
    skin.texture = _cloneMeshTexture;
    _cutBrushPixels = colorsOf(cutBrushTexture);
    _antisepticBrushPixels = colorsOf(antisepticBrushTexture);
    getSubmeshTriangleInfo(materialNumber);
}

void EnterWound::playToolEffect(const glm::vec3& worldPoint) {
    VFXManager::Instance()->PlayWorldVFX(_operationstage->GetVFXForCurrentTool(), worldPoint);
}

// Antiseptic

void EnterWound::startAntiseptic() {
    _antisepticReadyfraction = 0;
    _antisepticCheckMatrix.assign(static_cast<std::size_t>(antisepticMatrixSizeX * antisepticMatrixSizeY), false);
    // Healed skin keeps its stitches.
    const StatePartDef* before = stepAt(_currentStateIndex - 1);
    // The healed picture exists only if startStitching found this cleaning step ahead of it.
    // Without it the common antiseptic picture is used.
    const bool isStitched = before && before->state == EnterWoundState::Stitch && _cloneHealTexture;
    _antisepticPixels = isStitched ? _cloneHealPixels : colorsOf(bodyAntisepticTexture);
    _operationstage->ShowSelectToolGlow(OperationToolEntries::APPLICATOR);
    _efficiencyTimer = 0;
}

// Touches beside the wound still add to the time, since the timer runs before the distance test.
// They leave no paint, foam or progress.
void EnterWound::antisepticPress(const glm::vec3& relativePoint, const RayHit& hit) {
    _woundHelperLogic->touchCorrectAction();
    _efficiencyTimer += secondsOfTouch();
    const glm::vec3 onLine = closestOnLine(relativePoint), offset = relativePoint - onLine;
    if (glm::length(offset) >= distanceForAntiseptic) return;
    isWorkingInWound();
    if (!_antisepticPixels.empty())
        paintTextureWithBrushColors(*_cloneMeshTexture, hit.uv, _cloneMeshPixels, _antisepticBrushPixels,
                                    _antisepticPixels, widthOf(antisepticBrushTexture), _cloneMeshTexture->width(),
                                    _paintAlphas);
    playToolEffect(hit.point);
    if (foam) {
        const SceneObject& skin = _meshRenderer->object();
        const auto* fur = skin.component<Fur>();
        const glm::vec3 overFur(0, 0, fur ? fur->heightAt(relativePoint) : 0);
        // The hit's normal is in world space and the foam lives in the skin's space, so the
        // inverse rotation brings it there.
        foam->add(relativePoint + overFur, glm::inverse(skin.rotation()) * hit.normal);
    }
    const bool isDone = markAntiseptic(onLine, offset);
    // The share is measured against what is needed, not against the whole grid. With the default 4
    // by 2 cells and 0.9, seven cells give 0.875, which is too little, so all eight must be
    // touched.
    changeWoundReadyRatio(_antisepticReadyfraction / antisepticNeededCompletition);
    if (!isDone) return;
    if (foam) {
        spreadFoam(hit);
        foam->burst();
    }
    // No speck is left where the finger has not been.
    if (!_antisepticPixels.empty())
        std::ranges::transform(_antisepticPixels, _cloneMeshTexture->edit().begin(), toRgba8);
    calculateAntisepticCutEfficiency(woundSize, _efficiencyTimer);
    // The end of the wound stops all effects that show.
    const VFXId healed = _healedVfxToShowOnCurrentState;
    // Both the efficiency and the effect are taken before this call, as they belong to the step
    // that ends here.
    changeToNextState();
    VFXManager::Instance()->PlayWorldVFX(healed, hit.point);
}

// Lays an even grid of dabs over the same rectangle that markAntiseptic checks, and skips the
// cells the finger has touched. With the default 0.15 the rectangle is 0.3 wide, which gives two
// rows, at a quarter and three quarters of the width. If either count is zero the loop never runs,
// so nothing is divided by it.
void EnterWound::spreadFoam(const RayHit& hit) {
    const glm::vec3 normal = glm::inverse(_meshRenderer->object().rotation()) * hit.normal;
    const float length = _woundTotalLength + 2 * distanceForAntiseptic, width = 2 * distanceForAntiseptic;
    const int columns = static_cast<int>(length / betweenDabs), rows = static_cast<int>(width / betweenDabs);
    for (int i = 0; i < columns * rows; ++i) {
        const float x = (static_cast<float>(i % columns) + 0.5f) / static_cast<float>(columns),
                    y = (static_cast<float>(i / columns) + 0.5f) / static_cast<float>(rows);
        // Finds the cell of the check grid in which the dab's middle lies. It must count row by
        // row just as markAntiseptic does.
        const int cell = static_cast<int>(y * static_cast<float>(antisepticMatrixSizeY)) * antisepticMatrixSizeX +
                         static_cast<int>(x * static_cast<float>(antisepticMatrixSizeX));
        if (_antisepticCheckMatrix[static_cast<std::size_t>(cell)]) continue;
        const glm::vec3 place = _woundStartPos + _woundDirection * (x * length - distanceForAntiseptic) +
                                _woundHorizontaldirection * (y * width - distanceForAntiseptic);
        const auto away = [&](const glm::vec3& vertex) { return glm::distance(vertex, place); };
        // The place lies in the flat plane of the wound, so the nearest vertex of the mesh stands
        // in for it and the foam follows the skin's shape. This searches all vertices for each
        // dab.
        foam->add(*std::ranges::min_element(_meshVertices, {}, away), normal);
    }
}

// True only for the touch that reaches the needed share; later ones return false at once, so the
// step can't end twice. The grid reaches past the wound by distanceForAntiseptic on all sides.
// With 0.15 and two rows, a touch 0.05 to the negative side gives 0.1 / 0.3 * 2 = 0.67, row 0, and
// one 0.05 to the other side 1.33, row 1.
bool EnterWound::markAntiseptic(const glm::vec3& onLine, const glm::vec3& offset) {
    if (_antisepticReadyfraction >= antisepticNeededCompletition) return false;
    // A touch beyond an end has an offset that points along the line, and the dot product adds
    // that part with its sign.
    const float along = glm::distance(_woundStartPos, onLine) + glm::dot(offset, _woundDirection);
    const float across = glm::dot(offset, _woundHorizontaldirection);
    const float length = _woundTotalLength + 2 * distanceForAntiseptic, width = 2 * distanceForAntiseptic;
    const int x =
        static_cast<int>((along + distanceForAntiseptic) / length * static_cast<float>(antisepticMatrixSizeX));
    const int y =
        static_cast<int>((across + distanceForAntiseptic) / width * static_cast<float>(antisepticMatrixSizeY));
    // Keeps a touch on the very border from reaching outside the grid.
    if (x < 0 || y < 0 || x >= antisepticMatrixSizeX || y >= antisepticMatrixSizeY) return false;
    _antisepticCheckMatrix[static_cast<std::size_t>(y * antisepticMatrixSizeX + x)] = true;
    _antisepticReadyfraction = static_cast<float>(std::ranges::count(_antisepticCheckMatrix, true)) /
                               static_cast<float>(_antisepticCheckMatrix.size());
    return _antisepticReadyfraction >= antisepticNeededCompletition;
}

// Cut

void EnterWound::trimCutLook() {
    // Works on the cut picture's own pixels, with half the brush's width as the reach. The wound's
    // ends on the texture must be known by now.
    if (!cutWoundTexture || !cutBrushTexture) return;
    _cutWoundPixels = colorsOf(cutWoundTexture);
    const int width = cutWoundTexture->width();
    const glm::vec2 size(width, cutWoundTexture->height());
    const glm::vec3 from(_woundStartUv * size, 0), to(_woundEndUv * size, 0);
    const float reach = static_cast<float>(cutBrushTexture->width()) / 2;
    for (std::size_t i = 0; i < _cutWoundPixels.size(); ++i) {
        const glm::vec3 pixel(static_cast<int>(i) % width, static_cast<int>(i) / width, 0);
        // Only the alpha goes to zero; the colour stays.
        if (glm::distance(Constants::closestPointOnLine(from, to, pixel), pixel) > reach) _cutWoundPixels[i].a = 0;
    }
}

// Takes the texture to run evenly along the seam: a quarter of the way along the wound is a
// quarter of the way between its two texture points. The wound's length must not be zero.
glm::vec2 EnterWound::seamOnTexture(const glm::vec3& onLine) const {
    return glm::mix(_woundStartUv, _woundEndUv, glm::distance(onLine, _woundStartPos) / _woundTotalLength);
}

void EnterWound::paintCut(glm::vec2 uv) {
    if (cutWoundTexture)
        paintTextureWithBrushColors(*_cloneMeshTexture, uv, _cloneMeshPixels, _cutBrushPixels, _cutWoundPixels,
                                    widthOf(cutBrushTexture), _cloneMeshTexture->width(), _paintAlphas);
}

void EnterWound::paintCutBehindBlade(const glm::vec3& tip, glm::vec2 finger) {
    const glm::vec2 seam = _woundEndUv - _woundStartUv, size(_cloneMeshTexture->width(), _cloneMeshTexture->height());
    // The brush's radius as a share of the seam, both in texels. A brush 32 wide on a seam of 160
    // gives 0.1, so the dab's middle stays a tenth of the seam behind the tip and its front edge
    // just meets it.
    const float reach = static_cast<float>(widthOf(cutBrushTexture)) / 2 / glm::length(seam * size);
    const glm::vec2 back = seam * (reach * static_cast<float>(-_cutDirection));
    // An unsteady finger leaves no gap.
    for (const glm::vec2 place : {seamOnTexture(tip), finger}) paintCut(place + back);
}

void EnterWound::paintCutToEnd(const glm::vec3& from) {
    const glm::vec3 end = _cutDirection > 0 ? _woundEndPos : _woundStartPos;
    // The last stretch can be as long as distanceToCut, since the cut ends early. Five dabs from
    // the old tip fill it, and they need no setting back because the whole seam is open now.
    for (const float part : {0.f, 0.25f, 0.5f, 0.75f, 1.f}) paintCut(seamOnTexture(glm::mix(from, end, part)));
}

// The first touch near an end picks the direction, and from then on the finger has to stay near
// the tip. Depth is left out of the distance, so the height of the skin doesn't matter.
void EnterWound::cutPress(const glm::vec3& relativePoint, const RayHit& hit) {
    _woundHelperLogic->touchCorrectAction();
    const auto isNear = [&](const glm::vec3& point) {
        return glm::distance(glm::vec2(relativePoint), glm::vec2(point)) <= distanceToCut;
    };
    if (_cutDirection == 0) {
        // The start wins where a short wound has both ends within reach.
        _cutDirection = isNear(_woundStartPos) ? 1 : isNear(_woundEndPos) ? -1 : 0;
        if (_cutDirection == 0) return;
        _cutStartPos = _woundCurrentCutPosition = _cutDirection > 0 ? _woundStartPos : _woundEndPos;
    }
    if (!isNear(_woundCurrentCutPosition))
        return VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());

    const glm::vec3 tip = closestOnLine(relativePoint);
    float length = glm::distance(tip, _cutStartPos);
    // It may end as far from the mark as it may begin.
    const bool isDone = _woundTotalLength - length <= distanceToCut;
    if (isDone) length = _woundTotalLength;
    // The cut only ever grows.
    if (length > _woundCurrentLength) {
        isWorkingInWound();
        const float now = static_cast<float>(Clock::get().gameTime());
        // The time runs from the first growth, not from the first touch, so waiting at the mark
        // costs nothing.
        if (_woundCurrentLength == 0) _efficiencyStartTime = now;
        changeWoundReadyRatio(length / _woundTotalLength);
        _woundCurrentLength = length;
        const glm::vec3 before = std::exchange(_woundCurrentCutPosition, tip);
        if (isDone) {
            paintCutToEnd(before);
            VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());
            calculateCutEfficiency(woundSize, now - _efficiencyStartTime);
            // Leaves before the tool's effect is played below, which would start again what was
            // just stopped.
            return changeToNextState();
        }
        paintCutBehindBlade(tip, hit.uv);
        // The cut goes on from its tip alone, so that is where the line begins now.
        _woundHelperLogic->setCutLine(onCanvas(tip), onCanvas(_cutDirection > 0 ? _woundEndPos : _woundStartPos));
    }
    playToolEffect(hit.point);
}

// Stitches

void EnterWound::startStitching() {
    _stitches = Stitches(_woundTotalLength);
    _stitchCount = 0;
    _stitchWoundClosed = false;
    // The walls count as open over their full length, whether they were cut in an earlier step or
    // torn from the start.
    _woundCurrentLength = _woundTotalLength;
    _woundStartOpen = true;
    _depressionDepthMultiplier = 0.2f;
    addDeformer("stitch", [this](float) { updateStitch(); });
    const StatePartDef* next = stepAt(_currentStateIndex + 1);
    // A second picture is kept only if the wound is cleaned afterwards. tryStitch paints the yarn
    // on both, so the healed skin shows the same stitches.
    if (next && next->state == EnterWoundState::Antiseptic && cutHealedTexture) {
        _cloneHealTexture = cutHealedTexture->copy();
        _cloneHealPixels = _cloneHealTexture->colors();
    }
    _operationstage->ShowSelectToolGlow(OperationToolEntries::NEEDLE_THREAD);
    _stitch = StitchStroke(_operationstage->getLineRenderer(), helperLineWidth, fingerReach());
}

void EnterWound::stitchPress(const glm::vec3& relativePoint, const RayHit& hit) {
    // Tells updateStitch that the finger is still down.
    _stitchIsPressing = true;
    _woundHelperLogic->touchCorrectAction();
    const bool isInside = glm::distance(relativePoint, closestOnLine(relativePoint)) <= maxStitchDist;
    const glm::vec2 textureSize(_cloneMeshTexture->width(), _cloneMeshTexture->height());
    const auto result =
        _stitch.touch({relativePoint, onScreen(relativePoint), hit.uv * textureSize}, hit.point, isInside);
    _stitch.follow(hit.point);
    if (result == StitchStroke::Touch::Missed) tellOfMistakeAt(hit, StitchStroke::beside);
    if (result == StitchStroke::Touch::Done) tryStitch();
    if (result == StitchStroke::Touch::TurnedBack) askForSingleStitches();
}

// There is no release event here: a run without a press since the last one means that the finger
// was lifted. A stroke cut short by a pause is not judged as a stitch.
void EnterWound::updateStitch() {
    if (std::exchange(_stitchIsPressing, false) || !_stitch.isUnderWay()) return;
    if (_stitch.lift() && !_operationstage->isPaused()) tryStitch();
}

// Turns the stroke into a stitch if it crosses the right wall, doesn't run along the wound and has
// enough yarn on both sides. A mere tap gets a hint and is no mistake.
void EnterWound::tryStitch() {
    if (isTap(_stitch.onScreen())) return hint(StitchStroke::notAcross);
    std::vector<glm::vec2> wall;
    // Uses the walls' initial positions, so how wide the wound gapes at the moment doesn't change
    // where a stroke crosses.
    for (const WoundVertex& vertex : _pointsRightWall) wall.push_back(onScreen(vertex.initialPosition));
    const auto crossing = _stitch.crossing(wall);
    if (!crossing || _stitch.runsAlong(onScreen(_woundEndPos) - onScreen(_woundStartPos)))
        return tellOfMistake(StitchStroke::notAcross);
    // The crossing divides the stroke by its share. A stroke of 20 texels crossed at 0.25 has
    // sides of 5 and 15, and 5 is below the default minimum of 6.
    const float length = _stitch.lengthOnTexture(), left = length * crossing->at.onSecond, right = length - left;
    if (std::min(left, right) < static_cast<float>(minStitchUVSideLength)) {
        GameLog::Log("stitch side lenght too short, stitch2dLineUVLeftLength: {} stitch2dLineUVRightLength: {}", left,
                     right);
        return tellOfMistake(StitchStroke::notAcross);
    }
    isWorkingInWound();
    const WoundVertex &before = _pointsRightWall[crossing->segment], &after = _pointsRightWall[crossing->segment + 1];
    const float part = crossing->at.onFirst;
    // Interpolates between the two wall vertices around the crossing: halfway between 0.4 and 0.6
    // it is 0.5. The clamp keeps the stitch on the wound if a vertex lies past its ends.
    _stitches.add(std::clamp(std::lerp(before.distanceStart, after.distanceStart, part), 0.f, _woundTotalLength));
    ++_stitchCount;
    // Comes after the check of the sides, which judges the stroke as drawn, and before painting
    // and sewing, which use the trimmed one.
    _stitch.trim(crossing->at.onSecond, longestStitch);
    _stitch.paint(_stitchLook, *_cloneMeshTexture, _cloneMeshPixels);
    if (_cloneHealTexture) _stitch.paint(_stitchLook, *_cloneHealTexture, _cloneHealPixels);
    _stitch.sew(glm::mix(before.initialPosition, after.initialPosition, part), _meshRenderer->object(), *_mainCamera);
    start(pressFur(_stitch.start().local, _stitch.end().local));
    changeWoundReadyRatio(_stitches.closedShare(stitchCloseDistance));
}

// The ends are passed by value because the routine outlives the call, and the stroke may be a new
// one when it wakes. They become world points only after the wait, where the skin is then.
Routine EnterWound::pressFur(glm::vec3 from, glm::vec3 to) {
    // The wound's edges come together first, and bring their fur along.
    co_await seconds(secondsToClose);
    const SceneObject& skin = _meshRenderer->object();
    if (auto* fur = skin.component<Fur>()) fur->flatten(skin.toWorldPoint(from), skin.toWorldPoint(to), halfOfYarn);
}

}  // namespace game
