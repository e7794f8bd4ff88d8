#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/profile/records/records.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

struct DisasterStatus;

/// A town rescue (`Disaster`) that is over. One that was lost can be tried again.
class ReplayDisasterButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RecordPtr<DisasterStatus>& status);
    void ReplayDisaster();

private:
    /// Says what another try buys, or what is missing for it.
    Ref<Text> _explanation;
    Ref<Text> _disasterLabelText, _disasterReplayCostText;
    Ref<SceneObject> _completedLabel, _laterLabel;
    Ref<Button> _playAgainButton;

    RecordPtr<DisasterStatus> _disasterStatus;
    /// Of another try, in gems.
    int _cost = 0;
};

/// The list of the town rescues (`Disaster`) that are over.
class ReplayDisasterCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void disabled() override;
    void Init();

private:
    Ref<SceneObject> _contentParent, _nothingYet;
    std::string _entryTemplate;

    std::vector<Ref<ReplayDisasterButtonLogic>> _instancedDisasterButtons;
};

}  // namespace game
