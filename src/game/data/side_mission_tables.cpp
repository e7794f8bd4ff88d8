#include "game/data/side_mission_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(SecondaryMissionDataEntriesData, Entryid, Missiontitle, Missiondescription, Successsubtitle,
              Successdescription, Successtitle, Missionrewardtype, Missionrewardamount, OBJECTIVEFAMILY, Objectiveid,
              OBJECTIVEAMOUNTTYPE, OBJECTIVEAMOUNTDIRECTION, Objectiveamount, Difficulty, Unlocklevel, Dropofflevel,
              Operationid1st, Operationid2nd, Operationid3rd, Briefdescription, Staff, Staffenergyrequired,
              Staffskillrequired, Staffskilllevelrequired, Repeatable, Missionidsprecondition, ANIMALTYPE, FURTYPE)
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
