#pragma once

#include "game/core/pop_ups/pop_up_scene_index.h"

#include <functional>
#include <string>

namespace game {

/// What an opener asks a pop-up to say and to do. Texts are localisation keys; a button without an action is hidden.
struct PopUpModel {
    virtual ~PopUpModel() = default;

    PopUpSceneIndex popUpIndex = PopUpSceneIndex::Max;
    std::string titleTextKey;
    std::string descriptionTextKey;
    std::string buttonAcceptTextKey;
    std::string buttonDeniedTextKey;
    std::string buttonPassTextKey;
    std::function<void()> onAcceptAction;
    std::function<void()> onDeclineAction;
    std::function<void()> onPassAction;
    /// Runs on accept when there is no accept action, and on a tap outside.
    std::function<void()> onCloseAction;
    /// Runs each time the pop-up is asked to close, whoever asks.
    std::function<void()> onForceCloseAction;
};

}  // namespace game
