#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/data/types/operation_tools.h"
#include "game/data/types/operation_types.h"
#include "game/services/analytics_manager.h"

#include <string>
#include <vector>

namespace game {

/// The surgery that the operating room opens with.
struct OperationMainViewModel : SceneModel {
    OperationMainViewModel() : SceneModel(SceneIndexEnum::OperationScene) {}

    std::vector<OperationToolEntries> toolsToDeactivateOnHud;
    /// The mission that it belongs to. A practice surgery gets the id of the one that was chosen.
    std::string operationEntryId;
    MissionTypeIdentifier missionTypeIdentifier = MissionTypeIdentifier::Main;
    /// Below 1, the first operation's difficulty is taken.
    int difficulty = 0;
    int reputation = 0;
    OperationTypes operationType = OperationTypes::Stitch;
    /// The operations' ids, in the order of the brief. Without any, a practice surgery of the type is chosen.
    std::vector<std::string> requiredOperationsID;
    /// What the brief says after none, one, two operations.
    std::vector<std::string> requiredOperationsDescriptions;
    /// "Grinding" is practice here: the surgery was opened from the practice menu, so it can be played again.
    bool isGrindingSurgery = false;
    /// The mission has taken energy from its staff, so leaving needs a second thought.
    bool needsStaffEnergy = false;
    std::string forcedQte;

    // What the surgery unlocks, in lists of the same length. A first type "None" means nothing.
    std::vector<std::string> unlockedRewardsImgPath, unlockedRewardsImgBundles, unlockedRewardsDescLocKey;
    std::vector<std::string> unlockedContentType;
};

}  // namespace game
