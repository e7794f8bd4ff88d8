#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/profile/records/records.h"

#include <string>
#include <vector>

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

class DisasterMainCanvasLogic;
class DisasterMissionEntryButtonLogic;
class MissionDescriptionLogic;
struct DisasterDataEntriesData;
struct DisasterStatus;

/// A town rescue (`Disaster`) under way: the mission of the moment, the time that is left, and in the end the reward.
class DisasterInternalCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void disabled() override;
    void Init(const RecordPtr<DisasterStatus>& disaster, Ref<DisasterMainCanvasLogic> controller);
    /// Shows the mission's description anew, since what the mission takes may have changed.
    void refreshMission() const;

    /// The button of the description: starts the mission, or closes it.
    Routine OnMissionButtonClick();
    void ClaimDisasterReward();
    bool IsAnimatingRewards() const { return _givingReward.isHeld(); }

private:
    void updateListMissions();
    void DisplayDisasterProgress() const;
    void RefreshAppareance() const;
    Routine claim();

    Ref<Text> _titleLabel, _descriptionLabel, _disasterProgressLabel, _disasterRemainingTime;
    Ref<SceneObject> _disasterRemainingTimePanel, _disasterCompletedMark, _savedTown, _missionsPanel, _claimButton;
    Ref<Slider> _disasterProgress;
    Ref<DisasterMissionEntryButtonLogic> _missionButtonPresenter;
    Ref<MissionDescriptionLogic> _missionDescriptionLogic;
    /// In seconds.
    float rewardAnimWaitTime = 0.83f;

    Ref<DisasterMainCanvasLogic> _canvasLogic;
    RecordPtr<DisasterStatus> _disaster;
    Held _ignoreDescriptionButton, _givingReward;
};

}  // namespace game
