/*
 * Turns reward types and table entries into things the player has. Reputation, episode pieces and
 * departments change the profile at once; most other rewards become entries in the profile's list
 * of owed rewards. A settling routine waits a frame, saves the profile and only then asks
 * RewardPayment for all that is owed. Its answer comes back to welcome, which runs the stored
 * follow-up or queues a recruitment scene that runs it on closing. Store packs mostly skip the
 * list and are taken in directly.
 */
#include "game/missions/rewards/mission_rewards.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/constants.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/missions/rewards/reward_payment.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/store/boxes/parser.h"

#include <charconv>
#include <ranges>
#include <utility>

namespace game {
namespace {

using enum MissionRewardType;

/// Reputation is the profile's own: it moves the bar, and may lead to a new level.
void giveReputation(int amount) {
    const auto profiles = ProfileManager::Instance();
    // The bar exists only while the hospital is the current scene; elsewhere the profile is
    // updated without it.
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    const Ref<PlayerRankView> rank = hospital ? hospital->PlayerHudLogic()->PlayerRank() : nullptr;
    profiles->UpdateReputation(amount, true);
    if (rank) rank->RefreshAppareance(amount, 0);
    profiles->LocalProfileData->savePlayerRankAndLevel();
    if (rank) rank->InitializeBarValues();
}

void giveEpisodePieces(const std::string& id) {
    // The progress comes from the row's total, not from the reward's amount. An id without a row
    // changes nothing.
    if (const auto row = DataManager::Instance()->MovieEpisodesRewardsDataMap.get(id))
        profile().updateMovieEpisodeUnlockProgress(row->Movieepisodeid, row->Totalepisodepiecescollected);
}

void unlockDepartment(const std::string& name) {
    if (const auto type = enumValueIgnoringCase<DepartmentType>(name))
        profile().DepartmentLock(*type, false);
    else
        GameLog::LogError("There is no department {} to unlock as a reward.", name);
}

/// Whether a table has the look that this names; other rewards are no looks. What it lacks gives a word in the log.
bool isLookKnown(MissionRewardType type, const std::string& id) {
    const auto data = DataManager::Instance();
    if (type == DepartmentSkin && !data->SkinDepartmentDataMap.contains(id)) {
        GameLog::LogError("Department Skin with id '{}' not found in game data while trying to give it as a reward.",
                          id);
        return false;
    }
    if (type == HospitalSkin && !data->SkinDataDataMap.contains(id)) {
        GameLog::LogError("Skin with id '{}' not found in game data while trying to give it as a reward.", id);
        return false;
    }
    return true;
}

/// What the player can't get is left out, with a word in the log.
bool canBeGiven(MissionRewardType type, const std::string& id) {
    // A training card needs only its entry in the table; the checks for looks below don't concern
    // it.
    if (type == TrainingCardEntry) return DataManager::Instance()->TrainingConfigData.contains(id);
    if (!isLookKnown(type, id)) return false;
    // Only hospital skins are refused when already owned. A department skin passes once its table
    // knows it.
    if (type != HospitalSkin) return true;
    const auto skin = GameData::Items()->get(id);
    if (skin && skin->HasItem()) {
        GameLog::Log("Skin with id '{}' is already owned. Ignoring this reward.", id);
        return false;
    }
    return true;
}

/// Also somebody who is on the way.
bool isKnown(const std::string& rewardId) {
    const auto recruits = RewardPayment::recruitsOf(rewardId);
    // A person counts as known from the moment owe lists them. If two rows of one batch name the
    // same new person, the first is no duplicate and the second is, though nothing has been paid
    // yet.
    const auto isSame = [&](const auto& owed) { return owed->type == Staff && owed->rewardId == rewardId; };
    return (recruits && RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(*recruits)) ||
           std::ranges::any_of(profile().OwedRewards, isSame);
}

/// Rewards under way when the game ended are asked for again together with the player's orders.
class OwedRewards final : KeptOrders {
public:
    OwedRewards() : KeptOrders("owed rewards", Needs::Hospital) {}

private:
    void takeUp() override { MissionManager::Instance()->payOwedRewards(); }
};
const OwedRewards owedRewards;

}  // namespace

// ---- What tables say ----

int MissionRewards::ParseRewardAmount(MissionRewardType type, const std::string& rewardIndex) {
    // The table's text is a number for some types and an id for others. This switch and the one in
    // ParseRewardId must name the same types, or an id would be read as a number or get lost.
    switch (type) {
        case Staff:
        case EpisodePiece:
        case DepartmentUnlock:
        case HospitalSkin:
        case DepartmentSkin: return 1;
        case TrainingCardEntry:
            if (const auto card = DataManager::Instance()->TrainingConfigData.get(rewardIndex)) return card->Amount;
            GameLog::LogError("Couldn't find training card entry: {}", rewardIndex);
            // A negative amount makes giveReward drop the card, as it passes on only amounts above
            // 0.
            return -1;
        default: break;
    }
    int amount = 0;
    // Reads the leading digits: "250" gives 250, while text that doesn't start with a number, or a
    // number too large for an int, leaves 0. Nothing is thrown.
    std::from_chars(rewardIndex.data(), rewardIndex.data() + rewardIndex.size(), amount);
    // Reputation already includes the campaign's effect here, so callers that show the amount and
    // callers that give it get the same figure.
    return type == Reputation ? ConsumableManager::reputationWithCampaign(static_cast<float>(amount)) : amount;
}

std::string MissionRewards::ParseRewardId(MissionRewardType type, const std::string& rewardIndex) {
    switch (type) {
        case TrainingCardEntry:
        case Staff:
        case EpisodePiece:
        case DepartmentUnlock:
        case HospitalSkin:
        case DepartmentSkin: return rewardIndex;
        default: return "";
    }
}

int MissionRewards::amountOf(MissionRewardType type, const MissionRow& mission) {
    const auto& types = mission.Missionrewardtype;
    // Types and amounts are parallel lists. With SoftCurrency and Reputation against 100 and 20,
    // asking for Reputation finds index 1 and reads 20. Only the first entry of a type counts, and
    // at throws if the amounts are too short.
    const auto found = std::ranges::find(types, enumName(type));
    if (found == types.end()) return 0;
    return ParseRewardAmount(type, mission.Missionrewardamount.at(static_cast<std::size_t>(found - types.begin())));
}

bool MissionRewards::MustCloseAllAfterReward(const std::string& id) {
    const std::string& ids =
        DataManager::Instance()->generalValue(GeneralDataEntriesId::CloseAllAdditiveScenesAfterReward).Stringvalue;
    // Parts are compared exactly, without trimming: in "a, b" the second part is " b" and doesn't
    // match "b".
    return std::ranges::any_of(ids | std::views::split(','),
                               [&](const auto& each) { return std::ranges::equal(each, id); });
}

// ---- Rows of rewards ----

void MissionRewards::giveRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                                 const std::string& location, const std::string& details, float rewardAmountBonusFactor,
                                 const std::function<void()>& afterRewardAction) {
    // Reputation can bring a new level, which others save.
    const Hold together = ProfileManager::Instance()->SaveTogether();
    // The shorter list sets the limit, so a type without an amount, or the reverse, is ignored.
    const std::size_t count = std::min(types.size(), amounts.size());
    std::vector<MissionRewardType> kinds;
    for (std::size_t i = 0; i < count; ++i) kinds.push_back(Constants::ParseEnum<MissionRewardType>(types[i]));
    // What follows waits for the last of the new people.
    std::size_t lastStaff = count;
    for (std::size_t i = 0; i < count; ++i)
        if (kinds[i] == Staff) lastStaff = i;

    for (std::size_t i = 0; i < count; ++i) {
        int amount = ParseRewardAmount(kinds[i], amounts[i]);
        if (kinds[i] == SoftCurrency)
            amount += Constants::RoundToClosestInt(static_cast<float>(amount) * rewardAmountBonusFactor);
        giveReward(amount, kinds[i], ParseRewardId(kinds[i], amounts[i]), location, details,
                   i == lastStaff ? afterRewardAction : std::function<void()>());
    }
    if (lastStaff == count && afterRewardAction) afterRewardAction();
}

void MissionRewards::giveReward(const MissionStatus& status, float rewardAmountBonusFactor,
                                const std::function<void()>& afterRewardAction) {
    const MissionDataEntriesData& row = *status.missionData;
    // A mission without an award gives nothing and doesn't run afterRewardAction either.
    if (row.Hasaward)
        giveRewards(row.Missionrewardtype, row.Missionrewardamount, status.id, Constants::REASON_REWARD_MISSION,
                    rewardAmountBonusFactor, afterRewardAction);
}

void MissionRewards::giveReward(const DisasterDataEntriesData& disasterData, float rewardAmountBonusFactor,
                                const std::function<void()>& afterRewardAction) {
    giveRewards(disasterData.Rewardtypes, disasterData.Rewardamounts, disasterData.Id,
                Constants::REASON_EVENT_MISSION_REWARD, rewardAmountBonusFactor, afterRewardAction);
}

void MissionRewards::giveLevelUpRewards(int playerLevel) {
    if (const auto level = DataManager::Instance()->PlayerLevelDataMap.get(playerLevel))
        giveRewards(level->Rewardtypes, level->Rewards, fmt::format("Level {}", playerLevel),
                    Constants::REASON_REWARD_LEVEL_UP);
    // Any reward above has already scheduled this. The call matters for a level without rewards,
    // whose profile is then saved too.
    settleSoon();
}

void MissionRewards::GiveResearchTreeLevelUpReward(MissionRewardType type, const std::string& amount,
                                                   const std::string& topicId, const std::string& nodeId) {
    // The topic is only checked for existence; type and amount come from the caller.
    if (!DataManager::Instance()->ResearchTopicDataMap.contains(topicId))
        return GameLog::LogError(
            "Unable to give rewards for research from topic {}, with id {}, because topic wasn't found in "
            "ResearchTopicManager",
            topicId, nodeId);
    giveReward(ParseRewardAmount(type, amount), type, ParseRewardId(type, amount), Constants::QORV_RESEARCHSCREEN,
               Constants::REASON_RESEARCH_REWARD);
}

// ---- One reward ----

void MissionRewards::giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                                const std::string& rewardLocationId, const std::string& rewardDetailsId,
                                const std::function<void()>& afterRewardAction, bool rewardStaffDuplication) {
    // Stands before the switch because many cases return early. Settling waits for the next frame,
    // so it still covers what is given below.
    settleSoon();
    switch (rewardType) {
        case Reputation: return giveReputation(amount);
        case EpisodePiece: return giveEpisodePieces(rewardId);
        case DepartmentUnlock: return unlockDepartment(rewardId);
        case Staff:
            // Of all the types, only staff takes the follow-up along; for the others
            // afterRewardAction is not called here, and giveRewards runs it itself.
            return giveStaff(rewardId, rewardLocationId, rewardDetailsId, afterRewardAction, rewardStaffDuplication);
        case Max:
        case None:
            return GameLog::LogWarning("Trying to give an unhandled reward type. [{}] - [{}]", enumName(rewardType),
                                       rewardId);
        default: break;
    }
    // The card's own table entry decides, whatever amount the caller passed.
    if (rewardType == TrainingCardEntry) amount = ParseRewardAmount(rewardType, rewardId);
    if (amount > 0 && canBeGiven(rewardType, rewardId))
        owe({.type = rewardType,
             .amount = amount,
             .rewardId = rewardId,
             .location = rewardLocationId,
             .details = rewardDetailsId});
}

void MissionRewards::giveStaff(const std::string& id, const std::string& location, const std::string& details,
                               const std::function<void()>& afterRewardAction, bool rewardStaffDuplication) {
    // Has to be found out before owe adds the person to the list, after which isKnown would say
    // yes for everybody.
    const bool isDuplicate = isKnown(id);
    const bool isFirstSteps =
        details == Constants::REASON_REWARD_MISSION && AnalyticsManager::canCheckForTutorialStepTarvo();
    // There are three outcomes: an unknown id is logged, a new or permitted duplicate person is
    // owed and returns, and a refused duplicate falls through.
    if (!RewardPayment::recruitsOf(id))
        GameLog::LogError("Staff data with id {} wasn't found in the DataManager", id);
    else if (!isDuplicate || rewardStaffDuplication)
        return owe({.type = Staff,
                    .amount = 1,
                    .rewardId = id,
                    .location = location,
                    .details = isFirstSteps ? Constants::REASON_MILESTONE_REWARD : details,
                    .isDuplicate = isDuplicate},
                   afterRewardAction);
    // Nothing was owed, so no answer will reach welcome; the follow-up has to run now or it never
    // would.
    if (afterRewardAction) afterRewardAction();
}

// ---- Packs ----

std::string MissionRewards::ParseIAPRewardId(MissionRewardType type, int rewardId) {
    // Packs name items by number, while the tables use the item's name. The result is empty for an
    // unknown item and for types that need no id.
    const auto item = GameData::Items()->get(rewardId);
    return item ? ParseRewardId(type, item->Data.name) : "";
}

void MissionRewards::giveStorePackRewards(const RowList<PackageItemData>& storePackRewards) {
    // Holds back separate saves while the lines are taken in; settleSoon then schedules one for
    // the whole pack.
    const Hold together = ProfileManager::Instance()->SaveTogether();
    for (const auto& line : storePackRewards) {
        if (Parser::isBuilder(*line))
            ConsumableManager::Instance()->OnConsumableRewardReceived(std::stoi(line->value),
                                                                      ConsumableType::BuilderConsumable);
        const MissionRewardType type = Parser::ToMissionRewardType(*line);
        // Value and id must both be numeric, as stoi throws on anything else.
        takeInFromPack(type, std::stoi(line->value), ParseIAPRewardId(type, std::stoi(line->id)));
    }
    settleSoon();
}

void MissionRewards::takeInFromPack(MissionRewardType type, int amount, const std::string& id) {
    if (const auto consumable = RewardPayment::consumableOf(type))
        return ConsumableManager::Instance()->OnConsumableRewardReceived(amount, *consumable);
    // Tests only that the look exists, unlike canBeGiven, so a hospital skin the player already
    // owns is not turned away here.
    if (!isLookKnown(type, id)) return;
    switch (type) {
        case Reputation: return giveReputation(amount);
        case EpisodePiece: return giveEpisodePieces(id);
        case DepartmentUnlock: return unlockDepartment(id);
        case HospitalSkin: return profile().OwnedSkins.set(id, amount);
        case DepartmentSkin: return profile().AddDepartmentSkinToThePlayer(id);
        // Staff leaves the switch for the code below; types not named here are ignored.
        case Staff: break;
        default: return;
    }
    // Somebody already in the profile is owed as a duplicate and so goes through payment. Somebody
    // new is taken in directly, and an id without recruits does nothing.
    const auto recruits = RewardPayment::recruitsOf(id);
    // The publisher's books can't tell whether somebody was there before.
    if (recruits && profile().hasStaffProfileDataByType(id))
        owe({.type = Staff,
             .amount = 1,
             .rewardId = id,
             .location = Constants::REASON_SPLASH_IAP,
             .details = Constants::REASON_SPLASH_IAP,
             .isDuplicate = true});
    else if (recruits)
        RewardPayment::takeInRecruits(*recruits);
}

// ---- Payment ----

void MissionRewards::owe(OwedReward reward, const std::function<void()>& afterRewardAction) {
    static int count = 0;
    // The running number keeps ids apart when several rewards share one time: they end in -1, -2
    // and so on. It starts afresh with each run of the game, when the time differs.
    reward.id = fmt::format("reward-{}-{}", TimeManager::Instance()->CurrentTime().toFileTime(), ++count);
    // The id links the reward to its follow-up. Only the reward goes into the profile, so one
    // taken up after a restart is paid without a follow-up. Neither step schedules the payment;
    // callers use settleSoon for that.
    if (afterRewardAction) _afterRewardActions[reward.id] = afterRewardAction;
    profile().OwedRewards.push_back(std::make_shared<OwedReward>(std::move(reward)));
}

void MissionRewards::settleSoon() {
    // While a settling is pending further calls do nothing, so ten rewards in one frame lead to
    // one save and one round of payment.
    if (!std::exchange(_isSettling, true)) start(settle());
}

Routine MissionRewards::settle() {
    co_await nextFrame();
    // Cleared before saving and paying, so that a reward given during either schedules a settling
    // of its own.
    _isSettling = false;
    // What the device couldn't keep is asked for later.
    if (ProfileManager::Instance()->SaveProfile()) payOwedRewards();
}

// Asks for everything on the list, including entries left from earlier attempts. The id is
// captured by value, because the answer may come when the entry is no longer listed.
void MissionRewards::payOwedRewards() {
    // Those that are paid leave the list.
    for (const auto& reward : RecordList<OwedReward>(profile().OwedRewards))
        RewardPayment::ask(reward, [this, id = reward->id](const auto& newcomers) { welcome(id, newcomers); });
}

// ---- New people ----

void MissionRewards::welcome(const std::string& rewardId,
                             const std::shared_ptr<StoreRecruitmentSceneModel>& newcomers) {
    // Taking the action out of the map ensures that it runs at most once. A reward without one
    // yields an empty handle and an empty function.
    const auto waiting = _afterRewardActions.extract(rewardId);
    const auto action = waiting ? waiting.mapped() : std::function<void()>();
    if (newcomers) {
        // With newcomers the follow-up waits until the player closes their scene; otherwise it
        // runs straight away below.
        newcomers->onCloseAction = action;
        SetupRecruitmentScene(newcomers);
    } else if (action) {
        action();
    }
}

void MissionRewards::SetupRecruitmentScene(std::shared_ptr<StoreRecruitmentSceneModel> model) {
    _queuedRecruitmentScenes.push_back(std::move(model));
    // Each queued scene starts a waiting routine of its own, and each routine tries to open one
    // scene, so several newcomers appear one after the other.
    start(showRecruitmentScenes());
}

Routine MissionRewards::showRecruitmentScenes() {
    co_await until([this] {
        const auto flow = SceneTransitionManager::Instance();
        const auto popUps = PopUpManager::Instance();
        // Evaluated again until it holds: no transition, no pop-up loading and none open. After
        // that the screen decides.
        if (!flow->IsAvailableForTransition() || popUps->IsLoading() || popUps->IsAnyActivePopUp()) return false;
        const SceneIndexEnum onScreen = flow->GetLastSceneIndexOnScreen();
        return isHospital(onScreen) || (_areNewcomersCalled && onScreen == SceneIndexEnum::MissionMainScene);
    });
    checkForQueuedRecruitmentScene();
}

void MissionRewards::checkForQueuedRecruitmentScene() {
    // Set when somebody asks for newcomers while the queue is empty but staff is still owed. The
    // scene may then also open over the mission screen once it arrives. Opening it calls this
    // again with a filled queue, which clears the flag, so later newcomers wait for the hospital.
    _areNewcomersCalled =
        _queuedRecruitmentScenes.empty() &&
        std::ranges::any_of(profile().OwedRewards, [](const auto& owed) { return owed->type == Staff; });
    // Availability is tested again because this can be reached without the wait above. If a
    // transition is under way, the model stays in the queue.
    if (_queuedRecruitmentScenes.empty() || !SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    SceneTransitionManager::Instance()->AddSceneAsync(_queuedRecruitmentScenes.front(), Closes::Last);
    _queuedRecruitmentScenes.pop_front();
}

}  // namespace game
