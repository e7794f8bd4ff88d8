#pragma once

#include "game/core/game.h"
#include "game/hospital/simulation/department_place_to_use.h"
#include "game/hospital/simulation/department_type.h"
#include "game/staff/staff_category.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A type of department: where it may stand, how it looks, when the player gets the next one.
struct DepartmentDataEntriesData {
    DepartmentType DEPARTMENTTYPE{};
    std::string Namelocalizedkey;
    std::string Assetname;
    std::string Onconstructionassetname;
    std::string Assetbundlename;
    std::vector<float> Buildingdelay;
    int Slotsneeded = 0;
    DepartmentLogicType DEPARTMENTLOGICTYPE{};
    std::string Logicentryid;
    std::vector<int> Reputationlimits;
    std::vector<float> Salepercentages;
    StaffCategory STAFFCATEGORY{};
    std::vector<float> Staffenergyconsumption;
    std::vector<std::string> Staffpopulationassetname;
    std::string Staffpopulationassetbundlename;
    std::vector<int> Maxminfloor;
    bool Forcetoborderstoconstruct = false;
    std::vector<std::string> Assetvariations;
    bool Initiallylocked = false;
    std::vector<std::string> Petpopulationassetname;
    std::string Petpopulationassetbundlename;

    void describe(Fields& fields);
};

/// Another look of a room on certain floors or grid columns.
struct DepartmentAssetVariationsData {
    std::string Entryid;
    std::string Assetname;
    std::vector<int> Maxminfloor;
    DepartmentPlaceToUse DEPARTMENTPLACETOUSE{};

    void describe(Fields& fields);
};

/// What the information screen tells about a type of department, step by step.
struct DepartmentDescriptionEntriesData {
    DepartmentType DEPARTMENTTYPE{};
    std::string Departmentname;
    std::string Departmentdescription;
    int Stepcount = 0;
    std::vector<std::string> Stepdesckeys;
    std::vector<std::string> Stepimagename;
    std::string Stepimagebundle;

    void describe(Fields& fields);
};

/// What the player must own before building one more department: "WARD_INSTANCE_03" guards the third ward.
struct DepartmentPrerequisitesEntriesData {
    std::string Prerequisiteid;
    std::vector<std::string> Departmentsrequired;
    std::vector<int> Departmentslevelrequired;
    std::vector<int> Departmentsamountrequired;
    std::vector<std::string> Staffrequired;
    std::vector<int> Staffamountrequired;

    void describe(Fields& fields);
};

/// A sign that the player can choose for the hospital.
struct HospitalLogoDataData {
    std::string Logoid;
    std::string Stringvalue;

    void describe(Fields& fields);
};

}  // namespace game
