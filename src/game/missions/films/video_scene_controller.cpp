/*
 * Plays one film, a full episode or a snippet, from the asset server and then leads back to where
 * the player belongs. InitSequence builds the address, tries the player's language and then
 * English, prepares the player and starts it; from then on frameStep keeps the timer and the back
 * key going. Finishing, skipping, an error and a failed search all end in OnBackTransition. Its
 * _hasLeft flag lets only the first of them through and also releases the routines that still wait
 * for the server or the player.
 */
#include "game/missions/films/video_scene_controller.h"

#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/coroutine_runner.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/films/film_server.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<VideoSceneController> registered;

/// What follows a snippet waits for the scene that it belongs to: a pop-up of before would go with the film.
Routine returnToStory(std::function<void()> whatFollows) {
    co_await SceneTransitionManager::Instance()->BackToLastScene();
    co_await SceneTransitionManager::untilPlaying();
    // The action may be empty, as a snippet needn't have anything after it.
    if (whatFollows) whatFollows();
}

Routine tellOfFailedFilm(RoutineHandle wayBack) {
    // Waits for the way to the hospital first, so that the message opens there and not over the
    // scene being left.
    co_await wayBack;
    co_await SceneTransitionManager::untilPlaying();
    PopUpManager::Instance()->ShowPopUp(makeWarning("VideoMenus/Film_Failed_Title", "VideoMenus/Film_Failed_Desc"));
}

}  // namespace

void VideoSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields, MEMBERS(_mediaPlayerController, _videoControlButtonPause, _videoControlButtonPlay,
                                    _millisecondsToApplyOnForward, _millisecondsToApplyOnRewind, _canvasGroup,
                                    _videoButtonsDuration, _videoButtonsFadeDuration, _videoTimerContainer,
                                    _videoTimerFillbar, _videoTimerLabel, _loadingSign));
    fields.method("OnPlayButton", this, &VideoSceneController::OnPlayButton);
    fields.method("OnPauseButton", this, &VideoSceneController::OnPauseButton);
    fields.method("OnForwardButton", this, &VideoSceneController::OnForwardButton);
    fields.method("OnRewindButton", this, &VideoSceneController::OnRewindButton);
    fields.method("OnSkipButton", this, &VideoSceneController::OnSkipButton);
    fields.method("DelayedButtonsFade", this, &VideoSceneController::DelayedButtonsFade);
}

// ---- The start ----

Routine VideoSceneController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _videoModel = std::dynamic_pointer_cast<VideoSceneModel>(model);
    // A missing model or one of another type is replaced by a default one, so the rest can read it
    // without a check.
    if (!_videoModel) _videoModel = std::make_shared<VideoSceneModel>();
    _sceneModel = _videoModel;
    // The controls stay hidden until beginWatching shows them through DelayedButtonsFade.
    _canvasGroup->object().setActive(false);
    AnalyticsManager::UIElementClicked("startButton_video_" + filmId());

    if (findVideo()) co_await resolveAddress();
    if (_fileFound) {
        GameLog::Log("playing video: {}", _fullPathToVideo);
        const Ref<VideoPlayer> player = _mediaPlayerController;
        // Connected before prepare, so that an error during the preparation is heard too. It sets
        // _hasLeft, which ends the wait below.
        player->onError.add(this, &VideoSceneController::OnError);
        player->onEnded.add(this, &VideoSceneController::OnVideoFinished);
        player->setSource(withoutFileUrl(_fullPathToVideo));
        player->prepare();
        co_await until([this, player] { return player->isPrepared() || _hasLeft; });
    } else if (!_hasLeft) {
        // Reached when neither language has the film or the table has no row for it. If the player
        // has gone back meanwhile, this isn't counted as a failure.
        leaveFailedFilm();
    }
    if (!_hasLeft) beginWatching();
    // Set after a failure as well, because OnSceneExit waits for it before it leaves the scene.
    _isInitialized = true;
}

bool VideoSceneController::findVideo() {
    const auto data = DataManager::Instance();
    std::string folder = filmFolder() + AssetBundleManager::GetPlatformName() + "/";
    if (_videoModel->IsFullEpisodeVideo) {
        const auto row = data->MovieEpisodesDataMap.get(filmId());
        if (!row) {
            GameLog::LogError("MovieEpisodesData for video id: {} can't be found", filmId());
            return false;
        }
        // The timer uses the length from the table, not the one that the player reports.
        _totalVideoDurationInSeconds = row->Totaldurationseconds;
        folder += row->Pathtovideo;
    } else {
        const auto row = data->MovieEpisodesSnippetsDataMap.get(filmId());
        if (!row) {
            GameLog::LogError("MovieEpisodesSnippetsData for video id: {} can't be found", filmId());
            return false;
        }
        _totalVideoDurationInSeconds = row->Totaldurationseconds;
        folder += "Snippets/" + row->Pathtovideo;
    }
    // For a snippet this gives the films' folder, the platform, "Snippets/", the row's path and
    // the file name, in that order.
    _fullPathToVideo = folder + _videoModel->VideoToPlay;
    return true;
}

Routine VideoSceneController::resolveAddress() {
    co_await webFileExists();
    if (_fileFound || _hasLeft) co_return;
    GameLog::Log("Video in the game language {}not found, play the english one",
                 _videoModel->IsFullEpisodeVideo ? "" : _videoModel->VideoToPlay + " ");
    // Only the language part changes, and the new address is kept for playing if the English film
    // exists.
    _fullPathToVideo = inEnglish(_fullPathToVideo);
    co_await webFileExists();
    if (!_fileFound && !_hasLeft) GameLog::LogError("Video in english not found");
}

/// Its first bytes are enough.
Routine VideoSceneController::webFileExists() {
    const auto request = Http::get().fetch(_fullPathToVideo, largestFilm);
    // Ends with the first bytes, with the end of the request or when the player leaves. In the
    // last case _fileFound keeps its value, and resolveAddress checks _hasLeft as well.
    co_await until([this, request] { return request->isDone() || !request->body().empty() || _hasLeft; });
    if (_hasLeft) co_return;
    _fileFound = request->error().empty();
    // A missing film is expected here and leads on to the English one, so only other errors are
    // logged.
    if (!_fileFound && !isFilmMissing(*request))
        GameLog::LogError("webFileExists for file: {} error: {}", _fullPathToVideo, request->error());
}

void VideoSceneController::beginWatching() {
    _mediaPlayerController->play();
    AudioManager::Instance()->StopCurrentMusic(false);
    // The device must stay awake during a film without touches. OnBackTransition reverses this and
    // the connection setting below.
    Application::get().allowSleep(false);
    TimeManager::Instance()->CanCheckConnection = false;
    _mediaPlayerController->audioSource->volume = ProfileManager::Instance()->LocalProfileData->IsMusicEnabled ? 1 : 0;
    setPlaying(true);
    DelayedButtonsFade();
    initTimer();
}

const std::string& VideoSceneController::filmId() const {
    // Full episodes and snippets have their ids in different fields and their rows in different
    // tables, so lookup and analytics both go through here. The reference is valid only as long as
    // the model.
    return _videoModel->IsFullEpisodeVideo ? _videoModel->episodePartID : _videoModel->episodeSnippetID;
}

// ---- While it plays ----

void VideoSceneController::frameStep() {
    if (_hasLeft) return;
    const bool isBackPressed = Input::get().isBackPressed();
    if (!_isInitialized) {
        // A server may take long, and the controls aren't there yet.
        if (isBackPressed && _videoModel) OnBackTransition();
        return;
    }
    _loadingSign->setActive(_mediaPlayerController->isWaiting());
    updateVideoProgressUI();
    if (!isBackPressed) return;
    // Once the film is ready, the back key switches between pause and play instead of leaving.
    if (CanPauseVideo())
        OnPauseButton();
    else
        OnPlayButton();
}

// The argument is ignored: a running film is paused both when the game goes to the background and
// when it returns. The check avoids a second button sound if the film already stands still.
void VideoSceneController::applicationPaused(bool) {
    if (_isInitialized && CanPauseVideo()) OnPauseButton();
}
void VideoSceneController::applicationFocused(bool) {
    if (_isInitialized && CanPauseVideo()) OnPauseButton();
}

void VideoSceneController::initTimer() {
    if (_totalVideoDurationInSeconds == 0)
        GameLog::LogError(
            "[VideoSceneController] _totalVideoDurationInSeconds is equal to 0. Check the configuration in the movie "
            "episode data.");
    _videoTimerContainer->setActive(true);
    _lastSecondRemainingValue = static_cast<int>(_totalVideoDurationInSeconds);
}

void VideoSceneController::updateVideoProgressUI() {
    const auto position = static_cast<float>(_mediaPlayerController->position());
    // With a length of 95.5 and a position of 10.2 seconds, 85.3 are left and the label shows 85.
    // After a rewind to 5 seconds 90 would be left, but the label stays at 85, while the bar does
    // follow the position back.
    const int left = std::max(0, static_cast<int>(_totalVideoDurationInSeconds - position));
    // It never counts up, not even when the player goes back.
    _lastSecondRemainingValue = std::min(left, _lastSecondRemainingValue);
    _videoTimerLabel->setText(std::to_string(_lastSecondRemainingValue));
    // A length of 0 would divide by zero, so the bar is empty then.
    _videoTimerFillbar->setFill(
        _totalVideoDurationInSeconds > 0 ? std::clamp(1 - position / _totalVideoDurationInSeconds, 0.f, 1.f) : 0);
}

bool VideoSceneController::CanPauseVideo() const { return _mediaPlayerController->isPlaying(); }
bool VideoSceneController::CanResumeVideo() const { return !CanPauseVideo(); }

void VideoSceneController::setPlaying(bool isPlaying) {
    _videoControlButtonPause->setActive(isPlaying);
    _videoControlButtonPlay->setActive(!isPlaying);
}

void VideoSceneController::OnPlayButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_C);
    GameLog::Log("[VideoSceneController] play button");
    _mediaPlayerController->play();
    setPlaying(true);
    DelayedButtonsFade();
}

void VideoSceneController::OnPauseButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_C);
    GameLog::Log("[VideoSceneController] Pause button");
    _mediaPlayerController->pause();
    setPlaying(false);
    DelayedButtonsFade();
}

void VideoSceneController::OnForwardButton() {
    const double before = _mediaPlayerController->position();
    // The step is in milliseconds, the position in seconds: 10000 from second 42 leads to 52. In a
    // film of 50 seconds that is past the end, so it finishes and counts as fully watched.
    const double target = before + _millisecondsToApplyOnForward / 1000.;
    GameLog::Log("[VideoSceneController] forward from {} to {}", before, target);
    if (target < _mediaPlayerController->length()) {
        _mediaPlayerController->seek(target);
        return DelayedButtonsFade();
    }
    GameLog::Log("[VideoSceneController] Reached end of video by forwarding. Force the video to finish.");
    OnVideoFinished();
}

void VideoSceneController::OnRewindButton() {
    const double before = _mediaPlayerController->position();
    // A step of 10000 milliseconds back from second 4 would give -6, so it stops at the start.
    const double target = std::max(0., before - _millisecondsToApplyOnRewind / 1000.);
    GameLog::Log("[VideoSceneController] rewind from {} to {}", before, target);
    _mediaPlayerController->seek(target);
    DelayedButtonsFade();
}

void VideoSceneController::OnSkipButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_C);
    _mediaPlayerController->pause();
    // Makes returnToHospital open the collection again and leave out the analytics for a watched
    // episode.
    _watchedFullVideo = false;
    AnalyticsManager::UIElementClicked("skipButton_" + filmId());
    AnalyticsManager::UIElementClicked("EPIS_001");
    OnBackTransition();
}

void VideoSceneController::DelayedButtonsFade() {
    // The old countdown and a fade already running have to end first. Otherwise that fade would go
    // on lowering the alpha set below, and at its end the visible controls would no longer take
    // touches.
    _fade.stop();
    Tweens::get().cancelAllOf(_canvasGroup->object());
    _canvasGroup->object().setActive(true);
    _canvasGroup->setBlocksRaycasts(true);
    _canvasGroup->setAlpha(1);
    _fade = start(fadeControls());
}

Routine VideoSceneController::fadeControls() {
    co_await seconds(_videoButtonsDuration);
    // Who has stopped the film looks for the way on.
    co_await until([this] { return CanPauseVideo(); });
    // A touch where the controls were brings them back. It mustn't leave the film by a button that nobody sees.
    Tweens::get().start(_canvasGroup->object(), 1.f, 0.f, _videoButtonsFadeDuration,
                        [controls = _canvasGroup](float alpha) { controls->setAlpha(alpha); },
                        {.onEnd = [controls = _canvasGroup] { controls->setBlocksRaycasts(false); }});
}

// ---- The end ----

void VideoSceneController::OnVideoFinished() {
    GameLog::Log("[VideoSceneController] Video is finished. Will return to previous scene.");
    _watchedFullVideo = true;
    OnBackTransition();
}

void VideoSceneController::OnError(const std::string& message) {
    GameLog::LogError("On error in media play, errorCode: {}", message);
    leaveFailedFilm();
}

void VideoSceneController::leaveFailedFilm() {
    // Set before leaving, because returnToHospital reads it to decide whether to show the message.
    _hasFailed = true;
    OnBackTransition();
}

void VideoSceneController::OnBackTransition() {
    // Only the first call gets past this line, so a skip followed by the end of the film starts
    // one exit, not two.
    if (std::exchange(_hasLeft, true)) return;
    _mediaPlayerController->pause();
    // After this no late event of the player can reach the controller.
    _mediaPlayerController->onEnded.removeAllOf(this);
    _mediaPlayerController->onError.removeAllOf(this);
    // Runs even if the film never began, so beginWatching needn't have been reached.
    Application::get().allowSleep(true);
    TimeManager::Instance()->CanCheckConnection = true;
    start(OnSceneExit());
}

Routine VideoSceneController::OnSceneExit() {
    // A film that can't be shown ends while its scene is still being opened.
    co_await until([this] { return _isInitialized && SceneTransitionManager::Instance()->IsAvailableForTransition(); });
    if (_videoModel->IsFullEpisodeVideo) {
        returnToHospital();
        co_return;
    }
    // Started outside this controller, since it has to go on after the film's scene is gone. The
    // exchange takes the action out of the model, so it can't be run from there a second time.
    CoroutineUtils::Start(returnToStory(std::exchange(_videoModel->OnSnippetFinished, nullptr)));
}

void VideoSceneController::returnToHospital() {
    if (_watchedFullVideo) AnalyticsManager::GeneralEpisodeSegment(_videoModel->episodePartID);
    const auto hospital = std::make_shared<HospitalMainViewModel>();
    // After a skipped or failed film the player returns to the collection, after a watched one to
    // the hospital itself.
    hospital->ShowEpisodeCollectionOnLoad = !_watchedFullVideo;
    const RoutineHandle wayBack = HospitalMainViewController::GoToHospital(hospital);
    // The message follows a failed full episode only; a snippet that fails goes on with the story
    // without it.
    if (_hasFailed) CoroutineUtils::Start(tellOfFailedFilm(wayBack));
}

}  // namespace game
