#pragma once

#include "game/data/index.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/mission_types.h"
#include "game/missions/board/mission_entry_button_base.h"

#include <string>

namespace game {

struct MissionRow;
struct ProfileMissionDataBase;

/// A mission that is done when its goal is reached, in a list or alone with its description. The story, festivals, town
/// rescues, tasks (`Secondary`) and daily operations (`Grind`) each derive their own entry.
class GoalMissionEntry : public MissionEntryButtonBase {
public:
    void OnSelect() override;
    void checkForLockedState() override;
    void UpdateMissionRequirementStatus() override;
    void refresh() override;
    void setRewardsAndTimesWithBonuses() override;

    /// The player has reached its goal, or it is over in another way.
    virtual bool GetCurrentMissionFinished() const;

protected:
    /// Makes this the entry of the given mission. `isNew` marks it as new.
    void show(Ref<MissionMainCanvasLogic> controller, int listIdx, const RowPtr<MissionRow>& row,
              const RecordPtr<ProfileMissionDataBase>& missionData,
              Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew);
    void setStaticDescriptionState(bool isMissionLocked) override;

    virtual MissionStates state() const = 0;
    /// How near the goal is, from 0 to 1.
    virtual float progress() const = 0;
    /// The progress as "3/5"; empty for missions that show the bar alone.
    virtual std::string progressText() const { return ""; }
    /// Whether the chosen staff can do the mission.
    virtual bool canStart() const;
    // Keys of texts
    virtual std::string title() const = 0;
    virtual std::string description() const = 0;

    /// Shows a word for the mission's kind, and the kind's colours.
    virtual void showKind();
    /// The picture of the patient or the room; its name is empty for a mission without either.
    virtual NamedAsset picture() const;
    virtual CallToActionType callToAction() const;
    /// The text on the description's button.
    virtual std::string actionLabel() const;

    void describeAction() const;
    void showState();
    bool isClaimable() const { return state() == MissionStates::CompletedWaitPrize; }
    bool isSurgery() const;

    RowPtr<MissionRow> _row;
    RecordPtr<ProfileMissionDataBase> _missionData;

private:
    void showProgress() const;
    void showDifficulty() const;
    /// A full till keeps the team from what the goal counts.
    bool waitsForCollectedCash() const;

    MissionStates _lastState{};
};

}  // namespace game
