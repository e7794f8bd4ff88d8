#pragma once

#include "game/core/game.h"
#include "game/hospital/simulation/department_perks_ids.h"
#include "game/hospital/simulation/department_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// How a department earns money at each of its levels.
struct CashGeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    std::vector<float> Patientlapsesecs;
    int Cashgenerated = 0;
    std::vector<int> Accumulationcycles;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How many beds a department offers at each of its levels, and for how long a patient stays.
struct CashLimiterEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    std::vector<float> Patientlapsesecs;
    std::vector<int> Bedsamount;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How fast tired staff recover in a department at each of its levels.
struct EnergyRegeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    std::vector<float> Stafflapsesecs;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How often patients come to a department at each of its levels, and how many can wait.
struct PatientGeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    std::vector<float> Patientlapsesecs;
    std::vector<int> Patientcapacity;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How often a department has a daily surgery to offer at each of its levels.
struct ContentUnlockerEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    std::vector<float> Alertgenerationlapsesecs;
    std::vector<float> Missionwaitlapsesecs;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// The levels of a research department.
struct ResearchDepartmentEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// What the departments of one type can be bettered in, beside their level.
struct PerkEntriesData {
    DepartmentPerksIds DEPARTMENTPERKSIDS{};
    DepartmentType DEPARTMENTTYPE{};
    std::string Namelocalizedkey;
    std::string Descriptionlocalizedkey;
    std::string Iconassetpath;
    std::string Iconassetbundle;
    std::vector<float> Perkvalues;
    std::vector<int> Upgradingtime;
    std::vector<int> Departmentlevelrequirement;

    void describe(Fields& fields);
};

}  // namespace game
