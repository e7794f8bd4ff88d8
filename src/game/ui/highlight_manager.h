#pragma once

#include "engine/base/hold.h"
#include "engine/base/interval.h"
#include "game/core/pop_ups/pop_up_scene_index.h"
#include "game/core/scenes/scene_index.h"
#include "game/core/singleton.h"
#include "game/data/index.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {

struct MissionsHighlightDataData;

/// A highlight is the mark on the control to touch next; this moves it on, mission by mission. The profile remembers
/// the step, so that a returning player goes on where they stopped.
class HighlightManager : public Singleton<HighlightManager> {
public:
    /// Tells the steps, the current one, and whether it can be done now. Without steps there is nothing to point to.
    using onHighlightRefresh = Event<const std::vector<std::string>&, int, bool>;
    static inline onHighlightRefresh onHighlightStatusRefresh;
    /// Marks of any kind go out of sight, or come back.
    static inline Event<bool> onMarksHidden;

    void started() override;
    void frameStep() override;
    /// Takes up the sequence at which the player stopped.
    void Init();

    // Sequences begin when a mission is chosen, or with the screen or pop-up that their row names
    void RequestHighlightSequence(const std::string& missionID, int initialIndex);
    void RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex);
    void RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex);
    /// The player has come back to where a mission's sequence begins: it is shown once more, from this control on.
    void ReturnToStep(const std::string& missionID, const std::string& highlightID);

    /// The player has used a control. It counts when it was the one to use.
    void RequestHighlightInteraction(const std::string& highlightID);
    /// Sets the marks anew, as what the steps wait for may have changed.
    void RequestHighlightRefresh();

    /// Whether a mission still needs the player, and not only the builders. Whoever strays from its steps is led on:
    /// the mark goes to that control on the screen which is the nearest to the current step.
    std::function<bool(const std::string&)> isPlayerNeeded = [](const auto&) { return true; };
    bool hasPlayerStrayed() const { return _wayBack.has_value(); }

    /// No mark shows while the `Hold` is kept, as during an explanation or a tutorial.
    [[nodiscard]] Hold hideMarks() { return _hidden.hold(); }
    bool areMarksHidden() const { return _hidden.isHeld(); }

    bool IsCurrentHighlightStep(const std::string& id) const;
    /// Whether the player is past the first step of a sequence.
    bool isUnderWay() const { return _currentHighlightIndex > 0; }
    bool isUnderWay(const std::string& missionID) const { return isUnderWay() && isLeading(missionID); }
    /// Whether the current sequence is this mission's.
    bool isLeading(const std::string& missionID) const { return missionID == _latestMissionID; }
    /// Whether its mission waits for something from the store.
    bool isLeadingToStore() const;
    /// Whether the current sequence has somebody chosen for this place. Who comes to another one is no step of it.
    bool isPlaceToFill(const std::string& placeID) const;
    /// The id of the control to touch next; empty when there is nothing to point to.
    std::string NextHighlightID() const;
    /// Whether the mission is in the state that the step asks for.
    static bool CheckHighlightConditions(const RowPtr<MissionsHighlightDataData>& row, int index);
    static std::vector<std::string> GenerateHighlightSequence(const MissionsHighlightDataData& row);

private:
    bool isStep(const std::string& id, int step) const;
    void begin(const std::string& missionID, int initialIndex);
    void showFrom(const std::string& missionID, int index);
    void end();
    /// Passes over the steps up to taking a member of the staff out of a room, when that member is out already.
    void CheckSpecialHighlightCases();
    void CheckHiglightSequenceStatus();
    /// The step from which the player comes to the current one, whose control isn't on the screen.
    std::optional<int> findWayBack() const;
    /// The control that frees a place or a member of the staff for the current step, when others were chosen for it;
    /// empty when nobody on the screen is in the way.
    std::string findWhoIsInTheWay() const;
    /// The last step whose room is ready; -1 when there is none from the current one on.
    int lastStepReached() const;

    std::string _latestMissionID;
    std::vector<std::string> _latestHighlightSequenceData;
    RowPtr<MissionsHighlightDataData> _latestHighlightSequence;
    int _currentHighlightIndex = 0;
    /// The step that is marked in the place of the current one, and what the last look has found.
    std::optional<int> _wayBack, _seenWayBack;
    /// The same for the control that is marked first, as somebody is in the way.
    std::string _inTheWay, _seenInTheWay;
    Interval _nextLook{0.3f};
    Held _hidden{[](bool isHidden) { onMarksHidden.raise(isHidden); }};
};

}  // namespace game
