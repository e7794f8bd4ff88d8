/*
 * Names the columns of the four town rescue tables: the rescues, their missions, their narrative
 * screens and their general values. DataManager indexes the first three by text and the general
 * values by DisasterGeneralDataEntriesId.
 */
#include "game/data/disaster_tables.h"

#include "game/data/table.h"

namespace game {

// Each name is both a member of the row class and a column, so renaming one means changing the
// class, this list and the table together.
TABLE_COLUMNS(DisasterDataEntriesData, Id, Duration, Reputationthreshold, Missionids, Rewardtypes, Rewardamounts,
              Titlekey, Descriptionkey, Successdescriptionkey, Failuredescriptionkey, Replaycost, Innarrative,
              Outsuccessnarrative, Outfailurenarrative)
TABLE_COLUMNS(DisasterMissionDataEntriesData, Entryid, Missiontitle, Missiondescription, Successdescription,
              Successtitle, OBJECTIVEFAMILY, Objectiveid, OBJECTIVEAMOUNTTYPE, OBJECTIVEAMOUNTDIRECTION,
              Objectiveamount, MISSIONGRAPHIC, Difficulty, Staff, Staffenergyrequired, Staffskillrequired,
              Staffskilllevelrequired, Eventtrackingid, Missionrewardtype, Missionrewardamount)
TABLE_COLUMNS(DisasterNarrativeDataEntriesData, Entryid, Screentext, NARRATIVECHARACTERS, NARRATIVECHARACTERMOOD,
              NARRATIVEBACKGOUNDTYPE, NARRATIVESCENEDIRECTION, AUDIOEVENTSTYPE)
TABLE_COLUMNS(GeneralDisasterDataEntriesData, DISASTERGENERALDATAENTRIESID, Intvalue, Stringvalue, Floatvalue)

}  // namespace game
