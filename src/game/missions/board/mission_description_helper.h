#pragma once

#include "game/data/types/mission_types.h"

#include <string>

namespace game {

struct MissionRow;

/// Writes what missions of every kind want. Their texts may name the player, the hospital, the patient, an amount {0}
/// and what is counted {1}.
struct MissionDescriptionHelper {
    /// The mission's id finds the patient; without one nobody is named.
    static std::string getDescriptionInfo(ObjectiveFamily objectiveFamily, const std::string& objectiveId,
                                          int objectiveAmount, const std::string& descriptionLocKey,
                                          const std::string& missionId);
    static std::string getDescriptionInfo(const MissionRow& mission, const std::string& descriptionLocKey,
                                          const std::string& missionId);
    /// For a mission that counts nothing.
    static std::string getDescriptionInfo(const std::string& descriptionLocKey);
};

}  // namespace game
