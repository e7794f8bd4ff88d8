/*
 * Fills the brief screen and passes presses of its buttons on to the scene controller. Operations
 * are counted by their order but screens by their place, and _operationScreensOrdered translates
 * between the two: screenOf goes one way, OnPressOperation the other. Init comes first and hides
 * the operation buttons; showOperations then sets up that list, which selecting, marking and
 * highlighting need. Which operations are finished is kept in their finish marks, so nextOperation
 * reads the screen itself.
 */
#include "game/surgery/brief/brief_screen_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/conventions/durations.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/profile/names_in_texts.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/brief/hypothermy_offer.h"
#include "game/surgery/brief/patient_card_logic.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/exit_question.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/operation_main_view_model.h"
#include "game/ui/models/store_scene_model.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

const Registered<BriefScreenLogic> registered;

/// The places, from left to right, in the order in which so many operations fill them.
std::vector<std::size_t> placesFor(std::size_t operations) {
    // Each list names all three places, so OnPressOperation finds an entry for whichever button is
    // pressed. A single operation gets place 1, the middle; two get 0 and 2, left and right.
    if (operations == 1) return {1, 0, 2};
    if (operations == 2) return {0, 2, 1};
    return {0, 1, 2};
}

}  // namespace

void OperationScreens::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(operationButton, buttonsSelectionObject, buttonTitle, buttonImage, buttonsFinish,
                                    buttonsHighlight));
}

void BriefScreenLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_patientCard, _hypothermy, descriptionDialogueContent, briefTitle, description,
                                    operationDifficulty, operationLifePoints, operationTotalTime,
                                    operationDifficultyBackgrounds, _backButton, operationButtonsAnimator,
                                    operationScreens, loader, _selectionSeconds, _fadeBackground));
    fields.method("OnPressOperation", this, &BriefScreenLogic::OnPressOperation);
    fields.method("OnBackButton", this, &BriefScreenLogic::OnBackButton);
    fields.method("OnStoreButtonClick", this, &BriefScreenLogic::OnStoreButtonClick);
}

void BriefScreenLogic::Init(BriefSceneController& controller, const OperationMainViewModel& model) {
    _sceneController = &controller;
    _needsStaffEnergy = model.needsStaffEnergy;
    _fadeBackground->object().setActive(false);
    _patientCard->SetPatientInfo(model.operationEntryId);
    _hypothermy->Init(controller);
    // Places that showOperations doesn't fill stay hidden.
    for (const auto& screen : operationScreens) screen.operationButton->object().setActive(false);
}

// The list is read again after each image, so it and its rows have to outlive the routine.
Routine BriefScreenLogic::showOperations(const std::vector<const OperationsMainDataEntriesData*>& operations) {
    _totalOperations = operations.size();
    // screenOf looks places up in this list, so it has to be there before the loop.
    _operationScreensOrdered = placesFor(_totalOperations);
    for (int i = 0; i < static_cast<int>(_totalOperations); ++i) {
        const OperationsMainDataEntriesData& operation = *operations[static_cast<std::size_t>(i)];
        const OperationScreens& screen = screenOf(i);
        screen.buttonsSelectionObject->setActive(false);
        screen.buttonsFinish->setActive(false);
        screen.buttonTitle->setKey(operation.Brieftitle);
        co_await loader->LoadAssetIntoImageCoroutine(screen.buttonImage, operation.Briefimagepath,
                                                     operation.Briefimageassetbundle);
        // The button shows only after the wait for its image, so the buttons come up one after
        // another.
        screen.operationButton->object().setActive(true);
    }
}

void BriefScreenLogic::showDifficulty(const DifficultyDataData& difficulty) {
    operationDifficulty->setKey(difficulty.Difficultynamekey);
    // A background can stand for several levels. It shows if the current level is in its list and
    // is switched off otherwise.
    for (const auto& background : operationDifficultyBackgrounds)
        background.target->setActive(std::ranges::count(background.targetDifficulties, difficulty.Difficultylevel) > 0);
}

void BriefScreenLogic::showDescription(const std::string& key) {
    description->setText(Constants::ParsePlayerHospitalAndPatientName(Localisation::get().lookup(key), ""));
}

void BriefScreenLogic::showLifeAndTime(int life, float time) {
    showLife(life);
    Constants::formatTimeAndSetText(operationTotalTime, TimeSpan::fromSeconds(time), true);
}

void BriefScreenLogic::showLife(int life) { operationLifePoints->setText(std::to_string(life)); }

// The operations

const OperationScreens& BriefScreenLogic::screenOf(int operation) const {
    // From operation to place to screen: with two operations, operation 1 has place 2, the right
    // one. Both lookups check their range, so this throws for a negative number, which the cast
    // makes huge, and for a call before showOperations.
    return operationScreens.at(_operationScreensOrdered.at(static_cast<std::size_t>(operation)));
}

void BriefScreenLogic::selectButton(int operation) {
    // The old mark goes first, so choosing the same operation again leaves it marked. A negative
    // number takes the mark away altogether.
    if (_selectedOperation >= 0) screenOf(_selectedOperation).buttonsSelectionObject->setActive(false);
    _selectedOperation = operation;
    if (operation >= 0) screenOf(operation).buttonsSelectionObject->setActive(true);
}

void BriefScreenLogic::markFinished(int operation) {
    const OperationScreens& screen = screenOf(operation);
    // nextOperation reads this mark to tell what is finished, so it is more than decoration.
    screen.buttonsFinish->setActive(true);
    screen.buttonsHighlight->setActive(false);
    screen.operationButton->setInteractable(false);
}

std::size_t BriefScreenLogic::nextOperation() const {
    // The order of finishing doesn't matter: with 0 and 2 of three done this returns 1. With all
    // done it returns the count, 3, which is no operation, and highlightNext then highlights
    // nothing.
    std::size_t next = 0;
    while (next < _totalOperations && screenOf(static_cast<int>(next)).buttonsFinish->isSelfActive()) ++next;
    return next;
}

void BriefScreenLogic::highlightNext(bool on) {
    for (std::size_t i = 0; i < _totalOperations; ++i)
        screenOf(static_cast<int>(i)).buttonsHighlight->setActive(on && i == nextOperation());
}

void BriefScreenLogic::playEntry() {
    // The count comes from showOperations and is 0 before that.
    operationButtonsAnimator->setInteger("BriefInSelected", static_cast<int>(_totalOperations));
}

// This ends with the cover still opaque; endFade takes it away. With the default _selectionSeconds
// the waits and the fade take 0.4 + 0.5 + 0.25 = 1.15 seconds.
Routine BriefScreenLogic::fadeOut() {
    constexpr double fadeSeconds = 0.5, darkSeconds = 0.25;
    _fadeBackground->object().setActive(true);
    co_await seconds(_selectionSeconds);
    co_await Tweens::get().start<float>(_fadeBackground->object(), 0, 1, fadeSeconds,
                                        [this](float alpha) { _fadeBackground->setAlpha(alpha); });
    co_await seconds(darkSeconds);
}

void BriefScreenLogic::endFade() {
    // The cover goes back to clear, or the next fadeOut would hide the selection as soon as it
    // switches the cover on.
    _fadeBackground->setAlpha(0);
    _fadeBackground->object().setActive(false);
}

void BriefScreenLogic::HideBriefingElements() {
    descriptionDialogueContent->setActive(false);
    // The title is optional; the other elements have to be there.
    if (briefTitle) briefTitle->setActive(false);
    _hypothermy->object().setActive(false);
    operationButtonsAnimator->object().setActive(false);
    _backButton->setActive(false);
}

bool BriefScreenLogic::isWayBackShown() const { return _backButton->isActive(); }

// Buttons

void BriefScreenLogic::OnPressOperation(int number) {
    constexpr std::array elements{"BRIE_003", "BRIE_004", "BRIE_005"};
    // The number is a place, so the list is searched backwards. With two operations it holds 0, 2,
    // 1: the right button, number 2, is found at index 1, and that is the operation. The id for
    // the analytics goes by place instead.
    const auto place = std::ranges::find(_operationScreensOrdered, static_cast<std::size_t>(number));
    _sceneController->selectOperation(static_cast<int>(place - _operationScreensOrdered.begin()));
    AnalyticsManager::UIElementClicked(elements.at(static_cast<std::size_t>(number)));
}

void BriefScreenLogic::OnBackButton() {
    // A press does nothing while no transition can start. Otherwise the player leaves at once, or
    // is asked first if Init found that the operation needs staff energy.
    if (!SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    if (!_needsStaffEnergy) return OnExitConfirmation();
    askToLeaveSurgery("SurgeryBriefing/Surgery_Exit", [self = Ref(this)] { self->OnExitConfirmation(); });
}

void BriefScreenLogic::OnExitConfirmation() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    _sceneController->OnGoToHospital();
    AnalyticsManager::UIElementClicked("BRIE_001");
}

void BriefScreenLogic::OnStoreButtonClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    const auto store = std::make_shared<StoreSceneModel>();
    // The store gets the brief's controller along with its settings: it starts on the consumables,
    // with the other tabs disabled.
    store->briefController = _sceneController;
    store->storeInitTab = StoreTabsType::Consumables;
    store->disableOtherTabsButConsumables = true;
    SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
    AnalyticsManager::UIElementClicked("BRIE_002");
}

}  // namespace game
