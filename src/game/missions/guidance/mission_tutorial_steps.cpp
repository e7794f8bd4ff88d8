/*
 * Reports to analytics when one of the listed missions starts or is claimed, together with the
 * time since TutorialStepStartTime. Both entry points look the mission up in a fixed table and
 * stay silent if it isn't there or if analytics takes no tutorial steps. The start time lives on
 * the hospital's screen, so a reset for one mission also shortens the times reported for those
 * after it.
 */
#include "game/missions/guidance/mission_tutorial_steps.h"

#include "game/core/connection/time_manager.h"
#include "game/data/story_ids.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/services/analytics_manager.h"

#include <algorithm>

namespace game {
namespace {

// The former step is written out because it may have no entry here: the claim of firstRoom, 012,
// names 011, which no mission in the table reports. Whoever renames a step has to change it as
// well wherever it is named as the former one.
struct Step {
    const char *index, *name, *formerIndex, *formerName;
};

struct MissionSteps {
    std::string_view missionId;
    Step claim, start;
    /// The time counts anew from its start.
    bool resetsClock = false;
};

constexpr MissionSteps allSteps[] = {
    {StoryIds::firstRoom,
     {"012", "FirstClaim", "011", "RoomConstruction"},
     {"010", "RoomMission", "009", "MissionTutorial"},
     true},
    {StoryIds::firstPolyps, {"018", "SecondClaim", "017", "PolypScore"}, {"014", "PolypMission", "013", "StaffClaim"}},
    {StoryIds::firstShift,
     {"021", "ClaimDailyRoutine", "020", "AssignMorvane"},
     {"019", "DailyRoutine", "018", "LevelUp"},
     true},
    {StoryIds::firstWard, {"024", "ClaimWard", "023", "RushWard"}, {"022", "BuildWard", "021", "ClaimDailyRoutine"}},
    {StoryIds::wardShift,
     {"026", "ClaimWard2", "025", "AssignStaffWard"},
     {"025", "AssignStaffWard", "024", "ClaimWard"}},
    {StoryIds::breakRoom,
     {"028", "ClaimBreakRoom", "027", "StartBreakRoom"},
     {"027", "StartBreakRoom", "026", "ClaimWard2"}},
    {StoryIds::reception,
     {"030", "ClaimStaffReception", "029", "StartStaffReception"},
     {"029", "StartStaffReception", "028", "ClaimBreakRoom"}},
    {StoryIds::biscuit,
     {"032", "ClaimBiscuit", "031", "StartBiscuit"},
     {"031", "StartBiscuit", "030", "ClaimStaffReception"}},
    {StoryIds::pepper, {"034", "ClaimPepper", "033", "StartPepper"}, {"033", "StartPepper", "032", "ClaimBiscuit"}},
    {StoryIds::firstCare,
     {"038", "ClaimPassive", "037", "RushPassive"},
     {"036", "StartPassive", "035", "StaffPassive"}},
};

const MissionSteps* stepsOf(std::string_view missionId) {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return nullptr;
    // A mission that isn't found gives null, which both callers take as nothing to report.
    const auto* found = std::ranges::find(allSteps, missionId, &MissionSteps::missionId);
    return found == std::end(allSteps) ? nullptr : found;
}

void report(const Step& step, const HospitalMainViewController& hospital) {
    AnalyticsManager::GeneralTutorialStepTarvo(step.index, step.name, step.formerIndex, step.formerName,
                                               TimeManager::Instance()->CurrentTime() - hospital.TutorialStepStartTime);
}

}  // namespace

void MissionTutorialSteps::started(std::string_view missionId, HospitalMainViewController& hospital) {
    const auto* steps = stepsOf(missionId);
    if (!steps) return;
    report(steps->start, hospital);
    // The reset comes after the report, so the start still carries the time that led up to it.
    // With the clock at 100, a start at 160 reports 60 and a claim at 200 reports 40; without the
    // reset that claim would report 100.
    if (steps->resetsClock) hospital.TutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void MissionTutorialSteps::claimed(std::string_view missionId, HospitalMainViewController& hospital) {
    if (const auto* steps = stepsOf(missionId)) report(steps->claim, hospital);
}

}  // namespace game
