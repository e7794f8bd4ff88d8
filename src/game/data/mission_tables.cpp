/*
 * Lists the columns of the mission tables: the missions themselves, the seasons that group
 * episodes, and the data for highlighting a mission's targets. It holds no logic of its own.
 */
#include "game/data/mission_tables.h"

#include "game/data/table.h"

namespace game {

// The names have to be spelled exactly like the members of the row type, capitals included, as in
// GROUPTYPE and MISSIONGRAPHIC. A member added to a row has to be added to its list as well if it
// is to be a column.
TABLE_COLUMNS(MissionDataEntriesData, Entryid, Missiontitle, Missiondescription, Successsubtitle, Successdescription,
              Successtitle, Appearsinlist, Hasaward, Missionrewardtype, Missionrewardamount, GROUPTYPE, Priority,
              Narrativeids, Endnarrativeids, OBJECTIVEFAMILY, Objectiveid, OBJECTIVEAMOUNTTYPE,
              OBJECTIVEAMOUNTDIRECTION, Objectiveamount, Repeatetimes, Daystorepeat, Conditionid, Missionstokillonstart,
              Missionstokillonfinish, Congrat, Forcenarrative, Godvoiceids, Targethospitalroom, Shownarrativeonce,
              MISSIONGRAPHIC, Difficulty, Ignorecontainer, Endnarrativesnippetid, Playerlevelrequired, Eventtrackingid,
              Staff, Staffenergyrequired, Staffskillrequired, Staffskilllevelrequired)
TABLE_COLUMNS(MissionSeasonsEntriesData, Entryid, Title, Minimumepisodenumber, Maximumepisodenumber,
              Episodetitlelocbase, Imgpathmissionsbanner, Imgpathmissionsbackground, Imgpathseasoncompletebanner)
TABLE_COLUMNS(MissionsHighlightDataData, Missionid, Highlightsequence, Specialtarget, Waittarget, Specialhighlightcase,
              Missionstatusrequired, Onscenefocus, Sceneindexenum, Onpopupfocus, Popupsceneindex)

}  // namespace game
