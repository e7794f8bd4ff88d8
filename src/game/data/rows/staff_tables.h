#pragma once

#include "game/core/game.h"
#include "game/data/types/department_type.h"
#include "game/data/types/staff_category.h"
#include "game/data/types/staff_rank.h"
#include "game/data/types/training_item_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A person whom the player can recruit.
struct StaffDataEntriesData {
    std::string Stafftypeid;
    std::string Namelocalizedkey;
    std::string Photoassetname;
    std::string Photoassetabpackage;
    StaffCategory STAFFCATEGORY{};
    DepartmentType DEPARTMENTTYPE{};
    float Efficiency = 0;
    StaffRank STAFFRANK{};
    std::string Photoalmamaterassetname;
    std::string Photorarityassetname;
    /// Training points that a new member brings along, in each of the three stats.
    float Skill = 0;
    float Empathy = 0;
    float Dedication = 0;
    /// The most energy without training in dedication.
    float Energybase = 0;
    std::string Efficiencyiconassetname;
    std::string Efficiencyiconabpackage;
    std::string Staffcollectioniconname;
    std::string Staffcollectioniconabpackage;

    void describe(Fields& fields);
};

/// A number that rules how staff recover.
struct StaffEnergyEntriesData {
    std::string Energyconfigurationid;
    float Energyconfigurationamount = 0;

    void describe(Fields& fields);
};

/// One level of training: what it costs and what it gives, by rank and stat.
struct StaffTrainingConfigEntriesData {
    std::string Stafftrainingconfigid;
    StaffRank STAFFRANK{};
    TrainingItemTypes TRAININGITEMTYPES{};
    /// For designers only: what counts is the row's place among those of its rank and stat.
    int Level = 0;
    /// Training points, on top of those for the levels before.
    int Pointsrequired = 0;
    /// The whole boost at this level: a share for skill and empathy, energy for dedication.
    float Boostgiven = 0;

    void describe(Fields& fields);
};

/// A card that gives training points.
struct TrainingCardEntriesData {
    std::string Trainingcardid;
    TrainingItemTypes TRAININGITEMTYPES{};
    StaffRank STAFFRANK{};
    /// The training points that the card gives.
    int Amount = 0;
    std::string Imageasset;
    std::string Imagebundle;
    bool Duplicateexclusive = false;

    void describe(Fields& fields);
};

/// A level of the player, with what reaching it takes and gives.
struct PlayerLevelEntriesData {
    int Level = 0;
    /// Reputation, counted from the level before.
    int Levelreputationrequirement = 0;
    std::vector<std::string> Rewardtypes;
    /// Amounts, or the id of what is given.
    std::vector<std::string> Rewards;
    /// Reaching the level gives all staff their full energy.
    bool Refillstaff = false;

    void describe(Fields& fields);
};

/// A rank of the player, held from a level on.
struct PlayerRankEntriesData {
    int Rankid = 0;
    int Ranklevelrequirement = 0;
    std::string Ranknamekey;
    std::string Rankassetpath;
    std::string Rankbigassetpath;

    void describe(Fields& fields);
};

}  // namespace game
