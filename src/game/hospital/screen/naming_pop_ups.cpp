#include "game/hospital/screen/naming_pop_ups.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/data/data_manager.h"
#include "game/data/general_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/player/player_name_pop_up_controller.h"
#include "game/ui/pop_up_manager.h"

namespace game {
namespace {

const Registered<NamingPopUps> registered;

/// The mission that a general value names is behind the player, whatever came of it.
bool isOver(GeneralDataEntriesId missionOf) {
    const auto row = DataManager::Instance()->GeneralDataMap.get(missionOf);
    const auto mission =
        row ? ProfileManager::Instance()->LocalProfileData->MissionStates.get(row->Stringvalue) : nullptr;
    return mission &&
           (mission->missionState == MissionStates::CompletedWaitPrize ||
            mission->missionState == MissionStates::Completed || mission->missionState == MissionStates::Killed);
}

}  // namespace

void NamingPopUps::describe(Fields& fields) {
    fields("_playerNameTitleText", _playerNameTitleText);
    fields("_playerNameAcceptText", _playerNameAcceptText);
    fields("_defaultPlayerNameText", _defaultPlayerNameText);
}

bool NamingPopUps::CheckForNamingPopUpsDisplay(std::function<void()> onFinish) {
    if (ProfileManager::Instance()->LocalProfileData->PlayerNamePopUpDisplayed || _isNamingPopUpInDisplay) return false;
    if (!isOver(GeneralDataEntriesId::FTUECharacterNameMissionId)) return false;
    RequestPlayerNamingPopUp(std::move(onFinish));
    return true;
}

void NamingPopUps::RequestPlayerNamingPopUp(std::function<void()> onFinish) {
    const auto question = std::make_shared<PlayerNamePopUpModel>();
    question->titleTextKey = _playerNameTitleText;
    question->buttonAcceptTextKey = _playerNameAcceptText;
    question->DefaultPlayerName = _defaultPlayerNameText;
    question->onAcceptAction = [self = Ref(this), onFinish] {
        ProfileManager::Instance()->LocalProfileData->PlayerNamePopUpDisplayed = true;
        ProfileManager::Instance()->SaveProfile();
        if (onFinish) onFinish();
        if (self) self->_isNamingPopUpInDisplay = false;
    };
    _isNamingPopUpInDisplay = true;
    PopUpManager::Instance()->ShowPopUp(question);
}

}  // namespace game
