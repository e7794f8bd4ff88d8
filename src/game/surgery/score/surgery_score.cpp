/*
 * Turns the outcome of a surgery into a record of points, ratings and reputation, and books it.
 * scoreOf() only calculates, so the same sums serve a win that is kept for later and a surgery
 * that is finished now. finishSurgery() adds the reputation and the record to the profile and then
 * opens the score screen. keepWinUntilScore() stores a win in the profile instead, and
 * UnscoredWins pays it out later if the game ended before the score.
 */
#include "game/surgery/score/surgery_score.h"

#include "game/boosts/consumable_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_surgery_data.h"
#include "game/services/social_manager.h"
#include "game/surgery/score/score_screen_logic.h"
#include "game/ui/effects/vfx_manager.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// Between the time of a good surgeon and the limit lie so many steps, each of which costs a part of the speed.
constexpr float speedSteps = 5;

// A missing row gives 0, so its part of the score is lost but the surgery can still end.
float multiplier(GeneralDataEntriesId id, const char* name) {
    if (const auto row = DataManager::Instance()->GeneralDataMap.get(id)) return row->Floatvalue;
    GameLog::LogError("Couldn't load {} multiplier", name);
    return 0;
}

int points(float multiplier, int amount) {
    // Rounds down: 1.5 times 3 gives 4.
    return static_cast<int>(std::floor(multiplier * static_cast<float>(amount)));
}

// With a par time of 60 seconds and a limit of 160, a step is 20 seconds. A time of 75 has begun
// the first step and gives 0.8, and 160 has used up all five and gives 0.
float calculateSpeed(const SurgeryOutcome& outcome, float time) {
    if (!outcome.won) return 0;
    if (time <= outcome.parTime) return 1;
    const float step = (outcome.operationTime - outcome.parTime) / speedSteps;
    // A limit that isn't above the par time leaves no steps to divide by.
    if (step <= 0) return 0;
    return std::clamp(1 - std::ceil((time - outcome.parTime) / step) / speedSteps, 0.f, 1.f);
}

float calculateAccuracy(const SurgeryOutcome& outcome) {
    if (!outcome.won) return 0;
    // Without actions there is nothing to divide by, and a win counts as flawless. Otherwise 3
    // errors in 12 actions give 0.75, and more errors than actions give 0.
    if (outcome.surgeryActions < 1) return 1;
    const float mistakes = static_cast<float>(outcome.errors) / static_cast<float>(outcome.surgeryActions);
    return std::clamp(1 - mistakes, 0.f, 1.f);
}

int calculateReputation(const SurgeryOutcome& outcome, int reputation, float campaign) {
    if (!outcome.won) return 0;
    if (outcome.campaignActive) {
        const int before = reputation;
        // The fraction is cut off: 101 with a factor of 1.5 becomes 151.
        reputation = static_cast<int>(static_cast<float>(reputation) * campaign);
        GameLog::Log("Campaign active! Reward was {}, now its {}", before, reputation);
    }
    return std::max(reputation, 0);
}

/// Wins that an ended game couldn't score are taken up together with the player's orders.
class UnscoredWins final : KeptOrders {
public:
    UnscoredWins() : KeptOrders("unscored win", Needs::Hospital) {}

private:
    void takeUp() override {
        const auto record = profile().UnscoredWin;
        if (!record) return;
        const Hold together = ProfileManager::Instance()->SaveTogether();
        profile().addSurgeryData(record);
        const auto missions = MissionManager::Instance();
        // Pays the amount worked out when the win was kept, so later changes to the multipliers or
        // the campaign don't touch it.
        missions->giveReward(record->reputationFinal, MissionRewardType::Reputation, "", "", "");
        if (const auto hospital = missions->HospitalController)
            hospital->CheckForQueuedRankUpPopUp(hospital->PlayerHudLogic()->PlayerRank()->AnimationLenght() + 0.5f);
    }
};
const UnscoredWins unscoredWins;

}  // namespace

ScoreMultipliers ScoreMultipliers::current() {
    return {.mistakes = multiplier(GeneralDataEntriesId::MistakePointsMultiplier, "Mistakes base score"),
            .life = multiplier(GeneralDataEntriesId::LifePointsMultiplier, "Life base score"),
            .time = multiplier(GeneralDataEntriesId::TimePointsMultiplier, "Time base score"),
            .reputation = multiplier(GeneralDataEntriesId::PointsToReputationMultiplier, "Points to reputation"),
            .campaign = ConsumableManager::Instance()->GetCampaignEffectAmount()};
}

// For example, 3 life points at 100 and 45.7 seconds at 10 give 300 and 450. Two mistakes at 50
// take off 100, which leaves 650. Difficulty 2 doubles that to 1300, and a reputation multiplier
// of 0.5 makes 650 of it, before any campaign.
std::shared_ptr<ProfileSurgeryData> scoreOf(const SurgeryOutcome& outcome, const ScoreMultipliers& multipliers) {
    const auto record = std::make_shared<ProfileSurgeryData>();
    record->missionId = outcome.operationEntryId;
    record->type = outcome.operationType;
    record->difficulty = outcome.difficulty;
    record->failed = !outcome.won;
    record->fromGrinding = outcome.isPractice;
    record->time = outcome.operationTime - outcome.timeLeft;
    record->timeLeft = outcome.timeLeft;
    record->finishLifePoints = outcome.lifePoints;
    record->errors = outcome.errors;

    record->speed = calculateSpeed(outcome, record->time);
    record->accuracy = calculateAccuracy(outcome);
    record->efficiency = outcome.won ? std::clamp(outcome.toolsEfficiency, 0.f, 1.f) : 0;

    if (outcome.won) {
        record->lifePointsFinalScore = std::max(0, points(multipliers.life, outcome.lifePoints));
        record->timeFinalScore = std::max(0, points(multipliers.time, static_cast<int>(outcome.timeLeft)));
    }
    // Filled for a lost surgery too. The lower limit of 0 below keeps this deduction from making
    // the score negative.
    record->mistakesFinalScore = points(multipliers.mistakes, outcome.errors);
    record->initialScore =
        std::max(0, record->lifePointsFinalScore + record->timeFinalScore - record->mistakesFinalScore);
    record->finalScore = record->initialScore * outcome.difficulty;
    record->reputationFinal =
        calculateReputation(outcome, points(multipliers.reputation, record->finalScore), multipliers.campaign);
    return record;
}

void keepWinUntilScore(const SurgeryOutcome& outcome) {
    // A win that is already kept stays, so calling this again neither replaces nor doubles it. The
    // caller must see to it that the surgery was won, as that isn't checked here.
    if (profile().UnscoredWin) return;
    profile().UnscoredWin = scoreOf(outcome, ScoreMultipliers::current());
    ProfileManager::Instance()->SaveProfile();
}

void finishSurgery(const SurgeryOutcome& outcome, ScoreScreenLogic& screen) {
    VFXManager::Instance()->StopAllActiveVFX();
    PlayerRankView& rank = *screen.GetPlayerRankView();
    rank.Init();
    // The rank view is set up before the reputation is added, so that it starts from the player's
    // standing before this surgery.
    rank.SetCurrentPlayerLevelAndRank(0);

    const auto record = scoreOf(outcome, ScoreMultipliers::current());
    const auto profiles = ProfileManager::Instance();
    // What a new level brings comes once: with that level.
    Hold together = profiles->SaveTogether();
    profiles->UpdateReputation(record->reputationFinal, true);
    profiles->LocalProfileData->addSurgeryData(record);
    screen.ShowScoreScreen(record, outcome);
    profiles->LocalProfileData->savePlayerRankAndLevel();
    AnalyticsManager::GameSurgeryEnd({.id = outcome.operationEntryId,
                                      .typeId = enumName(outcome.operationType),
                                      .difficulty = outcome.operationsDifficulty,
                                      .missionType = outcome.missionTypeIdentifier,
                                      .victory = outcome.won,
                                      .speed = record->speed,
                                      .accuracy = record->accuracy,
                                      .efficiency = record->efficiency});
    // Lets go of the hold before the achievement, which is no part of the joint save.
    together = {};
    if (!outcome.won) SocialManager::OnAchievement(SocialManager::c_achWoodenID);
}

}  // namespace game
