#pragma once

#include "game/core/game.h"
#include "game/hospital/simulation/department_type.h"
#include "game/staff/staff_category.h"
#include "game/staff/staff_rank.h"
#include "game/staff/training_item_types.h"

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
    float Skill = 0;
    float Empathy = 0;
    float Dedication = 0;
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
    int Level = 0;
    int Pointsrequired = 0;
    float Boostgiven = 0;

    void describe(Fields& fields);
};

/// A card that gives training points.
struct TrainingCardEntriesData {
    std::string Trainingcardid;
    TrainingItemTypes TRAININGITEMTYPES{};
    StaffRank STAFFRANK{};
    int Amount = 0;
    std::string Imageasset;
    std::string Imagebundle;
    bool Duplicateexclusive = false;

    void describe(Fields& fields);
};

/// A level of the player, with what reaching it takes and gives.
struct PlayerLevelEntriesData {
    int Level = 0;
    int Levelreputationrequirement = 0;
    std::vector<std::string> Rewardtypes;
    std::vector<std::string> Rewards;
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
