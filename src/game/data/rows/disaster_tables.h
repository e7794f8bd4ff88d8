#pragma once

#include "game/core/game.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/types/disaster_general_data_entries_id.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A disaster is a town rescue: a chain of missions against the clock.
struct DisasterDataEntriesData {
    std::string Id;
    /// Hours that the player has for the rescue.
    int Duration = 0;
    int Reputationthreshold = 0;
    std::vector<std::string> Missionids;
    std::vector<std::string> Rewardtypes;
    std::vector<std::string> Rewardamounts;
    std::string Titlekey;
    std::string Descriptionkey;
    std::string Successdescriptionkey;
    std::string Failuredescriptionkey;
    /// Gems for playing it again.
    int Replaycost = 0;
    std::vector<std::string> Innarrative;
    std::vector<std::string> Outsuccessnarrative;
    std::vector<std::string> Outfailurenarrative;

    void describe(Fields& fields);
};

/// A mission of a town rescue.
struct DisasterMissionDataEntriesData : ToldMissionRow {
    MissionGraphic MISSIONGRAPHIC{};

    void describe(Fields& fields);
};

/// A line of the story of a town rescue.
struct DisasterNarrativeDataEntriesData : NarrativeRow {};

/// A number that all town rescues share.
struct GeneralDisasterDataEntriesData {
    DisasterGeneralDataEntriesId DISASTERGENERALDATAENTRIESID{};
    int Intvalue = 0;
    std::string Stringvalue;
    float Floatvalue = 0;

    void describe(Fields& fields);
};

}  // namespace game
