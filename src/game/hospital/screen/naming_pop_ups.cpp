/*
 * Finds out which name the player still has to give and shows the pop-up that asks for it. Whether
 * a question is due depends on a flag in the profile and on the state of a mission that a general
 * value names. The request methods fill a model with the texts from the scene and pass it to the
 * pop-up manager. Here the flag is set and the profile saved only in the accept action, so a
 * question that wasn't answered is due again at the next check.
 */
#include "game/hospital/screen/naming_pop_ups.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_name_pop_up_controller.h"
#include "game/hospital/screen/player/player_name_pop_up_controller.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<NamingPopUps> registered;

/// The mission that a general value names is behind the player, whatever came of it.
bool isOver(GeneralDataEntriesId missionOf) {
    // A mission that has no entry in the profile yet counts as not over.
    const auto mission = ProfileManager::Instance()->LocalProfileData->MissionStates.get(
        DataManager::Instance()->generalValue(missionOf).Stringvalue);
    return mission &&
           (mission->missionState == MissionStates::CompletedWaitPrize ||
            mission->missionState == MissionStates::Completed || mission->missionState == MissionStates::Killed);
}

void answered(const std::function<void()>& onFinish) {
    // The accept actions set their flag before they call this, so the save includes it. `onFinish`
    // may be empty, as it is when the regular check asks.
    ProfileManager::Instance()->SaveProfile();
    if (onFinish) onFinish();
}

}  // namespace

void NamingPopUps::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_playerNameTitleText, _playerNameAcceptText, _defaultPlayerNameText,
                                    _playerHospitalTitleText, _playerHospitalAcceptText, _defaultHospitalNameText));
}

// Shows one pop-up at most per call, the player's name first. While that name's mission isn't
// over, the hospital's question can still come up, since each depends on its own mission.
bool NamingPopUps::CheckForNamingPopUpsDisplay() {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    if (!profile->PlayerNamePopUpDisplayed && isOver(GeneralDataEntriesId::FTUECharacterNameMissionId))
        RequestPlayerNamingPopUp({});
    else if (!profile->HospitalNamePopUpDisplayed && isOver(GeneralDataEntriesId::FTUEHospitalNameMissionId))
        RequestHospitalNamingPopUp({});
    else
        return false;
    return true;
}

void NamingPopUps::RequestPlayerNamingPopUp(std::function<void()> onFinish) {
    const auto question = std::make_shared<PlayerNamePopUpModel>();
    question->titleTextKey = _playerNameTitleText;
    question->buttonAcceptTextKey = _playerNameAcceptText;
    question->DefaultPlayerName = _defaultPlayerNameText;
    // `onFinish` is copied into the action, which runs long after this method has returned.
    question->onAcceptAction = [onFinish] {
        ProfileManager::Instance()->LocalProfileData->PlayerNamePopUpDisplayed = true;
        answered(onFinish);
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

void NamingPopUps::RequestHospitalNamingPopUp(std::function<void()> onFinish) {
    const auto question = std::make_shared<HospitalNamePopUpModel>();
    question->sceneController = object().component<HospitalMainViewController>();
    question->titleTextKey = _playerHospitalTitleText;
    question->buttonAcceptTextKey = _playerHospitalAcceptText;
    question->DefaultHospitalName = _defaultHospitalNameText;
    question->onAcceptAction = [onFinish] {
        ProfileManager::Instance()->LocalProfileData->HospitalNamePopUpDisplayed = true;
        answered(onFinish);
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

}  // namespace game
