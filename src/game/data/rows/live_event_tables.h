#pragma once

#include "game/core/game.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A festival (a live event) and its dates.
struct EventScheduleDataEntriesData {
    std::string Id;
    std::string Startdate;
    std::string Enddate;
    std::vector<std::string> Narrativeids;
    std::string Missionidtostart;
    std::string Abvariant;
    std::string Grantedstaffid;

    void describe(Fields& fields);
};

/// One stage (`Evo`) of a building (department) on a festival's grounds.
struct EventDepartmentDataEntriesData {
    std::string Eventid;
    std::string Id;
    int Evonumber = 0;
    int Missionstonextevo = 0;
    /// Hours after the festival's start from which the stage is available.
    float Releasetime = 0;
    std::string Namelocalizedkey;
    std::string Assetname;
    std::string Assetbundlename;
    /// Seconds to build.
    int Buildingdelay = 0;
    std::string Staffpopulationassetname;
    std::string Staffpopulationassetbundlename;

    void describe(Fields& fields);
};

/// A mission of a festival.
struct EventMissionDataEntriesData : ToldMissionRow {
    std::string Eventid;
    std::string Departmentid;
    /// Hours after its building's `Releasetime` from which the mission is available.
    float Releasetime = 0;
    int Orderid = 0;
    std::string Successsubtitle;
    std::string Conditionid;
    std::string Missiongraphic;

    void describe(Fields& fields);
};

/// What must hold before a mission of a festival starts, with a hint for the player.
struct EventConditionDataEntriesData : ConditionDataEntriesData {
    std::string Conditionhintkey;

    void describe(Fields& fields);
};

/// A line of the story of a festival.
struct EventNarrativeDataEntriesData : NarrativeRow {};

/// What a festival gives from a score on.
struct EventRewardsByTierDataEntriesData {
    std::string Eventid;
    std::string Id;
    int Score = 0;
    std::string Titleid;
    std::string Descriptionid;
    std::string Missionrewardtype;
    std::string Missionrewardamount;
    std::string Rewardinstanceidonduplicate;

    void describe(Fields& fields);
};

}  // namespace game
