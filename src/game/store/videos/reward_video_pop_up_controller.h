#pragma once

#include "engine/base/hold.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/ui/models/reward_video_pop_up_model.h"

namespace game {

/// Offers a video for a reward: when the player may see the next one, whether there is one, and the button to watch it.
class RewardVideoPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void OnAcceptButton() override;
    void OnOutsideTap() override;
    /// Tells what there is to win, and comes back.
    void DisplayInformationPopUp();
    /// The pop-up stays while the video runs, or its reward would be lost.
    bool OnForcedClose() override;

protected:
    virtual void RefreshPresentation();
    /// Has the publisher play the video, and tells it where in the game that is.
    virtual void ShowRewardVideoAd();
    /// Shows one of the groups and hides the others; an empty `group` hides all.
    void showOnly(const Ref<SceneObject>& group);
    RoutineHandle _presentation;

private:
    Routine showCooldown();
    Routine waitForVideo();
    void requestVideo();
    Routine requestVideoLater();

    void onAdAvailable(enumAdType type);
    void onAdNotAvailable(enumAdType type);
    void onAdStarted();
    void onAdFinished(const TarvoAdFinishedResponse& response);

    Ref<SceneObject> _viewVideoGroup, _timerGroup, _noAdAvailableGroup;
    Ref<Text> _timerText;
    /// Seconds until a video is asked for again, after there was none.
    float _onAdRequestFailWait = 2;

    std::shared_ptr<RewardVideoPopUpModel> _rewardVideoPopUpModel;
    bool _isVideoAvailable = false, _isInColdown = false;
    RoutineHandle _nextRequest;
    /// Covers the screen while the video runs.
    Hold _video;
};

}  // namespace game
