/*
 * Lets the player paint polyps on an organ from sore to burnt to healed. At the start findPolyps
 * makes an entry in polypsConfig for each submesh after the first; a press finds its entry by the
 * triangle that was hit and goes to burn or heal as the entry's state says, and both paint through
 * one shared step that reports when a look is finished. The same state decides which tool an entry
 * waits for, whether it gets a guide and whether it goes flat. Counts of burnt and of unhealed
 * polyps choose the messages and end the work.
 */
#include "game/surgery/wounds/polyp_removal.h"

#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "game/profile/profile_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/common.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<PolypRemoval> registered;

constexpr float secondsToFlatten = 0.45f;
/// A guide is larger than its polyp by this, and leaves the face free.
constexpr float roomForFace = 1.27f;

}  // namespace

void PolypRemovalVfxEventConfig::describe(Fields& fields) {
    VfxEventConfig::describe(fields);
    fields("polypStateToShowVFX", polypStateToShowVFX);
}

void PolypRemoval::describe(Fields& fields) {
    WoundBase::describe(fields);
    describeMembers(fields, MEMBERS(_meshRenderer, healedShape, belongings, matrixShortDivision, matrixLargeDivision,
                                    healFractionNeeded, burnBrushTexture, healBrushTexture, afraidTextures,
                                    afertPusStageTutorialDone, polypTextures, burnPolypMessage, onlyBurntMessage,
                                    laserCorrectToolMessage, antisepticCorrectToolMessage, wrongToolMessage,
                                    mistakeMessage, burnInactivityMessage, healInactivityMessage, VfxsForStates));
    fields.check([this] {
        if (!burnBrushTexture || !healBrushTexture) throw ContentError("polyps need a brush to burn and one to heal");
        for (const PaintTextures& look : polypTextures)
            if (!look.start || !look.burn || !look.heal)
                throw ContentError("a polyp needs a picture to start with, a burnt one and a healed one");
        // Has to follow the loop above, since lookOf reads the name of each start picture without
        // asking whether there is one.
        checkPolyps();
        const Mesh& organ = *_myMeshFilter->sharedMesh();
        // flatten uses one index for both meshes, so their vertices have to match one to one.
        if (healedShape && healedShape->vertices().size() != organ.vertices().size())
            throw ContentError(healedShape->name + " has another number of vertices than " + organ.name);
    });
}

const PaintTextures* PolypRemoval::lookOf(int submesh) const {
    const auto& picture = _meshRenderer->sharedMaterial(submesh)->texture;
    // Pictures are compared by name; the first set whose start or clean picture has the name of
    // the material's texture is taken.
    const auto look = std::ranges::find_if(polypTextures, [&](const PaintTextures& each) {
        return picture &&
               (each.start->name() == picture->name() || (each.clean && each.clean->name() == picture->name()));
    });
    return look == polypTextures.end() ? nullptr : &*look;
}

// Needs a submesh with a known picture, as the result of lookOf isn't tested here; checkPolyps
// calls it only after that test.
bool PolypRemoval::isPolyp(int submesh) const {
    return lookOf(submesh)->start->name() == _meshRenderer->sharedMaterial(submesh)->texture->name();
}

void PolypRemoval::checkPolyps() const {
    const Mesh& organ = *_myMeshFilter->sharedMesh();
    bool hasPolyp = false;
    for (int submesh = 1; submesh < organ.submeshCount(); ++submesh) {
        if (!lookOf(submesh))
            throw ContentError("paint textures not found for material " + _meshRenderer->sharedMaterial(submesh)->name);
        hasPolyp |= isPolyp(submesh);
    }
    if (!hasPolyp) throw ContentError(organ.name + " has no polyp, so the work on it could never end");
}

void PolypRemoval::internalStart() {
    WoundBase::internalStart();
    // Comes before the lines below, which need the number of polyps that it counts.
    findPolyps();
    _activePolyps = _totalPolyps;
    _operationstage->ShowSelectToolGlow(OperationToolEntries::LASER);
    // Each is burnt and healed.
    _operationstage->addSurgeryAction(2 * _totalPolyps);
    // Three polyps make six steps: paint reports one for each finished burn and one for each
    // finished healing. Clean places don't count.
    _operationstage->setProgressSteps(2 * _totalPolyps);
    _burnBrushPixels = burnBrushTexture->colors();
    _healBrushPixels = healBrushTexture->colors();
}

void PolypRemoval::internalEnable() {
    WoundBase::internalEnable();
    if (healedShape) addDeformer("flat", [this](float dt) { flatten(dt); });
}

void PolypRemoval::flatten(float dt) {
    for (auto& [submesh, polyp] : polypsConfig) {
        if (polyp.painting.ptState != PaintTextureState::Heal) continue;
        // The time stops at its end but the offset is still added in each later frame, because the
        // mesh starts again from its rest shape and the bump would otherwise come back.
        polyp.timeSinceHealed = std::min(polyp.timeSinceHealed + dt, secondsToFlatten);
        // Back-in easing dips below zero at first, so the bump swells a little before it sinks.
        const float share = eased(Easing::backIn, polyp.timeSinceHealed / secondsToFlatten);
        for (const std::uint32_t vertex : polyp.vertices)
            _meshVertices[vertex] += (healedShape->vertices()[vertex] - startVertices()[vertex]) * share;
    }
}

// With a healed shape this is 0.9 seconds, twice what the flattening takes; without one nothing
// goes flat, and there is nothing to wait for.
float PolypRemoval::secondsOfPride() const { return healedShape ? 2 * secondsToFlatten : 0; }

bool PolypRemoval::needsLaserFirst() const {
    // Content that leaves onlyBurntMessage at None turns this hint off, and the general messages
    // are used instead.
    return _polypsBurn < _totalPolyps && onlyBurntMessage != SpecialMessages::None;
}

bool PolypRemoval::hasWorkFor(OperationToolEntries tool) const {
    // Healed polyps and clean places answer MAX, so they count as work for neither the laser nor
    // the applicator.
    return std::ranges::any_of(polypsConfig, [&](const auto& each) { return toolFor(each.second) == tool; });
}

SpecialMessages PolypRemoval::getMisuseMessage() const {
    const bool hasAntiseptic = _operationstage->getCurrentSelectedTool() == OperationToolEntries::APPLICATOR;
    return hasAntiseptic && needsLaserFirst() ? onlyBurntMessage : wrongToolMessage;
}

SpecialMessages PolypRemoval::getCorrectToolMessage(OperationToolEntries buttonType) const {
    // Every button but the applicator, not just the laser, gets the laser's message.
    if (buttonType != OperationToolEntries::APPLICATOR) return laserCorrectToolMessage;
    return needsLaserFirst() ? onlyBurntMessage : antisepticCorrectToolMessage;
}

void PolypRemoval::findPolyps() {
    const int submeshes = _myMeshFilter->mesh().submeshCount();
    for (int submesh = 1; submesh < submeshes; ++submesh) {
        getSubmeshTriangleInfo(submesh);
        // A copy, because frightenOthers later changes the start picture of single polyps, which
        // must not reach polypTextures.
        const auto own = std::make_shared<PaintTextures>(*lookOf(submesh));
        const bool isSore = isPolyp(submesh);
        Material& material = _meshRenderer->material(submesh);
        if (isSore) {
            // Strokes go into this texture, so polyps that show the same picture each need their
            // own. Clean places are never painted and keep theirs.
            material.texture = material.texture->copy();
            ++_totalPolyps;
        }
        PaintTextureConfig painting(_meshRenderer->sharedMaterial(submesh),
                                    isSore ? PaintTextureState::Start : PaintTextureState::Clean, *own,
                                    material.texture, matrixShortDivision, matrixLargeDivision, healFractionNeeded);
        Polyp polyp{std::move(painting), own, _myMeshFilter->sharedMesh()->triangles(submesh)};
        // Triangles share corners, so an index can turn up several times. Sorted and made unique,
        // each vertex is moved once by flatten; a corner of two triangles would otherwise sink
        // twice as far.
        std::ranges::sort(polyp.vertices);
        polyp.vertices.erase(std::ranges::unique(polyp.vertices).begin(), polyp.vertices.end());
        // Submesh 1 takes the first item of each list, and clean places use up an index too: if
        // submesh 2 is clean, the polyp in submesh 3 still takes the third item. Where a list is
        // shorter, the entry goes without.
        const auto index = static_cast<std::size_t>(submesh - 1);
        if (index < afraidTextures.size()) polyp.afraid = afraidTextures[index];
        if (index < belongings.size()) polyp.belonging = belongings[index];
        polypsConfig.emplace(submesh, std::move(polyp));
    }
}

void PolypRemoval::OnCameraFinishedMovement() {
    updatePolypHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Polyp);
}

void PolypRemoval::onEndQte() {
    // As long as one polyp isn't burnt, the reminder is about burning, even if others already wait
    // to be healed.
    _operationstage->showSpecialMessage(_polypsBurn < _totalPolyps ? burnInactivityMessage : healInactivityMessage);
}

void PolypRemoval::onToolChanged() { updatePolypHelperPositions(); }

void PolypRemoval::updatePolypHelperPositions() {
    // The hand that shows how points at the first, so those that wait for the tool in hand come first.
    std::vector<OperationToolEntries> order{OperationToolEntries::LASER, OperationToolEntries::APPLICATOR};
    if (_operationstage->getCurrentSelectedTool() == order.back()) std::ranges::reverse(order);
    std::vector<glm::vec2> positions;
    std::vector<OperationToolEntries> tools;
    glm::vec2 size(0);
    for (const OperationToolEntries tool : order)
        for (const auto& [submesh, polyp] : polypsConfig) {
            // Also leaves out healed polyps and clean places, whose tool is MAX, so they get no
            // guide.
            if (toolFor(polyp) != tool) continue;
            std::vector<glm::vec3> places;
            // Measured on the shape at rest, so the idle motion has no influence on where the
            // guides stand.
            for (const std::uint32_t vertex : polyp.vertices)
                places.push_back(_meshRenderer->object().toWorldPoint(startVertices()[vertex]));
            const CanvasArea seen = canvasArea(places);
            positions.push_back(seen.middle());
            // All guides share one square size, that of the longest side found: areas of 40 by 60
            // and 50 by 30 give 60 by 60, which roomForFace then makes 76.2.
            size = glm::max(size, glm::vec2(std::max(seen.size().x, seen.size().y)));
            tools.push_back(tool);
        }
    // Who holds the only tool that is needed, or none yet, isn't told.
    const OperationToolEntries selected = _operationstage->getCurrentSelectedTool();
    // The list is grouped by tool, so equal ends mean that all entries are equal. One left to burn
    // and one to heal differ at the ends, and both tools are told.
    const bool isOneNeeded = !tools.empty() && tools.front() == tools.back();
    if (isOneNeeded && (selected == tools.front() || selected == OperationToolEntries::MAX)) tools.clear();
    _woundHelperLogic->setPolypsPositions(positions, size * roomForFace, tools);
}

OperationToolEntries PolypRemoval::toolFor(const Polyp& polyp) {
    switch (polyp.painting.ptState) {
        case PaintTextureState::Start: return OperationToolEntries::LASER;
        case PaintTextureState::Burn: return OperationToolEntries::APPLICATOR;
        default: return OperationToolEntries::MAX;
    }
}

PolypRemoval::Polyp* PolypRemoval::polypAt(const RayHit& hit) {
    // Tissue in submesh 0 has no entry and gives null, but a clean place does have one and is
    // returned like a polyp.
    const auto submesh = triangleSubmesh.find(hit.triangle);
    const auto found = submesh == triangleSubmesh.end() ? polypsConfig.end() : polypsConfig.find(submesh->second);
    return found == polypsConfig.end() ? nullptr : &found->second;
}

bool PolypRemoval::hasUse(const RayHit& hit) {
    const Polyp* polyp = polypAt(hit);
    const OperationToolEntries needed = polyp ? toolFor(*polyp) : OperationToolEntries::MAX;
    // Where nothing is left to do, as on tissue or a healed polyp, a touch with any tool passes.
    return needed == OperationToolEntries::MAX || needed == _operationstage->getCurrentSelectedTool();
}

void PolypRemoval::pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) {
    WoundBase::pressInMesh(relativePoint, hit);
    if (!_operationstage->isInMistakeArea(_lastFingerPos)) return;
    // Asked before the work below, which can change the state: the stroke that finishes a burn
    // would otherwise be judged against the applicator and lose its effect.
    const bool isOfUse = hasUse(hit);
    if (Polyp* polyp = polypAt(hit)) {
        _woundHelperLogic->touchCorrectAction();
        if (polyp->painting.ptState == PaintTextureState::Start)
            burn(*polyp, hit);
        else if (polyp->painting.ptState == PaintTextureState::Burn)
            heal(*polyp, hit);
    }
    if (isOfUse && _operationstage->takesTouches())
        VFXManager::Instance()->PlayWorldVFX(_operationstage->GetVFXForCurrentTool(), hit.point);
}

void PolypRemoval::burn(Polyp& polyp, const RayHit& hit) {
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    // A touch with empty hands does nothing and isn't a mistake; one with another tool than the
    // laser is.
    if (tool == OperationToolEntries::MAX) return;
    if (tool != OperationToolEntries::LASER) return _operationstage->operationMistake(_lastFingerPos);
    isWorkingInWound();
    _inactivityMessage = burnInactivityMessage;
    polyp.efficiencyTimer += secondsOfTouch();
    // Most strokes end here; what follows runs once for each polyp, when its burn is complete.
    if (!paint(polyp, hit, PaintTextureState::Burn, *burnBrushTexture, _burnBrushPixels)) return;

    if (polyp.belonging) polyp.belonging->setActive(false);
    frightenOthers();
    updatePolypHelperPositions();
    // Counts finished burns and never goes down, so healing a polyp doesn't make it look unburnt
    // to the messages.
    const bool areAllBurnt = ++_polypsBurn == _totalPolyps;
    if (areAllBurnt) {
        _operationstage->ResetToolGlows();
        _woundHelperLogic->activeHelper(HelperType::Polyp);
    }
    // Content can set the flag beforehand to skip the tutorial message. With a single polyp the
    // first burn is also the last, and then only the tutorial message is shown.
    const bool isFirst = !std::exchange(afertPusStageTutorialDone, true);
    if (isFirst || areAllBurnt) _operationstage->ShowSelectToolGlow(OperationToolEntries::APPLICATOR);
    if (isFirst)
        _operationstage->showSpecialMessage(burnPolypMessage);
    else if (areAllBurnt)
        _operationstage->showSpecialMessage(healInactivityMessage);
    // The timer goes back to zero here, so that the healing is rated by its own time.
    calculateLaserEfficiency(woundSize, std::exchange(polyp.efficiencyTimer, 0.f));
    cancelWorkingInWound();
    VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, hit.point);
}

void PolypRemoval::frightenOthers() {
    for (auto& [submesh, polyp] : polypsConfig) {
        // A polyp with a partial burn is left out, because its picture is overwritten below and
        // the paint on it would be lost.
        const bool isUntouched = polyp.painting.ptState == PaintTextureState::Start && polyp.painting.healFraction == 0;
        if (!polyp.afraid || !isUntouched) continue;
        polyp.textures->start = polyp.afraid;
        polyp.textures->calculateHelpers();
        // The pixels are replaced inside the polyp's own texture, so its material needs no change.
        std::ranges::transform(polyp.textures->pixels(PaintTextureState::Start),
                               polyp.painting.textureBase->edit().begin(), toRgba8);
    }
}

void PolypRemoval::heal(Polyp& polyp, const RayHit& hit) {
    polyp.efficiencyTimer += secondsOfTouch();
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    if (tool == OperationToolEntries::MAX) return;
    if (tool != OperationToolEntries::APPLICATOR) return _operationstage->operationMistake(_lastFingerPos);
    isWorkingInWound();
    _inactivityMessage = healInactivityMessage;
    const bool isHealed = paint(polyp, hit, PaintTextureState::Heal, *healBrushTexture, _healBrushPixels);
    updatePolypHelperPositions();
    if (!isHealed) return;

    // Starts at the number of polyps and falls with each healing; at zero the wound is ready.
    --_activePolyps;
    GameLog::Log("one polyp ready, {} to go", _activePolyps);
    calculateAntisepticWoundEfficiency(woundSize, polyp.efficiencyTimer);
    if (_activePolyps < 1) {
        ProfileManager::Instance()->LocalProfileData->SetToolUsage(static_cast<int>(HelperType::Polyp));
        woundReady();
    } else if (!hasWorkFor(OperationToolEntries::APPLICATOR)) {
        // Polyps are left but none of them is burnt: with one of three burnt and healed, the other
        // two need the laser first, so the reminder is about burning.
        _operationstage->showReminder(burnInactivityMessage);
    }
    cancelWorkingInWound();
    VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, hit.point);
}

bool PolypRemoval::paint(Polyp& polyp, const RayHit& hit, PaintTextureState look, const Texture& brush,
                         const std::vector<Color>& brushPixels) {
    // False while the look is unfinished. The progress step, the state change and the praise below
    // therefore come once for each look, which keeps the count in line with internalStart.
    if (!paintOrFinish(polyp.painting, hit.uv, look, brush, brushPixels)) return false;
    _operationstage->succeedProgressStep();
    _operationstage->operationChangeState();
    _operationstage->ShowGoodFeedback();
    takeVfx(VfxsForStates, &PolypRemovalVfxEventConfig::polypStateToShowVFX, look);
    return true;
}

}  // namespace game
