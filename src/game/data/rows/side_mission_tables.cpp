/*
 * Lists the columns of the missions beside the story. Secondary and grind missions build on
 * DrawnSurgeryRow, which builds on MissionRow, so each entry names its base and then only what it
 * adds. Care missions and the amounts on offer stand apart from that chain.
 */
#include "game/data/rows/side_mission_tables.h"

#include "game/data/table.h"

namespace game {

// A grind mission's constructor sets its goal before any column is read, and its own list doesn't
// name those two fields, so the goal stays unless the columns of a base row replace it.
TABLE_COLUMNS_WITH(DrawnSurgeryRow, MissionRow, Operationid1st, Operationid2nd, Operationid3rd, Briefdescription)
TABLE_COLUMNS_WITH(SecondaryMissionDataEntriesData, DrawnSurgeryRow, Missiontitle, Missiondescription, Successsubtitle,
                   Successdescription, Successtitle, Unlocklevel, Dropofflevel, Repeatable, Missionidsprecondition,
                   ANIMALTYPE, FURTYPE)
TABLE_COLUMNS(SecondaryMissionConfigEntriesData, Minlevel, Operationmissionsamount, Managementmissionsamount,
              Passivemissionsamount)
TABLE_COLUMNS_WITH(GrindMissionsDataEntriesData, DrawnSurgeryRow, Missiontitle, Missiondescription, Successdescription,
                   Successtitle, Roomidrequire)
TABLE_COLUMNS(PassiveMissionEntriesData, Entryid, Title, Description, Claimdescription, DEPARTMENTTYPE,
              Mindepartmentlevel, Time, Rewardstype, Rewardsamount, Staff, Staffenergyrequired, Staffskillrequired,
              Staffskilllevelrequired, Startnarrative, Endnarrative, Conditionid, Difficulty, Ignorecontainer,
              Endnarrativesnippetid, Playerlevelrequired, Eventtrackingid)

}  // namespace game
