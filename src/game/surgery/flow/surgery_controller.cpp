/*
 * Runs an operation in two phases. Behind the loading screen, `loadOpblocksRoutine` creates the
 * stages and the QTE blocks as inactive objects. Then `Init` shows the first stage, and each
 * `finishOperationBlock` moves on to the next until the last one brings the end screen.
 * `startOpblockQte` interrupts the current stage: it warns, fades to black, swaps the HUD for the
 * QTE HUD and plays the blocks of `_activeQteConfig` in turn, after which `onFinishQteBlock` swaps
 * back and fades in. Lives and errors are carried over at both swaps, with `_isPlayingQte` marking
 * that they still have to come back.
 */
#include "game/surgery/flow/surgery_controller.h"

#include "engine/audio/looping_music_player.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/data/story_ids.h"
#include "game/missions/story/mission_manager.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/emergencies/operation_qte_hud_logic.h"
#include "game/surgery/emergencies/qte_block.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/screen_fade.h"
#include "game/surgery/score/life_label_logic.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/surgery/tools/surgery_message_system_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<SurgeryController> registered;

// The `Qteid` of an op-block without a complication.
constexpr const char* noQte = "None";
constexpr float snapshotSeconds = 0.5f;
/// The first emergency that players meet.
constexpr const char* tutorialQteOpblock = "MLIntestineOut1M2QTE";

// A list that is too short is accepted silently as `None`, while a name that can't be read is
// logged first. With one name, index 1 gives `None`.
MoveType moveOf(const std::vector<std::string>& names, std::size_t index) {
    if (index >= names.size()) return MoveType::None;
    const auto move = enumValueIgnoringCase<MoveType>(names[index]);
    if (!move) GameLog::LogError("{} is no camera move", names[index]);
    return move.value_or(MoveType::None);
}

}  // namespace

// Behind the loading screen

Routine SurgeryController::loadOpblocksRoutine(const OperationsMainDataEntriesData& opData, BriefSceneController& sc) {
    _sceneController = &sc;
    _loader = &object().add<AssetLoaderAsyncOperation>();
    _operationTime = static_cast<float>(opData.Time);
    _parTime = 0;
    for (std::size_t i = 0; i < opData.Opblocks.size(); ++i) {
        const auto row = DataManager::Instance()->OperationsOpblocksDataMap.get(opData.Opblocks[i]);
        if (!row) {
            GameLog::LogError("opblock Id not found: {}", opData.Opblocks[i]);
            continue;
        }
        // Awaited before the stage is made, so a stage that gets into `operationBlocks` has had
        // its QTE blocks loaded or reported.
        if (row->Qteid != noQte) co_await loadQteRoutine(*row);
        GameLog::Log("Loading opblockData {} from AB {}", row->Assetname, row->Assetbundlename);
        // A failed load is recognised by the child count: if it hasn't grown, `back()` would be an
        // older child, so the entry is skipped.
        const std::size_t before = object().children().size();
        co_await _loader->InstantiateAssetAsync(&object(), row->Assetname, row->Assetbundlename);
        if (object().children().size() == before) continue;
        SceneObject& made = *object().children().back();
        // Stays hidden until `showOperationBlock` activates it.
        made.setActive(false);
        const Ref<OperationStage> stage = made.component<OperationStage>();
        if (!stage) {
            GameLog::LogError("{} has no OperationStage", row->Assetname);
            made.destroy();
            continue;
        }
        stage->setStageData(*row);
        // The camera moves are looked up by the position in `opData`, not in `operationBlocks`. If
        // the second of three op-blocks is left out, the third still gets the moves at index 2,
        // though it is stored at index 1.
        operationBlocks.push_back({stage, moveOf(opData.Entercameratype, i), moveOf(opData.Exitcameratype, i)});
        // Only op-blocks that were kept add to the par time.
        _parTime += static_cast<float>(row->Partime);
    }
    // Set even if nothing could be loaded; `isEmpty` tells that case apart.
    _loaded = true;
}

// Fills `_qteBlocks`, which is keyed by element id and shared by all op-blocks of the operation.
// An element that fails is logged or skipped, and `loadedQteElements` later filters it out.
Routine SurgeryController::loadQteRoutine(const OperationsOpblocksDataEntriesData& opBlockData) {
    const auto event = DataManager::Instance()->QteDataMap.get(opBlockData.Qteid);
    if (!event) {
        GameLog::LogError("{}: there is no QTE {}", opBlockData.Entryid, opBlockData.Qteid);
        co_return;
    }
    SceneObject& container = *_sceneController->QteContainer();
    for (const std::string& id : event->Qteelements) {
        const auto row = DataManager::Instance()->QteElementsDataMap.get(id);
        if (!row) GameLog::LogError("{}: there is no QTE element {}", opBlockData.Qteid, id);
        // An element that several op-blocks use is created once and played again from the same
        // object.
        if (!row || _qteBlocks.contains(id)) continue;
        GameLog::Log("Loading Qte block {} from AB {}", row->Assetname, row->Assetbundlename);
        const std::size_t before = container.children().size();
        co_await _loader->InstantiateAssetAsync(&container, row->Assetname, row->Assetbundlename);
        if (container.children().size() == before) continue;
        SceneObject& made = *container.children().back();
        made.setActive(false);
        if (const Ref<QteBlock> block = made.component<QteBlock>())
            _qteBlocks[id] = block;
        else
            GameLog::LogError("{} has no QteBlock", row->Assetname);
    }
}

std::vector<OperatedPlace> SurgeryController::workPlaces() const { return placesOf(&OperationStage::place); }

std::vector<OperatedPlace> SurgeryController::operatedPlaces() const { return placesOf(&OperationStage::plaster); }

// Asks each stage through the given member function, so both public lists share one rule: `Shared`
// places are dropped, order and duplicates are kept.
std::vector<OperatedPlace> SurgeryController::placesOf(OperatedPlace (OperationStage::*placeOf)() const) const {
    std::vector<OperatedPlace> places;
    for (const OperationBlock& block : operationBlocks)
        if (const OperatedPlace place = (*block.operationStage.*placeOf)(); place != OperatedPlace::Shared)
            places.push_back(place);
    // Callers can rely on at least one entry, even if every stage answered `Shared`.
    if (places.empty()) places.push_back(OperatedPlace::Belly);
    return places;
}

// Playing

void SurgeryController::Init(BriefSceneController& controller) {
    // Needs at least one loaded op-block, since `showOperationBlock(0)` reads the list with `at`,
    // which throws on an empty one.
    _sceneController = &controller;
    _hudLogic = controller.HudLogic();
    _qteHudLogic = controller.QteHud();
    _surgeryActions = 0;
    _sumToolEfficiency = 0;
    _sumToolEfficiencyAmmount = 0;
    _isPlayingQte = _inQteAlert = false;
    _hudLogic->CleanSelectedButtons();
    showOperationBlock(0);
}

// Makes the given op-block current. The stage is activated and gets its controller before
// `setInitData` sets it up.
void SurgeryController::showOperationBlock(int block) {
    _currentOperationBlock = block;
    const OperationBlock& shown = operationBlocks.at(static_cast<std::size_t>(block));
    _currentOperationStage = shown.operationStage;
    _currentOperationStage->object().setActive(true);
    _currentOperationStage->registerController(*this);
    _hudLogic->ResetToolGlows();
    int before = 0, all = 0;
    for (const OperationBlock& each : operationBlocks) {
        // Counts the steps of the stages before this one and of all together. With stages of 3, 4
        // and 2 steps, showing the second passes 3 and 9.
        if (&each == &shown) before = all;
        all += each.operationStage->steps();
    }
    _hudLogic->countStepsFrom(before, all);
    try {
        _currentOperationStage->setInitData(shown.enterCameraType, shown.exitCameraType, stitchLine);
    } catch (const std::exception& error) {
        // A stage that can't be set up ends the operation through `breakOff` instead of letting
        // the exception out.
        GameLog::LogError("{}: {}", _currentOperationStage->stageData().Entryid, error.what());
        _sceneController->breakOff();
    }
}

void SurgeryController::finishOperationBlock() { start(goOn()); }

Routine SurgeryController::goOn() {
    co_await until([this] { return !_sceneController->IsPaused; });
    _hudLogic->CleanSelectedButtons();
    // Forgets the tool, so that picking the same one in the next op-block counts as a change in
    // `changedTool`.
    _currentTool = OperationToolEntries::MAX;
    // The last stage stays active behind the end screen; only a stage with a successor is hidden.
    if (isEndOperationBlock()) {
        _sceneController->ShowEndOperationScreen();
        MissionManager::Instance()->SetCurrentMissionsDragToolsUsage();
        MissionManager::Instance()->SetCurrentMissionsToolsUsage();
        co_return;
    }
    _currentOperationStage->object().setActive(false);
    showOperationBlock(_currentOperationBlock + 1);
}

void SurgeryController::changedTool(OperationToolEntries tool) {
    if (tool == _currentTool) return;
    // The new tool is already current when the stage hears which one was laid aside.
    const OperationToolEntries last = std::exchange(_currentTool, tool);
    VFXManager::Instance()->StopVFX(_currentOperationStage->GetVFXForCurrentTool());
    _currentOperationStage->StopSfxForActiveTool();
    _currentOperationStage->onToolLaidAside(last);
}

Ref<Camera> SurgeryController::getOperationCamera() const { return _sceneController->operationCamera; }
Ref<Camera> SurgeryController::getLinesCamera() const { return _sceneController->linesCamera; }

// Music

void SurgeryController::StartMusic(const LoopingMusic& musicToPlay,
                                   const std::shared_ptr<const SoundClip>& ambienceToPlay,
                                   const std::string& snapShotToPlay) {
    const auto audio = AudioManager::Instance();
    // The warning music keeps its place; ambience and snapshot change regardless.
    if (!_sceneController->IsPlayingWarningMusic()) audio->PlayMusic(musicToPlay, true);
    if (ambienceToPlay)
        audio->PlayMusic(ambienceToPlay, true, true, false);
    else
        audio->StopCurrentAmbience();
    audio->TransitionToSnapshot(snapShotToPlay, snapshotSeconds);
}

void SurgeryController::StartNextStageMusic() {
    if (isEndOperationBlock()) return;
    const auto& next = operationBlocks[static_cast<std::size_t>(_currentOperationBlock) + 1].operationStage;
    // The next stage hasn't been shown yet, so it gets its controller here before its music
    // starts. `showOperationBlock` registers it again later.
    next->registerController(*this);
    next->playMusic();
}

bool SurgeryController::TryReplayWarningMusic() { return _sceneController->TryReplayWarningMusic(); }

// For the score

void SurgeryController::addToolEfficiency(float efficiency) {
    _sumToolEfficiency += efficiency;
    ++_sumToolEfficiencyAmmount;
}

float SurgeryController::getToolsEfficiency() const {
    // Efficiencies of 0.5 and 1 give 1.5 / 2 = 0.75. The check avoids dividing by zero when no
    // tool was rated.
    return _sumToolEfficiencyAmmount ? _sumToolEfficiency / static_cast<float>(_sumToolEfficiencyAmmount) : 0;
}

// Emergencies

std::vector<std::string> SurgeryController::loadedQteElements() const {
    const auto event = DataManager::Instance()->QteDataMap.get(_currentOperationStage->stageData().Qteid);
    if (!event) return {};
    std::vector<std::string> elements = event->Qteelements;
    // Keeps the table's order. An empty result means there is nothing to play, which is what
    // `hasQte` tests.
    std::erase_if(elements, [this](const std::string& id) { return !_qteBlocks.contains(id); });
    return elements;
}

// The handle is kept so that `cancelQteAlert` can stop the routine. Call this only if `hasQte` is
// true: the routine reads the event's row and expects a first block.
void SurgeryController::startOpblockQte() { _qteStart = start(runQteStart()); }

bool SurgeryController::isDone() const { return isEndOperationBlock() && _currentOperationStage->isEndStep(); }

void SurgeryController::keepWin() {
    if (isDone()) _sceneController->keepWin();
}

void SurgeryController::leave() {
    // The alert is stopped first, so it can't start a QTE block after the surgery was left. Then a
    // QTE in progress hands its lives and errors back.
    cancelQteAlert();
    keepLifeOfQte();
    object().setActive(false);
}

void SurgeryController::cancelQteAlert() {
    _qteStart.stop();
    _inQteAlert = _pausedQteAlert = false;
    _hudLogic->hideQteAlert();
}

Routine SurgeryController::runQteStart() {
    const auto event = DataManager::Instance()->QteDataMap.get(_currentOperationStage->stageData().Qteid);
    // The list is fixed here for the whole complication; `_activeQteStep` is the index into it.
    _activeQteConfig = loadedQteElements();
    _activeQteStep = 0;
    co_await until([this] { return !_sceneController->IsPaused; });
    if (isTutorialQte()) _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    _hudLogic->showMessage(event->Startmessage);
    _hudLogic->showQteAlert();
    // The surgery's clock stands still from here until `endQteAndFade` resumes it.
    _hudLogic->PauseTimer(true);
    const auto audio = AudioManager::Instance();
    audio->PlaySFX(AudioEventsType::QteAlert);
    audio->StopCurrentMusic(false);
    audio->PlayMusic(_sceneController->qteMusic(), false, true, true);
    co_await startQteAndFade();
}

Routine SurgeryController::startQteAndFade() {
    // True during the warning and the fade, the only time in which `pauseQteAlert` has an effect.
    _inQteAlert = true;
    VFXManager::Instance()->StoreAll();
    co_await seconds(_sceneController->QteAlertTime());
    co_await fadeScreen(
        0, 1, _sceneController->QteFadeTime(), [this](float alpha) { _hudLogic->setBlackOutAlpha(alpha); },
        [this] { return _pausedQteAlert; });
    // The screens are swapped while it is fully black.
    _currentOperationStage->object().setActive(false);
    _hudLogic->object().setActive(false);
    _qteHudLogic->object().setActive(true);
    _qteHudLogic->InitLife(*_sceneController);
    // The QTE HUD takes over the surgery's lives, errors and remaining time. `InitLife` comes
    // first, then the current values are forced in.
    _qteHudLogic->lifeLabel()->forceCurrentLife(_hudLogic->GetRemainingLifePoints());
    _qteHudLogic->lifeLabel()->forceErrorCount(_hudLogic->getErrors());
    _qteHudLogic->setTime(_hudLogic->getRemainingTime());
    _sceneController->SurgeryMessageLogic()->changeCamera(true);
    _sceneController->SurgeryMessageLogic()->DropMessage();
    _inQteAlert = false;
    startQteBlock(true);
    _isPlayingQte = true;
    checkForTutorialStepEvent();
}

void SurgeryController::startQteBlock(bool isFirstQte) {
    const auto block = activeQte();
    block->object().setActive(true);
    block->init(*this, *_sceneController, isFirstQte);
}

// Null before the first complication, after its last block, or if the id isn't loaded.
// `onFinishQteBlock` takes null as the end, and the pause methods then do nothing.
Ref<QteBlock> SurgeryController::activeQte() const {
    const auto step = static_cast<std::size_t>(_activeQteStep);
    if (step >= _activeQteConfig.size()) return nullptr;
    const auto found = _qteBlocks.find(_activeQteConfig[step]);
    return found == _qteBlocks.end() ? nullptr : found->second;
}

void SurgeryController::onFinishQteBlock() {
    activeQte()->object().setActive(false);
    // With two blocks, the step goes from 0 to 1 and the second starts; at 2 `activeQte` is null
    // and the surgery comes back.
    ++_activeQteStep;
    if (activeQte()) return startQteBlock(false);

    // Restarts the measurement, so the event sent after the fade covers only the time since the
    // last block ended.
    if (isTutorialQte()) _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    _currentOperationStage->object().setActive(true);
    _hudLogic->object().setActive(true);
    _hudLogic->hideQteAlert();
    _qteHudLogic->object().setActive(false);
    _sceneController->SurgeryMessageLogic()->changeCamera(false);
    keepLifeOfQte();
    // Starts black, to match the first value of the fade in `endQteAndFade`.
    _hudLogic->setBlackOutAlpha(1);
    start(endQteAndFade());
}

void SurgeryController::keepLifeOfQte() {
    // Clears the flag while testing it, so the values are copied back once. A later `leave` then
    // can't overwrite the surgery's lives with old ones from the QTE HUD.
    if (!std::exchange(_isPlayingQte, false)) return;
    _hudLogic->lifeLabel()->forceCurrentLife(_qteHudLogic->GetRemainingLifePoints());
    _hudLogic->lifeLabel()->forceErrorCount(_qteHudLogic->lifeLabel()->getErrors());
}

Routine SurgeryController::endQteAndFade() {
    co_await fadeScreen(
        1, 0, _sceneController->QteFadeTime(), [this](float alpha) { _hudLogic->setBlackOutAlpha(alpha); },
        [this] { return _sceneController->IsPaused; });
    // The stage may go on to the next op-block right away.
    const bool isOver = isDone();
    _currentOperationStage->onEndQte();
    // If nothing was left to do before `onEndQte`, the clock stays stopped.
    if (!isOver) _hudLogic->ResumeTimer();
    checkForTutorialStepEvent();
}

void SurgeryController::pauseQteAlert() {
    if (!_inQteAlert) return;
    _pausedQteAlert = true;
    _hudLogic->pauseQteAlert();
    _sceneController->SurgeryMessageLogic()->PauseMessage();
}

void SurgeryController::resumeQteAlert() {
    _pausedQteAlert = false;
    _sceneController->SurgeryMessageLogic()->ResumeMessage();
    // The flag and the message are reset even outside an alert, but the HUD's alert only resumes
    // if one is running.
    if (_inQteAlert) _hudLogic->resumeQteAlert();
}

void SurgeryController::pauseQte() {
    if (const auto block = activeQte()) block->pause();
}

void SurgeryController::resumeQte() {
    if (const auto block = activeQte()) block->resume();
}

bool SurgeryController::isQtePaused() const {
    const auto block = activeQte();
    return block && block->Paused();
}

bool SurgeryController::isOnQteState(QteStates state) const {
    const auto block = activeQte();
    return block && block->State() == state;
}

bool SurgeryController::isLastQteBlock() const {
    // With three blocks this holds at step 2. An empty list gives false, as 0 + 1 isn't 0.
    return static_cast<std::size_t>(_activeQteStep) + 1 == _activeQteConfig.size();
}

bool SurgeryController::isTutorialQte() const {
    return AnalyticsManager::canCheckForTutorialStepTarvo() &&
           _currentOperationStage->stageData().Entryid == tutorialQteOpblock;
}

void SurgeryController::checkForTutorialStepEvent() {
    if (!isTutorialQte() || _sceneController->GetOperationEntryId() != StoryIds::firstPolyps) return;
    const TimeSpan elapsed = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    // Called once after the first block starts and once after the fade back; the stage's own state
    // decides which of the two events is sent.
    if (_currentOperationStage->IsOnQte())
        AnalyticsManager::GeneralTutorialStepTarvo("015_002", "QTEstart", "015", "PolypSurgery", elapsed);
    else
        AnalyticsManager::GeneralTutorialStepTarvo("015_003", "QTEend", "015_002", "QTEstart", elapsed);
}

}  // namespace game
