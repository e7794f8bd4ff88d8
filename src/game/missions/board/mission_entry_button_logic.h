/*
 * Declares the list entry for one story mission, with the answers its base class asks for by
 * virtual call. The board's canvas calls Init again whenever it refills the season tab, so one
 * entry can be given different missions over its life.
 */
#pragma once

#include "game/missions/board/goal_mission_entry.h"

#include <memory>

namespace game {

struct MissionStatus;
struct ProfileActiveMissionData;

/// A mission of the story in its list.
class MissionEntryButtonLogic : public GoalMissionEntry {
public:
    void Init(Ref<MissionMainCanvasLogic> controller, const std::shared_ptr<MissionStatus>& status, int listIdx,
              const RecordPtr<ProfileActiveMissionData>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew);

    void OnSelect() override;
    void onDescriptionClick() override;
    void checkForLockedState() override;
    // Where this is true, the canvas moves the entry behind its siblings and ranks it last when
    // picking a default.
    bool mustForceToLastPosInList() const override;

protected:
    MissionStates state() const override;
    float progress() const override;
    std::string progressText() const override;
    bool canStart() const override;
    std::string title() const override;
    std::string description() const override;
    void showKind() override;
    std::string actionLabel() const override;

private:
    std::shared_ptr<MissionStatus> _missionStatus;
    RecordPtr<ProfileActiveMissionData> _activeMission;
};

}  // namespace game
