/*
 * Keeps the player's bar up to date and answers taps on it. `Init` links the bar to the balances,
 * the hospital's flow manager and the tutorials; from then on their events push new values into
 * the counters and texts. A tap goes from a `PlayerTopBarButtonLogic` to the bar it was given in
 * `Init`, which opens the store, an offer or the next rank. The hospital's counters need
 * `_sceneController`, and their updates do nothing without it. The toggles swap whole groups of
 * counters and call one another, so the order of calls inside them decides what ends up on screen.
 */
#include "game/hospital/screen/player/player_top_bar_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/extensions.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_info_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/amount_counter.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/rank_pop_up_model.h"
#include "game/ui/models/resources_offer_pop_up_model.h"
#include "game/ui/tutorials/tutorial_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<PlayerTopBarButtonLogic> registeredButton;
const Registered<PlayerTopBarLogic> registered;

// The enum's number is the index, so the counters must be listed in the enum's order. `at` throws
// for a type beyond the list.
template <class E>
const Ref<AmountCounter>& counterOf(const std::vector<Ref<AmountCounter>>& counters, E type) {
    return counters.at(static_cast<std::size_t>(type));
}

// An item the data doesn't know counts as none owned, so its counter shows 0.
int amountOf(const std::string& item) {
    const auto items = GameData::Items();
    return items->Exists(item) ? items->get(item)->CurrentAmount() : 0;
}

/// The types that have a counter, which the last value hasn't.
template <class E>
void forEachType(E end, const std::function<void(E)>& visit) {
    // Relies on values that run from 0 without gaps: an `end` of 3 visits 0, 1 and 2. Callers
    // spell out `E`, because it can't be deduced from a lambda passed as a `std::function`.
    for (int i = 0; i < static_cast<int>(end); ++i) visit(static_cast<E>(i));
}

void show(const std::vector<Ref<AmountCounter>>& counters, bool isShown) {
    for (const auto& counter : counters) counter->object().setActive(isShown);
}

}  // namespace

// ---- Buttons ----

void PlayerTopBarButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(buttonType, _button, _meaning));
    fields.method("OnButtonClick", this, &PlayerTopBarButtonLogic::OnButtonClick);
}

void PlayerTopBarButtonLogic::created() {
    if (!_meaning || !Ui::exists()) return;
    // The event belongs to the whole interface and reports whichever control refused a tap, so
    // each part has to pick out its own button by address.
    Ui::get().onRefusedTap.add(this, [this](const Control& control) {
        if (&control == _button.get()) _meaning->setTrigger("Tell");
    });
}

// `Init` must have come first, since it sets `_controller`.
void PlayerTopBarButtonLogic::OnButtonClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _controller->OnButtonClick(buttonType);
}

// A part may have no button of its own; then there is nothing to toggle.
void PlayerTopBarButtonLogic::ToggleButton(bool toggle) {
    if (_button) _button->setInteractable(toggle);
}

void PlayerTopBarLogic::OnButtonClick(PlayerTopBarButtons button) {
    switch (button) {
        case PlayerTopBarButtons::SOFT_CURRENCY:
        case PlayerTopBarButtons::HARD_CURRENCY: return openStore(button);
        case PlayerTopBarButtons::RESOURCE_VACCINE:
        case PlayerTopBarButtons::RESOURCE_STETHOSCOPE:
        case PlayerTopBarButtons::RESOURCE_BLOODBAG: return showResourcesOffer();
        case PlayerTopBarButtons::NEXT_RANK: return showNextRank();
        // Patients, beds and reputation have no action of their own here.
        default: return;
    }
}

void PlayerTopBarLogic::openStore(PlayerTopBarButtons currency) {
    const bool isHard = currency == PlayerTopBarButtons::HARD_CURRENCY;
    // Logged before the check below, so taps made while a transition blocks the store are counted
    // too.
    AnalyticsManager::UIElementClicked(isHard ? "TBAR_002" : "TBAR_001");
    const auto flow = SceneTransitionManager::Instance();
    if (!flow->IsAvailableForTransition()) return;
    const StoreTabsType tab =
        StoreSceneModel::tabOf(isHard ? CurrencyTypes::HardCurrency : CurrencyTypes::SoftCurrency);
    const Ref<SceneController> top = flow->GetLastSceneControllerOnScreen();
    // With the store already on top, switching its tab is enough; going on would add a second
    // store scene over it.
    if (auto* store = dynamic_cast<StoreController*>(top.get())) return store->SetStoreTabFromType(tab);
    // The mission scene is told to go back before the store is added, so that the store doesn't
    // open on top of it.
    if (top && top->sceneIndex() == SceneIndexEnum::MissionMainScene) top->OnBackTransition();
    if (_sceneController) _sceneController->hideStaffTray();
    start(loadStore(tab));
}

Routine PlayerTopBarLogic::loadStore(StoreTabsType tab) {
    // This local lives in the coroutine's frame, so the hold on the overlay lasts through the wait
    // below and ends with the routine.
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    const auto model = std::make_shared<StoreSceneModel>();
    model->hospitalController = _sceneController;
    model->disableOtherTabsButConsumables = true;
    model->storeInitTab = tab;
    co_await SceneTransitionManager::Instance()->AddSceneAsync(model);
}

void PlayerTopBarLogic::showResourcesOffer() {
    const auto offer = ResourcesOfferPopUpModel::ofAll();
    offer->HospitalController = _sceneController;
    PopUpManager::Instance()->ShowPopUp(offer);
}

void PlayerTopBarLogic::showNextRank() {
    const auto profiles = ProfileManager::Instance();
    const auto preview = std::make_shared<NextRankPopUpModel>();
    preview->CurrentPlayerRankAndLevel = profiles->LocalProfileData->PlayerRankAndLevel;
    preview->CurrentReputation = profiles->GetReputation();
    PopUpManager::Instance()->ShowPopUp(preview);
}

void PlayerTopBarLogic::ToggleButtons(bool toggle) {
    // The order matters: the flag is set first because the override passes it on, and the override
    // runs last because the loop has just set every button, including those that have to wait.
    _buttonsToggle = toggle;
    for (const auto& button : buttons) button->ToggleButton(toggle);
    ButtonOverrideForMainThread();
}

void PlayerTopBarLogic::ShowButtons(bool show) {
    ToggleButtons(show);
    for (const auto& button : buttons) button->object().setActive(show);
    // Showing the bar's buttons doesn't by itself bring back the tutorial button, which also needs
    // a tutorial to repeat. Hiding takes it away in either case.
    if (show)
        refreshTutorialButton();
    else
        setShown(_tutorialButton, false);
}

void PlayerTopBarLogic::ButtonOverrideForMainThread() const {
    // Two passes, so that every entry has its buttons enabled or disabled before the first one
    // tries to deactivate. In a single pass a later entry could enable again what an earlier one
    // had just turned off.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.enableButtons(_buttonsToggle);
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

// ---- Amounts ----

void PlayerTopBarLogic::describe(Fields& fields) {
    // `_sceneController` and `_buttonsToggle` are left out, as they are set at run time by `Init`
    // and `ToggleButtons`.
    describeMembers(fields, MEMBERS(_myRectTransform, _patientValueContainer, _bedsValueContainer,
                                    _reputationValueContainer, _patientValueText, _bedsValueText, _bedsAnimator,
                                    _playerRank, _softCurrency, _hardCurrency, _trainingCards, _resourceItems, buttons,
                                    _gameObjectsToDeactivateByMainThread, _currencyVfxAttractors, _insuranceLabelText,
                                    _campaignLabelText, _builderLabelText, _tutorialButton));
    fields.method("OnTutorialRequest", this, &PlayerTopBarLogic::OnTutorialRequest);
}

void PlayerTopBarLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    // Comes first, because a button passes its taps to the bar it gets here.
    for (const auto& button : buttons) button->Init(this);
    if (const auto effects = VFXManager::Instance()) effects->SetTargets(_currencyVfxAttractors);
    if (controller) {
        _playerRank->Init();
        _playerRank->SetCurrentPlayerLevelAndRank(0);
    }

    const auto money = GameData::Currencies()->get(CurrencyTypes::SoftCurrency);
    const auto gems = GameData::Currencies()->get(CurrencyTypes::HardCurrency);
    // The opening balances are shown outright; later changes arrive through the events below and
    // are counted to with their delta.
    _softCurrency->Show(money->CurrentAmount());
    _hardCurrency->Show(gems->CurrentAmount());
    money->OnBalanceChanged.add(this, &PlayerTopBarLogic::UpdateSoftCurrency);
    gems->OnBalanceChanged.add(this, &PlayerTopBarLogic::UpdateHardCurrency);
    forEachType<ResearchResourceType>(ResearchResourceType::MAX, [this](ResearchResourceType type) {
        const std::string item = Naming::Conventions::ResearchItemId(type);
        // An item that isn't in the data gets no handler, and its counter then reads 0 through
        // `amountOf`.
        if (!GameData::Items()->Exists(item)) return;
        GameData::Items()->get(item)->OnBalanceChanged.add(this, &PlayerTopBarLogic::UpdateResearchResource);
    });
    forEachType<TrainingItemTypes>(TrainingItemTypes::Max, [this](TrainingItemTypes type) {
        if (const auto notes = GameData::Items()->get(type))
            notes->OnBalanceChanged.add(this, &PlayerTopBarLogic::UpdateTrainingNotes);
    });

    // Only subscribes. The two texts keep their content until the manager first reports a change
    // or someone calls `UpdatePatients` and `UpdateBeds`.
    if (const auto flow = controller ? controller->FlowManager() : nullptr) {
        flow->onPatientsUpdated.add(this, &PlayerTopBarLogic::UpdatePatients);
        flow->onBedsUpdated.add(this, &PlayerTopBarLogic::UpdateBeds);
    }
    // Without a hospital the next call returns at once, and these zeros are what the cards keep.
    // With one, they are replaced straight away by the real amounts.
    for (const auto& notes : _trainingCards) notes->Show(0);
    setTrainingPointsInfo();
    if (const auto tutorials = TutorialManager::Instance()) {
        tutorials->OnTutorialDisplayed.add(this, &PlayerTopBarLogic::onTutorialDisplayed);
        tutorials->OnTutorialFinished.add(this, &PlayerTopBarLogic::onTutorialFinished);
    }
    refreshTutorialButton();
    // Applies the waiting buttons' state from the start, with `_buttonsToggle` true unless
    // `ToggleButtons` has already changed it.
    ButtonOverrideForMainThread();
}

void PlayerTopBarLogic::UpdateSoftCurrency(const PlayerCurrencyData& updatedData) {
    _softCurrency->CountTo(updatedData.currentBalance, updatedData.delta);
}

void PlayerTopBarLogic::UpdateHardCurrency(const PlayerCurrencyData& updatedData) {
    _hardCurrency->CountTo(updatedData.currentBalance, updatedData.delta);
}

void PlayerTopBarLogic::UpdateResearchResource(const PlayerItemData& updatedData) {
    // Changes during an operation aren't counted on the bar. The counters catch up when
    // `setResearchPointsInfo` next runs, as it does whenever the supplies are shown.
    if (SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() == SceneIndexEnum::OperationScene) return;
    forEachType<ResearchResourceType>(ResearchResourceType::MAX, [&](ResearchResourceType type) {
        // The update carries an item's name, not a type, so each type's item name is compared with
        // it. An item that matches none changes no counter.
        if (Naming::Conventions::ResearchItemId(type) != updatedData.name) return;
        const int amount = GameData::Items()->get(updatedData.id)->FetchCurrentBalance();
        counterOf(_resourceItems, type)->CountTo(amount, updatedData.delta);
    });
}

void PlayerTopBarLogic::UpdateTrainingNotes(const PlayerItemData& updatedData) {
    const auto type = enumValue<TrainingItemTypes>(updatedData.name);
    // Leaves out items whose name isn't a kind of training note, and updates that come without a
    // hospital.
    if (!type || !_sceneController) return;
    // Whoever spends notes shows how many, with updateTrainingPointsInfo.
    counterOf(_trainingCards, *type)->CountTo(GameData::Items()->get(updatedData.id)->FetchCurrentBalance(), 0);
}

void PlayerTopBarLogic::updateTrainingPointsInfo(TrainingItemTypes trainingType, int diff) {
    const auto& counter = counterOf(_trainingCards, trainingType);
    // A hidden counter needs no update, since `ToggleTrainingCardsInfoOnly` fills in all amounts
    // before it shows them.
    if (!_sceneController || !counter->object().isSelfActive()) return;
    // The amount is read afresh and only the change comes from the caller, so call this after the
    // balance has changed. With 15 notes brought down to 12 and a `diff` of -3, the counter gets
    // 12 and -3.
    counter->CountTo(amountOf(enumName(trainingType)), diff);
}

// Sets the amounts outright, with no change to display, for counters that are about to appear.
void PlayerTopBarLogic::setTrainingPointsInfo() {
    if (!_sceneController) return;
    forEachType<TrainingItemTypes>(TrainingItemTypes::Max, [this](TrainingItemTypes type) {
        counterOf(_trainingCards, type)->Show(amountOf(enumName(type)));
    });
}

void PlayerTopBarLogic::setResearchPointsInfo() {
    if (!_sceneController) return;
    forEachType<ResearchResourceType>(ResearchResourceType::MAX, [this](ResearchResourceType type) {
        counterOf(_resourceItems, type)->Show(amountOf(Naming::Conventions::ResearchItemId(type)));
    });
}

void PlayerTopBarLogic::StopSpentSequence() {
    _softCurrency->HideSpent();
    _hardCurrency->HideSpent();
}

void PlayerTopBarLogic::UpdatePatients() {
    const auto flow = _sceneController ? _sceneController->FlowManager() : nullptr;
    if (!flow) return;
    // With 3 current patients out of 10 the text reads "3/10".
    _patientValueText->setText(fmt::format("{}/{}", flow->CurrentPatientsAmount(), flow->TotalPatientsAmount()));
}

void PlayerTopBarLogic::UpdateBeds(bool rushed) {
    const auto flow = _sceneController ? _sceneController->FlowManager() : nullptr;
    if (!flow) return;
    _bedsValueText->setText(fmt::format("{}/{}", flow->OccupiedBedsAmount(), flow->TotalBedsAmount()));
    // The animator draws attention to the beds only for a rushed change; others just alter the
    // text.
    if (rushed) _bedsAnimator->setTrigger("Highlight");
}

// ---- Groups of counters ----

void PlayerTopBarLogic::ToggleHospitalInfo(bool enable) {
    // In an event's world the hospital's state stays hidden, even for a caller that asks to show
    // it.
    const bool isShown = enable && !MissionEventManager::Instance()->IsInEventWorld();
    // A missing container is logged but doesn't end the method: both are still handed to
    // `setShown`.
    if (!_bedsValueContainer || !_patientValueContainer)
        GameLog::LogError(
            "Unable to toggle hospital info because _bedsValueContainer or _patientValueContainer is null");
    setShown(_bedsValueContainer, isShown);
    setShown(_patientValueContainer, isShown);
}

void PlayerTopBarLogic::ToggleReputationInfo(bool enable) { _reputationValueContainer->setActive(enable); }

void PlayerTopBarLogic::ToggleTrainingCardsInfoOnly(bool enable) {
    // The first card stands for the whole group, so the list must not be empty and the cards have
    // to be switched together. When the state already matches, the amounts aren't refreshed
    // either.
    if (_trainingCards.front()->object().isSelfActive() == enable) return;
    // Filled in before the cards appear, so that no outdated amounts show.
    if (enable) setTrainingPointsInfo();
    show(_trainingCards, enable);
    // The notes and the research supplies exclude each other. Hiding the notes doesn't bring the
    // supplies back.
    if (enable) ToggleResourceItemsInfo(false);
}

void PlayerTopBarLogic::toggleTrainingCardsInfo(bool enable) {
    ToggleTrainingCardsInfoOnly(enable);
    // The menu tells of the hospital itself.
    const bool isMenuOpen = _sceneController && _sceneController->HospitalInfoMenuLogic()->IsActive();
    // With `enable` false and the menu open, the reputation returns but the beds and patients stay
    // hidden; with the menu closed, both return.
    ToggleHospitalInfo(!enable && !isMenuOpen);
    ToggleReputationInfo(!enable);
}

void PlayerTopBarLogic::ToggleResourceItemsInfo(bool enable) {
    if (enable) setResearchPointsInfo();
    show(_resourceItems, enable);
    // Hiding the supplies leaves the other groups as they are; the caller decides what takes their
    // place.
    if (!enable) return;
    // Must come before the two calls below: besides hiding the notes, it turns the reputation and,
    // with the menu closed, the hospital's state back on. In another order they would stay visible
    // beside the supplies.
    toggleTrainingCardsInfo(false);
    ToggleReputationInfo(false);
    ToggleHospitalInfo(false);
}

// Refreshes all supplies but shows only one counter, without hiding any other group.
void PlayerTopBarLogic::ShowResourceItemStatus(ResearchResourceType type) {
    setResearchPointsInfo();
    const auto index = static_cast<std::size_t>(type);
    if (index >= _resourceItems.size())
        GameLog::LogWarning(
            "[ShowResourceItemStatus] - Unable to find container for key: {}. Using last container instead",
            enumName(type));
    // A type beyond the list falls back to the last counter: with 3 counters, type 5 gives min(5,
    // 2) = 2. The list needs at least one entry, or `at` throws.
    _resourceItems.at(std::min(index, _resourceItems.size() - 1))->object().setActive(true);
}

void PlayerTopBarLogic::ConsumablesRegistration(bool registration) {
    const auto consumables = ConsumableManager::Instance();
    if (!registration) return consumables->UnregisterUILabels();
    // Makes a callback that hides the object around a label. It holds its own copy of the
    // reference, because it is called after this method has returned.
    const auto hide = [](const Ref<Text>& label) {
        return [label] {
            if (label) label->object().parent()->setActive(false);
        };
    };
    consumables->RegisterUILabels(_insuranceLabelText, hide(_insuranceLabelText), _campaignLabelText,
                                  hide(_campaignLabelText), _builderLabelText, hide(_builderLabelText));
}

void PlayerTopBarLogic::OnTutorialRequest() { TutorialManager::Instance()->RequestLatestRequestedTutorial(); }

void PlayerTopBarLogic::onTutorialDisplayed() { object().setActive(false); }
// The tutorial that just ended may have changed whether there is one to repeat, so the button is
// checked again.
void PlayerTopBarLogic::onTutorialFinished() {
    object().setActive(true);
    refreshTutorialButton();
}

// Without a tutorial manager the button is hidden too.
void PlayerTopBarLogic::refreshTutorialButton() const {
    const auto tutorials = TutorialManager::Instance();
    setShown(_tutorialButton, tutorials && tutorials->hasLatestTutorial());
}

glm::vec2 PlayerTopBarLogic::getMenuPos(GodVoiceMenus type) {
    const auto positionOf = [this](SceneObject& element) {
        // Lays the element out at once, since its position is read on the next line and could be
        // outdated if the bar's content had just changed.
        Place::of(element).layOutNow();
        return _myRectTransform->toLocal(element.position());
    };
    const auto positionOfButton = [&](PlayerTopBarButtons wanted) {
        // The first button of the wanted type counts. If there is none, the hint gets (0, 0), the
        // same as for a menu that has no place on the bar.
        const auto button = std::ranges::find(buttons, wanted, [](const auto& each) { return each->buttonType; });
        return button == buttons.end() ? glm::vec2(0) : positionOf((*button)->object());
    };
    switch (type) {
        case GodVoiceMenus::Pacients: return positionOf(_patientValueText->object());
        case GodVoiceMenus::Beds: return positionOf(_bedsValueText->object());
        case GodVoiceMenus::Reputation: return positionOf(*_reputationValueContainer);
        case GodVoiceMenus::Cash: return positionOfButton(PlayerTopBarButtons::SOFT_CURRENCY);
        case GodVoiceMenus::HardCurrency: return positionOfButton(PlayerTopBarButtons::HARD_CURRENCY);
        default: return glm::vec2(0);
    }
}

}  // namespace game
