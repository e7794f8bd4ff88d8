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

/// The surgeries that missions of every kind ask for.
namespace MissionSurgery {

/// With all but its operations. None when the mission's goal is no kind of surgery.
std::shared_ptr<OperationMainViewModel> of(const MissionRow& mission);
void begin(const std::shared_ptr<OperationMainViewModel>& surgery, MenuBeforeOperationEnum from);

// Those of side missions and daily ones are drawn when the mission comes up
void draw(const DrawnSurgeryRow& row, ProfileOperationMissionData& mission);
std::vector<std::string> operationsOf(const DrawnSurgeryRow& row, const ProfileOperationMissionData& mission);
void begin(const DrawnSurgeryRow& row, const ProfileOperationMissionData& mission, MissionTypeIdentifier kind);

/// One of the places of a list; 0 for an empty list.
int drawPlace(std::size_t count);

}  // namespace MissionSurgery

}  // namespace game
