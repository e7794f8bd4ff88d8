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

/// A cash generator is a room that earns cash: its numbers at each level.
struct CashGeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds of a cycle.
    std::vector<float> Patientlapsesecs;
    /// Cash for each cycle, the same at every level.
    int Cashgenerated = 0;
    /// Cycles whose cash the till can hold.
    std::vector<int> Accumulationcycles;
    /// Seconds that the upgrade from this level to the next takes.
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// The cash limiter is the ward: how many beds it offers at each level, and for how long a patient stays.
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

/// The energy regenerator is the break room: how fast tired staff recover there at each level.
struct EnergyRegeneratorEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds between two gains of energy.
    std::vector<float> Stafflapsesecs;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// A patient generator is a waiting room: how often patients come at each level, and how many can wait.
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

/// A content unlocker is a room that calls for daily operations (`Grind`): how often it does at each level.
struct ContentUnlockerEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Staffslots;
    /// Seconds between two operations on offer.
    std::vector<float> Alertgenerationlapsesecs;
    /// Seconds that an operation waits for the player.
    std::vector<float> Missionwaitlapsesecs;
    std::vector<float> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// The levels of a research room.
struct ResearchDepartmentEntriesData {
    std::string Entryid;
    int Maxlevel = 0;
    std::vector<int> Upgradedelayssecs;

    void describe(Fields& fields);
};

/// A perk: what the rooms of one type can learn for the good of the whole hospital, beside their level.
struct PerkEntriesData {
    DepartmentPerksIds DEPARTMENTPERKSIDS{};
    DepartmentType DEPARTMENTTYPE{};
    std::string Namelocalizedkey;
    std::string Descriptionlocalizedkey;
    std::string Iconassetpath;
    std::string Iconassetbundle;
    /// By perk level: what one room adds. Below 1 it is a share.
    std::vector<float> Perkvalues;
    /// By perk level: seconds that it takes to learn.
    std::vector<int> Upgradingtime;
    /// The room's level that each perk level requires.
    std::vector<int> Departmentlevelrequirement;

    void describe(Fields& fields);
};

}  // namespace game
