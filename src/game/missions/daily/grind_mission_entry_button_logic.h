/*
 * Declares the list entry for a daily operation, which adds a deadline and a failed state to the
 * general goal entry. Init has to come before the overrides are used, since they read the mission
 * and its row.
 */
#pragma once

#include "game/missions/board/goal_mission_entry.h"

namespace game {

struct GrindMissionsDataEntriesData;
struct ProfileActiveGrindMissionData;

/// A daily operation (`Grind`) in the list of tasks. Its time runs out before the player's eyes.
class GrindMissionEntryButtonLogic : public GoalMissionEntry {
public:
    void frameStep() override;

    void Init(Ref<MissionMainCanvasLogic> controller, int listIdx,
              const RecordPtr<ProfileActiveGrindMissionData>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic);
    void OnSelect() override;
    void onDescriptionClick() override;
    bool GetCurrentMissionFinished() const override;

protected:
    void setStaticDescriptionState(bool isMissionLocked) override;
    MissionStates state() const override;
    float progress() const override;
    std::string title() const override;
    std::string description() const override;
    void showKind() override;
    NamedAsset picture() const override;
    CallToActionType callToAction() const override;
    std::string actionLabel() const override;

private:
    bool hasFailed() const;
    void showTimeLeft() const;

    // Empty until Init, which is how frameStep knows that there is nothing to show yet.
    RowPtr<GrindMissionsDataEntriesData> _missionConfig;
    // The record itself, shared with the profile's list, so changes of state show up here.
    RecordPtr<ProfileActiveGrindMissionData> _mission;
};

}  // namespace game
