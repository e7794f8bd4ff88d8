#pragma once

#include "game/core/game.h"
#include "game/data/types/department_place_to_use.h"
#include "game/data/types/department_type.h"
#include "game/data/types/staff_category.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A type of room (department): where it may stand, how it looks, when the player gets the next one.
struct DepartmentDataEntriesData {
    DepartmentType DEPARTMENTTYPE{};
    std::string Namelocalizedkey;
    /// The small picture beside the room's name, on its sign and in its menu.
    std::string Signiconname;
    std::string Signiconbundle;
    std::string Assetname;
    std::string Onconstructionassetname;
    std::string Assetbundlename;
    /// Seconds to build the first room of the type, the second…; the last value serves all further ones.
    std::vector<float> Buildingdelay;
    /// How many places side by side the room takes.
    int Slotsneeded = 0;
    DepartmentLogicType DEPARTMENTLOGICTYPE{};
    /// The row of the logic's own table that holds the numbers of each level.
    std::string Logicentryid;
    /// The player level for the first room of the type, the second…; there can be as many as it has values.
    std::vector<int> Reputationlimits;
    /// Percent of the price that is left in a sale, for the first room of the type, the second…; 0 for all of it.
    std::vector<float> Salepercentages;
    StaffCategory STAFFCATEGORY{};
    /// By level: what a cycle does to the energy of each member of staff.
    std::vector<float> Staffenergyconsumption;
    /// The figure at each place for staff.
    std::vector<std::string> Staffpopulationassetname;
    std::string Staffpopulationassetbundlename;
    /// The highest floor, then the lowest.
    std::vector<int> Maxminfloor;
    /// Rooms of several places only stand where they leave no odd gaps.
    bool Forcetoborderstoconstruct = false;
    /// Other looks by place; the first that fits is taken. "NONE" ends the list.
    std::vector<std::string> Assetvariations;
    bool Initiallylocked = false;
    std::vector<std::string> Petpopulationassetname;
    std::string Petpopulationassetbundlename;

    void describe(Fields& fields);
};

/// An asset variation: how a room looks instead on certain floors or grid columns.
struct DepartmentAssetVariationsData {
    std::string Entryid;
    std::string Assetname;
    /// The highest floor, then the lowest.
    std::vector<int> Maxminfloor;
    DepartmentPlaceToUse DEPARTMENTPLACETOUSE{};

    void describe(Fields& fields);
};

/// What the information screen tells about a type of room, step by step.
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

/// What the player must own before building one more room: "WARD_INSTANCE_03" guards the third ward.
struct DepartmentPrerequisitesEntriesData {
    std::string Prerequisiteid;
    /// Types of room, each required at a level, or in a number where the level is 0. "NONE" ends the list.
    std::vector<std::string> Departmentsrequired;
    std::vector<int> Departmentslevelrequired;
    std::vector<int> Departmentsamountrequired;
    /// Categories of staff and how many of each. "NONE" ends the list.
    std::vector<std::string> Staffrequired;
    std::vector<int> Staffamountrequired;

    static constexpr const char* endOfList = "NONE";
    /// The level or amount that pairs with the name at `place`; 0 where the list is too short.
    static int beside(const std::vector<int>& values, std::size_t place) {
        return place < values.size() ? values[place] : 0;
    }

    void describe(Fields& fields);
};

/// A sign (logo) that the player can choose for the hospital.
struct HospitalLogoDataData {
    std::string Logoid;
    /// The name of the sign's picture.
    std::string Stringvalue;

    void describe(Fields& fields);
};

}  // namespace game
