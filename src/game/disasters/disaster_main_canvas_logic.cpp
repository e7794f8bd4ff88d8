/*
 * Switches between three views of disasters: the announcement, the one under way and the list for
 * replays. Init() brings the manager's state up to date and then picks the view, so it has to run
 * before tabs can be switched. One view is active at a time, and each is filled anew when it is
 * shown. The panel closes itself when the manager has a pop-up waiting, but not while rewards are
 * animated.
 */
#include "game/disasters/disaster_main_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/disasters/disaster_internal_canvas_logic.h"
#include "game/disasters/disaster_main_scene_controller.h"
#include "game/disasters/disaster_manager.h"
#include "game/disasters/pre_disaster_canvas_logic.h"
#include "game/disasters/replay_disaster_canvas_logic.h"

namespace game {
namespace {

const Registered<DisasterMainCanvasLogic> registered;

}  // namespace

void DisasterMainCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_preDisasterUi, _disasterUi, _replayUi));
    fields.method("SwitchDisasterPanel", this, &DisasterMainCanvasLogic::SwitchDisasterPanel);
}

void DisasterMainCanvasLogic::Init(Ref<DisasterMainSceneController> controller) {
    _disasterController = controller;
    // Done before the view is chosen, since it may move a disaster from waiting for reputation
    // into preparation.
    DisasterManager::Instance()->RefreshDisasterState();
    DisplayActiveDisasterWindow();
}

void DisasterMainCanvasLogic::frameStep() {
    // During the animations claim() is still at work and closes the panel itself at its end.
    if (!_disasterController || IsAnimatingRewards()) return;
    // The hospital tells of it once it is on top.
    const auto flow = SceneTransitionManager::Instance();
    if (DisasterManager::Instance()->HasDisasterPopUpInQueue() && flow->IsAvailableForTransition() &&
        flow->GetLastSceneControllerOnScreen() == _disasterController)
        leave();
}

void DisasterMainCanvasLogic::leave() const {
    SceneTransitionManager::Instance()->CloseAdditiveScene(_disasterController);
}

void DisasterMainCanvasLogic::onFocus() {
    if (_disasterUi->object().isActive()) _disasterUi->refreshMission();
}

bool DisasterMainCanvasLogic::IsAnimatingRewards() const { return _disasterUi->IsAnimatingRewards(); }

void DisasterMainCanvasLogic::SwitchDisasterPanel(DisasterWindowType target) {
    // The exchange remembers the new tab and compares it with the old one in one go, so pressing
    // the open tab changes nothing.
    if (!_disasterController || std::exchange(_activeDisasterWindowType, target) == target) return;
    target == DisasterWindowType::Replay ? DisplayReplayWindow() : DisplayActiveDisasterWindow();
}

void DisasterMainCanvasLogic::DisplayActiveDisasterWindow() {
    const auto disasters = DisasterManager::Instance();
    const auto disaster = disasters->CurrentDisaster();
    // A finished disaster in its cooldown doesn't count as on, so the announcement view takes over
    // and looks ahead to the next one.
    const bool isOn = disaster && !disasters->IsInInterDisasterColdown() &&
                      disaster->status != DisasterState::WaitingForReputation &&
                      disaster->status != DisasterState::InPreparation;
    _replayUi->object().setActive(false);
    _preDisasterUi->object().setActive(!isOn);
    _disasterUi->object().setActive(isOn);
    if (isOn) return _disasterUi->Init(disaster, this);
    // An unfinished disaster is announced itself, otherwise the first one not yet played. When
    // there is none left the id is empty.
    const auto next = disaster && !disaster->IsDisasterFinished() ? disaster : disasters->GetNextDisaster();
    _preDisasterUi->Init(next ? next->id : "", this);
}

void DisasterMainCanvasLogic::DisplayReplayWindow() {
    _preDisasterUi->object().setActive(false);
    _disasterUi->object().setActive(false);
    _replayUi->object().setActive(true);
    _replayUi->Init();
}

}  // namespace game
