/*
 * Answers questions about the training of one person, stat by stat. The collected points come from
 * the member's record, or from the table row where there is no record; progressOf turns them into
 * a level, and the boosts, prices and bundles follow from that level. Nothing is cached, so points
 * given by TrainingStaffUpgrade count at the next question. A default-made object has no row, and
 * can't answer these questions.
 */
#include "game/staff/staff_training.h"

#include "game/backend/bridge/game_data.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/records/profile_staff_data.h"

#include <fmt/format.h>
#include <algorithm>

namespace game {

// The format drops trailing zeros: a share of 0.125 becomes "+12.5%", and one of 0.5 becomes
// "+50%".
std::string boostText(TrainingItemTypes stat, float boost) {
    // Six digits hide the error of a share that is multiplied.
    return stat == TrainingItemTypes::Dedication ? fmt::format("+{:.6g}", boost) : fmt::format("+{:.6g}%", boost * 100);
}

float StaffTraining::getTotalCollectedPointsForTrainingStat(TrainingItemTypes stat) const {
    // The record wins over the row, whose values are only what somebody starts with. Other stats
    // than the three below count as 0 there.
    if (staff_) return staff_->getTotalCollectedPointsForTrainingStat(stat);
    switch (stat) {
        case TrainingItemTypes::Skill: return row_->Skill;
        case TrainingItemTypes::Dedication: return row_->Dedication;
        case TrainingItemTypes::Empathy: return row_->Empathy;
        default: return 0;
    }
}

TrainingProgress StaffTraining::progressOf(TrainingItemTypes stat) const {
    return DataManager::Instance()->getCurrentTrainingStatLevelByStaffType(
        *row_, stat, getTotalCollectedPointsForTrainingStat(stat));
}

float StaffTraining::boostAt(TrainingItemTypes stat, int level) const {
    return DataManager::Instance()->getTrainingStatBoostForLevel(row_->Stafftypeid, stat, level);
}

int StaffTraining::getCurrentLevelForTrainingStat(TrainingItemTypes stat) const { return progressOf(stat).level; }

float StaffTraining::getCurrentProgressionPointsForTrainingStat(TrainingItemTypes stat) const {
    return progressOf(stat).pointsRemainingForNextLevel;
}

float StaffTraining::getPointsForMaxLevelForTrainingStats(TrainingItemTypes stat) const {
    return static_cast<float>(DataManager::Instance()->getTotalPointsForMaxStaffTrainingStat(row_->STAFFRANK, stat));
}

bool StaffTraining::hasTrainingStatAtMaxLevel(TrainingItemTypes stat) const {
    // Uses at least, not equals, so a level above the limit of the rank also counts as the last.
    return getCurrentLevelForTrainingStat(stat) >=
           DataManager::Instance()->getMaxLevelForRankAndTrainingStat(row_->STAFFRANK, stat);
}

float StaffTraining::getCurrentLevelBoostForTrainingStat(TrainingItemTypes stat) const {
    return boostAt(stat, getCurrentLevelForTrainingStat(stat));
}

float StaffTraining::getNextLevelBoostForTrainingStat(TrainingItemTypes stat) const {
    // The check comes first, so that no boost is looked up for a level beyond the last.
    return hasTrainingStatAtMaxLevel(stat) ? 0 : boostAt(stat, getCurrentLevelForTrainingStat(stat) + 1);
}

// What the next level takes

int StaffTraining::getPointsForNextLevelForTrainingStats(TrainingItemTypes stat) const {
    // The cast drops any fraction of a point.
    return hasTrainingStatAtMaxLevel(stat) ? 0 : static_cast<int>(progressOf(stat).pointsUntilNextLevel);
}

int StaffTraining::notesOf(TrainingItemTypes stat) {
    const auto items = GameData::Items();
    const auto notes = items ? items->get(stat) : nullptr;
    // Items that aren't there count as no notes, so the next level then can't be paid unless it
    // takes none.
    return notes ? notes->CurrentAmount() : 0;
}

Ref<GameBundle> StaffTraining::nextLevelOf(TrainingItemTypes stat) const {
    const auto bundles = GameData::Bundles();
    if (!bundles || hasTrainingStatAtMaxLevel(stat)) return nullptr;
    // The id is built from the present level, the one that the member leaves, not from the level
    // that the bundle leads to.
    return bundles->get(
        Naming::Conventions::TrainingLevelUpId(stat, row_->STAFFRANK, getCurrentLevelForTrainingStat(stat)));
}

bool StaffTraining::canPayNextLevelOf(TrainingItemTypes stat) const {
    const auto level = nextLevelOf(stat);
    // At the last level there is no bundle, and the first test ends the check before Buyable is
    // asked.
    return level && notesOf(stat) >= getPointsForNextLevelForTrainingStats(stat) && level->Buyable();
}

void StaffTraining::TrainingStaffUpgrade(TrainingItemTypes stat, float amount) {
    if (!staff_) return;
    const float most = getPointsForMaxLevelForTrainingStats(stat);
    // Never lowers the points. With a limit of 100, 90 points and 20 more give 100; somebody who
    // already has 120 keeps them, and a negative amount changes nothing.
    const auto give = [&](float& points) { points = std::max(points, std::min(points + amount, most)); };
    switch (stat) {
        case TrainingItemTypes::Skill: return give(staff_->Skill);
        case TrainingItemTypes::Empathy: return give(staff_->Empathy);
        // The points have to be raised first, so that the update of the energy limit finds the new
        // dedication.
        case TrainingItemTypes::Dedication: give(staff_->Dedication); return staff_->updateStaffEnergyMax(false);
        default: return;
    }
}

}  // namespace game
