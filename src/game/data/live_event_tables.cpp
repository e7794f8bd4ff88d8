/*
 * Lists the columns of the live event tables, one list for each row type: schedule, departments,
 * missions, conditions, story and rewards by score. The condition list also names members that its
 * row inherits from ConditionDataEntriesData; only Conditionhintkey is its own.
 */
#include "game/data/live_event_tables.h"

#include "game/data/table.h"

namespace game {

// Each name must match a member of the row type letter for letter, so change the struct and its
// list together. Names in capitals, such as OBJECTIVEFAMILY, are members of enumeration types,
// while Missiongraphic of an event mission is a text.
TABLE_COLUMNS(EventScheduleDataEntriesData, Id, Startdate, Enddate, Narrativeids, Missionidtostart, Abvariant,
              Grantedstaffid)
TABLE_COLUMNS(EventDepartmentDataEntriesData, Eventid, Id, Evonumber, Missionstonextevo, Releasetime, Namelocalizedkey,
              Assetname, Assetbundlename, Buildingdelay, Staffpopulationassetname, Staffpopulationassetbundlename)
TABLE_COLUMNS(EventMissionDataEntriesData, Eventid, Departmentid, Releasetime, Orderid, Entryid, Missiontitle,
              Missiondescription, Successsubtitle, Successdescription, Successtitle, Missionrewardtype,
              Missionrewardamount, OBJECTIVEFAMILY, Objectiveid, OBJECTIVEAMOUNTTYPE, OBJECTIVEAMOUNTDIRECTION,
              Objectiveamount, Conditionid, Missiongraphic, Difficulty, Eventtrackingid, Staff, Staffenergyrequired,
              Staffskillrequired, Staffskilllevelrequired)
TABLE_COLUMNS(EventConditionDataEntriesData, Entryid, Conditionfamily, Conditionid, Conditiondirection, Conditionamount,
              Missionidssucceed, Missionidsinprogress, Mainnarrativethread, Containerepisode, Conditionhintkey)
TABLE_COLUMNS(EventNarrativeDataEntriesData, Entryid, Screentext, NARRATIVECHARACTERS, NARRATIVECHARACTERMOOD,
              NARRATIVEBACKGOUNDTYPE, NARRATIVESCENEDIRECTION, AUDIOEVENTSTYPE)
TABLE_COLUMNS(EventRewardsByTierDataEntriesData, Eventid, Id, Score, Titleid, Descriptionid, Missionrewardtype,
              Missionrewardamount, Rewardinstanceidonduplicate)

}  // namespace game
