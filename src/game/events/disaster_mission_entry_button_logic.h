/*
 * Declares a mission button that is fed from a disaster's record in the profile; the overrides
 * change its progress, label and description, and the base does the rest.
 */
#pragma once

#include "game/missions/mission_entry_button_logic.h"

namespace game {

class DisasterInternalCanvasLogic;
struct DisasterMissionStatus;

/// The mission of the moment in a disaster.
class DisasterMissionEntryButtonLogic : public MissionEntryButtonLogic {
public:
    void Init(const RecordPtr<DisasterMissionStatus>& mission, Ref<MissionDescriptionLogic> missionDescriptionLogic,
              Ref<DisasterInternalCanvasLogic> controller);

    void onDescriptionClick() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;

protected:
    float progress() const override;
    std::string actionLabel() const override;
    void describeAction() const override;

private:
    void showDonation() const;

    Ref<DisasterInternalCanvasLogic> _uiCustomController;
    // The profile's own record, read again at each refresh; empty until Init.
    RecordPtr<DisasterMissionStatus> _mission;
};

}  // namespace game
