/*
 * Loads each pop-up as a scene of its own, merges it into the active scene and keeps the open ones
 * on a stack. AddPopUpAsync starts the load; the new controller calls SetPopUpController, which
 * puts it on the stack and lets the next load begin; then AddPopUpAsync fills and reveals it.
 * Closing takes a pop-up off the stack and makes the one below current. Routines wait across
 * frames, so after each wait they ask IsOpen whether their pop-up is still on the stack.
 */
#include "game/ui/pop_up_manager.h"

#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/pop_up_controller.h"

namespace game {
namespace {

const Registered<PopUpManager> registered;

/// The one controller of a pop-up scene; none when the scene has none, or it is switched off.
Ref<PopUpController> controllerIn(const Ref<Scene>& scene) {
    if (!scene) return nullptr;
    for (const auto& object : scene->objects())
        if (auto* popUp = object->componentBelow<PopUpController>(); popUp && popUp->wasCreated()) return popUp;
    return nullptr;
}

// For a scene without a usable controller: its objects are destroyed before it is merged, so that
// none of them lives on in the active scene.
void discard(Scene& scene) {
    for (const auto& object : scene.objects()) object->destroy();
    World::get().mergeIntoActive(scene);
}

}  // namespace

void PopUpManager::describe(Fields& fields) {
    fields("_popUpSortOrderBase", _popUpSortOrderBase);
    fields("_errorPopUpSortOrderBase", _errorPopUpSortOrderBase);
}

void PopUpManager::OnAwake() { World::get().activeSceneChanged.add(this, &PopUpManager::OnActiveSceneChanged); }

void PopUpManager::ShowPopUp(std::shared_ptr<PopUpModel> model) { start(AddPopUpAsync(std::move(model))); }

Routine PopUpManager::AddPopUpAsync(std::shared_ptr<PopUpModel> model) {
    if (_isLoading) {
        GameLog::LogWarning("Already loading a popUp! popUp: {}. Popup enqueued!", enumName(_currentPopUpScene));
        co_await until([this] { return !_isLoading; });
    }
    // Input stays off during the load. Each later exit comes after LetTapsThrough, and a new one
    // must too, or the player could no longer tap.
    InputManager::Instance()->DeactivateInput(false);
    // The local copy is needed because another pop-up may change the member during the waits
    // below.
    const PopUpSceneIndex popUpScene = _currentPopUpScene = model->popUpIndex;
    _isLoading = true;
    _isPopUpInitialized = false;
    const auto load = World::get().addScene(enumName(popUpScene));
    co_await until([load] { return load->isDone; });

    // Others may open while this one gets ready, so it is remembered from here on.
    const Ref<PopUpController> popUp = controllerIn(load->scene);
    // SetPopUpController normally clears `_isLoading`. Without a controller nothing else would,
    // and the pop-ups that wait for their turn would wait forever.
    if (!popUp) {
        log::error("The pop-up {} can't be opened", enumName(popUpScene));
        if (load->scene) discard(*load->scene);
        _isLoading = false;
        LetTapsThrough();
        co_return;
    }
    // Stays hidden until Init has filled it, so that the player doesn't see an empty pop-up.
    popUp->Hide();
    co_await nextFrame();
    if (load->scene)
        co_await SceneTransitionManager::WaitForABPrefetchLoadOperation(load->scene,
                                                                        SceneTransitionManager::Cover::ServerOverlay);
    if (load->scene) World::get().mergeIntoActive(*load->scene);

    // During the waits the pop-up may have been closed, or a scene change may have emptied the
    // stack; then it is neither filled nor revealed.
    if (IsOpen(popUp)) {
        guarded(enumName(popUpScene), [&] { popUp->Init(model); });
        popUp->Reveal();
    }
    LetTapsThrough();
    _isPopUpInitialized = true;
    if (!IsOpen(popUp)) co_return;
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightSequence(popUpScene, 0);
    if (popUpScene == PopUpSceneIndex::RankUpPopUpScene)
        AudioManager::Instance()->PlaySFX(AudioEventsType::GachaCardReveal);
}

// Turns input on first, to end the block of the load, and restricts it again if a pop-up is open.
void PopUpManager::LetTapsThrough() {
    const auto input = InputManager::Instance();
    input->ActivateInput();
    if (IsAnyActivePopUp()) input->DeactivateInput(true);
}

// The sort order is taken before the push, so it counts only the pop-ups already there: with two
// open and a base of 20, the third gets 22, or 47 with the high base of 45.
void PopUpManager::SetPopUpController(PopUpController& controller, bool setAsHighPriority) {
    _currentPopUp = &controller;
    controller.ConfigureCanvasSortOrder(SortOrderBase(setAsHighPriority) + _popUpDisplayedStack.Count());
    _popUpDisplayedStack.Push(&controller);
    if (const auto input = InputManager::Instance(); input->IsInputActive()) input->DeactivateInput(true);
    // Lets a waiting AddPopUpAsync go on, although this pop-up is still to be filled and revealed.
    _isLoading = false;
}

// Counts places from 1 along the stack: the second one gets 20 + 2 = 22, or 45 + 2 = 47 as an
// error. A pop-up that isn't on the stack keeps its order.
void PopUpManager::SetPopUpSortOrder(PopUpController& popUp, bool isError) {
    int place = 0;
    for (const Ref<PopUpController>& each : _popUpDisplayedStack) {
        ++place;
        if (each.get() == &popUp) return popUp.ConfigureCanvasSortOrder(SortOrderBase(isError) + place);
    }
}

void PopUpManager::CloseCurrentPopUp(bool fromBackTransition) { start(ClosePopUpRoutine(fromBackTransition)); }

Routine PopUpManager::ClosePopUpRoutine(bool fromBackTransition) {
    // What is on top may change before the close takes effect; it means this one.
    const Ref<PopUpController> popUp = _currentPopUp;
    if (!popUp) {
        GameLog::LogWarning("[PopUpManager] Trying to close _currentPopUp when currently it's actually null!");
        co_return;
    }
    if (!_isLoading) co_await nextFrame();
    if (!_isPopUpInitialized) co_await nextFrame();
    // Two calls in the same frame mean the same pop-up. The second finds it gone here and ends, so
    // the one below stays open.
    if (!IsOpen(popUp)) co_return;
    if (fromBackTransition && !popUp->CanCloseFromBackTransition()) {
        GameLog::Log("Cannot close current popUp from back transition");
        co_return;
    }
    // A pop-up that returns true stays on the stack and isn't destroyed here.
    if (popUp->OnForcedClose()) {
        GameLog::Log("Cannot close current popUp due custom forced close logic running!");
        co_return;
    }
    _popUpDisplayedStack.Remove(popUp);
    popUp->object().destroy();
    // With others still open, input stays as it is and the scene below doesn't get the focus; both
    // wait for the last one to close.
    if (IsAnyActivePopUp()) {
        _currentPopUp = _popUpDisplayedStack.Peek();
        _currentPopUpScene = _currentPopUp->popUpIndex;
        co_return;
    }
    if (const auto input = InputManager::Instance(); !input->IsInputActive()) input->ActivateInput();
    SceneTransitionManager::Instance()->RequestFocusOnLatestScene();
}

bool PopUpManager::IsOpen(const Ref<PopUpController>& popUp) const {
    return popUp && std::ranges::find(_popUpDisplayedStack, popUp) != _popUpDisplayedStack.end();
}

// Emptying the stack also ends the routines that are still waiting, as IsOpen is then false for
// their pop-ups.
void PopUpManager::OnActiveSceneChanged() {
    // The pop-ups go with the old scene.
    _popUpDisplayedStack = {};
    GameLog::LogWarning("The scene changed, clearing popup stack");
}

}  // namespace game
