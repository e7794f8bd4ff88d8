/*
 * Plays a film, then fades a text in and out and enters the hospital. `InitSequence` prepares and
 * starts the player; the film's end, an error or a skip all lead to `goOn`, which lets only the
 * first of them through to `afterVideo`. Sleep and connection checks are off while the film plays,
 * and `afterVideo` turns both on again. One time stamp serves both analytics steps, so it must be
 * read before it is set anew.
 */
#include "game/startup/intro_video_scene_controller.h"

#include "engine/app/application.h"
#include "engine/assets/content.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"
#include "game/core/connection/time_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

namespace game {
namespace {

const Registered<IntroVideoSceneController> registered;

/// Seconds between the text's end and the hospital.
constexpr double pauseBeforeHospital = 0.1;

}  // namespace

void IntroVideoSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(
        fields, MEMBERS(_mediaPlayerController, _videoContainer, _introTextContainer, _introText, _introTextFadeTime,
                        _introTextFadeWaitStartTime, _introTextFadeWaitEndTime, _introVideoName));
    fields.method("SkipVideo", this, &IntroVideoSceneController::SkipVideo);
}

Routine IntroVideoSceneController::InitSequence(SceneModelPtr model) {
    _introTextContainer->setActive(false);
    _introText->setAlpha(0);
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();

    const Ref<VideoPlayer> player = _mediaPlayerController;
    // Subscribed before the source is set, so that an error during preparation still reaches
    // `goOn`.
    player->onEnded.add(this, &IntroVideoSceneController::onVideoEnd);
    player->onError.add(this, &IntroVideoSceneController::onVideoError);
    const std::string file = "video/" + _introVideoName;
    player->setSource(Content::get().has(file) ? Content::get().path(file).string() : file);
    player->prepare();
    // An error sets `_isOver` and so ends the wait for a film that may never be prepared.
    co_await until([this, player] { return player->isPrepared() || _isOver; });
    // Once `_isOver` is set, `afterVideo` has been started; switching sleep and connection checks
    // off here could then leave them off.
    if (!_isOver) {
        Application::get().allowSleep(false);
        TimeManager::Instance()->CanCheckConnection = false;
        player->audioSource->volume = ProfileManager::Instance()->LocalProfileData->IsMusicEnabled ? 1 : 0;
        player->play();
    }
    co_await SceneController::InitSequence(std::move(model));
}

void IntroVideoSceneController::SkipVideo() {
    _mediaPlayerController->stop();
    goOn();
}

void IntroVideoSceneController::onVideoEnd() {
    const TimeSpan watched = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    AnalyticsManager::GeneralTutorialStepTarvo("000", "Video", "", "", watched);
    goOn();
}

void IntroVideoSceneController::onVideoError(const std::string& message) {
    GameLog::LogError("On error in media play, errorCode: {}", message);
    goOn();
}

void IntroVideoSceneController::goOn() {
    // If an end event follows a skip, the first exchange returns false and goes on, and the second
    // returns true and stops.
    if (std::exchange(_isOver, true)) return;
    start(afterVideo());
}

Routine IntroVideoSceneController::afterVideo() {
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    Application::get().allowSleep(true);
    TimeManager::Instance()->CanCheckConnection = true;

    _videoContainer->setActive(false);
    _introTextContainer->setActive(true);
    fadeText(0, 1);
    // The wait counts from the start of the fade: with 2 seconds for each, the text starts to fade
    // out just as it is fully visible, and the hospital follows 2.1 seconds later.
    co_await seconds(_introTextFadeWaitStartTime);
    fadeText(1, 0);
    co_await seconds(_introTextFadeWaitEndTime + pauseBeforeHospital);

    const TimeSpan read = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    AnalyticsManager::GeneralTutorialStepTarvo("001", "Introduction", "000", "Video", read);
    HospitalMainViewController::GoToHospital();
}

void IntroVideoSceneController::fadeText(float from, float to) {
    // The callback holds its own reference to the text, so it doesn't need this controller.
    Tweens::get().start(_introText->object(), from, to, _introTextFadeTime,
                        [text = _introText](float alpha) { text->setAlpha(alpha); }, {.easing = Easing::sineInOut});
}

}  // namespace game
