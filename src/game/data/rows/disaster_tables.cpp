/*
 * Lists the table columns of town rescues, their missions and their shared values. Missions build
 * on `ToldMissionRow` and add one column; the story rows add no field to `NarrativeRow`, so they
 * have no list here.
 */
#include "game/data/rows/disaster_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(DisasterDataEntriesData, Id, Duration, Reputationthreshold, Missionids, Rewardtypes, Rewardamounts,
              Titlekey, Descriptionkey, Successdescriptionkey, Failuredescriptionkey, Replaycost, Innarrative,
              Outsuccessnarrative, Outfailurenarrative)
TABLE_COLUMNS_WITH(DisasterMissionDataEntriesData, ToldMissionRow, MISSIONGRAPHIC)
TABLE_COLUMNS(GeneralDisasterDataEntriesData, DISASTERGENERALDATAENTRIESID, Intvalue, Stringvalue, Floatvalue)

}  // namespace game
