#pragma once

#include "game/core/pop_ups/pop_up_model.h"
#include "game/core/scenes/scene_model.h"

#include <memory>
#include <optional>
#include <string>

/// What a screen of this name is opened with when nobody says more; none for a name that no screen has.
game::SceneModelPtr defaultSceneModel(const std::string& name);
std::shared_ptr<game::PopUpModel> defaultPopUpModel(const std::string& name);

/// Fills the whole window, while others are panels over it.
bool isFullScene(game::SceneIndexEnum scene);
