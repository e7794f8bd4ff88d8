/*
 * Declares the video pop-up for a boost, which keeps its model, the boost found for it and the
 * countdown between calls.
 */
#pragma once

#include "game/store/videos/reward_video_pop_up_controller.h"

namespace engine {
class Slider;
}

namespace game {

struct GameBoostStatus;

/// Offers a video for a boost, and shows the boost while it runs.
class VideoAdRewardedGameBoostPopUpController : public RewardVideoPopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    // Needs a successful `Init` first, as `_sceneModel` is used unchecked. A model without this
    // callback counts as not available.
    bool IsAvailable() const { return _sceneModel->IsAvailable && _sceneModel->IsAvailable(); }

protected:
    void RefreshPresentation() override;
    void ShowRewardVideoAd() override;

private:
    bool isBoostRunning() const;
    void showBoost();
    Routine UpdateTimer();
    void onBoostUpdate(const std::shared_ptr<GameBoostStatus>& boost);

    Ref<SceneObject> _boostActiveButtonGroup;
    Ref<Text> _boostTimeLabel, _boostEffectLabel;
    Ref<Slider> _boostProgress;

    std::shared_ptr<VideoAdRewardedGameBoostPopUpModel> _sceneModel;
    // Looked up anew by each `showBoost`. It can be null, which `isBoostRunning` takes as not
    // running.
    std::shared_ptr<GameBoostStatus> _currentBoost;
    RoutineHandle _timer;
};

}  // namespace game
