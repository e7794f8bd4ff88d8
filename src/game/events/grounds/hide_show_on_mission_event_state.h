#pragma once

#include "game/core/scenes/scene_part.h"

#include <string>
#include <vector>

namespace game {

/// Shows parts of a screen only while a festival (`MissionEvent`) takes place, or only on its grounds (`EventWorld`),
/// or only outside of either.
class HideShowOnMissionEventState : public PartSetUpWithScene {
public:
    void describe(Fields& fields) override;
    void created() override;
    void enabled() override;
    void started() override;
    void setUpWithScene() override {
        if (!_initializeOnStart) Init();
    }

    void Init();
    void UpdateAllElements(bool isEventActive, bool isInEventWorld) const;
    void CheckConditionsAndShowHideElements() const;

private:
    Routine initOnceReady();

    /// What a condition is set to: 1 lets parts show only while it holds, 0.5 always, and 0 only while it doesn't.
    static bool fits(float setting, bool condition);

    /// A note for whoever works on the scene.
    std::string _label;
    float _onEventActive = 1, _onEventWorld = 0.5f;
    std::vector<Ref<SceneObject>> _containers;
    std::vector<Ref<Component>> _components;
    bool _initializeOnStart = false;
    bool _initialized = false;
};

}  // namespace game
