#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/data/index.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/records/records.h"

#include <array>
#include <string>

namespace game {

struct ProfileStaffData;
struct StaffDataEntriesData;
struct TrainingProgress;

/// The stats that staff train, in the order in which screens show them.
inline constexpr std::array trainedStats{TrainingItemTypes::Skill, TrainingItemTypes::Empathy,
                                         TrainingItemTypes::Dedication};

/// What a level adds: energy for dedication ("+20"), else a share ("+15%").
std::string boostText(TrainingItemTypes stat, float boost);

/// How well somebody is trained, stat by stat, and what the next level takes.
class StaffTraining {
public:
    StaffTraining() = default;
    /// Without a record it is the training that the person would bring along.
    StaffTraining(RowPtr<StaffDataEntriesData> row, RecordPtr<ProfileStaffData> staff)
        : row_(std::move(row)), staff_(std::move(staff)) {}

    float getTotalCollectedPointsForTrainingStat(TrainingItemTypes stat) const;
    int getCurrentLevelForTrainingStat(TrainingItemTypes stat) const;
    /// The points beyond those of the current level.
    float getCurrentProgressionPointsForTrainingStat(TrainingItemTypes stat) const;
    /// The points of all levels together.
    float getPointsForMaxLevelForTrainingStats(TrainingItemTypes stat) const;
    bool hasTrainingStatAtMaxLevel(TrainingItemTypes stat) const;
    float getCurrentLevelBoostForTrainingStat(TrainingItemTypes stat) const;
    /// What the next level adds; 0 at the last level.
    float getNextLevelBoostForTrainingStat(TrainingItemTypes stat) const;

    /// The study notes (training points) that the next level takes; 0 at the last one.
    int getPointsForNextLevelForTrainingStats(TrainingItemTypes stat) const;
    static int notesOf(TrainingItemTypes stat);
    /// The bundle as which the publisher sells the next level; none at the last one.
    Ref<GameBundle> nextLevelOf(TrainingItemTypes stat) const;
    /// The player has the notes and the cash for the next level.
    bool canPayNextLevelOf(TrainingItemTypes stat) const;

    /// Gives points, up to those of the last level. More dedication makes room for more energy, and gives none.
    void TrainingStaffUpgrade(TrainingItemTypes stat, float amount);

private:
    TrainingProgress progressOf(TrainingItemTypes stat) const;
    float boostAt(TrainingItemTypes stat, int level) const;

    RowPtr<StaffDataEntriesData> row_;
    RecordPtr<ProfileStaffData> staff_;
};

}  // namespace game
