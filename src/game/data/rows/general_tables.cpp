/*
 * Lists the table columns of the general design values.
 */
#include "game/data/rows/general_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(GeneralDataData, GENERALDATAENTRIESID, Intvalue, Stringvalue, Floatvalue, Description)

}  // namespace game
