#pragma once

#include "game/core/pop_ups/pop_up_scene_index.h"
#include "game/core/scenes/scene_index.h"
#include "game/core/singleton.h"

#include <string>

namespace game {

/// Points the player to the control to touch next. For now no mission has such a sequence.
class HighlightManager : public Singleton<HighlightManager> {
public:
    void started() override;
    /// Takes up the sequence at which the player stopped.
    void Init() {}
    void RequestHighlightSequence(const std::string& missionID, int initialIndex);
    void RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex);
    void RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex);
};

}  // namespace game
