#pragma once

#include "game/boosts/game_boost_status.h"
#include "game/core/singleton.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class HospitalTopBarButtonLogic;
struct ResearchNodeStatus;

/// The boost indicator is the research button over the hospital. It shows the time left of the boost that research
/// gives, and a mark when a prize waits. There is no button before the first research.
class BoostIndicatorManager : public Singleton<BoostIndicatorManager> {
public:
    void describe(Fields& fields) override;
    void started() override { start(show()); }
    void frameStep() override;

    /// Research calls this when a question (a research node) starts, ends or is claimed.
    void UpdateBoostStatus();
    void UpdateBoostIndicator();
    /// Is called whenever the hospital comes on top.
    void UpdateShowResearchButton();
    /// Presses the button for others who lead the player to research.
    void CallIndicatorAction();
    /// Whether a boost runs that research has started.
    bool IsAnyBoostActive() const { return _isAnyBoostActive; }

private:
    Routine show();
    Ref<HospitalTopBarButtonLogic> indicatorButton() const;

    Ref<SceneObject> _researchFlowContainer;
    Ref<SceneObject> _researchIconContainer, _boostIconContainer, _notificationIcon;
    Ref<Text> _boostTimer;
    Ref<Image> _boostIcon;
    /// The pictures of the kinds of boost.
    std::vector<std::string> _indicatorIcons;

    std::shared_ptr<GameBoostStatus> _currentBoost;
    std::shared_ptr<ResearchNodeStatus> _nodeStatus;
    bool _isAnyBoostActive = false;
    bool _hospitalWasOnTop = false;
};

}  // namespace game
