/*
 * Lists the table columns of missions, seasons and highlights. Missions are built in layers:
 * `MissionRow` has the aim, staff and reward, `ToldMissionRow` adds texts, and
 * `MissionDataEntriesData` adds what the main story needs. Each layer names only its own fields
 * and passes its base to the macro.
 */
#include "game/data/rows/mission_tables.h"

#include "game/data/table.h"

namespace game {

// This base also serves town rescues and festivals, so a change here reaches their missions too.
// The staff lists pair by index: the second entry of `Staffenergyrequired` belongs to the second
// of `Staff`.
TABLE_COLUMNS(MissionRow, Entryid, OBJECTIVEFAMILY, Objectiveid, OBJECTIVEAMOUNTTYPE, OBJECTIVEAMOUNTDIRECTION,
              Objectiveamount, Difficulty, Staff, Staffenergyrequired, Staffskillrequired, Staffskilllevelrequired,
              Missionrewardtype, Missionrewardamount)
TABLE_COLUMNS_WITH(ToldMissionRow, MissionRow, Missiontitle, Missiondescription, Successdescription, Successtitle,
                   Eventtrackingid)
TABLE_COLUMNS_WITH(MissionDataEntriesData, ToldMissionRow, Successsubtitle, Appearsinlist, Hasaward, GROUPTYPE,
                   Priority, Narrativeids, Endnarrativeids, Repeatetimes, Daystorepeat, Conditionid,
                   Missionstokillonstart, Missionstokillonfinish, Congrat, Forcenarrative, Godvoiceids,
                   Targethospitalroom, Shownarrativeonce, MISSIONGRAPHIC, Ignorecontainer, Endnarrativesnippetid,
                   Playerlevelrequired)
TABLE_COLUMNS(MissionSeasonsEntriesData, Entryid, Title, Minimumepisodenumber, Maximumepisodenumber,
              Episodetitlelocbase, Imgpathmissionsbanner, Imgpathmissionsbackground, Imgpathseasoncompletebanner)
TABLE_COLUMNS(MissionsHighlightDataData, Missionid, Highlightsequence, Specialtarget, Waittarget, Specialhighlightcase,
              Missionstatusrequired, Onscenefocus, Sceneindexenum, Onpopupfocus, Popupsceneindex)

}  // namespace game
