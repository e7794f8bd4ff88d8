/*
 * Holds the rows of the disaster tables as plain data: the disaster, its missions, the lines of
 * its story and the numbers that disasters share. Rows point to one another by text ids rather
 * than by pointers, so a reader has to look the other row up. Each row type hands its members to
 * Fields through describe.
 */
#pragma once

#include "game/core/game.h"
#include "game/events/disaster_general_data_entries_id.h"
#include "game/missions/mission_types.h"
#include "game/missions/narrative_types.h"
#include "game/ui/audio_events_type.h"

#include <string>
#include <vector>

namespace engine {
// Only references to it appear below, so the declaration is enough and the header stays light.
class Fields;
}

namespace game {

/// A disaster that the hospital must stand.
struct DisasterDataEntriesData {
    std::string Id;
    int Duration = 0;
    int Reputationthreshold = 0;
    std::vector<std::string> Missionids;
    std::vector<std::string> Rewardtypes;
    // Amounts are texts here, so whoever calculates with them has to convert them first.
    std::vector<std::string> Rewardamounts;
    std::string Titlekey;
    std::string Descriptionkey;
    std::string Successdescriptionkey;
    std::string Failuredescriptionkey;
    int Replaycost = 0;
    std::vector<std::string> Innarrative;
    std::vector<std::string> Outsuccessnarrative;
    std::vector<std::string> Outfailurenarrative;

    void describe(Fields& fields);
};

/// A mission of a disaster.
struct DisasterMissionDataEntriesData {
    std::string Entryid;
    std::string Missiontitle;
    std::string Missiondescription;
    std::string Successdescription;
    std::string Successtitle;
    // The empty braces set an enumeration to zero, so a fresh row holds no indeterminate value.
    ObjectiveFamily OBJECTIVEFAMILY{};
    std::string Objectiveid;
    ObjectiveAmountType OBJECTIVEAMOUNTTYPE{};
    ObjectiveAmountDirection OBJECTIVEAMOUNTDIRECTION{};
    int Objectiveamount = 0;
    MissionGraphic MISSIONGRAPHIC{};
    int Difficulty = 0;
    std::vector<std::string> Staff;
    // Staff and the lists after it are separate vectors. The type doesn't keep them equally long,
    // so check an index against the list that it is used on.
    std::vector<int> Staffenergyrequired;
    std::vector<std::string> Staffskillrequired;
    std::vector<int> Staffskilllevelrequired;
    std::string Eventtrackingid;
    std::vector<std::string> Missionrewardtype;
    std::vector<std::string> Missionrewardamount;

    void describe(Fields& fields);
};

/// A line of the story of a disaster.
struct DisasterNarrativeDataEntriesData {
    std::string Entryid;
    std::vector<std::string> Screentext;
    NarrativeCharacters NARRATIVECHARACTERS{};
    NarrativeCharacterMood NARRATIVECHARACTERMOOD{};
    NarrativeBackgoundType NARRATIVEBACKGOUNDTYPE{};
    NarrativeSceneDirection NARRATIVESCENEDIRECTION{};
    AudioEventsType AUDIOEVENTSTYPE{};

    void describe(Fields& fields);
};

/// A number that all disasters share.
struct GeneralDisasterDataEntriesData {
    DisasterGeneralDataEntriesId DISASTERGENERALDATAENTRIESID{};
    // Number, text and float stand side by side, and no member says which of them counts for an
    // id.
    int Intvalue = 0;
    std::string Stringvalue;
    float Floatvalue = 0;

    void describe(Fields& fields);
};

}  // namespace game
