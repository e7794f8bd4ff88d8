#pragma once

#include "engine/base/hold.h"
#include "game/data/types/mission_types.h"
#include "game/missions/mission_entry_button_base.h"
#include "game/profile/mission_status.h"

namespace game {

class EventMissionSceneController;
struct ProfileActiveMissionData;

/// A mission of a live event, which its panel shows in full from the start.
class EventMissionEntryButtonLogic : public MissionEntryButtonBase {
public:
    void Init(const RecordPtr<MissionEvent::MissionStatus>& missionStatus, CallToActionType type,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, Ref<EventMissionSceneController> sceneController);

    void OnSelect() override;
    void onDescriptionClick() override;
    void checkForLockedState() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;
    void setRewardsAndTimesWithBonuses() override;

    /// The player has reached its goal.
    bool GetCurrentMissionFinished() const;
    /// Its condition doesn't hold yet.
    bool IsMissionLocked() const;
    bool IsAnimationRewards() const { return _animatingRewards.isHeld(); }

protected:
    void setStaticDescriptionState(bool isMissionLocked) override;

private:
    bool isClaimable() const;
    bool isReady() const;
    void showKind();
    void describeAction() const;
    void describeDonation() const;
    Routine press();
    Routine claim();
    Routine startMission();

    Ref<EventMissionSceneController> _missionSceneController;
    RecordPtr<MissionEvent::MissionStatus> _missionStatus;
    RecordPtr<ProfileActiveMissionData> MissionData;
    CallToActionType _callToActionType = CallToActionType::Max;
    bool _alreadyInCompleteState = false;
    Held _ignoreButtonClick, _animatingRewards;
};

}  // namespace game
