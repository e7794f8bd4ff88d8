/*
 * Lists the table columns of festivals: dates, buildings, missions, conditions and rewards.
 * Missions and conditions extend rows used elsewhere. Release times add up: a building at 24 hours
 * and its mission at 6 make the mission available 30 hours after the start.
 */
#include "game/data/rows/live_event_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(EventScheduleDataEntriesData, Id, Startdate, Enddate, Narrativeids, Missionidtostart, Abvariant,
              Grantedstaffid)
TABLE_COLUMNS(EventDepartmentDataEntriesData, Eventid, Id, Evonumber, Missionstonextevo, Releasetime, Namelocalizedkey,
              Assetname, Assetbundlename, Buildingdelay, Staffpopulationassetname, Staffpopulationassetbundlename)
TABLE_COLUMNS_WITH(EventMissionDataEntriesData, ToldMissionRow, Eventid, Departmentid, Releasetime, Orderid,
                   Successsubtitle, Conditionid, Missiongraphic)
TABLE_COLUMNS_WITH(EventConditionDataEntriesData, ConditionDataEntriesData, Conditionhintkey)
TABLE_COLUMNS(EventRewardsByTierDataEntriesData, Eventid, Id, Score, Titleid, Descriptionid, Missionrewardtype,
              Missionrewardamount, Rewardinstanceidonduplicate)

}  // namespace game
