/*
 * Declares the board entry for the current mission of a town rescue, built on the general goal
 * entry. Init binds it to one mission record, and the overrides work out their answers from it at
 * each call instead of keeping copies.
 */
#pragma once

#include "game/missions/board/goal_mission_entry.h"
#include "game/profile/records/records.h"

namespace game {

class DisasterInternalCanvasLogic;
struct DisasterMissionStatus;
struct MissionDataEntriesData;

/// The mission of the moment in a town rescue (`Disaster`).
class DisasterMissionEntryButtonLogic : public GoalMissionEntry {
public:
    void Init(const RecordPtr<DisasterMissionStatus>& mission, Ref<MissionDescriptionLogic> missionDescriptionLogic,
              Ref<DisasterInternalCanvasLogic> controller);

    void OnSelect() override;
    void onDescriptionClick() override;
    void UpdateMissionRequirementStatus() override;

protected:
    MissionStates state() const override;
    float progress() const override;
    std::string progressText() const override;
    std::string title() const override;
    std::string description() const override;
    std::string actionLabel() const override;

private:
    void showDonation() const;

    Ref<DisasterInternalCanvasLogic> _uiCustomController;
    RecordPtr<DisasterMissionStatus> _missionStatus;
    // Taken from _missionStatus in Init, so the two belong to the same mission; replace them
    // together.
    RowPtr<MissionDataEntriesData> _missionConfig;
};

}  // namespace game
