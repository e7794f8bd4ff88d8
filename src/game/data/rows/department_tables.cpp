/*
 * Lists the table columns for rooms, their other looks, their descriptions, what they require and
 * the hospital's signs. In the prerequisites, `endOfList` and `beside` help to read the lists and
 * are no columns.
 */
#include "game/data/rows/department_tables.h"

#include "game/data/table.h"

namespace game {

// `Logicentryid` means nothing alone: `DEPARTMENTLOGICTYPE` picks the table in which
// `fromLogicTable` looks it up, so the two must change together.
TABLE_COLUMNS(DepartmentDataEntriesData, DEPARTMENTTYPE, Namelocalizedkey, Signiconname, Signiconbundle, Assetname,
              Onconstructionassetname, Assetbundlename, Buildingdelay, Slotsneeded, DEPARTMENTLOGICTYPE, Logicentryid,
              Reputationlimits, Salepercentages, STAFFCATEGORY, Staffenergyconsumption, Staffpopulationassetname,
              Staffpopulationassetbundlename, Maxminfloor, Forcetoborderstoconstruct, Assetvariations, Initiallylocked,
              Petpopulationassetname, Petpopulationassetbundlename)
TABLE_COLUMNS(DepartmentAssetVariationsData, Entryid, Assetname, Maxminfloor, DEPARTMENTPLACETOUSE)
TABLE_COLUMNS(DepartmentDescriptionEntriesData, DEPARTMENTTYPE, Departmentname, Departmentdescription, Stepcount,
              Stepdesckeys, Stepimagename, Stepimagebundle)
TABLE_COLUMNS(DepartmentPrerequisitesEntriesData, Prerequisiteid, Departmentsrequired, Departmentslevelrequired,
              Departmentsamountrequired, Staffrequired, Staffamountrequired)
TABLE_COLUMNS(HospitalLogoDataData, Logoid, Stringvalue)

}  // namespace game
