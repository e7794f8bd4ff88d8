#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <memory>

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

struct ProfileProcessingPassiveMissionData;

/// Shows how long a care mission (`Passive`) still keeps a department busy.
class DepartmentPassiveMissionUiLogic : public Component {
public:
    void describe(Fields& fields) override;

    void startPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& mission);
    void showPassiveMissionInfo(const std::shared_ptr<ProfileProcessingPassiveMissionData>& mission);

private:
    Ref<Text> _timer;
    Ref<Slider> _timerBar;
    Ref<SceneObject> _readyGroup;
    bool _passiveMissionCompleted = false;
};

}  // namespace game
