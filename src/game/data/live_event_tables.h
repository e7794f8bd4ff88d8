#pragma once

#include "game/core/game.h"
#include "game/data/condition_tables.h"
#include "game/missions/mission_types.h"
#include "game/missions/narrative_types.h"
#include "game/ui/audio_events_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A live event and its dates.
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

/// One stage of a department in an event's hospital.
struct EventDepartmentDataEntriesData {
    std::string Eventid;
    std::string Id;
    int Evonumber = 0;
    int Missionstonextevo = 0;
    float Releasetime = 0;
    std::string Namelocalizedkey;
    std::string Assetname;
    std::string Assetbundlename;
    int Buildingdelay = 0;
    std::string Staffpopulationassetname;
    std::string Staffpopulationassetbundlename;

    void describe(Fields& fields);
};

/// A mission of a live event.
struct EventMissionDataEntriesData {
    std::string Eventid;
    std::string Departmentid;
    float Releasetime = 0;
    int Orderid = 0;
    std::string Entryid;
    std::string Missiontitle;
    std::string Missiondescription;
    std::string Successsubtitle;
    std::string Successdescription;
    std::string Successtitle;
    std::vector<std::string> Missionrewardtype;
    std::vector<std::string> Missionrewardamount;
    ObjectiveFamily OBJECTIVEFAMILY{};
    std::string Objectiveid;
    ObjectiveAmountType OBJECTIVEAMOUNTTYPE{};
    ObjectiveAmountDirection OBJECTIVEAMOUNTDIRECTION{};
    int Objectiveamount = 0;
    std::string Conditionid;
    std::string Missiongraphic;
    int Difficulty = 0;
    std::string Eventtrackingid;
    std::vector<std::string> Staff;
    std::vector<int> Staffenergyrequired;
    std::vector<std::string> Staffskillrequired;
    std::vector<int> Staffskilllevelrequired;

    void describe(Fields& fields);
};

/// What must hold before a mission of an event starts, with a hint for the player.
struct EventConditionDataEntriesData : ConditionDataEntriesData {
    std::string Conditionhintkey;

    void describe(Fields& fields);
};

/// A line of the story of a live event.
struct EventNarrativeDataEntriesData {
    std::string Entryid;
    std::vector<std::string> Screentext;
    NarrativeCharacters NARRATIVECHARACTERS{};
    NarrativeCharacterMood NARRATIVECHARACTERMOOD{};
    NarrativeBackgoundType NARRATIVEBACKGOUNDTYPE{};
    NarrativeSceneDirection NARRATIVESCENEDIRECTION{};
    AudioEventsType AUDIOEVENTSTYPE{};

    void describe(Fields& fields);
};

/// What an event gives from a score on.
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
