/*
 * Holds the rows for how the hospital looks: whole looks with their parts, looks for a type of
 * room, and seasonal decorations. They are plain data that `describe` ties to table columns, and
 * they name pictures and models by asset and bundle instead of holding them.
 */
#pragma once

#include "game/core/game.h"
#include "game/data/types/department_type.h"
#include "game/data/types/skin_types.h"

#include <string>
#include <vector>

namespace engine {
// Declaring the class is enough here, because `describe` takes it by reference.
class Fields;
}

namespace game {

/// A skin is a look: this is one for the whole hospital.
struct SkinDataEntriesData {
    std::string Skinid;
    std::string Namelocalizedkey;
    std::string Descriptionlocalizedkey;
    // Numbers and flags need a starting value, or a new row would hold garbage in them; strings
    // start empty by themselves.
    int Inventorycap = 0;
    std::string Assetpreviewname;
    std::string Assetpreviewbundlename;
    bool Showasavailable = false;
    std::string Iconname;
    std::string Iconbundle;
    std::string QORVbundleid;
    std::string Materialiconpath;
    std::string Materialiconbundle;

    void describe(Fields& fields);
};

/// One part of a look for the whole hospital.
struct SkinCompositionEntriesData {
    std::string Id;
    // The Skinid of the whole look that this part belongs to, so several parts can share it.
    std::string Skinid;
    SkinCompositeType SKINCOMPOSITETYPE{};
    std::string Assetname;
    std::string Assetbundlename;

    void describe(Fields& fields);
};

/// A look for one type of room.
struct SkinDepartmentEntriesData {
    std::string Departmentskinid;
    DepartmentType DEPARTMENTTYPE{};
    std::string Skinprefix;
    std::string Namelocalizedkey;
    std::string Descriptionlocalizedkey;
    std::string Assetname;
    std::string Assetbundlename;
    std::string Imageassetname;
    std::string Imageassetbundlename;
    std::string Iconassetname;
    std::string Iconassetbundlename;
    // One string, not a list, so whatever variations it names share this text.
    std::string Assetvariations;
    bool Showasavailable = false;
    DepartmentSkinCategory DEPARTMENTSKINCATEGORY{};
    std::string Materialiconpath;
    std::string Materialiconbundle;
    std::string Shortnamelocalizedkey;

    void describe(Fields& fields);
};

/// What decorates the hospital during a season of the year. Names and bundles pair by index.
struct SeasonalDecorationsEntriesData {
    std::string Eventdecorationid;
    // Both dates are text: code that needs a time has to parse them, and a malformed one isn't
    // caught here.
    std::string Eventstartdate;
    std::string Eventenddate;
    std::string Pathtoresourceassets;
    std::string Cameraeffectsnameassetname;
    std::string Cameraeffectsassetbundle;
    // Nothing keeps a list of names as long as its list of bundles. With three names and two
    // bundles, index 2 has no bundle, so check both sizes first.
    std::vector<std::string> Environmentdecorationassetnames;
    std::vector<std::string> Environmentdecorationassetbundles;
    std::vector<std::string> Hospitaltiledecorationassetnames;
    std::vector<std::string> Hospitaltiledecorationassetbundles;
    std::vector<std::string> Roofdecorationassetnames;
    std::vector<std::string> Roofdecorationassetbundles;
    std::vector<std::string> Departmentcoverdecorationassetname;
    std::vector<std::string> Departmentcoverdecorationassetbundle;
    std::vector<std::string> Materialchangesourceids;
    std::vector<std::string> Materialchangesourcebundle;
    std::vector<std::string> Materialchangetargetids;

    void describe(Fields& fields);
};

}  // namespace game
