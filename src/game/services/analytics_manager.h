#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"
#include "game/staff/staff_rank.h"

#include <string_view>

namespace game {

/// Why a member of the staff is elsewhere now.
NAMED_ENUM(StaffMovementReason, BreakRoomEnter, BreakRoomExit, DepartmentEnter, DepartmentExit, AssignedToResearch,
           AssignToEventMission, UnassignFromEventMission)

/// Tells the publisher how players get on. For now it only notes it in the developers' log.
class AnalyticsManager : public Singleton<AnalyticsManager> {
public:
    /// The main screen is reached, `elapsed` after the start.
    void GeneralLoadMainMenu(TimeSpan elapsed);
    void GeneralLoadDownloadSteps(std::string_view downloadStepName, TimeSpan elapsed);
    static void PlayerLevelUp(int newLevel);
    static void PlayerNewUserName(std::string_view name);
    /// A step of the tutorial is reached, `elapsed` after the step before it.
    void GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName, std::string_view startStepIdx,
                                  std::string_view startStepName, TimeSpan elapsed);
    /// Tutorial steps are only reported while the story begins.
    static bool canCheckForTutorialStepTarvo();

    /// The player pressed something, named by its place and number: "STDP_004".
    static void UIElementClicked(std::string_view element);
    static void ManagementDepartmentBuilt(std::string_view id, std::string_view pos, int iter);
    static void ManagementDepartmentUpgrade(std::string_view id, int iter, int level, std::string_view pos);
    static void ManagementAssignStaff(std::string_view staff_id, std::string_view dep_id, float effi, int total_staff);
    static void StaffMoved(std::string_view staffName, StaffRank rarityName, int energy, StaffMovementReason reason,
                           std::string_view location);
};

}  // namespace game
