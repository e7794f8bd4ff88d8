#pragma once

#include "game/core/widgets/canvas_group_config.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

class AnimatedSlider;
class RuntimeEventData;
class RuntimeEventPlayerProgress;
class TimeLabelLogic;

/// How long a festival still lasts and how far the player has come in it, on whichever screen tells. A screen may leave
/// parts out.
struct EventTimeAndProgressController {
    void describe(Fields& fields);

    /// Shows the current festival from now on. The owner is the component that it belongs to.
    void Initialize(Component& owner);
    void Hide() const;

private:
    void show(const RuntimeEventData* event) const;
    void HandleOnEventScoreChange(const RuntimeEventPlayerProgress& progress) const;
    void writeProgress(const RuntimeEventPlayerProgress& progress) const;

    CanvasGroupConfig _container;
    Ref<TimeLabelLogic> _timer;
    Ref<AnimatedSlider> _playerProgress;
    std::string _separatorPrefab;
    Ref<SceneObject> _separatorsContainer;
    Ref<Text> _playerProgressValue;
    bool _eventsReady = false;
};

}  // namespace game
