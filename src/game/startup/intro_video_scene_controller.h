#pragma once

#include "engine/base/date_time.h"
#include "game/core/scenes/scene_controller.h"

#include <string>

namespace engine {
class Text;
class VideoPlayer;
}  // namespace engine

namespace game {

/// The film that a new player sees once, and the words that follow it.
class IntroVideoSceneController : public SceneController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    /// There is no way back from here.
    void OnBackTransition() override {}
    void SkipVideo();

private:
    void onVideoEnd();
    void onVideoError(const std::string& message);
    void goOn();
    Routine afterVideo();
    void fadeText(float from, float to);

    Ref<VideoPlayer> _mediaPlayerController;
    /// Shows the film, and goes with its skip button when it is over.
    Ref<SceneObject> _videoContainer;
    Ref<SceneObject> _introTextContainer;
    Ref<Text> _introText;
    /// In seconds: how long a fade of the words takes, and the waits after each of the two fades has begun.
    float _introTextFadeTime = 2;
    float _introTextFadeWaitStartTime = 2;
    float _introTextFadeWaitEndTime = 2;
    std::string _introVideoName = "Intro_960x540_v6.mp4";
    DateTime _tutorialStepStartTime = DateTime::min();
    bool _isOver = false;
};

}  // namespace game
