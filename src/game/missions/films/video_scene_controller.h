#pragma once

#include "game/core/scenes/scene_controller.h"
#include "game/missions/films/video_scene_model.h"

#include <memory>
#include <string>

namespace engine {
class CanvasGroup;
class Image;
class Text;
class VideoPlayer;
}  // namespace engine

namespace game {

/// Shows a film (here `Video`; not the video that brings a reward) from the asset server, in the player's language or
/// else in English, and then goes back to where the player came from.
class VideoSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void applicationPaused(bool isPaused) override;
    void applicationFocused(bool hasFocus) override;

    Routine InitSequence(SceneModelPtr model) override;
    /// Leaves the film, once the flow of scenes is free.
    void OnBackTransition() override;

    // The controls
    void OnPlayButton();
    void OnPauseButton();
    void OnForwardButton();
    void OnRewindButton();
    void OnSkipButton();
    /// Shows the controls, and lets them fade after a while.
    void DelayedButtonsFade();
    bool CanResumeVideo() const;
    bool CanPauseVideo() const;

private:
    /// Finds the film's address and length; false, with a line in the log, when there is no such film.
    bool findVideo();
    Routine resolveAddress();
    Routine webFileExists();
    void beginWatching();
    Routine fadeControls();
    void OnVideoFinished();
    void OnError(const std::string& message);
    /// Leaves a film that can't be shown. Whoever chose it is told; a story just goes on.
    void leaveFailedFilm();
    Routine OnSceneExit();
    void returnToHospital();
    void setPlaying(bool isPlaying);
    void initTimer();
    void updateVideoProgressUI();
    const std::string& filmId() const;

    Ref<VideoPlayer> _mediaPlayerController;
    Ref<SceneObject> _videoControlButtonPause, _videoControlButtonPlay;
    int _millisecondsToApplyOnForward = 3000, _millisecondsToApplyOnRewind = 3000;
    Ref<CanvasGroup> _canvasGroup;
    /// Seconds that the controls stay, and then take to fade.
    float _videoButtonsDuration = 4, _videoButtonsFadeDuration = 1;
    Ref<SceneObject> _videoTimerContainer;
    Ref<Image> _videoTimerFillbar;
    Ref<Text> _videoTimerLabel;
    Ref<SceneObject> _loadingSign;

    std::shared_ptr<VideoSceneModel> _videoModel;
    std::string _fullPathToVideo;
    float _totalVideoDurationInSeconds = 0;
    int _lastSecondRemainingValue = 0;
    bool _fileFound = false, _hasFailed = false, _watchedFullVideo = false, _hasLeft = false;
    RoutineHandle _fade;
};

}  // namespace game
