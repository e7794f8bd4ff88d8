#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DisasterInternalCanvasLogic;
class DisasterMainSceneController;
class PreDisasterCanvasLogic;
class ReplayDisasterCanvasLogic;

NAMED_ENUM(DisasterWindowType, Disaster, Replay)

/// The two tabs of town rescues (`Disaster`): the current one, announced or under way, and those that are over.
class DisasterMainCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void Init(Ref<DisasterMainSceneController> controller);
    void onFocus();

    void SwitchDisasterPanel(DisasterWindowType target);
    void DisplayActiveDisasterWindow();
    void DisplayReplayWindow();
    /// Closes the panel.
    void leave() const;
    bool IsAnimatingRewards() const;

private:
    Ref<PreDisasterCanvasLogic> _preDisasterUi;
    Ref<DisasterInternalCanvasLogic> _disasterUi;
    Ref<ReplayDisasterCanvasLogic> _replayUi;

    Ref<DisasterMainSceneController> _disasterController;
    DisasterWindowType _activeDisasterWindowType = DisasterWindowType::Disaster;
};

}  // namespace game
