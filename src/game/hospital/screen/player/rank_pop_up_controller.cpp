/*
 * Fills the pop-ups that celebrate a level reached and preview the next one. Both take a
 * `RankPopUpModel`, prepare the rank's view and let `InitializeRewardObjects` turn a level's row
 * of data into visible rewards: the current level for the celebration, the one after it for the
 * preview. `NextRankPopUpController::Init` replaces the base's version instead of extending it, so
 * a step added to one isn't in the other. A forced close runs `closePopupAction` once, which the
 * preview overrides to do nothing.
 */
#include "game/hospital/screen/player/rank_pop_up_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/offers/billboard_ui_config.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace game {
namespace {

const Registered<RankPopUpController> registered;
const Registered<NextRankPopUpController> registeredNext;

std::shared_ptr<RankPopUpModel> rankModel(const std::shared_ptr<PopUpModel>& model) {
    // A null model fails the cast as well and ends in the exception, so both `Init` methods can
    // use `model` freely after this call.
    if (auto rank = std::dynamic_pointer_cast<RankPopUpModel>(model)) return rank;
    throw std::invalid_argument("a rank's pop-up needs a rank's model");
}

}  // namespace

void RankReward::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(RewardObject, RewardText, RewardType, RewardTrainingType));
}

void RankPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_rankView, _entryAnimation, _staffRefillRankReward, _possibleRankReward, _levelUpTitle));
}

void RankPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = rankModel(model);
    popUpIndex = model->popUpIndex;
    _titleText->setKey(_levelUpTitle);
    _rankView->Init();
    _rankView->ForceRefreshAppareanceFromStartNextRank();
    _entryAnimation->setTrigger(_popUpModel->FromTallyScreen ? "TallyTrigger" : "TopBarTrigger");
    // Played only when the level also brought a new rank, and after the refresh above, which sets
    // the look the animation starts from.
    if (_popUpModel->HasRankUp) _rankView->ExecuteRankUpIconAnimation();
    InitializeRewardObjects(_popUpModel->CurrentPlayerRankAndLevel->Level);
}

void RankPopUpController::InitializeRewardObjects(int level) {
    // Everything is hidden first, so that only places matched by this level's rewards show. A
    // level without a row ends up with none.
    for (const RankReward& reward : _possibleRankReward) reward.RewardObject->setActive(false);
    const auto row = DataManager::Instance()->PlayerLevelDataMap.get(level);
    _staffRefillRankReward->setActive(row && row->Refillstaff);
    // Types and values are parallel lists, and the shorter one sets the count: 3 types with 2
    // values give 2 rewards, and the third type is ignored.
    const std::size_t count = row ? std::min(row->Rewardtypes.size(), row->Rewards.size()) : 0;
    for (std::size_t i = 0; i < count; ++i)
        SetRewardObjectInfo(Constants::ParseEnum<MissionRewardType>(row->Rewardtypes[i]), row->Rewards[i]);
}

void RankPopUpController::SetRewardObjectInfo(MissionRewardType kind, const std::string& value) const {
    // `Max` means here that the kind of notes doesn't matter. It stays so for other rewards and
    // for a card that isn't in the data, and then the first place of the right kind is taken.
    TrainingItemTypes training = TrainingItemTypes::Max;
    if (kind == MissionRewardType::TrainingCardEntry)
        if (const auto card = DataManager::Instance()->TrainingConfigData.get(value))
            training = card->TRAININGITEMTYPES;
    const auto reward = std::ranges::find_if(_possibleRankReward, [&](const RankReward& each) {
        return each.RewardType == kind && (training == TrainingItemTypes::Max || each.RewardTrainingType == training);
    });
    // A reward without a place in this pop-up is left out before its value is even parsed.
    if (reward == _possibleRankReward.end()) return;
    const int amount = MissionManager::ParseRewardAmount(kind, value);
    // A place holds one reward: if two of a level's rewards match the same place, the later amount
    // replaces the earlier one.
    reward->RewardObject->setActive(true);
    reward->RewardText->setText(formatAmount(amount));
    for (Image* picture : reward->RewardObject->componentsBelow<Image>()) picture->setAmount(amount);
}

void RankPopUpController::OnAcceptButton() {
    PopUpController::OnAcceptButton();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
}

bool RankPopUpController::OnForcedClose() {
    PopUpController::OnForcedClose();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonClaim);
    // `exchange` sets the flag and returns its old value, so a second close plays the sound again
    // but doesn't repeat the follow-up.
    if (!std::exchange(_closedPopup, true)) closePopupAction();
    return false;
}

void RankPopUpController::closePopupAction() {
    MissionManager::Instance()->checkForQueuedSeasonEndPopUp();
    // There may be no hospital at this moment; the offer button is then skipped, while the
    // billboard is refreshed either way.
    if (const auto hospital = MissionManager::Instance()->HospitalController)
        hospital->HudLogic()->refreshPopupOfferButtonState();
    BillboardUiConfig::RefreshBillboard();
}

// ---- The next level ----

void NextRankPopUpController::describe(Fields& fields) {
    RankPopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_nextLevelText, _currentReputation, _neededReputation, _topLevelTitle,
                                    _onlyBelowTop, _onlyAtTop));
}

void NextRankPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = rankModel(model);
    popUpIndex = model->popUpIndex;
    const auto profiles = ProfileManager::Instance();
    _currentReputation->setText(formatAmount(profiles->GetReputation()));
    _neededReputation->setText(formatAmount(profiles->GetReputationNeededForRankUp()));

    const PlayerRankAndLevel& now = *_popUpModel->CurrentPlayerRankAndLevel;
    _rankView->Init();
    // Shows the view one rank ahead only if the next level brings a new rank; otherwise it stays
    // at the present one.
    _rankView->ForceRefreshAppareanceFromStartNextRank(PlayerRankView::NextLevelBringsRank(now) ? 1 : 0);
    // At level 7 this shows the rewards in the row for level 8. If there is no such row, no reward
    // is shown.
    InitializeRewardObjects(now.Level + 1);
    const bool isAtTop = profiles->PlayerIsAtMaxLevel();
    for (const auto& part : _onlyBelowTop) part->setActive(!isAtTop);
    setShown(_onlyAtTop, isAtTop);
    // Below the top, the text's own content is the pattern, so it must still be unfilled when this
    // runs: level 7 puts in 8. At the top, `_topLevelTitle` is the pattern and gets the present
    // level.
    _nextLevelText->setText(isAtTop ? formatText(localised(_topLevelTitle), {now.Level})
                                    : formatText(_nextLevelText->text(), {now.Level + 1}));
}

}  // namespace game
