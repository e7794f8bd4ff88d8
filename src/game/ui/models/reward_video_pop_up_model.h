#pragma once

#include "engine/base/date_time.h"
#include "game/core/pop_ups/pop_up_model.h"

#include <functional>
#include <string>

namespace game {

/// A video (`Ad`) for a reward. Whoever offers it counts the videos and gives the reward.
struct RewardVideoPopUpModel : PopUpModel {
    RewardVideoPopUpModel() { popUpIndex = PopUpSceneIndex::RewardVideoPopUp; }

    std::function<void()> OnAdStartCb;
    /// How long the player has to wait for the next video; zero when there is one to see.
    std::function<TimeSpan()> GetCooldownCb;
    /// Runs when the player has seen the whole video.
    std::function<void()> OnAdFinishCb;
};

/// A video whose reward is a boost.
struct VideoAdRewardedGameBoostPopUpModel : RewardVideoPopUpModel {
    VideoAdRewardedGameBoostPopUpModel() { popUpIndex = PopUpSceneIndex::VideoAdRewardedGameBoostPopUp; }

    std::string GameBoostId;
    int GameBoostLevel = 1;
    /// Whether whoever offers the boost still does.
    std::function<bool()> IsAvailable;
};

}  // namespace game
