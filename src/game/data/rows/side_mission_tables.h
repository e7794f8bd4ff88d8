#pragma once

#include "game/core/game.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/types/department_type.h"
#include "game/data/types/patient_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A mission whose operations are drawn by lot: one operation from each list, where "None" leaves it out.
struct DrawnSurgeryRow : MissionRow {
    std::vector<std::string> Operationid1st;
    std::vector<std::string> Operationid2nd;
    std::vector<std::string> Operationid3rd;
    std::vector<std::string> Briefdescription;

    void describe(Fields& fields);
};

/// A secondary mission is a task beside the story. Its texts have variants, one of which is drawn.
struct SecondaryMissionDataEntriesData : DrawnSurgeryRow {
    std::vector<std::string> Missiontitle;
    std::vector<std::string> Missiondescription;
    std::vector<std::string> Successsubtitle;
    std::vector<std::string> Successdescription;
    std::vector<std::string> Successtitle;
    int Unlocklevel = 0;
    int Dropofflevel = 0;
    bool Repeatable = false;
    std::vector<std::string> Missionidsprecondition;
    AnimalType ANIMALTYPE{};
    FurType FURTYPE{};

    void describe(Fields& fields);
};

/// How many tasks of each kind are on offer from a player level on.
struct SecondaryMissionConfigEntriesData {
    int Minlevel = 0;
    int Operationmissionsamount = 0;
    int Managementmissionsamount = 0;
    int Passivemissionsamount = 0;

    void describe(Fields& fields);
};

/// A grind mission is a daily operation that a room calls for. Its goal is one operation that succeeds.
struct GrindMissionsDataEntriesData : DrawnSurgeryRow {
    GrindMissionsDataEntriesData() {
        OBJECTIVEFAMILY = ObjectiveFamily::SurgeriesSucceed;
        Objectiveamount = 1;
    }

    std::string Missiontitle;
    std::string Missiondescription;
    std::string Successdescription;
    std::string Successtitle;
    std::string Roomidrequire;

    void describe(Fields& fields);
};

/// A passive mission is a care mission: staff are sent off, and come back with a reward.
struct PassiveMissionEntriesData {
    std::string Entryid;
    std::string Title;
    std::string Description;
    std::string Claimdescription;
    DepartmentType DEPARTMENTTYPE{};
    int Mindepartmentlevel = 0;
    /// Minutes that it takes, before the staff's empathy shortens it.
    float Time = 0;
    std::vector<std::string> Rewardstype;
    std::vector<std::string> Rewardsamount;
    std::vector<std::string> Staff;
    std::vector<int> Staffenergyrequired;
    std::vector<std::string> Staffskillrequired;
    std::vector<int> Staffskilllevelrequired;
    std::vector<std::string> Startnarrative;
    std::vector<std::string> Endnarrative;
    std::string Conditionid;
    int Difficulty = 0;
    bool Ignorecontainer = false;
    std::string Endnarrativesnippetid;
    int Playerlevelrequired = 0;
    std::string Eventtrackingid;

    void describe(Fields& fields);
};

}  // namespace game
