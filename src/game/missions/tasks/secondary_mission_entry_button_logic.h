/*
 * Shows one listed secondary mission as an entry of the mission board: Init receives the player's
 * record of it, and the overrides supply the state, progress, texts and permission to start that
 * are this kind's own.
 */
#pragma once

#include "game/missions/board/goal_mission_entry.h"

namespace game {

struct ProfileActiveSecondaryMissionData;
struct SecondaryMissionDataEntriesData;

/// A task beside the story (a `Secondary` mission) in its list.
class SecondaryMissionEntryButtonLogic : public GoalMissionEntry {
public:
    void Init(Ref<MissionMainCanvasLogic> controller, int listIdx,
              const RecordPtr<ProfileActiveSecondaryMissionData>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew);
    void onDescriptionClick() override;

protected:
    MissionStates state() const override;
    float progress() const override;
    std::string progressText() const override;
    bool canStart() const override;
    std::string title() const override;
    std::string description() const override;
    void showKind() override;

private:
    // The row holds the fixed goal and reward, the record below what changes in play.
    RowPtr<SecondaryMissionDataEntriesData> _missionConfig;
    RecordPtr<ProfileActiveSecondaryMissionData> _mission;
};

}  // namespace game
