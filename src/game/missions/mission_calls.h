#pragma once

#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/mission_types.h"
#include "game/missions/rewards/mission_rewards.h"
#include "game/profile/records/records.h"
#include "game/services/analytics_manager.h"

#include <functional>
#include <string>

namespace game {

class HospitalMainViewController;
struct MissionDataEntriesData;
struct MissionRow;
struct ProfileDepartmentData;

/// Lets the button of a mission (its call to action) lead to where the player can reach its goal. Part of the
/// MissionManager.
class MissionCalls : public MissionRewards {
public:
    static CallToActionType getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                                ObjectiveAmountDirection direction);
    /// `row` is that of a mission of the story, and none for other missions.
    void TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId,
                                   const RowPtr<MissionDataEntriesData>& row, bool disasterMission);
    /// The room with a full till that holds up a goal which counts patients; none if there is none.
    static RecordPtr<ProfileDepartmentData> fullTillBefore(const std::string& objectiveId);
    using Errand = std::function<void(const Ref<HospitalMainViewController>&)>;
    /// Whoever has to do with rooms goes home from a festival for it.
    static void doAtHome(const Errand& errand);
    /// Takes the player to the operation that a mission asks for.
    static void operate(const MissionRow& mission, MissionTypeIdentifier kind, MenuBeforeOperationEnum from);
    /// Makes a donation, and answers whether the player could pay. `location` is the mission's id.
    bool donationCallToAction(const std::string& objectiveId, int objectiveAmount, const std::string& location);
};

}  // namespace game
