#pragma once

#include "engine/base/date_time.h"
#include "game/core/assets/named_asset.h"
#include "game/core/game.h"
#include "game/data/types/staff_category.h"
#include "game/data/types/training_item_types.h"

#include <cstdint>
#include <string>

namespace engine {
class Fields;
}

namespace game {

struct StaffDataEntriesData;
struct TrainingProgress;

/// A member of the player's staff, who tires at work and recovers over time.
struct ProfileStaffData {
    ProfileStaffData() = default;
    /// A new member is fresh.
    ProfileStaffData(int staffId, std::string staffType, float skill, float empathy, float dedication);

    int StaffID = 0;
    std::string StaffTypeID;
    float Efficiency = 100;
    /// Training points in each of the three stats.
    float Skill = 0;
    float Empathy = 0;
    float Dedication = 0;
    float EnergyBaseFloat = 0;
    float EnergyMaximumFloat = 0;
    float EnergyCurrentFloat = 0;
    /// A file time (`DateTime::fromFileTime`); -1 for none.
    std::int64_t EnergyRegenerationStartTime = 0;

    void CalculateStaffEfficiency() { Efficiency = 100; }

    /// Takes the limits from the tables again. Energy beyond them is lost.
    void initializeStaffEnergy(bool resetCurrentEnergy);
    /// Works out the most energy again, after a training.
    void updateStaffEnergyMax(bool resetCurrentEnergy);
    bool isAtFullEnergy() const { return EnergyMaximumFloat <= EnergyCurrentFloat; }
    /// Work costs a negative amount, and recovery starts anew from then.
    void updateEnergy(float amount);
    /// `energyToConsume` is negative. Some work can be done by whoever isn't quite exhausted.
    bool hasEnoughEnergyToBeAssigned(float energyToConsume, bool requireMinimumEnergyAmount) const;
    /// Gives the energy of all whole cycles since the last one, and answers whether there was any.
    bool checkForEnergyRegenerationUpdate(DateTime currentTime, float secondsPerRegenerationCycle,
                                          float amountToRegeneratePerCycle);
    /// -1 when nothing is missing or the member doesn't recover. Also below 0 when the recovery is overdue.
    float getSecondsUntilFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                                float amountToRegeneratePerCycle) const;
    /// Counted from no energy at all.
    float getSecondsForFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                              float amountToRegeneratePerCycle) const {
        return EnergyMaximumFloat * secondsPerRegenerationCycle / amountToRegeneratePerCycle;
    }

    float getTotalStats() const { return Skill + Empathy + Dedication; }
    float getTotalCollectedPointsForTrainingStat(TrainingItemTypes trainingType) const;
    int getCurrentLevelForTrainingStat(TrainingItemTypes trainingStat) const;
    TrainingProgress getCurrentLevelForTrainingStat(const StaffDataEntriesData& staffDataEntry,
                                                    TrainingItemTypes trainingStat) const;
    float getTrainingStatBoostForCurrentLevel(TrainingItemTypes trainingStat) const;

    NamedAsset GetEfficiencyIconPath() const;
    static std::string GetLocalizationKeyForStaffCategory(StaffCategory staffCat);

    void describe(Fields& fields);
};

}  // namespace game
