/*
 * Names the table columns of secondary, grind and passive missions, and of the amounts of missions
 * by level.
 */
#include "game/data/side_mission_tables.h"

#include "game/data/table.h"

namespace game {

// Entryid is not in this list, yet the story steps index secondary missions by it, so it has to
// come with MissionRow. Grind and passive missions have no such base and list Entryid themselves.
// The four staff columns, from Staff to Staffskilllevelrequired, stand in both of those lists and
// have to be kept alike by hand.
TABLE_COLUMNS_WITH(SecondaryMissionDataEntriesData, MissionRow, Missiontitle, Missiondescription, Successsubtitle,
                   Successdescription, Successtitle, Unlocklevel, Dropofflevel, Operationid1st, Operationid2nd,
                   Operationid3rd, Briefdescription, Repeatable, Missionidsprecondition, ANIMALTYPE, FURTYPE)
TABLE_COLUMNS(SecondaryMissionConfigEntriesData, Minlevel, Operationmissionsamount, Managementmissionsamount,
              Passivemissionsamount)
TABLE_COLUMNS(GrindMissionsDataEntriesData, Entryid, Missiontitle, Missiondescription, Successdescription, Successtitle,
              Missionrewardtype, Missionrewardamount, Objectiveid, Difficulty, Operationid1st, Operationid2nd,
              Operationid3rd, Briefdescription, Staff, Staffenergyrequired, Staffskillrequired, Staffskilllevelrequired,
              Roomidrequire)
TABLE_COLUMNS(PassiveMissionEntriesData, Entryid, Title, Description, Claimdescription, DEPARTMENTTYPE,
              Mindepartmentlevel, Time, Rewardstype, Rewardsamount, Staff, Staffenergyrequired, Staffskillrequired,
              Staffskilllevelrequired, Startnarrative, Endnarrative, Conditionid, Difficulty, Ignorecontainer,
              Endnarrativesnippetid, Playerlevelrequired, Eventtrackingid)

}  // namespace game
