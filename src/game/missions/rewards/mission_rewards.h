#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/mission_reward_type.h"
#include "game/profile/records/owed_reward.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;
struct DisasterDataEntriesData;
struct MissionRow;
struct MissionStatus;
struct PackageItemData;
struct StoreRecruitmentSceneModel;

/// Pays every reward of the game: those of missions, levels, research, town rescues (`Disaster`) and packs. Part of the
/// MissionManager.
///
/// Whoever gives a reward marks in the same moment that it has been earned. Both are saved together in the next frame,
/// and only then does the publisher hear of it: so it comes once, whenever the game ends.
class MissionRewards : public Manager {
public:
    /// The hospital on the screen, in which missions take place. None elsewhere.
    Ref<HospitalMainViewController> HospitalController;

    // Rewards, as tables write them: a kind, and a text with the amount or the id of what is given
    /// The amount; a campaign raises that of reputation. -1 for a training card that doesn't exist.
    static int ParseRewardAmount(MissionRewardType type, const std::string& rewardIndex);
    /// The id of what is given; empty for kinds that are only counted.
    static std::string ParseRewardId(MissionRewardType type, const std::string& rewardIndex);
    /// The same for what the publisher knows by a number.
    static std::string ParseIAPRewardId(MissionRewardType type, int rewardId);
    /// How much of one kind a mission gives.
    static int amountOf(MissionRewardType type, const MissionRow& mission);

    /// The location and the details tell the publisher what the reward was for. For somebody of the staff whom the
    /// player has already comes a box, or else nothing. `afterRewardAction` may be empty; it runs once new people have
    /// introduced themselves, or at once when nobody comes.
    void giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                    const std::string& rewardLocationId, const std::string& rewardDetailsId,
                    const std::function<void()>& afterRewardAction = {}, bool rewardStaffDuplication = true);
    /// Gives all that a row names, in two lists that pair by index. Able staff bring more cash:
    /// `rewardAmountBonusFactor` is the share that is added.
    void giveRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                     const std::string& location, const std::string& details, float rewardAmountBonusFactor = 0,
                     const std::function<void()>& afterRewardAction = {});
    /// What a mission of the story gives. Without a reward, `afterRewardAction` doesn't run.
    void giveReward(const MissionStatus& status, float rewardAmountBonusFactor,
                    const std::function<void()>& afterRewardAction);
    void giveReward(const DisasterDataEntriesData& disasterData, float rewardAmountBonusFactor,
                    const std::function<void()>& afterRewardAction);
    void giveLevelUpRewards(int playerLevel);
    /// Gives the reward on the last card of a way through a research tree.
    void GiveResearchTreeLevelUpReward(MissionRewardType type, const std::string& amount, const std::string& topicId,
                                       const std::string& nodeId);
    /// What was in a pack that the player has bought. The publisher has booked it: only the game must still learn of
    /// it. The player is shown the pack, and with it the cards of new people.
    void giveStorePackRewards(const RowList<PackageItemData>& storePackRewards);
    /// Asks the publisher for all rewards that are owed, also those under way when the game ended.
    void payOwedRewards();

    // New people, who introduce themselves one after the other
    /// Lets new people wait until the player is in the hospital, or until somebody calls them in.
    void SetupRecruitmentScene(std::shared_ptr<StoreRecruitmentSceneModel> model);
    /// Shows the next of them, if any. Their screen takes the place of the panel on top. Whoever is still on the way
    /// comes in as soon as possible.
    void checkForQueuedRecruitmentScene();

    /// After some missions the player returns to the hospital.
    static bool MustCloseAllAfterReward(const std::string& id);

private:
    void owe(OwedReward reward, const std::function<void()>& afterRewardAction = {});
    void giveStaff(const std::string& id, const std::string& location, const std::string& details,
                   const std::function<void()>& afterRewardAction, bool rewardStaffDuplication);
    void takeInFromPack(MissionRewardType type, int amount, const std::string& id);
    /// Saves all that has been earned in this frame, and then asks the publisher for it.
    void settleSoon();
    Routine settle();
    void welcome(const std::string& rewardId, const std::shared_ptr<StoreRecruitmentSceneModel>& newcomers);
    Routine showRecruitmentScenes();

    bool _isSettling = false;
    /// What runs once a reward is paid, by that reward's id.
    std::map<std::string, std::function<void()>> _afterRewardActions;
    std::deque<std::shared_ptr<StoreRecruitmentSceneModel>> _queuedRecruitmentScenes;
    /// New people may come in although the player still looks at the missions.
    bool _areNewcomersCalled = false;
};

}  // namespace game
