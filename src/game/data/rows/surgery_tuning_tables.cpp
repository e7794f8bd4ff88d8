/*
 * Names the table columns of the rows that tune operations: difficulty, tool efficiency,
 * complications and messages.
 */
#include "game/data/rows/surgery_tuning_tables.h"

#include "game/data/table.h"

namespace game {

// These rows share no base, so each list is complete in itself, and Entryid is repeated in three
// of them.
TABLE_COLUMNS(DifficultyDataData, Difficultylevel, Hashints, Startlifepoints, Interactionarea, Difficultynamekey)
TABLE_COLUMNS(EfficiencyDataEntriesData, EFFICIENCYTYPES, Efficiencyvalue)
TABLE_COLUMNS(QteDataEntriesData, Entryid, Qteelements, Startmessage)
TABLE_COLUMNS(QteElementsDataEntriesData, Entryid, Assetname, Assetbundlename)
TABLE_COLUMNS(QteConfigEntriesData, Entryid, Configvalue)
TABLE_COLUMNS(SurgeryMessageCommonData, Messageid, Messagedialogkey, Charactericonname, Charactericonabundle,
              Messageactivetime)

}  // namespace game
