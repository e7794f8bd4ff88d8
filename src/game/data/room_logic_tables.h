#pragma once

#include "game/core/game.h"
#include "game/data/types/department_perks_ids.h"
#include "game/data/types/department_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// What a column says for a level, from 1; nothing for a level that it doesn't have.
template <class T>
T atLevel(const std::vector<T>& values, int level) {
    const auto place = static_cast<std::size_t>(level) - 1;
    return place < values.size() ? values[place] : T{};
}

/// How a department earns money at each of its levels.
struct CashGeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds of a cycle.
    std::vector<float> Patientlapsesecs;
    /// Money for each cycle, the same at every level.
    int Cashgenerated = 0;
    /// Cycles whose money the till can hold.
    std::vector<int> Accumulationcycles;
    /// From this level to the next.
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How many beds a department offers at each of its levels, and for how long a patient stays.
struct CashLimiterEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds until the next patient goes home.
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
    /// Seconds between two gains of energy.
    std::vector<float> Stafflapsesecs;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// How often patients come to a department at each of its levels, and how many can wait.
struct PatientGeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds between two patients.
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
    /// Seconds between two surgeries on offer.
    std::vector<float> Alertgenerationlapsesecs;
    /// How long a surgery waits for the player.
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
    /// By perk level: what one department adds. Below 1 it is a share.
    std::vector<float> Perkvalues;
    std::vector<int> Upgradingtime;
    /// The department level for each perk level.
    std::vector<int> Departmentlevelrequirement;

    void describe(Fields& fields);
};

}  // namespace game
