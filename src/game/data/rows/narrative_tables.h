#pragma once

#include "game/core/game.h"
#include "game/data/types/audio_events_type.h"
#include "game/data/types/guidance_types.h"
#include "game/data/types/narrative_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A line of narrative: what one character says in a scene, and how the scene shows it.
struct NarrativeRow {
    std::string Entryid;
    std::vector<std::string> Screentext;
    NarrativeCharacters NARRATIVECHARACTERS{};
    NarrativeCharacterMood NARRATIVECHARACTERMOOD{};
    NarrativeBackgoundType NARRATIVEBACKGOUNDTYPE{};
    NarrativeSceneDirection NARRATIVESCENEDIRECTION{};
    AudioEventsType AUDIOEVENTSTYPE{};

    void describe(Fields& fields);
};

/// A line of the main story.
struct NarrativeDataEntriesData : NarrativeRow {
    NarrativeCharacterPet NARRATIVECHARACTERPET{};

    void describe(Fields& fields);
};

/// A character of the story: name and face for each mood.
struct NarrativeCharactersAssetsData {
    NarrativeCharacters NARRATIVECHARACTERS{};
    std::string Namelocalizedkey;
    std::string Happymoodasset;
    std::string Normalmoodasset;
    std::string Sadmoodasset;
    std::string Angrymoodasset;
    std::string Surprisedmoodasset;
    std::string Withpetmoodasset;
    std::string Depressedmoodasset;

    void describe(Fields& fields);
};

/// A `GodVoice` is a hint: a bubble whose arrow points to a room or a menu.
struct GodVoiceDataEntriesData {
    std::string Entryid;
    std::string Voicetext;
    bool Canbeclosed = false;
    GodVoicePlaceFamily GODVOICEPLACEFAMILY{};
    /// The menu, or the kind of room: its number counts only while there is none of that kind.
    std::string Godvoiceplaceid;
    int Godvoiceplacevalue = 0;
    GodVoiceDirection GODVOICEDIRECTION{};
    std::vector<float> Offset;
    std::vector<float> Scale;
    ForceCloseCondition FORCECLOSECONDITION{};
    std::string Nextvoiceonclose;
    bool Fastclose = false;

    void describe(Fields& fields);
};

/// A `GodBox` is the guide's explanation of a control.
struct GodBoxDataData {
    GodBoxID GODBOXID{};
    std::vector<std::string> Missionrequriementid;
    std::string Godboxpath;
    int Godboxlocation = 0;
    std::string Godboxtextkey;
    bool Isflipped = false;
    std::vector<std::string> Missionstatusrequired;
    std::string Assetbundlename;
    std::string Backgroundcolor;
    bool Isoverlay = false;

    void describe(Fields& fields);
};

/// A picture tutorial.
struct TutorialDataData {
    TutorialId TUTORIALID{};
    std::string Tutorialpath;
    std::string Tutorialtitlekey;

    void describe(Fields& fields);
};

/// The hospital that a new player finds (`FTUE`): its rooms and their staff.
struct FTUEDataEntriesData {
    std::vector<std::string> Stafftoassign;
    std::vector<int> Deptroomtouse;
    std::vector<float> Constructionremainingtime;
    std::vector<std::string> Departmenttypename;

    void describe(Fields& fields);
};

}  // namespace game
