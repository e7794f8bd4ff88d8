/*
 * Lets the player name the hospital and choose its sign, free of charge the first time and as a
 * paid change later. The model's `EnableNameChange` decides which of the two is offered and so
 * which buttons appear. Each edit leads to one check that enables or disables the confirming
 * buttons. A first name is written to the profile directly, while a change goes through an order
 * and locks the input until the answer comes.
 */
#include "game/hospital/screen/hospital_name_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/story_ids.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_name_order.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>
#include <stdexcept>

namespace game {
namespace {

const Registered<HospitalNamePopUpController> registered;

}  // namespace

void HospitalNamePopUpController::Logo::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(HospitalLogosToggle, ID));
}

void HospitalNamePopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(
        fields, MEMBERS(HospitalNameInput, PlaceholderName, _changeCost, RequiredHospitalNameLength, HospitalLogos));
    fields.method("OnHospitalInfoChangeRequestButton", this,
                  &HospitalNamePopUpController::OnHospitalInfoChangeRequestButton);
    fields.method("OnRequestMoreChashButton", this, &HospitalNamePopUpController::OnRequestMoreChashButton);
}

void HospitalNamePopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _hospitalPopUpModel = std::dynamic_pointer_cast<HospitalNamePopUpModel>(model);
    // A missing model or one of another kind stops here, before any widget is touched; the other
    // methods use the model without checking it.
    if (!_hospitalPopUpModel) throw std::invalid_argument("the question for the hospital's name needs its own model");
    popUpIndex = model->popUpIndex;
    _onAcceptAction = model->onAcceptAction;
    _titleText->setKey(model->titleTextKey);
    // Everything is hidden first, so that the offer chosen below has to show only the buttons it
    // needs.
    for (const auto& button : _buttonObjects) button->setActive(false);

    const std::string proposed = localised(_hospitalPopUpModel->DefaultHospitalName);
    PlaceholderName->setText(proposed);
    HospitalNameInput->onChange.add(this, &HospitalNamePopUpController::OnPlayerNameChange);
    for (const Logo& logo : HospitalLogos)
        logo.HospitalLogosToggle->onChange.add(this, &HospitalNamePopUpController::onLogoSelectionChange);
    const std::string &draft = _hospitalPopUpModel->DraftName, &sign = _hospitalPopUpModel->DraftLogo;
    AssignCurrentLogo(sign.empty() ? profile().HospitalLogo : sign);
    _hospitalPopUpModel->EnableNameChange ? offerChange() : offerFirstName();
    const std::string& latest = profile().LatestHospitalName;
    // A draft kept from a visit to the store comes first, then the latest name, then the proposed
    // one. With no draft and no latest name, the field starts with the proposal.
    HospitalNameInput->setText(!draft.empty() ? draft : latest.empty() ? proposed : latest);
    refreshButtons();
    if (AnalyticsManager::canCheckForTutorialStepTarvo())
        _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    // Set last, so that choosing the sign above counts as setup and not as a choice of the player.
    _isInitialized = true;
}

void HospitalNamePopUpController::offerFirstName() {
    // The first name can't be skipped: the back key is turned off here, and a tap outside is
    // ignored as well.
    _canCloseFromBackTransition = false;
    show(Accept, _hospitalPopUpModel->buttonAcceptTextKey);
}

void HospitalNamePopUpController::offerChange() {
    show(Cancel, _hospitalPopUpModel->buttonDeniedTextKey);
    SetProperTransactionButton();
    // An order from an earlier visit may still be open, and a second one would be turned down
    // until it ends.
    if (HospitalNameOrder::isUnderWay()) start(waitForOlderOrder());
}

Routine HospitalNamePopUpController::waitForOlderOrder() {
    wait(true);
    co_await until([] { return !HospitalNameOrder::isUnderWay(); });
    wait(false);
    // Chosen anew, because what the player can pay may have changed during the wait.
    SetProperTransactionButton();
}

void HospitalNamePopUpController::show(Buttons button, const std::string& textKey) {
    _buttonObjects.at(button)->setActive(true);
    // An empty key leaves the label as it is, as for the button that leads to the store.
    if (!textKey.empty()) _buttonTextLabels.at(button)->setKey(textKey);
}

void HospitalNamePopUpController::SetProperTransactionButton() {
    const auto bundle = GameData::Bundles()->get(HospitalNameOrder::c_QORVHospitalNameChange);
    if (!bundle) return;
    // Both are hidden before one is shown, since this runs again after a wait and the choice may
    // then be the other one.
    for (const Buttons button : {Change, GetMore}) _buttonObjects.at(button)->setActive(false);
    _changeCost.showPlain(bundle->BundlePrice());
    if (DepartmentPayments::canPay(bundle->BundlePrice()))
        show(Change, _hospitalPopUpModel->buttonAcceptTextKey);
    else
        show(GetMore);
}

// ---- What the player writes and chooses ----

void HospitalNamePopUpController::OnPlayerNameChange(const std::string& modifiedName) {
    // The cleaned text goes into the field first, because the check of the buttons reads the field
    // and not the argument.
    HospitalNameInput->setText(keepWordsAndBlanks(modifiedName));
    refreshButtons();
}

void HospitalNamePopUpController::onLogoSelectionChange(bool isOn) {
    // Init selects a sign before it has finished; that must neither play a sound nor check a
    // half-filled pop-up. Init refreshes the buttons itself.
    if (!_isInitialized) return;
    if (isOn) AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    refreshButtons();
}

void HospitalNamePopUpController::refreshButtons() {
    const bool canAccept = canAcceptLogoOrNameChange();
    for (const Buttons button : {Accept, Change})
        _buttonObjects.at(button)->require<Button>().setInteractable(canAccept);
}

// Length is counted in graphemes, so an accented letter made of two code points counts once. If
// three are required, "Ab" and "Abc " fail, the latter for its final blank, while "Abc" passes. A
// first name needs no more than that; a paid change must also differ from the profile in name or
// sign.
bool HospitalNamePopUpController::canAcceptLogoOrNameChange() const {
    const std::string& name = HospitalNameInput->text();
    if (_isWaiting || name.empty() || name.ends_with(' ')) return false;
    if (static_cast<int>(graphemes(name).size()) < RequiredHospitalNameLength) return false;
    if (!_hospitalPopUpModel->EnableNameChange) return true;
    return GetCurrentLogo() != profile().HospitalLogo || name != profile().LatestHospitalName;
}

void HospitalNamePopUpController::AssignCurrentLogo(const std::string& logoID) {
    const auto logo = std::ranges::find(HospitalLogos, logoID, &Logo::ID);
    // An unknown ID leaves the toggles as they are.
    if (logo != HospitalLogos.end()) logo->HospitalLogosToggle->setIsOn(true);
}

std::string HospitalNamePopUpController::GetCurrentLogo() const {
    const auto logo =
        std::ranges::find_if(HospitalLogos, [](const Logo& each) { return each.HospitalLogosToggle->isOn(); });
    return logo == HospitalLogos.end() ? "" : logo->ID;
}

// ---- Buttons ----

void HospitalNamePopUpController::OnAcceptButton() {
    // An empty name in the profile marks the first naming. This has to be asked before the
    // renaming below fills it.
    if (profile().HospitalName.empty()) {
        const DateTime now = TimeManager::Instance()->CurrentTime();
        AnalyticsManager::GeneralTutorialStepTarvo("008", "LogoSelect", "007", "SecondNarrative",
                                                   now - _tutorialStepStartTime);
        // The next step starts at the same moment at which the reported one ends, so no time is
        // lost between them.
        if (AnalyticsManager::canCheckForTutorialStepTarvo() && _hospitalPopUpModel->sceneController &&
            MissionManager::Instance()->isMissionActive(StoryIds::firstRoom))
            _hospitalPopUpModel->sceneController->TutorialStepStartTime = now;
    }
    // Accept is shown only for the first name, so nothing has to be paid and no order is needed.
    HospitalNameOrder::rename(HospitalNameInput->text(), GetCurrentLogo());
    PopUpController::OnAcceptButton();
}

void HospitalNamePopUpController::OnHospitalInfoChangeRequestButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The answer may come after the pop-up has gone. The refresh action is therefore copied and
    // runs before the pop-up is looked for, and a paid change reaches the screen either way. After
    // a refusal the pop-up stays open with what was entered.
    const auto answer = [self = Ref(this), refresh = _onAcceptAction](bool isPaid) {
        if (isPaid && refresh) refresh();
        if (!self) return;
        self->wait(false);
        if (isPaid) self->Close();
    };
    // Locked before the order is placed, so that an answer arriving during the call isn't
    // overridden by a later lock. If no order comes about, no answer will follow, and the lock is
    // lifted here.
    wait(true);
    if (!HospitalNameOrder::place(HospitalNameInput->text(), GetCurrentLogo(), answer)) wait(false);
}

void HospitalNamePopUpController::wait(bool isWaiting) {
    // Set before the buttons are refreshed, since their check reads it. Cancel isn't locked, so
    // the player can leave while an order runs.
    _isWaiting = isWaiting;
    HospitalNameInput->setInteractable(!isWaiting);
    for (const Logo& logo : HospitalLogos) logo.HospitalLogosToggle->setInteractable(!isWaiting);
    refreshButtons();
}

void HospitalNamePopUpController::OnRequestMoreChashButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    const auto bundle = GameData::Bundles()->get(HospitalNameOrder::c_QORVHospitalNameChange);
    // The entries are kept in the model, from which Init restores them when the question is shown
    // again.
    _hospitalPopUpModel->DraftName = HospitalNameInput->text();
    _hospitalPopUpModel->DraftLogo = GetCurrentLogo();
    // The callback holds the model and not this pop-up, which closes below. The question returns
    // only if its scene controller is still there.
    DepartmentPayments::openStoreFor(bundle->BundlePrice(), [question = _hospitalPopUpModel] {
        if (question->sceneController) PopUpManager::Instance()->ShowPopUp(question);
    });
    AnalyticsManager::UIElementClicked("FIPU_002");
    Close();
}

void HospitalNamePopUpController::OnPassButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    Close();
}

void HospitalNamePopUpController::OnOutsideTap() {
    if (_hospitalPopUpModel->EnableNameChange) OnPassButton();
}

}  // namespace game
