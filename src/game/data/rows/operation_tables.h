#pragma once

#include "game/core/game.h"
#include "game/data/types/operation_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// An operation: the steps that it is made of, its time and its briefing.
struct OperationsMainDataEntriesData {
    std::string Entryid;
    std::string Description;
    int Difficulty = 0;
    std::string Operationtypes;
    std::vector<std::string> Opblocks;
    std::vector<std::string> Entercameratype;
    std::vector<std::string> Exitcameratype;
    /// Seconds that the player has for the operation.
    int Time = 0;
    std::string Brieftitle;
    std::string Briefdescription;
    std::string Briefimagepath;
    std::string Briefimageassetbundle;
    /// The kind of animal that practice brings for it, such as "Cat"; empty for any.
    std::string Practicekind;

    void describe(Fields& fields);
};

/// An op block is one step of an operation.
struct OperationsOpblocksDataEntriesData {
    std::string Entryid;
    std::string Description;
    std::string Assetname;
    std::string Assetbundlename;
    int Partime = 0;
    std::string Startmessageid;
    std::string Endmessageid;
    std::vector<std::string> Specialmessages;
    std::vector<std::string> Specialmessagesdescription;
    std::string Qteid;
    int Steptoshowqte = 0;

    void describe(Fields& fields);
};

/// The operations of a mission, with their patient.
struct OperationsForMissionDataEntriesData {
    std::string Missionentryid;
    std::string Description;
    std::vector<std::string> Briefdescription;
    std::vector<std::string> Opentriesid;
    std::vector<std::string> Unlockedcontentimgpath;
    std::vector<std::string> Unlockedcontentimgbundle;
    std::vector<std::string> Unlockedcontentdesckey;
    std::vector<std::string> Unlockedcontenttype;
    std::string Patientid;

    void describe(Fields& fields);
};

/// Daily operations (`Grinding`) of one kind and difficulty.
struct OperationsGrindingDataEntriesData {
    std::string Entryid;
    std::string Description;
    OperationTypes OPERATIONTYPES{};
    int Difficulty = 0;
    std::vector<std::string> Briefdescription;
    std::vector<std::string> Opentriesid;

    void describe(Fields& fields);
};

/// The picture of a patient.
struct OperationsPatientsDataEntriesData {
    std::string Entryid;
    std::string Patientimagepath;
    std::string Patientimageassetbundle;

    void describe(Fields& fields);
};

}  // namespace game
