/*
 * Loads each pop-up as a scene of its own, fills it from a model, shows it and later removes it.
 * Routines spread this over several frames: AddPopUpAsync opens, ClosePopUpRoutine closes, and
 * both check IsOpen after their waits because the stack may have changed meanwhile. A controller
 * joins the stack when its scene creates it, so a pop-up counts as open before it is filled or
 * visible. The held _loading lets one scene load at a time, and _actingPopUp overrides the sort
 * order in deciding which pop-up is current.
 */
#include "game/core/pop_ups/pop_up_manager.h"

#include "engine/base/guarded.h"
#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

const Registered<PopUpManager> registered;

/// The one controller of a pop-up scene; none when the scene has none, or it is switched off.
Ref<PopUpController> controllerIn(const Ref<Scene>& scene) {
    // A controller that wasn't created hasn't registered itself on the stack, so it is passed
    // over.
    if (!scene) return nullptr;
    for (const auto& object : scene->objects())
        if (auto* popUp = object->componentBelow<PopUpController>(); popUp && popUp->wasCreated()) return popUp;
    return nullptr;
}

void discard(Scene& scene) {
    for (const auto& object : scene.objects()) object->destroy();
    World::get().mergeIntoActive(scene);
}

}  // namespace

void PopUpManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_popUpSortOrderBase, _errorPopUpSortOrderBase));
}

void PopUpManager::OnAwake() { World::get().activeSceneChanged.add(this, &PopUpManager::OnActiveSceneChanged); }

void PopUpManager::frameStep() {
    // Scenes answer the back key themselves, once there is one with a controller.
    const auto flow = SceneTransitionManager::Instance();
    const bool isStarting = flow && !flow->CurrentSceneController();
    if (isStarting && IsAnyActivePopUp() && Input::get().isBackPressed()) CloseCurrentPopUp(true);
}

void PopUpManager::ShowPopUp(std::shared_ptr<PopUpModel> model) { start(AddPopUpAsync(std::move(model))); }

void PopUpManager::ShowMessage(const std::string& title, const std::string& description) {
    const auto message = std::make_shared<PopUpModel>();
    message->popUpIndex = PopUpSceneIndex::BasePopUp;
    message->titleTextKey = title;
    message->descriptionTextKey = description;
    message->buttonAcceptTextKey = "General/Message_Confirm";
    // A button without an action would be hidden.
    message->onAcceptAction = [] {};
    ShowPopUp(message);
}

Routine PopUpManager::AddPopUpAsync(std::shared_ptr<PopUpModel> model) {
    if (IsLoading()) {
        GameLog::LogWarning("Already loading a popUp! popUp: {}. Popup enqueued!", enumName(_currentPopUpScene));
        co_await until([this] { return !IsLoading(); });
    }
    // The two holds differ in length: loading covers only the scene load, while block keeps
    // gestures and buttons off until the routine ends, also on its early exits.
    Hold loading = _loading.hold();
    const Hold block = InputManager::Instance()->DeactivateInput(false);
    // The local copy is needed because another pop-up may change _currentPopUpScene once loading
    // is released.
    const PopUpSceneIndex popUpScene = _currentPopUpScene = model->popUpIndex;
    const auto load = World::get().addScene(enumName(popUpScene));
    co_await until([load] { return load->isDone; });
    // Others may open while this one gets ready, so it is remembered from here on.
    loading = {};

    const Ref<PopUpController> popUp = controllerIn(load->scene);
    if (!popUp) {
        log::error("The pop-up {} can't be opened", enumName(popUpScene));
        if (load->scene) discard(*load->scene);
        co_return;
    }
    popUp->Hide();
    co_await nextFrame();
    if (load->scene)
        co_await SceneTransitionManager::WaitForABPrefetchLoadOperation(load->scene,
                                                                        SceneTransitionManager::Cover::ServerOverlay);
    if (load->scene) World::get().mergeIntoActive(*load->scene);
    // During the waits above the pop-up may have been closed, or a scene change may have emptied
    // the stack.
    if (!IsOpen(popUp)) co_return;
    popUp->shownModel = model;
    try {
        popUp->Init(model);
    } catch (const std::exception& error) {
        // Its buttons may do nothing, and not every pop-up gives way to the back key.
        log::error("{} can't be set up: {}", enumName(popUpScene), error.what());
        // The answer is ignored, so a pop-up that refuses to close goes too. The guard keeps an
        // exception from the force-close action from skipping the removal.
        guarded(enumName(popUpScene), [&] { popUp->OnForcedClose(); });
        remove(popUp);
        // The warning is itself a pop-up that may fail, so a failed BaseSmallPopUp doesn't ask for
        // another.
        if (popUpScene != PopUpSceneIndex::BaseSmallPopUp) TellOfFailedScreen();
        co_return;
    }
    popUp->Reveal();
    OnPopUpShown.raise(popUpScene);
}

void PopUpManager::TellOfFailedScreen() {
    ShowPopUp(makeWarning("General/Screen_Failed_Title", "General/Screen_Failed_Desc"));
}

void PopUpManager::SetPopUpController(PopUpController& controller, bool setAsHighPriority) {
    // The count is taken before the push: with the default base of 20 and two pop-ups open, the
    // third gets 22, or 45 + 2 = 47 with high priority.
    controller.ConfigureCanvasSortOrder(SortOrderBase(setAsHighPriority) + _popUpDisplayedStack.Count());
    _popUpDisplayedStack.Push(&controller);
}

void PopUpManager::SetPopUpSortOrder(PopUpController& popUp, bool isError) {
    int place = 0;
    for (const Ref<PopUpController>& each : _popUpDisplayedStack) {
        // Places count from 1, so with the default bases the first pop-up gets 46 as an error and
        // 21 as an ordinary one. One that isn't on the stack keeps its order.
        ++place;
        if (each.get() == &popUp) return popUp.ConfigureCanvasSortOrder(SortOrderBase(isError) + place);
    }
}

void PopUpManager::CloseCurrentPopUp(bool fromBackTransition) {
    if (const auto popUp = CurrentPopUpController())
        start(ClosePopUpRoutine(popUp, fromBackTransition));
    else
        GameLog::LogWarning("[PopUpManager] Trying to close _currentPopUp when currently it's actually null!");
}

void PopUpManager::ClosePopUp(Ref<PopUpController> popUp) { start(ClosePopUpRoutine(popUp, false)); }
void PopUpManager::ClosePopUp(std::weak_ptr<PopUpModel> model) { start(CloseOnceOpen(std::move(model))); }

Routine PopUpManager::CloseOnceOpen(std::weak_ptr<PopUpModel> model) {
    Ref<PopUpController> popUp;
    // Waits for a pop-up that shows the model, or for the model's last owner to let go.
    // AddPopUpAsync owns the model while it is queued or loading. In the second case popUp is
    // empty and ClosePopUpRoutine ends at its IsOpen check.
    co_await until([&] {
        const auto shown = model.lock();
        for (const Ref<PopUpController>& each : _popUpDisplayedStack)
            if (each && shown && each->shownModel == shown) popUp = each;
        return popUp || !shown;
    });
    co_await ClosePopUpRoutine(popUp, false);
}

Routine PopUpManager::ClosePopUpRoutine(Ref<PopUpController> popUp, bool fromBackTransition) {
    // The button's action runs to its end first.
    if (!IsLoading()) co_await nextFrame();
    // A pop-up that isn't filled yet gets one more frame.
    if (popUp && !popUp->shownModel) co_await nextFrame();
    // Two requests may be under way for one pop-up, such as when its accept action closes it and
    // OnAcceptButton does so again. The later one ends here once the first has removed it.
    if (!IsOpen(popUp)) co_return;
    // Checked before OnForcedClose, so that a refused back key doesn't set off the force-close
    // action.
    if (fromBackTransition && !popUp->CanCloseFromBackTransition()) {
        GameLog::Log("Cannot close current popUp from back transition");
        co_return;
    }
    if (popUp->OnForcedClose()) {
        GameLog::Log("Cannot close current popUp due custom forced close logic running!");
        co_return;
    }
    remove(popUp);
}

// The pop-up must be open, as it is used unchecked. It leaves the stack first, so that the count
// and Peek speak of those that remain; the scene gets the focus back only after the last one.
void PopUpManager::remove(Ref<PopUpController> popUp) {
    _popUpDisplayedStack.Remove(popUp);
    popUp->object().destroy();
    if (IsAnyActivePopUp())
        _currentPopUpScene = _popUpDisplayedStack.Peek()->popUpIndex;
    else
        SceneTransitionManager::Instance()->RequestFocusOnLatestScene();
}

Ref<PopUpController> PopUpManager::CurrentPopUpController() const {
    if (IsOpen(_actingPopUp)) return _actingPopUp;
    Ref<PopUpController> top;
    // Compares sort orders rather than stack places, so an error at 45 wins over an ordinary
    // pop-up at 22 that opened later. On a tie the one met later wins.
    for (const Ref<PopUpController>& each : _popUpDisplayedStack)
        if (each && (!top || each->canvasSortOrder() >= top->canvasSortOrder())) top = each;
    return top;
}

void PopUpManager::RunActionOf(Ref<PopUpController> popUp, const std::function<void()>& action) {
    // Actions may nest: if one pop-up's action runs another's, the outer pop-up becomes the acting
    // one again afterwards. The Hold restores it even if the action throws, and checks that the
    // manager still exists.
    const auto before = std::exchange(_actingPopUp, popUp);
    const Hold acting([self = Ref(this), before] {
        if (self) self->_actingPopUp = before;
    });
    action();
}

bool PopUpManager::IsOpen(const Ref<PopUpController>& popUp) const {
    return popUp && std::ranges::find(_popUpDisplayedStack, popUp) != _popUpDisplayedStack.end();
}

// Emptying the stack also ends routines that are still waiting, since their next IsOpen check
// fails.
void PopUpManager::OnActiveSceneChanged() {
    // The pop-ups go with the old scene.
    _popUpDisplayedStack = {};
    GameLog::LogWarning("The scene changed, clearing popup stack");
}

}  // namespace game
