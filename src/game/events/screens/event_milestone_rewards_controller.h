#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

namespace game {

class AnimatedSlider;
class EventMilestoneRewardItem;
class RuntimeEventPlayerProgress;

/// How many points the player has in a festival, and what is missing for the next gift.
struct EventMilestoneRewardsProgressBarController {
    void describe(Fields& fields);
    void Init(const RuntimeEventPlayerProgress& playerProgress) const;
    void showNextReward(bool isShown) const;
    void DistributeSeparators(const RuntimeEventPlayerProgress& playerProgress) const;

private:
    Ref<Text> _eventPointsEarned, _eventPointsToNextReward, _eventProgresBarValue;
    /// What tells of the next gift.
    std::vector<Ref<SceneObject>> _nextRewardGroup;
    Ref<AnimatedSlider> _eventProgressBar;
    /// The marks of the gifts on the bar.
    std::string _separatorTemplate;
    Ref<SceneObject> _separatorsContainer;
};

/// The shelf with the gifts (milestone rewards) of a festival: of the current one, or of the one before.
class EventMilestoneRewardsController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void lateStep() override;

    void AssignOnRewardClaimCb(std::function<void()> onRewardClaim);
    void ClaimFirstAvailableReward();
    /// Scrolls to the last gift that the player has taken.
    void ScrollToLastItem();
    void UpdateAllVisualState();

private:
    void Init();
    /// What the tab tells: that a gift waits, or how far away the next one is.
    void showWhatComes() const;
    /// Dragging the camera is off while a finger moves the gifts, so that the grounds behind them stay where they are.
    void ActivateCameraDrag(bool state);

    EventMilestoneRewardsProgressBarController _eventProgressController;
    Ref<ScrollView> _tableView;
    std::vector<Ref<EventMilestoneRewardItem>> _eventMilestones;
    /// A gift can be taken, also while the shelf is closed.
    Ref<SceneObject> _waitingMark;
    Hold _gestureBlock;
};

/// Scrolls a list of gifts to the last one that the player has taken.
Routine scrollToLastClaimedReward(Ref<ScrollView> gifts);

}  // namespace game
