#pragma once

#include "engine/base/hold.h"
#include "game/core/pop_ups/pop_up_scene_index.h"
#include "game/core/scenes/scene_index.h"
#include "game/core/singleton.h"
#include "game/data/index.h"

#include <string>
#include <vector>

namespace game {

struct MissionsHighlightDataData;

/// Points the player to the control to touch next, mission by mission. The profile remembers the step, so that a
/// returning player goes on where they stopped.
class HighlightManager : public Singleton<HighlightManager> {
public:
    /// The steps, the current one, and whether it can be done now. Without steps there is nothing to point to.
    using onHighlightRefresh = Event<const std::vector<std::string>&, int, bool>;
    static inline onHighlightRefresh onHighlightStatusRefresh;
    /// Marks of any kind go out of sight, or come back.
    static inline Event<bool> onMarksHidden;

    void started() override;
    /// Takes up the sequence at which the player stopped.
    void Init();

    // Sequences begin when a mission is chosen, or with the screen or pop-up that their row names
    void RequestHighlightSequence(const std::string& missionID, int initialIndex);
    void RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex);
    void RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex);
    /// The player has come back to where a mission's way begins: it is shown from this control on once more.
    void ReturnToStep(const std::string& missionID, const std::string& highlightID);

    /// The player has used a control. It counts when it was the one to use.
    void RequestHighlightInteraction(const std::string& highlightID);
    /// What the steps wait for may have changed.
    void RequestHighlightRefresh();

    /// Nothing is marked while somebody explains it.
    [[nodiscard]] Hold hideMarks() { return _hidden.hold(); }
    bool areMarksHidden() const { return _hidden.isHeld(); }

    bool IsCurrentHighlightStep(const std::string& id) const;
    /// The player has begun what is marked step by step.
    bool isUnderWay() const { return _currentHighlightIndex > 0; }
    /// Empty when there is nothing to point to.
    std::string NextHighlightID() const;
    /// The mission is in the state that the step asks for.
    static bool CheckHighlightConditions(const RowPtr<MissionsHighlightDataData>& row, int index);
    static std::vector<std::string> GenerateHighlightSequence(const MissionsHighlightDataData& row);

private:
    void begin(const std::string& missionID, int initialIndex);
    void showFrom(const std::string& missionID, int index);
    void end();
    /// Who is already out of their department needn't be taken out: all steps up to there are passed over.
    void CheckSpecialHighlightCases();
    void CheckHiglightSequenceStatus();
    /// The last step whose department is ready; -1 when there is none from the current one on.
    int lastStepReached() const;

    std::string _latestMissionID;
    std::vector<std::string> _latestHighlightSequenceData;
    RowPtr<MissionsHighlightDataData> _latestHighlightSequence;
    int _currentHighlightIndex = 0;
    Held _hidden{[](bool isHidden) { onMarksHidden.raise(isHidden); }};
};

}  // namespace game
