/*
 * Fills the pop-up with a proposed name, filters each edit and lets the player accept only a name
 * that meets the rules. Init prepares the field and the button, OnPlayerNameChange keeps both in
 * step with the text, and OnAcceptButton writes the name to the profile before the base class
 * finishes the pop-up.
 */
#include "game/hospital/screen/player/player_name_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<PlayerNamePopUpController> registered;

}  // namespace

void PlayerNamePopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(PlayerNameInput, PlaceholderName, RequiredPlayerNameLength));
}

void PlayerNamePopUpController::Init(std::shared_ptr<PopUpModel> model) {
    const auto question = std::dynamic_pointer_cast<PlayerNamePopUpModel>(model);
    if (!question) throw std::invalid_argument("the question for a name needs its own model");
    popUpIndex = model->popUpIndex;
    // The accept button has to be the first of the button objects.
    _acceptButton = _buttonObjects.front()->component<Button>();
    _titleText->setKey(model->titleTextKey);
    ConfigPopUpButton(PopUpButtonIndexes::ACCEPT, model->onAcceptAction, model->buttonAcceptTextKey);
    _onCloseAction = model->onCloseAction;

    const std::string proposed = localised(question->DefaultPlayerName);
    PlaceholderName->setText(proposed);
    PlayerNameInput->onChange.add(this, &PlayerNamePopUpController::OnPlayerNameChange);
    PlayerNameInput->setText(proposed);
    // Filters the proposal and gives the button its first state, whether or not setText reports a
    // change.
    OnPlayerNameChange(PlayerNameInput->text());
    if (AnalyticsManager::canCheckForTutorialStepTarvo())
        _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void PlayerNamePopUpController::OnPlayerNameChange(const std::string& modifiedName) {
    const std::string name = keepWordsAndBlanks(modifiedName);
    PlayerNameInput->setText(name);
    // Counts what a reader sees as one character, so a letter with a combining accent counts once.
    const auto length = static_cast<int>(graphemes(name).size());
    // With a required length of 1, "Al" is accepted while "Al " is not, since a name can't end in
    // a blank. An empty name fails even if the required length is 0.
    _acceptButton->setInteractable(!name.empty() && length >= RequiredPlayerNameLength && !name.ends_with(' '));
}

void PlayerNamePopUpController::OnAcceptButton() {
    const std::string& name = PlayerNameInput->text();
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    // Compared before the profile is written, as afterwards the two names would always match.
    if (name != profile->PlayerName) AnalyticsManager::PlayerNewUserName(name);
    profile->PlayerName = name;
    AnalyticsManager::GeneralTutorialStepTarvo("003", "NameSelect", "002", "FirstNarrative",
                                               TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime);
    PopUpController::OnAcceptButton();
}

}  // namespace game
