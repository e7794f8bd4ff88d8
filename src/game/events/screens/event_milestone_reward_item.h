#pragma once

#include "engine/scene/action.h"
#include "engine/scene/component.h"
#include "game/core/widgets/canvas_group_config.h"
#include "game/events/event_rewards_manager.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Text;
}  // namespace engine

namespace game {

class MissionRewardHelper;
class RuntimeEventData;

/// A milestone reward is a gift on the shelf of a festival. Once it is earned, a tap takes it.
class EventMilestoneRewardItem : public Component {
public:
    void describe(Fields& fields) override;
    void started() override { Initialize(); }

    /// Reads again what it shows: a gift of the current festival, or of the one before.
    void Initialize();
    void OnInteract();
    void ClaimReward();
    EventRewardState State() const;

    /// Runs when the player takes the gift.
    std::function<void()> onRewardClaimCb;

private:
    void ShowReward() const;
    void UpdateVisualState() const;
    /// The claim is completed even when the player leaves the screen meanwhile.
    static Routine claim(std::shared_ptr<RuntimeEventData> event, std::string rewardId,
                         Ref<EventMilestoneRewardItem> item);

    /// Its place among the gifts of the festival.
    int _rewardIndex = 0;
    /// False for a gift whose look stands in the scene already.
    bool _loadThroughConfig = true;
    Ref<MissionRewardHelper> rewardHelper;
    /// How many points it takes.
    Ref<Text> _score;
    /// What shows in each state.
    std::vector<CanvasGroupConfig> notEarnedState, earnedButNotClaimedState, alreadyClaimedState;
    std::vector<Action> onClaimActions;

    std::shared_ptr<RuntimeEventData> _event;
    std::shared_ptr<RuntimeEventReward> _reward;
    bool _isClaiming = false;
};

}  // namespace game
