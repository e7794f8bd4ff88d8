/*
 * Pays out rewards by kind: currencies and items are booked through the game data, reputation goes
 * straight to the profile. Skins and staff need two steps, as the profile takes them in only when
 * the booking is answered. The amount and the id are first parsed from one and the same text,
 * whose meaning depends on the kind. New staff end in a queue of recruitment scenes, which wait
 * until the hospital is on screen and nothing else is in the way.
 */
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/skin_tables.h"
#include "game/data/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/store/parser.h"

#include <charconv>

namespace game {
namespace {

using enum MissionRewardType;

/// Reputation is the profile's own: it moves the bar, and may lead to a new level.
void giveReputation(int amount) {
    // The reward can be paid while another scene is current. Then there is no rank view, and
    // whatever concerns the bar is left out while the profile still gets its reputation.
    const auto profiles = ProfileManager::Instance();
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    const Ref<PlayerRankView> rank = hospital ? hospital->PlayerHudLogic()->PlayerRank() : nullptr;
    profiles->UpdateReputation(amount, true);
    if (rank) rank->RefreshAppareance(amount, 0);
    // This stands before the early return, so that rank and level are saved without a bar on
    // screen too.
    profiles->LocalProfileData->savePlayerRankAndLevel();
    if (!rank) return;
    rank->InitializeBarValues();
    // The rewards of a new level are paid: a game that ends now must not pay them again.
    if (rank->LastRequestDisplayedRankUp()) profiles->SaveProfile();
}

/// The profile takes the reward in once the publisher has confirmed it. What the player has already isn't given again.
void giveOnce(const std::string& item, const std::string& location, const std::string& details,
              const std::function<void(LocalProfileData&)>& takeIn) {
    const auto entry = GameData::Items()->get(item);
    if (!entry || entry->HasItem()) return GameLog::Log("The player has {} already. Ignoring this reward.", item);
    // The answer can come after this function has returned, so the callback keeps its own copy of
    // `takeIn` instead of a reference. The profile is fetched anew at that time as well.
    entry->Balance(1, PlayerDataUpdateReasons::Collection, location, details, "", [takeIn](const auto&) {
        takeIn(*ProfileManager::Instance()->LocalProfileData);
        ProfileManager::Instance()->SaveProfile();
    });
}

/// With which somebody of the staff joins; none for nobody known. Rewards can also name others of the table's rows.
std::optional<RewardInstancesData> rewardOfStaff(const std::string& id) {
    // A row of the reward table wins over a staff id of the same name. A bare staff id is wrapped
    // into a reward with one element in each array: that id, the kind StaffCard and the amount 1.
    // So the callers handle a single member just like a whole row.
    const auto data = DataManager::Instance();
    if (const auto row = data->RewardInstancesData.get(id)) return *row;
    if (!data->StaffConfigurationDataMap.contains(id)) return std::nullopt;
    RewardInstancesData alone;
    alone.Rewardid = id;
    alone.Itemidarray = {id};
    alone.Itemtypeenumarray = {enumName(ItemTypeEnum::StaffCard)};
    alone.Amountarray = {1};
    return alone;
}

/// Whoever the player has already becomes a box of their rank, and that box is opened.
void giveStaff(const std::string& id, const std::string& location, const std::string& details) {
    using namespace RecruitmentRewardFlowHandler;
    const auto reward = rewardOfStaff(id);
    if (!reward) return GameLog::LogError("Staff data with id {} wasn't found in the DataManager", id);
    const Cause cause{PlayerDataUpdateReasons::Collection, location, details};
    // This branch returns: a reward with duplicates isn't booked by the call below, and
    // `takeInRecruits` isn't reached from here. The prizes that come back go straight to the
    // recruitment scene.
    if (const auto known = DuplicatedStaffInRewards(*reward))
        return RevealStaffDuplication(
            known, cause, [](const auto& prizes) { MissionManager::Instance()->SetupRecruitmentScene(prizes); });
    // Every item of the reward answers.
    const auto isTakenIn = std::make_shared<bool>(false);
    // The flag is shared because the callback can be copied and outlives this function. With three
    // items there can be three answers: the first finds false and sets it to true, the other two
    // find true and do nothing. Without it the same recruits would be taken in three times.
    HandleBalanceForRewards(
        *reward, cause,
        [reward, isTakenIn](const PlayerItemData&) {
            if (!std::exchange(*isTakenIn, true)) MissionManager::Instance()->takeInRecruits(*reward);
        },
        nullptr);
}

void giveHospitalSkin(const std::string& id, const std::string& location, const std::string& details) {
    // An id without a row in the skin table is refused before anything is booked, so the profile
    // can't come to own a skin that the game data doesn't describe.
    if (!DataManager::Instance()->SkinDataDataMap.contains(id))
        return GameLog::LogError("Skin with id '{}' not found in game data while trying to give it as a reward.", id);
    giveOnce(id, location, details, [id](LocalProfileData& profile) { profile.OwnedSkins.set(id, 1); });
}

/// Of these the player can have several.
void giveDepartmentSkin(const std::string& id, int amount, const std::string& location, const std::string& details) {
    if (!DataManager::Instance()->SkinDepartmentDataMap.contains(id))
        return GameLog::LogError(
            "Department Skin with id '{}' not found in game data while trying to give it as a reward.", id);
    // Unlike `giveOnce`, this doesn't ask whether the player has the item already. The callback
    // adds the skin once, whatever the amount is; `ParseRewardAmount` gives 1 for this kind, so
    // both agree.
    GameData::Items()->get(id)->Balance(amount, PlayerDataUpdateReasons::Collection, location, details, "",
                                        [id](const auto&) {
                                            const auto profiles = ProfileManager::Instance();
                                            profiles->LocalProfileData->AddDepartmentSkinToThePlayer(id);
                                            profiles->SaveProfile();
                                        });
}

// These are booked under a reason of their own in `giveReward`. A new research resource has to be
// added both here and in `itemOf`.
bool isResearchResource(MissionRewardType type) {
    return type == ResearchResourceStethoscope || type == ResearchResourceBloodbag || type == ResearchResourceVaccine;
}

/// The name under which the publisher counts a reward; empty for what isn't an item.
std::string itemOf(MissionRewardType type) {
    // The consumables' names are made from the enumerators themselves, so renaming one changes
    // which item is booked. An empty result tells `giveReward` that there is nothing to book.
    switch (type) {
        case ConsumableHypothermy: return enumName(ConsumableType::Hypothermy);
        case ConsumableInsurance: return enumName(ConsumableType::Insurance);
        case ConsumableCampaign: return enumName(ConsumableType::Campaign);
        case ConsumableEnergyNormal: return enumName(ConsumableType::EnergyNormal);
        case ConsumableEnergySilver: return enumName(ConsumableType::EnergySilver);
        case ConsumableEnergyGold: return enumName(ConsumableType::EnergyGold);
        case ResearchResourceStethoscope: return Naming::Conventions::ResearchItemId(ResearchResourceType::Stethoscope);
        case ResearchResourceBloodbag: return Naming::Conventions::ResearchItemId(ResearchResourceType::Bloodbag);
        case ResearchResourceVaccine: return Naming::Conventions::ResearchItemId(ResearchResourceType::Vaccine);
        default: return "";
    }
}

}  // namespace

// For the first five kinds the text is an id and the amount is 1. A training card's text is the id
// of a row that holds the amount, and for the others the text is the number itself.
int MissionManager::ParseRewardAmount(MissionRewardType type, const std::string& rewardIndex) {
    switch (type) {
        case Staff:
        case EpisodePiece:
        case DepartmentUnlock:
        case HospitalSkin:
        case DepartmentSkin: return 1;
        case TrainingCardEntry:
            if (const auto card = DataManager::Instance()->TrainingConfigData.get(rewardIndex)) return card->Amount;
            GameLog::LogError("Couldn't find training card entry: {}", rewardIndex);
            // Tells an unknown card from a card whose row says 0.
            return -1;
        default: break;
    }
    // The result of the parsing isn't looked at, so the start value counts on failure: "250" gives
    // 250, "12x" gives 12, while "abc", an empty text or a number too large for an int leave 0.
    int amount = 0;
    std::from_chars(rewardIndex.data(), rewardIndex.data() + rewardIndex.size(), amount);
    return amount;
}

// The six kinds listed are the ones whose amount `ParseRewardAmount` doesn't read from the text. A
// new kind that is named by an id belongs in both switches, or its id is lost or read as a number.
std::string MissionManager::ParseRewardId(MissionRewardType type, const std::string& rewardIndex) {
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

// Expects amount and id as the two parsers return them. Kinds with a way of their own return from
// the switch; what is left must have an item name.
void MissionManager::giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                                const std::string& rewardLocationId, const std::string& rewardDetailsId) {
    const std::string& reason = PlayerDataUpdateReasons::Collection;
    const auto giveCurrency = [&](CurrencyTypes currency) {
        GameData::Currencies()->get(currency)->Balance(amount, reason, rewardLocationId, rewardDetailsId);
    };
    switch (rewardType) {
        case SoftCurrency: return giveCurrency(CurrencyTypes::SoftCurrency);
        case HardCurrency: return giveCurrency(CurrencyTypes::HardCurrency);
        case EventReputation: return giveCurrency(CurrencyTypes::EventCurrency);
        case Reputation: return giveReputation(amount);
        case TrainingCardEntry:
            // The card's own amount is booked, not the one passed in. A card without a row gives
            // nothing here, and `ParseRewardAmount` has logged it if the amount came from there.
            if (const auto card = DataManager::Instance()->TrainingConfigData.get(rewardId))
                GameData::Items()
                    ->get(card->TRAININGITEMTYPES)
                    ->Balance(card->Amount, reason, rewardLocationId, rewardDetailsId);
            return;
        case Staff: return giveStaff(rewardId, rewardLocationId, rewardDetailsId);
        case HospitalSkin: return giveHospitalSkin(rewardId, rewardLocationId, rewardDetailsId);
        case DepartmentSkin: return giveDepartmentSkin(rewardId, amount, rewardLocationId, rewardDetailsId);
        default: break;
    }
    // EpisodePiece and DepartmentUnlock have ids but no item name, so they end at the warning and
    // nothing is booked for them.
    const std::string item = itemOf(rewardType);
    if (item.empty())
        return GameLog::LogWarning("Trying to give an unhandled reward type. [{}] - [{}]", enumName(rewardType),
                                   rewardId);
    // Research resources are booked with the research reason as reason and as location; the
    // location and details passed in aren't used for them.
    if (isResearchResource(rewardType))
        GameData::Items()->get(item)->Balance(amount, Constants::REASON_RESEARCH, Constants::REASON_RESEARCH);
    else
        GameData::Items()->get(item)->Balance(amount, reason, rewardLocationId, rewardDetailsId);
}

// New people

void MissionManager::takeInRecruits(const RewardInstancesData& reward) {
    // The profile takes the reward in and is saved before the scene is queued. A game that ends
    // while the scene still waits has the recruits in its profile.
    const auto model = std::make_shared<StoreRecruitmentSceneModel>();
    model->rewardInstanceData = reward;
    model->FromScoreScreen = true;
    model->itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(reward);
    ProfileManager::Instance()->SaveProfile();
    SetupRecruitmentScene(model);
}

void MissionManager::SetupRecruitmentScene(std::shared_ptr<StoreRecruitmentSceneModel> model) {
    // One routine is started for each scene queued, and a routine shows one scene at most. They
    // take from the front, so the scenes come in the order in which they were queued.
    _queuedRecruitmentScenes.push_back(std::move(model));
    start(showRecruitmentSceneInHospital());
}

Routine MissionManager::showRecruitmentSceneInHospital() {
    // Recruits can arrive during a transition, under a pop-up or in another scene. The conditions
    // must all hold at the same moment; a pop-up that opens just before keeps the scene waiting.
    co_await until([] {
        const auto flow = SceneTransitionManager::Instance();
        const auto popUps = PopUpManager::Instance();
        return flow->IsAvailableForTransition() && !popUps->IsLoading() && !popUps->IsAnyActivePopUp() &&
               flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::HospitalMainView;
    });
    checkForQueuedRecruitmentScene();
}

void MissionManager::checkForQueuedRecruitmentScene() {
    // The queue must be known to hold something before `front()` is read. A scene that can't be
    // added now stays where it is.
    if (_queuedRecruitmentScenes.empty() || !SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    SceneTransitionManager::Instance()->AddSceneAsync(_queuedRecruitmentScenes.front(), true);
    _queuedRecruitmentScenes.pop_front();
}

void MissionManager::giveLevelUpRewards(int playerLevel) {
    if (const auto level = DataManager::Instance()->PlayerLevelDataMap.get(playerLevel)) {
        // Kinds and rewards pair by index, and the surplus of the longer list is ignored.
        // HardCurrency with "5" is given as amount 5 without an id, Staff with an id as amount 1
        // with that id. At level 7 the location is "Level 7".
        for (std::size_t i = 0; i < std::min(level->Rewardtypes.size(), level->Rewards.size()); ++i) {
            const auto type = Constants::ParseEnum<MissionRewardType>(level->Rewardtypes[i]);
            giveReward(ParseRewardAmount(type, level->Rewards[i]), type, ParseRewardId(type, level->Rewards[i]),
                       fmt::format("Level {}", playerLevel), Constants::REASON_REWARD_LEVEL_UP);
        }
    }
    // Saves once after the loop for what was given at once; rewards that wait for an answer save
    // again in their callbacks.
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace game
