/*
 * Declares the list entry of one story mission, built on the common mission button. Init receives
 * the shared status, the profile record and the kind of call to action, and the overrides supply
 * what differs from other entries. Progress, label and action text are virtual here as well, so an
 * entry for another kind of mission can replace just those.
 */
#pragma once

#include "game/data/types/mission_types.h"
#include "game/missions/call_to_action_type.h"
#include "game/missions/mission_entry_button_base.h"

#include <memory>

namespace game {

class MissionMainCanvasLogic;
struct MissionStatus;
struct ProfileActiveMissionData;

/// A mission of the story in its list.
class MissionEntryButtonLogic : public MissionEntryButtonBase {
public:
    void Init(Ref<MissionMainCanvasLogic> controller, const std::shared_ptr<MissionStatus>& status,
              CallToActionType type, int listIdx, const RecordPtr<ProfileActiveMissionData>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew);

    void OnSelect() override;
    void onDescriptionClick() override;
    void checkForLockedState() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;
    void setRewardsAndTimesWithBonuses() override;
    bool mustForceToLastPosInList() const override;

    /// The player has reached its goal.
    bool GetCurrentMissionFinished() const;
    // Hands out a reference to the member, so copy the pointer if it has to outlive this entry.
    const RecordPtr<ProfileActiveMissionData>& MissionData() const { return _missionData; }

protected:
    void setStaticDescriptionState(bool isMissionLocked) override;
    // Where missions of other kinds differ
    /// From 0 to 1.
    virtual float progress() const;
    virtual std::string actionLabel() const;
    virtual void describeAction() const;

    bool isClaimable() const;
    bool isBeingBuilt() const;

    std::shared_ptr<MissionStatus> _missionStatus;
    RecordPtr<ProfileActiveMissionData> _missionData;
    CallToActionType _callToActionType = CallToActionType::Max;

private:
    void showKind();
    void setCallToActionIcon();
    std::string picture() const;
    void showDifficulty() const;
    void updateCompleted();
    bool hasStaff() const;

    Ref<MissionMainCanvasLogic> _uiController;
    // Value-initialized, so it holds the enumerator worth zero before any state is stored.
    MissionStates _lastState{};
};

}  // namespace game
