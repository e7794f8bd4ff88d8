// Which side missions come up.
#include "engine/base/random.h"
#include "engine/text/unicode.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/patients_generator.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

#include <algorithm>

namespace game {
namespace {

using Row = SecondaryMissionManager::Row;

int playerLevel() { return profile().PlayerRankAndLevel->Level; }

// Takes the row type that story and side missions share, so that both can be tested with it.
bool isSurgery(const MissionRow& row) { return MissionManager::isOperationMission(row.OBJECTIVEFAMILY); }

/// How many tasks the player's level has room for: the last step up to it counts.
SecondaryMissionConfigEntriesData room() {
    // The steps have to be sorted by rising level, as the search stops at the first one that is
    // too high. With steps at 1, 5 and 10, level 7 gets the one of 5; below the first step the
    // default row remains.
    SecondaryMissionConfigEntriesData reached;
    for (const auto& step : DataManager::Instance()->SecondaryMissionConfig) {
        if (playerLevel() < step->Minlevel) break;
        reached = *step;
    }
    return reached;
}

template <class Predicate>
std::vector<Row> rowsWith(const Predicate& isWanted) {
    std::vector<Row> rows;
    for (const auto& [id, row] : DataManager::Instance()->SecondaryMissionDataMap)
        if (isWanted(*row)) rows.push_back(row);
    return rows;
}

bool isDoneForGood(const std::string& id) { return std::ranges::count(profile().NonRepeatableMissionsDone, id) > 0; }

}  // namespace

void SecondaryMissionManager::checkNewMissionsActivation() {
    if (!canShowSecondaryMissions()) return;
    // Both checks run before their answers are combined; calling them inside the condition would
    // skip the errands whenever a surgery was added. One save then covers both.
    const bool isSurgeryNew = checkNewOperationMissionsActivation();
    const bool isErrandNew = checkNewManagementMissionsActivation();
    if (isSurgeryNew || isErrandNew) ProfileManager::Instance()->SaveProfile();
}

bool SecondaryMissionManager::canShowSecondaryMissions() const {
    const std::string& mission =
        DataManager::Instance()->generalValue(GeneralDataEntriesId::MissionNeededToShowSecondaryMissions).Stringvalue;
    if (mission.empty() || mission == "none") return true;
    const auto status = MissionManager::Instance()->MissionStatus.get(mission);
    // A prize still waiting for its claim isn't enough, and an id without a status keeps the side
    // missions hidden.
    return status &&
           (status->missionState == MissionStates::Completed || status->missionState == MissionStates::Killed);
}

bool SecondaryMissionManager::checkNewOperationMissionsActivation() {
    const auto pause = TimeSpan::fromMinutes(
        DataManager::Instance()->generalValue(GeneralDataEntriesId::MinToNextOperationSecondaryMission).Floatvalue);
    // The full pause has to be exceeded: with 30 minutes configured, exactly 30 still counts as
    // too early.
    if (TimeManager::Instance()->CurrentTime() - profile().getLastOperationSecondaryMissionTime() <= pause)
        return false;
    bool isAnyNew = false;
    // Count and candidates are taken anew in each round, as the mission just added changes both.
    // The loop also ends when nothing can be drawn, even if there is room left.
    while (countListed(true) < room().Operationmissionsamount &&
           addOneMissionToList(getGreenlightOperationMissions(), "operation"))
        isAnyNew = true;
    return isAnyNew;
}

bool SecondaryMissionManager::checkNewManagementMissionsActivation() {
    bool isAnyNew = false;
    while (countListed(false) < room().Managementmissionsamount &&
           addOneMissionToList(getGreenlightManagementMissions(), "management"))
        isAnyNew = true;
    return isAnyNew;
}

// Surgeries and errands have separate limits, so each kind is counted by itself.
int SecondaryMissionManager::countListed(bool areSurgeries) const {
    return static_cast<int>(std::ranges::count_if(
        InListMissions(), [&](const Mission& mission) { return isSurgery(*rowOf(mission)) == areSurgeries; }));
}

// Candidates

bool SecondaryMissionManager::canAddMission(const SecondaryMissionDataEntriesData& row) const {
    // The upper level is excluded: a row with 5 and 10 is offered from level 5 to level 9.
    if (playerLevel() < row.Unlocklevel || playerLevel() >= row.Dropofflevel) return false;
    // A goal of 5 isn't offered when only 4 are left, since it couldn't be reached.
    if (MissionGoals::amountLeft(row) < row.Objectiveamount) return false;
    // Repeatable rows are accepted here already, so their preconditions and their presence in the
    // list play no part.
    if (row.Repeatable) return true;
    // A second one could never be claimed as the first.
    return !isDoneForGood(row.Entryid) && !isMissionInList(row.Entryid) &&
           std::ranges::all_of(row.Missionidsprecondition, [&](const std::string& id) {
               // A row that names itself counts as met. It can't be done for good at this point,
               // so it would otherwise block itself.
               return id.empty() || engine::lowerCase(id) == "none" || id == row.Entryid || isDoneForGood(id);
           });
}

std::vector<Row> SecondaryMissionManager::getGreenlightOperationMissions() const {
    const auto missions = MissionManager::Instance();
    // No two surgeries of a kind in a row, nor beside one of the story.
    std::vector<std::string> excluded{profile().LastOperationTypeSecondaryMission.value_or("")};
    for (const auto& mission : missions->InListMissions())
        if (const auto& row = *missions->statusOf(mission)->missionData; isSurgery(row))
            excluded.push_back(row.Objectiveid);
    // Surgeries are of the same kind when their Objectiveid is equal; the family alone only tells
    // that they are surgeries.
    return rowsWith([&](const auto& row) {
        return isSurgery(row) && canAddMission(row) && std::ranges::count(excluded, row.Objectiveid) == 0;
    });
}

std::vector<Row> SecondaryMissionManager::getGreenlightManagementMissions() const {
    // This is a copy, so the families added below don't end up in the profile's memory of past
    // errands.
    std::vector<ObjectiveFamily> excluded = profile().LastManagementSecondaryMission;
    // Families already listed are barred too, which keeps the errands on offer different from each
    // other.
    for (const auto& mission : InListMissions()) excluded.push_back(rowOf(mission)->OBJECTIVEFAMILY);
    return rowsWith([&](const auto& row) {
        return !isSurgery(row) && canAddMission(row) && std::ranges::count(excluded, row.OBJECTIVEFAMILY) == 0;
    });
}

bool SecondaryMissionManager::addOneMissionToList(const std::vector<Row>& candidates, std::string_view kind) {
    using MissionSurgery::drawPlace;
    // The false returned here is what ends the callers' loops when there is room but no candidate.
    if (candidates.empty()) {
        GameLog::LogWarning("Empty {} list for secondary missions, ignore mission creation", kind);
        return false;
    }
    const auto& row = *Random::ofThisThread().oneOf(candidates);
    const auto mission = std::make_shared<ProfileActiveSecondaryMissionData>();
    mission->id = row.Entryid;
    mission->missionState = MissionStates::InList;
    // A Local goal notes the value at its start, say 40, as the mark from which its own progress
    // can be told apart from what was there before.
    if (row.OBJECTIVEAMOUNTTYPE == ObjectiveAmountType::Local)
        mission->initialAmount = MissionManager::getDataValue(row.OBJECTIVEFAMILY, row.Objectiveid);
    // Drawn once and stored, because the entry button picks title, description and success text
    // with this same number. A new draw at each showing would mix the texts.
    mission->textToUseNumber = drawPlace(row.Missiontitle.size());
    if (isSurgery(row)) {
        MissionSurgery::draw(row, *mission);
        // The patient is stored with the mission, so the names and the age drawn for it belong to
        // this one mission.
        mission->patientInfo = PatientsGenerator::GenerateRandomPatient(row.ANIMALTYPE, row.FURTYPE);
    }
    // The mission joins the list before the count is shown, so that the count can include it.
    profile().ListSecondaryMissions.push_back(mission);
    MissionHospital::showListCount();
    AnalyticsManager::GameMissionStarted(row.Entryid, "NONE", MissionTypeIdentifier::Secondary, row.OBJECTIVEFAMILY,
                                         row.Objectiveid);
    return true;
}

}  // namespace game
