#pragma once

#include "game/data/types/mission_types.h"
#include "game/missions/board/mission_entry_button_base.h"

#include <memory>
#include <string>

namespace game {

struct PassiveMissionStatus;
struct ProfileProcessingPassiveMissionData;

/// A care mission (`Passive`) in the list: staff look after a patient in a room for a while.
class PassiveMissionEntryButtonLogic : public MissionEntryButtonBase {
public:
    void Init(Ref<MissionMainCanvasLogic> controller, const std::shared_ptr<PassiveMissionStatus>& status, int listIdx,
              const RecordPtr<ProfileProcessingPassiveMissionData>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew);

    void OnSelect() override;
    void onDescriptionClick() override;
    void checkForLockedState() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;
    void setRewardsAndTimesWithBonuses() override;
    bool mustForceToLastPosInList() const override;

    bool GetCurrentMissionInProgresss() const { return state() == PassiveMissionStates::Processing; }
    /// The player may have it done at once, for nothing.
    bool isEndFree() const;
    bool GetCurrentMissionFinished() const;

protected:
    void setStaticDescriptionState(bool isMissionLocked) override;
    void setLockedInformation(bool isBlocked, int levelRequiredToUnlock) override;

private:
    PassiveMissionStates state() const;
    bool isClaimable() const { return state() == PassiveMissionStates::CompletedWaitPrize; }
    void showState();
    void describeAction() const;
    void updateMissionTimes(bool withSeconds) const;
    /// The bar runs to its end when the player has paid to rush the mission.
    Routine RushFillAnimation();

    std::shared_ptr<PassiveMissionStatus> _passiveMissionStatus;
    RecordPtr<ProfileProcessingPassiveMissionData> _missionData;
    PassiveMissionStates _lastState{};
};

}  // namespace game
