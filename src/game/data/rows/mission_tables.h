#pragma once

#include "game/core/game.h"
#include "game/data/types/mission_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// What every mission of the hospital has: an aim, the staff that it takes, and a reward. Lists of staff and of rewards
/// pair by index.
struct MissionRow {
    std::string Entryid;
    ObjectiveFamily OBJECTIVEFAMILY{};
    std::string Objectiveid;
    ObjectiveAmountType OBJECTIVEAMOUNTTYPE{};
    ObjectiveAmountDirection OBJECTIVEAMOUNTDIRECTION{};
    int Objectiveamount = 0;
    int Difficulty = 0;
    std::vector<std::string> Staff;
    std::vector<int> Staffenergyrequired;
    std::vector<std::string> Staffskillrequired;
    std::vector<int> Staffskilllevelrequired;
    std::vector<std::string> Missionrewardtype;
    std::vector<std::string> Missionrewardamount;

    void describe(Fields& fields);
};

/// A mission with one fixed text for each purpose, and an id under which the publisher's tracking hears of it.
struct ToldMissionRow : MissionRow {
    std::string Missiontitle;
    std::string Missiondescription;
    std::string Successdescription;
    std::string Successtitle;
    std::string Eventtrackingid;

    void describe(Fields& fields);
};

/// A mission of the main story.
struct MissionDataEntriesData : ToldMissionRow {
    std::string Successsubtitle;
    bool Appearsinlist = false;
    bool Hasaward = false;
    GroupType GROUPTYPE{};
    int Priority = 0;
    std::vector<std::string> Narrativeids;
    std::vector<std::string> Endnarrativeids;
    int Repeatetimes = 0;
    int Daystorepeat = 0;
    std::string Conditionid;
    std::vector<std::string> Missionstokillonstart;
    std::vector<std::string> Missionstokillonfinish;
    bool Congrat = false;
    bool Forcenarrative = false;
    std::vector<std::string> Godvoiceids;
    std::vector<int> Targethospitalroom;
    bool Shownarrativeonce = false;
    MissionGraphic MISSIONGRAPHIC{};
    bool Ignorecontainer = false;
    std::string Endnarrativesnippetid;
    int Playerlevelrequired = 0;

    void describe(Fields& fields);
};

/// A season of the story: a run of its chapters (episodes).
struct MissionSeasonsEntriesData {
    std::string Entryid;
    std::string Title;
    int Minimumepisodenumber = 0;
    int Maximumepisodenumber = 0;
    std::string Episodetitlelocbase;
    std::string Imgpathmissionsbanner;
    std::string Imgpathmissionsbackground;
    std::string Imgpathseasoncompletebanner;

    void describe(Fields& fields);
};

/// The controls that a highlight marks one after the other during a mission. Lists pair by index.
struct MissionsHighlightDataData {
    std::string Missionid;
    std::vector<std::string> Highlightsequence;
    std::vector<std::string> Specialtarget;
    std::vector<std::string> Waittarget;
    std::vector<std::string> Specialhighlightcase;
    std::vector<std::string> Missionstatusrequired;
    std::vector<std::string> Onscenefocus;
    std::vector<std::string> Sceneindexenum;
    std::vector<std::string> Onpopupfocus;
    std::vector<std::string> Popupsceneindex;

    void describe(Fields& fields);
};

}  // namespace game
