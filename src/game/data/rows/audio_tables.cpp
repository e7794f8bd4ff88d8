/*
 * Lists the fields of both audio row structs as table columns, filling in the `describe` that each
 * declares.
 */
#include "game/data/rows/audio_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(AudioConfigurationEntriesData, AUDIOEVENTSTYPE, Audioassetname, Assetbundlename, AUDIOEVENTAREATYPE,
              Secondstowaitbetweenplays)
TABLE_COLUMNS(AudioABConfigurationData, AUDIOEVENTAREATYPE, Assetbundlename, Audioassetentry)

}  // namespace game
