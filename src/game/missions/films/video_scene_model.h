#pragma once

#include "game/core/scenes/scene_model.h"

#include <functional>
#include <string>

namespace game {

/// Which film is to be shown: a whole episode of the player's collection, or a snippet, the short film that ends a
/// mission.
struct VideoSceneModel : SceneModel {
    VideoSceneModel() : SceneModel(SceneIndexEnum::VideoScene) {}

    bool IsFullEpisodeVideo = true;
    /// Runs once after a snippet, however it ended, when the last scene is back.
    std::function<void()> OnSnippetFinished;
    /// The name of the file in the player's language.
    std::string VideoToPlay;
    std::string episodePartID, episodeSnippetID;
};

}  // namespace game
