/*
 * Loads the pages of one tutorial and keeps dots, buttons and animations in step with the page on
 * view. `InitSequence` awaits `loadPages`, which passes the loaded pages on to `showPages`; from
 * then on the scroll view's `OnPageChange` drives the display, and the buttons merely ask the
 * scroll view to move. `_tutorialScroll` stays null when there are no pages, and then only the
 * close button is left. `OnBackTransition` marks the tutorial as seen before it closes the scene.
 */
#include "game/ui/tutorials/tutorial_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/core/widgets/snapping_scroll_view.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/tutorials/tutorial_animations_handler.h"

#include <string>
#include <utility>

namespace game {
namespace {

const Registered<TutorialSceneController> registered;

}  // namespace

void TutorialSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields, MEMBERS(progressSteps, _tutorialTitleLabel, _buttonNext, _buttonPrevious, _buttonClose,
                                    _tutorialParent));
    fields.method("OnBackTransition", this, &TutorialSceneController::OnBackTransition);
    fields.method("NextPage", this, &TutorialSceneController::NextPage);
    fields.method("PreviousPage", this, &TutorialSceneController::PreviousPage);
}

bool TutorialSceneController::isOverHospital() {
    const auto screen = SceneTransitionManager::Instance()->CurrentSceneController();
    return screen && screen->sceneIndex() == SceneIndexEnum::HospitalMainView;
}

// It opens

Routine TutorialSceneController::InitSequence(SceneModelPtr model) {
    _tutorialSceneModel = std::dynamic_pointer_cast<TutorialSceneModel>(model);
    // The cast gives null for a missing model or one of another type. An empty model takes its
    // place, so the rest of the class can read `_tutorialSceneModel` without a check.
    if (!_tutorialSceneModel) _tutorialSceneModel = std::make_shared<TutorialSceneModel>();
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    _tutorialTitleLabel->setKey("Tutorial/Tutorial_Loading_Label");
    _silence = HighlightManager::Instance()->hideMarks();
    // There is no scroll view yet, so this hides all dots and leaves only the close button while
    // the pages load.
    resetProgressSteps();
    co_await loadPages();
    // Also reached when `loadPages` returns early, so the overlay doesn't stay over a tutorial
    // without pages.
    _tutorialSceneModel->overlay = {};
    co_await SceneController::InitSequence(_tutorialSceneModel);
}

Routine TutorialSceneController::loadPages() {
    const auto row = DataManager::Instance()->TutorialDataMap.get(_tutorialSceneModel->ScreenID);
    if (!row) {
        GameLog::LogError("Couldn't find tutorial for Scene: {}", enumName(_tutorialSceneModel->ScreenID));
        co_return;
    }
    // The scroll view is part of what is loaded here, so the search for it below has to wait for
    // the end of this step.
    co_await AssetLoaderAsyncOperation::of(object()).InstantiateAssetAsync(_tutorialParent, row->Tutorialpath,
                                                                           AssetLoaderAsyncOperation::NULL_AB_NAME);
    _tutorialTitleLabel->setKey(row->Tutorialtitlekey);
    const auto scrolls = _tutorialParent->componentsBelow<SnappingScrollView>();
    if (scrolls.empty()) co_return;
    _tutorialScroll = scrolls.front();
    showPages(_tutorialScroll->object());
    if (isOverHospital()) TutorialManager::Instance()->OnTutorialDisplayed.raise();
}

void TutorialSceneController::showPages(SceneObject& pages) {
    const std::string name(enumName(_tutorialSceneModel->ScreenID));
    const Ref<TutorialCommonItemHandler> common = pages.component<TutorialCommonItemHandler>();
    // Decides both about the common item and about its animation: on a later view the item isn't
    // shown and the handler gets null in its place.
    const bool isFirstTime = !ProfileManager::Instance()->LocalProfileData->HasTutorialBeenSeen(name);
    if (common && isFirstTime) common->show();
    _tutorialAnimationsHandler = pages.component<TutorialAnimationsHandler>();
    if (_tutorialAnimationsHandler) _tutorialAnimationsHandler->init(isFirstTime ? common : nullptr);
    _tutorialScroll->OnPageChange.add(this, &TutorialSceneController::OnPageChange);
    // Every button inside the pages leads onward, and out of the tutorial on the last page.
    for (auto* picture : pages.componentsBelow<Button>()) picture->onClick.add(this, &TutorialSceneController::GoOn);
    resetProgressSteps();
    // `OnPageChange` compares the scroll view's count with this one to learn that the dots no
    // longer fit the pages.
    _initialPages = _tutorialScroll->pageCount();
    // The first page is started by hand and doesn't wait for a page change.
    if (_tutorialAnimationsHandler) _tutorialAnimationsHandler->play(0);
}

Routine TutorialSceneController::OnPostLoading() {
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    co_return;
}

// Page by page

void TutorialSceneController::resetProgressSteps() {
    const std::size_t pages = _tutorialScroll ? static_cast<std::size_t>(_tutorialScroll->pageCount()) : 0;
    // With 5 dots and 3 pages, dots 0 to 2 are shown and 3 and 4 hidden.
    for (std::size_t i = 0; i < progressSteps.size(); ++i) progressSteps[i]->object().setActive(i < pages);
    refreshButtons(0);
}

void TutorialSceneController::OnPageChange(int page) {
    if (_tutorialScroll->pageCount() != _initialPages) resetProgressSteps();
    // Pages count from 0, so with 5 dots page 4 is the last to pass. For page 5 the method returns
    // before it would reach past the end of `progressSteps`.
    if (page >= static_cast<int>(progressSteps.size()))
        return GameLog::LogError("You have :{} steps in the UI, and are trying to access: {}!", progressSteps.size(),
                                 page);
    if (_tutorialAnimationsHandler) _tutorialAnimationsHandler->play(page);
    progressSteps[static_cast<std::size_t>(page)]->setIsOn(true);
    refreshButtons(page);
}

void TutorialSceneController::refreshButtons(int page) {
    // Without pages there is nothing but the way out.
    const bool isLast = !_tutorialScroll || page + 1 >= _tutorialScroll->pageCount();
    // Close and next exclude each other. Of 3 pages, page 1 has next and previous; on page 2, 2 +
    // 1 reaches the count and close replaces next.
    _buttonClose->setActive(isLast);
    _buttonNext->setActive(!isLast);
    _buttonPrevious->setActive(page > 0);
}

void TutorialSceneController::onButtonPressed() { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_G); }

// The next button's own state tells whether more pages follow, so this relies on `refreshButtons`
// having run for the current page.
void TutorialSceneController::GoOn() { _buttonNext->isSelfActive() ? NextPage() : OnBackTransition(); }

// Moves only the scroll view; dots and buttons follow through `OnPageChange`. Without a scroll
// view `refreshButtons` hides the buttons for both directions.
void TutorialSceneController::NextPage() {
    onButtonPressed();
    _tutorialScroll->NextScreen();
}

void TutorialSceneController::PreviousPage() {
    onButtonPressed();
    _tutorialScroll->PreviousScreen();
}

// It closes

void TutorialSceneController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    // An open pop-up takes the request for itself, and the tutorial stays open until it is asked
    // again.
    if (PopUpManager::Instance()->IsAnyActivePopUp()) return PopUpManager::Instance()->CloseCurrentPopUp(true);
    // The first call gets the old value false and goes on; a second gets true and stops, so the
    // tutorial is finished only once. It stands after the other checks, because a request turned
    // away there must not block a later one.
    if (std::exchange(_isClosing, true)) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    TutorialManager::Instance()->FinishTutorial(_tutorialSceneModel->ScreenID);
    // Page changes during the closing no longer reach this controller.
    if (_tutorialScroll) _tutorialScroll->OnPageChange.removeAllOf(this);
    if (isOverHospital()) TutorialManager::Instance()->OnTutorialFinished.raise();
    flow->CloseAdditiveScene(this);
}

Routine TutorialSceneController::OnDispose() {
    // The time runs from the start of `InitSequence`, so it includes the loading of the pages.
    if (AnalyticsManager::canCheckForTutorialStepTarvo())
        AnalyticsManager::GeneralTutorialStepTarvo("017_002", "HospitalTutorial", "017", "PolypScore",
                                                   TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime);
    _gestureBlock = {};
    co_await SceneController::OnDispose();
}

}  // namespace game
