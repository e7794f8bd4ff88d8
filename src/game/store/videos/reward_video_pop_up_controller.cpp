/*
 * Offers a video for a reward and runs the callbacks of its model when the video starts and when
 * it has earned something. The events of the SDK set whether a video is available, while one
 * routine at a time decides which group is seen: the countdown, the wait or the offer to watch.
 * The accept button starts the video, and _video is held from its start to its end, which also
 * closes the pop-up.
 */
#include "game/store/videos/reward_video_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/conventions/durations.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/store/boxes/gacha_rates.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<RewardVideoPopUpController> registered;

}  // namespace

void RewardVideoPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_viewVideoGroup, _timerGroup, _noAdAvailableGroup, _timerText, _onAdRequestFailWait));
    fields.method("DisplayInformationPopUp", this, &RewardVideoPopUpController::DisplayInformationPopUp);
}

void RewardVideoPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    popUpIndex = model->popUpIndex;
    _rewardVideoPopUpModel = std::dynamic_pointer_cast<RewardVideoPopUpModel>(model);
    // The cooldown and both callbacks come from this model and are used unchecked later, so a
    // wrong one is refused here.
    if (!_rewardVideoPopUpModel) throw std::invalid_argument("the pop-up for a film needs its own model");
    const auto sdk = Tarvo::Instance();
    // The listeners are in place before requestVideo(), so even an answer that comes at once is
    // heard.
    sdk->OnAdAvailable.add(this, &RewardVideoPopUpController::onAdAvailable);
    sdk->OnAdNotAvailable.add(this, &RewardVideoPopUpController::onAdNotAvailable);
    sdk->OnAdStarted.add(this, &RewardVideoPopUpController::onAdStarted);
    sdk->OnAdFinished.add(this, &RewardVideoPopUpController::onAdFinished);
    requestVideo();
    RefreshPresentation();
}

// What the player sees

void RewardVideoPopUpController::RefreshPresentation() {
    // An empty time span means that no cooldown runs.
    _isInColdown = _rewardVideoPopUpModel->GetCooldownCb() != TimeSpan();
    // The old routine must end first, or two of them would switch the groups against each other.
    _presentation.stop();
    _presentation = start(_isInColdown ? showCooldown() : waitForVideo());
}

void RewardVideoPopUpController::showOnly(const Ref<SceneObject>& group) {
    for (const auto& one : {_viewVideoGroup, _timerGroup, _noAdAvailableGroup}) one->setActive(one == group);
}

Routine RewardVideoPopUpController::showCooldown() {
    showOnly(_timerGroup);
    // The time is read anew in each pass, not counted down here. The pass that reads zero still
    // shows it for a second before the loop ends.
    for (TimeSpan left = _rewardVideoPopUpModel->GetCooldownCb(); left != TimeSpan();) {
        left = _rewardVideoPopUpModel->GetCooldownCb();
        Constants::formatTimeAndSetText(_timerText, left, true);
        co_await seconds(1);
    }
    // Cleared before the wait, because OnAcceptButton() refuses taps while it is set, even with a
    // video at hand.
    _isInColdown = false;
    co_await waitForVideo();
}

Routine RewardVideoPopUpController::waitForVideo() {
    showOnly(_noAdAvailableGroup);
    // A video that became available during the cooldown ends this wait without a new request.
    co_await until([this] { return _isVideoAvailable; });
    showOnly(_viewVideoGroup);
}

// What the player does

void RewardVideoPopUpController::OnAcceptButton() {
    if (_isInColdown || !_isVideoAvailable) return;
    // A second tap doesn't start a second one.
    _isVideoAvailable = false;
    ShowRewardVideoAd();
}

void RewardVideoPopUpController::ShowRewardVideoAd() { Tarvo::Instance()->PlayVideo(Constants::QORV_HOSPITAL, ""); }

void RewardVideoPopUpController::OnOutsideTap() { Close(); }

void RewardVideoPopUpController::DisplayInformationPopUp() {
    // The callback holds the model itself, not this pop-up, which is closed by the time the player
    // comes back.
    const auto comeBack = [model = _rewardVideoPopUpModel] { PopUpManager::Instance()->ShowPopUp(model); };
    // Closes only when the rates are really shown; otherwise the pop-up stays. While a video is
    // held, the rates aren't even asked for.
    if (!_video.isHeld() && GachaRates::show("RewardVideoAd", comeBack)) Close();
}

bool RewardVideoPopUpController::OnForcedClose() { return _video.isHeld(); }

// What the publisher says

void RewardVideoPopUpController::requestVideo() { Tarvo::Instance()->RequestRewardVideo(Constants::QORV_HOSPITAL, ""); }

Routine RewardVideoPopUpController::requestVideoLater() {
    co_await seconds(_onAdRequestFailWait);
    requestVideo();
}

void RewardVideoPopUpController::onAdAvailable(enumAdType type) {
    GameLog::Log("Video Ad Available!");
    // Other kinds of ad leave the flag as it is. The screen isn't touched here, since
    // waitForVideo() watches the flag.
    if (type == enumAdType::RewardVideo) _isVideoAvailable = true;
}

void RewardVideoPopUpController::onAdNotAvailable(enumAdType /*type*/) {
    GameLog::LogWarning("Video Ad Not Available!");
    _isVideoAvailable = false;
    // Takes back an offer to watch that is already on screen, and looks at the cooldown again.
    RefreshPresentation();
    // Several failures in a row thus leave one request waiting, counted from the last of them.
    _nextRequest.stop();
    _nextRequest = start(requestVideoLater());
}

void RewardVideoPopUpController::onAdStarted() {
    _video = Initialization::Instance()->ShowServerLoadingOverlay();
    // Without this, a routine that still runs could bring another group back during the video.
    _presentation.stop();
    showOnly(_noAdAvailableGroup);
    _rewardVideoPopUpModel->OnAdStartCb();
}

void RewardVideoPopUpController::onAdFinished(const TarvoAdFinishedResponse& response) {
    // Lets go of the loading overlay first, so it leaves whatever the response says.
    _video = {};
    const bool isOurs = response.GetTypeAsEnum() == enumAdType::RewardVideo;
    // The reward needs all three: the right type, the reason "close" and a reward in the response.
    // Anything else is logged, and the pop-up closes either way.
    if (!isOurs)
        GameLog::LogError("Response not the correct type: {}", response.reason);
    else if (response.reason != "close" || !response.reward)
        GameLog::LogError("Video reward was null!! reason: {}", response.reason);
    else
        Run(_rewardVideoPopUpModel->OnAdFinishCb);
    Close();
}

}  // namespace game
