/*
 * Lists the columns of looks for the whole hospital, the parts of such looks, looks for rooms, and
 * seasonal decorations. A whole look and its parts meet through Skinid, which both rows carry,
 * while a room's look has a key of its own in Departmentskinid.
 */
#include "game/data/rows/skin_tables.h"

#include "game/data/table.h"

namespace game {

// A field added to a struct in the header gets no column until it is named here too; until then it
// keeps its default, such as 0 for Inventorycap.
TABLE_COLUMNS(SkinDataEntriesData, Skinid, Namelocalizedkey, Descriptionlocalizedkey, Inventorycap, Assetpreviewname,
              Assetpreviewbundlename, Showasavailable, Iconname, Iconbundle, QORVbundleid, Materialiconpath,
              Materialiconbundle)
TABLE_COLUMNS(SkinCompositionEntriesData, Id, Skinid, SKINCOMPOSITETYPE, Assetname, Assetbundlename)
TABLE_COLUMNS(SkinDepartmentEntriesData, Departmentskinid, DEPARTMENTTYPE, Skinprefix, Namelocalizedkey,
              Descriptionlocalizedkey, Assetname, Assetbundlename, Imageassetname, Imageassetbundlename, Iconassetname,
              Iconassetbundlename, Assetvariations, Showasavailable, DEPARTMENTSKINCATEGORY, Materialiconpath,
              Materialiconbundle, Shortnamelocalizedkey)
TABLE_COLUMNS(SeasonalDecorationsEntriesData, Eventdecorationid, Eventstartdate, Eventenddate, Pathtoresourceassets,
              Cameraeffectsnameassetname, Cameraeffectsassetbundle, Environmentdecorationassetnames,
              Environmentdecorationassetbundles, Hospitaltiledecorationassetnames, Hospitaltiledecorationassetbundles,
              Roofdecorationassetnames, Roofdecorationassetbundles, Departmentcoverdecorationassetname,
              Departmentcoverdecorationassetbundle, Materialchangesourceids, Materialchangesourcebundle,
              Materialchangetargetids)

}  // namespace game
