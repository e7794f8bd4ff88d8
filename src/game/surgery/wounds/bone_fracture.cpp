/*
 * Leads through the mending of a broken bone: the pieces are carried from the wound to the tray,
 * come back clean and snap into their places, and then a plate goes on top. changeToState drives
 * the steps, with endState closing the old one and startState opening the next, while wait fills
 * the pauses for tray and screws. A touch runs through onPress, onPressing and onRelease, which
 * share the piece in hand, its depth and the finger's last place. The release decides whether the
 * piece has arrived, and the last arrival of a step starts the next. The plate is handled as one
 * more piece, so both share the code for taking and fixing.
 */
#include "game/surgery/wounds/bone_fracture.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/look/missing_thing.h"
#include "game/surgery/wounds/tray_controller.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<BoneFracture> registered;

// Taking out, putting back and adding the plate. The two waiting states count for nothing, which
// endState sees to.
constexpr int fractureSteps = 3;
constexpr float secondsWithoutTray = 2, secondsToEnter = 1, secondsForScrews = 1;
/// Where the plate lies on the tray.
constexpr glm::vec3 plateOnTray{0, -0.16f, -0.19f};

}  // namespace

void BoneFracture::describe(Fields& fields) {
    WoundBase::describe(fields);
    describeMembers(
        fields, MEMBERS(boneParts, metalPlate, screws, distanceToSnap, scatterPiecesHeightDifference, bonesMaterial,
                        marrowMaterial, bonesBloodTexture, marrowBloodTexture, bonesCleanTexture, marrowCleanTexture,
                        fixBonesMessage, AddPlateMessage, correctToolMessage, wrongToolMessage, mistakeMessage,
                        removeInactivityMessage, fixInactivityMessage, plateInactivityMessage));
    _scatter.describe(fields);
    // Later code uses the plate without asking and divides by the number of pieces, so content
    // that lacks either is turned down here.
    fields.check([this] {
        if (boneParts.empty() || !metalPlate) throw ContentError("a broken bone needs pieces and a plate");
        checkTrayFor(static_cast<int>(boneParts.size()));
    });
}

// The start

void BoneFracture::internalStart() {
    WoundBase::internalStart();
    // The list is filled just once. _draggingPiece points into it while a piece is held, so it
    // must not grow or shrink later.
    for (const auto& part : boneParts) _bonePieces.emplace_back(*part).placeMark = &markPlaceOf(*part);
    // The screws stay away until fix passes them to screwPlateOn.
    for (const auto& screw : screws) screw->setActive(false);
    _metalPlate.emplace(*metalPlate).placeMark = &markPlaceOf(*metalPlate);
    // Kept before the plate goes to the tray. takeFromTray hangs the plate, and the bones too,
    // back under this parent.
    _metalPlateParent = metalPlate->parent();
    metalPlate->setActive(false);
    for (ScatterPiece& piece : _bonePieces) {
        _scatter.move(*piece.partTransform);
        // Read after the scattering, because wayToPlaceOf and fix measure from currentPos. A value
        // from before would make the piece jump past its place.
        piece.currentPos = piece.partTransform->position();
    }
    showTextures(bonesBloodTexture, marrowBloodTexture);
    _operationstage->addSurgeryAction(fractureSteps);
    _operationstage->setProgressSteps(fractureSteps);
    changeToState(FactureState::RemoveBones);
}

// Submeshes are told apart by the name of their material; those with neither name keep their look.
// A null texture leaves its material as it is.
void BoneFracture::showTextures(const std::shared_ptr<Texture>& bones, const std::shared_ptr<Texture>& marrow) {
    for (const ScatterPiece& piece : _bonePieces)
        for (int submesh = 0; submesh < piece.partMeshFilter->sharedMesh()->submeshCount(); ++submesh) {
            const std::string& name = piece.partMeshFilter->sharedMaterial(submesh)->name;
            if (name == bonesMaterial && bones) piece.partMeshFilter->material(submesh).texture = bones;
            if (name == marrowMaterial && marrow) piece.partMeshFilter->material(submesh).texture = marrow;
        }
}

void BoneFracture::OnCameraFinishedMovement() {
    // The marks are worked out from where the pieces are seen, so this waits until the camera
    // stands still. It also comes before activeHelper, which shows as many marks as have been set
    // by then.
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Drag);
    placeTray();
    moveTray("EnterTray");
}

// A wait stands still during an emergency. With its timer at zero, it ends in the next frame that
// it runs. The message of the current step is said again.
void BoneFracture::onEndQte() {
    // The tray has moved long since.
    _waitTimer = 0;
    if (_currentState == FactureState::AddingMetalPlate) _operationstage->showSpecialMessage(AddPlateMessage);
    if (_currentState == FactureState::FixingBones) _operationstage->showSpecialMessage(fixBonesMessage);
}

// Steps

void BoneFracture::changeToState(FactureState state) {
    // The new state is set before the old one is closed, so whatever endState sets off already
    // finds the new one. At the very start the old state is None, and there is nothing to close.
    const FactureState old = std::exchange(_currentState, state);
    if (old != FactureState::None) endState(old);
    startState(state);
}

void BoneFracture::endState(FactureState state) {
    if (state == FactureState::WaitScrews) return;
    cancelWorkingInWound();
    // The wait between two steps is no step itself and earns no progress.
    if (state == FactureState::WaitTray) return;
    // This may start an emergency, which is why startState asks for one when the wait for the
    // screws begins.
    _operationstage->succeedProgressStep();
    if (_trayHighlight) _trayHighlight->setActive(false);
    // From now on ShowDragTutorial can find this gesture in the profile and leave out its hand.
    ProfileManager::Instance()->LocalProfileData->SetDragToolUsage(static_cast<int>(state));
}

void BoneFracture::startState(FactureState state) {
    // Called in each frame of a wait. It starts the guide's timer again, so no guide comes up
    // while there is nothing to take.
    const auto keepGuideAway = [this] { _woundHelperLogic->touchCorrectAction(); };
    switch (state) {
        case FactureState::RemoveBones:
            _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
            _inactivityMessage = removeInactivityMessage;
            break;
        case FactureState::WaitTray:
            // Gives the full tray 2 seconds to leave before the pieces are laid out anew.
            wait(secondsWithoutTray, keepGuideAway, [this] { changeToState(FactureState::FixingBones); });
            break;
        case FactureState::FixingBones:
            _inactivityMessage = fixInactivityMessage;
            bringPiecesBack();
            break;
        case FactureState::AddingMetalPlate:
            _inactivityMessage = plateInactivityMessage;
            bringPlate();
            break;
        case FactureState::WaitScrews:
            // An emergency leaves time enough to see the screws.
            if (_operationstage->IsOnQte()) return woundReady();
            wait(secondsForScrews, {}, [this] { woundReady(); });
            break;
        case FactureState::None: break;
    }
    // Only these two steps begin with a tray that brings something in.
    if (state != FactureState::FixingBones && state != FactureState::AddingMetalPlate) return;
    moveTray("EnterTray");
    // The marks are set after the tray's second to come in. Set earlier, they would lie where the
    // pieces were on the way.
    wait(secondsToEnter, keepGuideAway, [this] {
        updateDragHelperPositions();
        _woundHelperLogic->activeHelper(HelperType::Drag);
        // Usually a hand comes with the right tool, but that has been taken already.
        _woundHelperLogic->showTutorial();
    });
}

void BoneFracture::bringPiecesBack() {
    showTextures(bonesCleanTexture, marrowCleanTexture);
    std::vector<Ref<SceneObject>> parts;
    for (const ScatterPiece& piece : _bonePieces) parts.push_back(piece.partTransform);
    // The pieces come back in a new order, so the player has to find out where each belongs.
    _trayContainerObj->require<TrayController>().RandomizeTransformsInTray(parts);
    for (ScatterPiece& piece : _bonePieces) {
        // dropOnTray had switched the colliders off; without this no piece could be grabbed again.
        piece.partCollider->setEnabled(true);
        // Has to follow the shuffling, so that a piece lies on the tray turned as it will be in
        // the bone.
        piece.partTransform->setRotation(piece.originalRotation);
        piece.placeMark->setActive(true);
    }
    _operationstage->showSpecialMessage(fixBonesMessage);
}

void BoneFracture::bringPlate() {
    // Laid down as the one thing on the tray, then moved to its own spot, which has to come second
    // to count.
    layOnTray(*metalPlate, 0, 1);
    metalPlate->setLocalPosition(plateOnTray);
    metalPlate->setActive(true);
    _metalPlate->placeMark->setActive(true);
    // Tells pickPlate that the first grab takes the plate off the tray and sends the tray away.
    _metalPlate->pieceOnTray = true;
    _operationstage->showSpecialMessage(AddPlateMessage);
}

// There is one timer and one deformer name, so only one wait can run at a time.
void BoneFracture::wait(float time, std::function<void()> eachFrame, std::function<void()> then) {
    _waitTimer = time;
    addDeformer("wait", [this, eachFrame = std::move(eachFrame), then = std::move(then)](float dt) {
        // The time stands still during a pause or an emergency, but eachFrame goes on and keeps
        // the guide away.
        if (!_operationstage->isPaused() && !_operationstage->IsOnQte()) _waitTimer -= dt;
        if (eachFrame) eachFrame();
        if (_waitTimer > 0) return;
        // Comes before then(), which may start a new wait under the same name, as the end of
        // WaitTray does. Removed afterwards, the new one would be lost.
        removeDeformer("wait");
        then();
    });
}

// Taking

void BoneFracture::onPress(glm::vec2 fingerPos) {
    WoundBase::onPress(fingerPos);
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    // MAX is an empty hand, which is no mistake. Any tool but the forceps is one.
    if (tool == OperationToolEntries::MAX) return;
    if (tool != OperationToolEntries::FORCEPS) return _operationstage->operationMistake(_lastFingerPos);
    _woundHelperLogic->touchCorrectAction();
    // While waiting for tray or screws both are false, so nothing can be grabbed and a touch isn't
    // called a miss.
    const bool wantsPlate = _currentState == FactureState::AddingMetalPlate,
               wantsBones = _currentState == FactureState::RemoveBones || _currentState == FactureState::FixingBones;
    // Pieces that are fixed already don't count, so they can't be pulled out again.
    const auto boneOf = [this](const SceneObject& object) {
        return std::ranges::find_if(_bonePieces, [&](const ScatterPiece& piece) {
            return !piece.fixedPart && piece.partTransform.get() == &object;
        });
    };
    const auto hit = grabbed(fingerPos, [&](const SceneObject& object) {
        return (wantsPlate && &object == metalPlate.get()) || (wantsBones && boneOf(object) != _bonePieces.end());
    });
    if (!hit && (wantsPlate || wantsBones)) tellOfMiss();
    if (!hit) return;
    if (wantsPlate)
        pickPlate(*hit);
    else
        pickBone(static_cast<std::size_t>(boneOf(*hit->object) - _bonePieces.begin()), *hit);
    // Has to come after the pick, which sets the depth that the finger's place is worked out at.
    _lastDragPos = underFinger(fingerPos, _dragCheckDistance);
}

void BoneFracture::pickBone(std::size_t index, const RayHit& hit) {
    ScatterPiece& piece = _bonePieces[index];
    isWorkingInWound();
    if (_currentState == FactureState::RemoveBones) _trayHighlight->setActive(true);
    // A piece on the tray is dragged at the depth where it was touched. For others this is
    // replaced below.
    _dragCheckDistance = depthOf(hit.point);
    _draggingPiece = &piece;
    if (!piece.pieceOnTray) {
        // Each hangs at its own depth, so that none goes through another.
        _dragCheckDistance = trayDepth() - static_cast<float>(index + 1) * scatterPiecesHeightDifference;
        // The piece with index 2 hangs three height differences nearer than the tray.
        lift(piece, _dragCheckDistance);
    }
    // The clock starts when a piece leaves the body. One that was dropped on the way and is taken
    // again keeps the first start, so the detour counts.
    if (!std::exchange(piece.breakFromBody, true)) _efficiencyStartTime = static_cast<float>(Clock::get().gameTime());
    AudioManager::Instance()->PlaySFX(AudioEventsType::PickUpBone);
    if (!piece.pieceOnTray) return;
    takeFromTray(piece);
    // Counts down from the full number that dropOnTray has reached. When the last piece is off,
    // the empty tray leaves.
    if (--_bonePiecesOnTray <= 0) moveTray("ExitTray");
    updateDragHelperPositions();
}

void BoneFracture::pickPlate(const RayHit& hit) {
    isWorkingInWound();
    // A plate that was dropped beside its place is no longer on the tray. It is lifted to the
    // tray's depth, and the tray isn't sent away a second time.
    _dragCheckDistance = _metalPlate->pieceOnTray ? depthOf(hit.point) : trayDepth();
    _draggingPiece = &*_metalPlate;
    if (!_metalPlate->pieceOnTray) return lift(*_metalPlate, _dragCheckDistance);
    takeFromTray(*_metalPlate);
    moveTray("ExitTray");
    AudioManager::Instance()->PlaySFX(AudioEventsType::PickUpMetal);
}

void BoneFracture::takeFromTray(ScatterPiece& piece) {
    piece.currentPos = piece.partTransform->position();
    // From here on the piece counts as off the tray. When it is dropped and taken again, pickBone
    // lifts it and doesn't count it down twice.
    piece.pieceOnTray = false;
    piece.partTransform->setParentKeepingPlace(_metalPlateParent.get());
    // Back to full size: the division takes out the factor for things on the tray.
    piece.partTransform->setLocalScale(piece.partTransform->localScale() / sizeOnTray);
    takeUp(*piece.partTransform);
    // The way back is timed from here, apart from the way out.
    _efficiencyStartTime = static_cast<float>(Clock::get().gameTime());
}

void BoneFracture::onPressing(glm::vec2 fingerPos) {
    WoundBase::onPressing(fingerPos);
    if (!_draggingPiece) return;
    _woundHelperLogic->touchCorrectAction();
    const glm::vec3 place = underFinger(fingerPos, _dragCheckDistance);
    // Moves by as much as the finger has moved, not to the finger itself, so the piece stays held
    // at the spot where it was grabbed.
    movePiece(*_draggingPiece, place - _lastDragPos);
    _lastDragPos = place;
}

// Dropping

void BoneFracture::onRelease() {
    WoundBase::onRelease();
    if (!_draggingPiece) return;
    // Let go before anything else, as the drop may change the state, and no piece may be in hand
    // then.
    ScatterPiece& piece = *std::exchange(_draggingPiece, nullptr);
    bringOntoScreen(piece, _dragCheckDistance);
    if (_currentState == FactureState::RemoveBones) {
        _trayHighlight->setActive(false);
        if (isDroppedOnTray(piece)) {
            dropOnTray(piece);
        } else {
            askForTray();
            putDown(piece);
        }
    } else {
        // Comes first, since it may give the piece another place, and the distance below is
        // measured to the place it has then.
        chooseNearestPlace(piece);
        if (wayToPlaceOf(piece, piece) <= distanceToSnap) {
            fix(piece);
        } else {
            pointToPlace(*piece.placeMark);
            putDown(piece);
        }
    }
    // After the drop is settled, so a piece that has arrived loses its mark and one that was put
    // down gets it where it lies now.
    updateDragHelperPositions();
}

void BoneFracture::dropOnTray(ScatterPiece& piece) {
    // Keeps the piece from being grabbed on the tray until bringPiecesBack.
    piece.partCollider->setEnabled(false);
    _operationstage->ShowGoodFeedback();
    // The count before this piece is its place on the tray: the first gets 0. It is raised only
    // afterwards.
    layOnTray(*piece.partTransform, _bonePiecesOnTray, static_cast<int>(_bonePieces.size()));
    piece.partTransform->setRotation(piece.originalRotation);
    piece.pieceOnTray = true;
    ++_bonePiecesOnTray;
    // With 4 pieces, the second one makes the ratio 0.5.
    changeWoundReadyRatio(static_cast<float>(_bonePiecesOnTray) / static_cast<float>(_bonePieces.size()));
    calculatePincerToTrayEfficiency(static_cast<float>(Clock::get().gameTime()) - _efficiencyStartTime);
    if (_bonePiecesOnTray < static_cast<int>(_bonePieces.size())) return;
    GameLog::Log("bone pieces ready");
    changeToState(FactureState::WaitTray);
    moveTray("ExitTray");
}

float BoneFracture::wayToPlaceOf(const ScatterPiece& owner, const ScatterPiece& piece) const {
    // Measured on the screen, so depth makes no difference. Each axis is divided by the screen's
    // own size: 192 pixels sideways on a screen 1920 wide are 0.1. distanceToSnap is in the same
    // measure.
    const glm::vec2 off = _mainCamera->worldToScreen(owner.originalPos) - _mainCamera->worldToScreen(piece.currentPos);
    return glm::length(off / _mainCamera->pixelSize());
}

// Pieces of the same mesh look alike, so either may fill the other's place. After a swap the next
// comparison is with the nearer place, so the piece ends up with the nearest free one. The piece
// itself is passed over, as its way is no shorter than its own.
void BoneFracture::chooseNearestPlace(ScatterPiece& piece) {
    for (ScatterPiece& other : _bonePieces) {
        const bool isAlike = other.partMeshFilter->sharedMesh() == piece.partMeshFilter->sharedMesh();
        if (!isAlike || other.fixedPart || wayToPlaceOf(other, piece) >= wayToPlaceOf(piece, piece)) continue;
        // Position, rotation and mark belong to one place and have to change hands together.
        std::swap(piece.originalPos, other.originalPos);
        std::swap(piece.originalRotation, other.originalRotation);
        std::swap(piece.placeMark, other.placeMark);
    }
}

void BoneFracture::fix(ScatterPiece& piece) {
    // movePiece takes a way, not a goal, so the rest of the way is worked out from currentPos.
    movePiece(piece, piece.originalPos - piece.currentPos);
    piece.partTransform->setRotation(piece.originalRotation);
    layDown(*piece.partTransform);
    piece.fixedPart = true;
    piece.placeMark->setActive(false);
    piece.partCollider->setEnabled(false);
    _operationstage->ShowSilentGoodFeedback();
    calculatePincerFromTrayEfficiency(static_cast<float>(Clock::get().gameTime()) - _efficiencyStartTime);
    // The plate is no bone piece: it must not raise the count of fixed pieces, so it leaves here.
    if (_currentState == FactureState::AddingMetalPlate) {
        screwPlateOn(screws);
        return changeToState(FactureState::WaitScrews);
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::PlaceBackBone);
    ++_bonePiecesFixed;
    changeWoundReadyRatio(static_cast<float>(_bonePiecesFixed) / static_cast<float>(_bonePieces.size()));
    // When the last piece is in, the plate's step begins.
    if (_bonePiecesFixed < static_cast<int>(_bonePieces.size())) return;
    GameLog::Log("bone pieces ready");
    changeToState(FactureState::AddingMetalPlate);
}

void BoneFracture::updateDragHelperPositions() {
    // Comes first, as the guide chooses its hand by this state.
    _woundHelperLogic->setDragState(_currentState);
    std::vector<glm::vec2> positions;
    const auto add = [&](const ScatterPiece& piece) {
        positions.push_back(canvasPosition(piece.partTransform->position()));
    };
    // Marks what is still to be moved: pieces not yet on the tray, or later those not yet fixed.
    // In the waiting states nothing fits and the list stays empty, which takes the marks away.
    for (const ScatterPiece& piece : _bonePieces)
        if ((_currentState == FactureState::RemoveBones && !piece.pieceOnTray) ||
            (_currentState == FactureState::FixingBones && !piece.fixedPart))
            add(piece);
    // The plate is slim: the mark's dot has to lie right on it.
    if (_currentState == FactureState::AddingMetalPlate && !_metalPlate->fixedPart)
        positions.push_back(markOn(metalPlate->position()));
    _woundHelperLogic->setDragPositions(positions);
}

}  // namespace game
