#pragma once

#include "game/core/game.h"
#include "game/data/types/narrative_types.h"
#include "game/data/types/patient_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A patient with its owner and its story. Random patients are made from copies of these.
struct PatientsInfoData {
    std::string Entryid;
    std::string Patientbriefimagepath;
    std::string Patientbriefimageassetbundle;
    AnimalType ANIMALTYPE{};
    FurType FURTYPE{};
    std::string Ownerkey;
    std::string Petkey;
    std::string Flavorkey;
    bool Isspecial = false;
    int Age = 0;

    void describe(Fields& fields);
};

/// A number or a text key that random patients are made from.
struct PatientsRandomConfigData {
    PatientsConfigId PATIENTSCONFIGID{};
    int Intvalue = 0;
    std::string Stringvalue;
    float Floatvalue = 0;
    std::string Description;

    void describe(Fields& fields);
};

/// One name for each list of random names; "NONE" where a list is at its end.
struct PatientsNamesPoolData {
    std::string Catnames;
    std::string Dognames;
    std::string Ownernames;

    void describe(Fields& fields);
};

/// A pet that accompanies a character of the story.
struct PetAssetsData {
    NarrativeCharacters NARRATIVECHARACTERS{};
    NarrativeCharacterPet NARRATIVECHARACTERPET{};
    std::vector<float> Petposition;
    std::string Petasset;

    void describe(Fields& fields);
};

}  // namespace game
