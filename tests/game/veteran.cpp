/*
 * Makes a finished player by letting the game's own mission managers start and then kill their
 * missions, and by filling the rest of the profile directly. The steps all write to the one shared
 * profile, and mission states already in it mark a player who is left alone.
 */
#include "tests/game/veteran.h"

#include "engine/text/localisation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <stdexcept>

using namespace game;

namespace {

void endStory() {
    int lastEpisode = 1;
    // The highest episode of all seasons counts, whatever order the map has. Without seasons it
    // stays 1.
    for (const auto& [id, season] : DataManager::Instance()->MissionSeasonsDataMap)
        lastEpisode = std::max(lastEpisode, season->Maximumepisodenumber);
    profile().jumpToSeasonEpisode(lastEpisode);

    const auto missions = MissionManager::Instance();
    // Missions must be started before they can be killed: the status map is empty until then. The
    // bound is one past the last episode, so that the last is killed too.
    missions->startMissionData();
    missions->killMissionsBeforeEpisode(lastEpisode + 1);
    // The main thread moves one step for each killed main mission, as the story's own course is
    // skipped.
    for (const auto& [id, status] : missions->MissionStatus)
        if (missions->MissionHasBeenKilled(id) && status->missionData->GROUPTYPE == GroupType::Main)
            profile().StepMainNarrativeThread();

    const auto care = PassiveMissionManager::Instance();
    care->startPassiveMissionData();
    care->killMissionsBeforeEpisode(lastEpisode + 1);
}

void giveNames() {
    profile().PlayerName = engine::localised("Rank/Name_Default");
    profile().HospitalName = profile().LatestHospitalName = engine::localised("SettingsMenu/Default_Name");
    profile().HospitalLogo = "Paw";
    profile().PlayerNamePopUpDisplayed = profile().HospitalNamePopUpDisplayed = true;
}

void seeGuides() {
    for (const auto& [id, row] : DataManager::Instance()->TutorialDataMap)
        profile().SaveTutorialSeenData(engine::enumName(id));
    for (const auto& [id, row] : DataManager::Instance()->GodboxDataMap) profile().SaveGodBoxSeenData(id);
}

}  // namespace

bool Veteran::canBeMade() {
    const auto tables = DataManager::Instance();
    // The order matters: the missions are asked only once the tables exist and are ready.
    return tables && tables->IsDataReady() && MissionManager::Instance()->MissionStatus.empty();
}

void Veteran::make() {
    if (!canBeMade()) throw std::logic_error("no veteran can be made at this moment of the game's start");
    // Stands before the first write, but after the check of the moment, which throws for old
    // players too.
    if (!profile().MissionStates.empty()) return;
    endStory();
    giveNames();
    seeGuides();
    // The story has asked for a rating on the way.
    profile().setRateUsPopUpShown(false);
}
