/*
 * Adapts the general mission entry to a festival's missions by answering its questions from two
 * records that Init sets. Init must come first, since state and title follow the status pointer
 * without a check.
 */
#pragma once

#include "engine/base/hold.h"
#include "game/missions/board/goal_mission_entry.h"
#include "game/profile/records/mission_status.h"

namespace game {

class EventMissionSceneController;
struct ProfileActiveMissionData;

/// A mission of a festival, which its panel shows in full from the start.
class EventMissionEntryButtonLogic : public GoalMissionEntry {
public:
    void Init(const RecordPtr<MissionEvent::MissionStatus>& missionStatus,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, Ref<EventMissionSceneController> sceneController);

    /// Shows everything anew.
    void OnSelect() override;
    void onDescriptionClick() override;
    /// The mission's condition may not hold yet.
    void checkForLockedState() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;

    bool IsAnimationRewards() const { return _animatingRewards.isHeld(); }

protected:
    MissionStates state() const override;
    float progress() const override;
    std::string progressText() const override;
    bool canStart() const override;
    std::string title() const override;
    std::string description() const override;

private:
    bool isDonation() const;
    void describeDonation() const;
    Routine OnEventMissionButtonClick();
    Routine claim();
    Routine startMission();

    Ref<EventMissionSceneController> _missionSceneController;
    RecordPtr<MissionEvent::MissionStatus> _missionStatus;
    // The record from the manager's lists, or a fresh one that holds only the id. Progress, energy
    // and reward are asked for with it.
    RecordPtr<ProfileActiveMissionData> MissionData;
    // The first spans a whole click, the second only the animation inside a claim, which also
    // blocks the way back.
    Held _ignoreButtonClick, _animatingRewards;
};

}  // namespace game
