/*
 * Decides when to ask for a rating and remembers the outcome in the profile. The check passes only
 * when no other pop-up is in the way and the configured level and mission are reached. The
 * question's callbacks do the rest: they record the answer, save the profile and, on acceptance,
 * open the store page.
 */
#include "game/services/rate_us_manager.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"
#include "platform/app_store/app_store.h"

#include <charconv>

namespace game {
namespace {

const Registered<RateUsManager> registered;

std::string configured(RateUsConfigurationId id) {
    const auto row = DataManager::Instance()->RateUsConfigDataMap.get(id);
    return row ? row->Configvalue : "";
}

/// Whatever comes first counts: a button, or the pop-up's end without one.
void remember(bool hasDeclined) {
    // Once accepting has stored false, a later call from the force-close action ends here and
    // can't turn it into a decline.
    if (profile().hasShownRateUsPopUp()) return;
    profile().setRateUsPopUpShown(hasDeclined);
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace

void RateUsManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_locKeyTitle, _locKeySubtitle, _locKeyDescription, _locKeyAcceptButton,
                                    _locKeyLaterButton, _storePage));
}

bool RateUsManager::canShowRateUsPopUp() {
    const std::string level = configured(RateUsConfigurationId::MinPlayerLevelRequired);
    int levelRequired = 0;
    // Text that doesn't start with a number leaves the required level at 0; "12" gives 12.
    std::from_chars(level.data(), level.data() + level.size(), levelRequired);
    const auto mission = profile().MissionStates.get(configured(RateUsConfigurationId::MissionCompletedRequired));
    // A mission without a record in the profile counts as not done. Killed counts beside
    // Completed, so a mission that has moved on past completion still qualifies.
    return !profile().hasShownRateUsPopUp() && profile().PlayerRankAndLevel->Level >= levelRequired && mission &&
           (mission->missionState == MissionStates::Completed || mission->missionState == MissionStates::Killed);
}

void RateUsManager::checkForRateUsPopUp() const {
    // Whatever else there is to say comes first; there will be another moment.
    const auto popUps = PopUpManager::Instance();
    if (popUps->IsLoading() || popUps->IsAnyActivePopUp() || GodBoxManager::isGodBoxOpen() || !canShowRateUsPopUp())
        return;
    const auto question = std::make_shared<SmallPopUpModel>();
    question->popUpIndex = PopUpSceneIndex::RateUsPopUp;
    question->titleTextKey = _locKeyTitle;
    question->secondaryTitleKey = _locKeySubtitle;
    question->descriptionTextKey = _locKeyDescription;
    question->buttonAcceptTextKey = _locKeyAcceptButton;
    question->buttonDeniedTextKey = _locKeyLaterButton;
    question->showWarningIcons = false;
    // The page is copied into the callback, which therefore doesn't need this component to be
    // alive. The answer is saved before the store opens, as the player may not come back.
    question->onAcceptAction = [page = _storePage] {
        remember(false);
        platform::AppStore::showPage(page);
    };
    // This only closes the pop-up; the decline is written down by the force-close action.
    question->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    question->onForceCloseAction = [] { remember(true); };
    popUps->ShowPopUp(question);
}

}  // namespace game
