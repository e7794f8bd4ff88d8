#pragma once

#include "game/core/game.h"
#include "game/data/types/efficiency_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// How hard an operation of a difficulty is.
struct DifficultyDataData {
    int Difficultylevel = 0;
    bool Hashints = false;
    int Startlifepoints = 0;
    int Interactionarea = 0;
    std::string Difficultynamekey;

    void describe(Fields& fields);
};

/// How well a tool does one kind of work.
struct EfficiencyDataEntriesData {
    EfficiencyTypes EFFICIENCYTYPES{};
    float Efficiencyvalue = 0;

    void describe(Fields& fields);
};

/// A QTE (`Qte`) is a complication in an operation.
struct QteDataEntriesData {
    std::string Entryid;
    std::vector<std::string> Qteelements;
    std::string Startmessage;

    void describe(Fields& fields);
};

/// One control of a complication.
struct QteElementsDataEntriesData {
    std::string Entryid;
    std::string Assetname;
    std::string Assetbundlename;

    void describe(Fields& fields);
};

/// A number that rules complications.
struct QteConfigEntriesData {
    std::string Entryid;
    float Configvalue = 0;

    void describe(Fields& fields);
};

/// A message that somebody gives during an operation.
struct SurgeryMessageCommonData {
    std::string Messageid;
    std::string Messagedialogkey;
    std::string Charactericonname;
    std::string Charactericonabundle;
    float Messageactivetime = 0;

    void describe(Fields& fields);
};

}  // namespace game
