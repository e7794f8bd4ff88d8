#pragma once

#include "game/core/scenes/scene_transition_manager.h"
#include "game/services/analytics_manager.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

struct DrawnSurgeryRow;
struct MissionRow;
struct OperationMainViewModel;
struct ProfileOperationMissionData;

/// Sets up what missions of every kind ask for in the operating room. A `Surgery` is one visit there, with one or
/// several operations.
namespace MissionSurgery {

/// The mission's surgery, with all but its list of operations. None when the goal is no kind of operation.
std::shared_ptr<OperationMainViewModel> of(const MissionRow& mission);
void begin(const std::shared_ptr<OperationMainViewModel>& surgery, MenuBeforeOperationEnum from);

// The operations of tasks (`Secondary`) and of daily missions (`Grind`) are drawn when the mission comes up
void draw(const DrawnSurgeryRow& row, ProfileOperationMissionData& mission);
std::vector<std::string> operationsOf(const DrawnSurgeryRow& row, const ProfileOperationMissionData& mission);
void begin(const DrawnSurgeryRow& row, const ProfileOperationMissionData& mission, MissionTypeIdentifier kind);

/// A random index into a list of `count` entries; 0 for an empty list.
int drawPlace(std::size_t count);

}  // namespace MissionSurgery

}  // namespace game
