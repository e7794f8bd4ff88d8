/*
 * Works out the energy and training levels of a staff record from its stored points and the staff
 * tables. Dedication points give a level, the level gives a boost, and base plus boost is the
 * maximum that caps the current energy. Work lowers that energy and stamps a start time; the
 * regeneration check later turns the time since the stamp into whole cycles of energy and moves
 * the stamp on. The estimate of the time left reads the same stamp.
 */
#include "game/profile/records/profile_staff_data.h"

#include "engine/scene/fields.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

// The result can be null for a type without a row, so callers test it before use.
RowPtr<StaffDataEntriesData> rowOf(const ProfileStaffData& staff) {
    return DataManager::Instance()->StaffConfigurationDataMap.get(staff.StaffTypeID);
}

}  // namespace

// StaffTypeID and Dedication must be set before the energy is worked out, since the base comes
// from the type's row and the boost from the Dedication points.
ProfileStaffData::ProfileStaffData(int staffId, std::string staffType, float skill, float empathy, float dedication)
    : StaffID(staffId), StaffTypeID(std::move(staffType)), Skill(skill), Empathy(empathy), Dedication(dedication) {
    initializeStaffEnergy(true);
}

// Energy

void ProfileStaffData::initializeStaffEnergy(bool resetCurrentEnergy) {
    // Without a row the base and maximum keep their values, which are 0 for a new member.
    if (const auto row = rowOf(*this)) {
        EnergyBaseFloat = row->Energybase;
        // Passes false because the line after this block decides about the current energy, with or
        // without a row.
        updateStaffEnergyMax(false);
    }
    // Without a reset, energy only ever drops here: 80 of a maximum that is now 70 becomes 70,
    // while 50 stays 50.
    if (resetCurrentEnergy || EnergyMaximumFloat < EnergyCurrentFloat) EnergyCurrentFloat = EnergyMaximumFloat;
}

void ProfileStaffData::updateStaffEnergyMax(bool resetCurrentEnergy) {
    // Only Dedication raises the maximum: a base of 100 and a boost of 15 give 115.
    EnergyMaximumFloat = EnergyBaseFloat + getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Dedication);
    if (resetCurrentEnergy) EnergyCurrentFloat = EnergyMaximumFloat;
}

void ProfileStaffData::updateEnergy(float amount) {
    // Only spending moves the start time. A positive amount leaves it alone, which lets
    // checkForEnergyRegenerationUpdate set it itself.
    if (amount < 0) EnergyRegenerationStartTime = TimeManager::Instance()->CurrentTime().toFileTime();
    // Keeps the energy between 0 and the maximum: 20 with -30 gives 0, and 90 with +30 gives 100
    // when the maximum is 100.
    EnergyCurrentFloat = std::max(std::min(EnergyCurrentFloat + amount, EnergyMaximumFloat), 0.0f);
}

bool ProfileStaffData::hasEnoughEnergyToBeAssigned(float energyToConsume, bool requireMinimumEnergyAmount) const {
    if (energyToConsume >= 0) return true;
    // With 20 energy and a cost of -30, the strict test fails but the loose one passes;
    // updateEnergy then stops at 0.
    return requireMinimumEnergyAmount ? EnergyCurrentFloat >= -energyToConsume : EnergyCurrentFloat > 0;
}

bool ProfileStaffData::checkForEnergyRegenerationUpdate(DateTime currentTime, float secondsPerRegenerationCycle,
                                                        float amountToRegeneratePerCycle) {
    // The start time goes stale while the member is full. That does no harm, because the next
    // spending stamps it anew, so time spent at full energy earns nothing.
    if (isAtFullEnergy()) return false;
    if (EnergyRegenerationStartTime == -1) {
        GameLog::LogError(
            "checkForEnergyRegenerationTotalProgress(): staff {} with EnergyRegenerationStartTime -1. Will force to "
            "current time to avoid further issues.",
            StaffTypeID);
        EnergyRegenerationStartTime = currentTime.toFileTime();
        return false;
    }
    const DateTime start = DateTime::fromFileTime(EnergyRegenerationStartTime);
    // With a start in the future the elapsed time would be negative, and no energy would come
    // until the clock caught up. Counting begins again from now instead.
    if (currentTime < start) {
        GameLog::EnergyLog("checkForEnergyRegenerationTotalProgress(): probably cheating, reset the start time");
        EnergyRegenerationStartTime = currentTime.toFileTime();
        return false;
    }
    // For cycles of 60 seconds, 150 seconds give trunc(2.5) = 2 cycles; the start then moves on by
    // 120 seconds and the other 30 stay counted.
    const double cycles = std::trunc((currentTime - start).totalSeconds() / secondsPerRegenerationCycle);
    // The start time stays as it is, so short intervals between checks still add up to a cycle.
    if (cycles < 1) return false;

    updateEnergy(static_cast<float>(cycles * amountToRegeneratePerCycle));
    // The part of a cycle that has passed counts for the next one.
    EnergyRegenerationStartTime = (start + TimeSpan::fromSeconds(cycles * secondsPerRegenerationCycle)).toFileTime();
    return true;
}

float ProfileStaffData::getSecondsUntilFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                                              float amountToRegeneratePerCycle) const {
    if (isAtFullEnergy() || EnergyRegenerationStartTime == -1) return -1;
    const TimeSpan elapsed =
        TimeManager::Instance()->CurrentTime() - DateTime::fromFileTime(EnergyRegenerationStartTime);
    // Energy comes in whole cycles only; what is a hair too much needs no other one.
    const float cycles = std::ceil((EnergyMaximumFloat - EnergyCurrentFloat) / amountToRegeneratePerCycle - 0.001f);
    // With 60 energy missing, 10 per cycle and 60 seconds per cycle, 6 cycles take 360 seconds; 90
    // seconds already elapsed leave 270.
    return cycles * secondsPerRegenerationCycle - static_cast<float>(elapsed.totalSeconds());
}

// Training

float ProfileStaffData::getTotalCollectedPointsForTrainingStat(TrainingItemTypes trainingType) const {
    switch (trainingType) {
        case TrainingItemTypes::Skill: return Skill;
        case TrainingItemTypes::Dedication: return Dedication;
        case TrainingItemTypes::Empathy: return Empathy;
        default: return 0;
    }
}

int ProfileStaffData::getCurrentLevelForTrainingStat(TrainingItemTypes trainingStat) const {
    const auto row = rowOf(*this);
    // Level 0 stands for a staff type without a row.
    return row ? getCurrentLevelForTrainingStat(*row, trainingStat).level : 0;
}

// Looks the level up from the collected points, for callers that already hold the row or need more
// than the level number.
TrainingProgress ProfileStaffData::getCurrentLevelForTrainingStat(const StaffDataEntriesData& staffDataEntry,
                                                                  TrainingItemTypes trainingStat) const {
    return DataManager::Instance()->getCurrentTrainingStatLevelByStaffType(
        staffDataEntry, trainingStat, getTotalCollectedPointsForTrainingStat(trainingStat));
}

float ProfileStaffData::getTrainingStatBoostForCurrentLevel(TrainingItemTypes trainingStat) const {
    return DataManager::Instance()->getTrainingStatBoostForLevel(StaffTypeID, trainingStat,
                                                                 getCurrentLevelForTrainingStat(trainingStat));
}

// Looks

NamedAsset ProfileStaffData::GetEfficiencyIconPath() const {
    const auto row = rowOf(*this);
    return row ? NamedAsset{row->Efficiencyiconassetname, row->Efficiencyiconabpackage} : NamedAsset{};
}

std::string ProfileStaffData::GetLocalizationKeyForStaffCategory(StaffCategory staffCat) {
    switch (staffCat) {
        case StaffCategory::NURSE: return "StaffInfo/Category_Nurse";
        case StaffCategory::AUXILIARY: return "StaffInfo/Category_Auxiliary";
        case StaffCategory::DOCTOR: return "StaffInfo/Category_Doctor";
        case StaffCategory::PARAMEDIC: return "StaffInfo/Category_Paramedic";
        case StaffCategory::SURGEON: return "StaffInfo/Category_Surgeon";
        case StaffCategory::SPECIALIST: return "StaffInfo/Category_Specialist";
        // NONE means no filter here and has a text of its own, whereas an unlisted value gives an
        // empty key.
        case StaffCategory::NONE: return "StaffInfo/Category_All";
        default: return "";
    }
}

void ProfileStaffData::describe(Fields& fields) {
    // These three names carry whole numbers, which are converted into the float members that hold
    // the energy now.
    fields.older<int>("EnergyBase", [this](int energy) { EnergyBaseFloat = static_cast<float>(energy); });
    fields.older<int>("EnergyMaximum", [this](int energy) { EnergyMaximumFloat = static_cast<float>(energy); });
    fields.older<int>("EnergyCurrent", [this](int energy) { EnergyCurrentFloat = static_cast<float>(energy); });
    describeMembers(fields, MEMBERS(StaffID, StaffTypeID, Efficiency, Skill, Empathy, Dedication, EnergyBaseFloat,
                                    EnergyMaximumFloat, EnergyCurrentFloat, EnergyRegenerationStartTime));
}

}  // namespace game
