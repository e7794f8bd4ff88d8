/*
 * Lists the columns of the rooms' numbers by level and of the perks. The lists hold one value for
 * each level, to be read with `atLevel` from the header, while plain fields such as Cashgenerated
 * hold for the whole room.
 */
#include "game/data/rows/room_logic_tables.h"

#include "game/data/table.h"

namespace game {

// With three Staffslots, `atLevel` reads index 2 for level 3 and gives 0 for level 4. Level 0
// gives 0 as well, because the unsigned index wraps round to a huge number.
TABLE_COLUMNS(CashGeneratorEntriesData, Entryid, Maxlevel, Staffslots, Patientlapsesecs, Cashgenerated,
              Accumulationcycles, Upgradedelayssecs)
TABLE_COLUMNS(CashLimiterEntriesData, Entryid, Maxlevel, Staffslots, Patientlapsesecs, Bedsamount, Upgradedelayssecs)
TABLE_COLUMNS(EnergyRegeneratorEntriesData, Entryid, Maxlevel, Staffslots, Stafflapsesecs, Upgradedelayssecs)
TABLE_COLUMNS(PatientGeneratorEntriesData, Entryid, Maxlevel, Staffslots, Patientlapsesecs, Patientcapacity,
              Upgradedelayssecs)
TABLE_COLUMNS(ContentUnlockerEntriesData, Entryid, Maxlevel, Staffslots, Alertgenerationlapsesecs, Missionwaitlapsesecs,
              Upgradedelayssecs)
TABLE_COLUMNS(ResearchDepartmentEntriesData, Entryid, Maxlevel, Upgradedelayssecs)
TABLE_COLUMNS(PerkEntriesData, DEPARTMENTPERKSIDS, DEPARTMENTTYPE, Namelocalizedkey, Descriptionlocalizedkey,
              Iconassetpath, Iconassetbundle, Perkvalues, Upgradingtime, Departmentlevelrequirement)

}  // namespace game
