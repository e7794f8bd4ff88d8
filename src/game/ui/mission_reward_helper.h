#pragma once

#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/data/mission_reward_config.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

/// The box of one reward: what it is, and how much of it. The template `MissionReward` is one.
class MissionRewardHelper : public Component {
public:
    void describe(Fields& fields) override;

    /// The value of a time-based reward is a number of minutes. The gradient marks what is more than usual.
    void showReward(const MissionRewardConfig::Sprite& rewardIconImage, int value, bool isTimeBasedReward,
                    bool showBoostGradient);
    void showReward(const MissionRewardConfig::Sprite& rewardIconImage, const std::string& rawText,
                    bool showBoostGradient);
    void showReward(const NamedAsset& picture, const std::string& rawText);
    /// Lets the picture tell how much it is; for amounts that come as a text.
    void showAmountOf(int value);
    /// Shows an object in place of picture and amount.
    void showObject(const std::string& objectTemplate);
    /// Shows how the player takes the reward.
    void claimReward();
    /// Takes the rewards that show, `pause` seconds apart. The player can touch nothing meanwhile.
    static Routine claimAll(std::vector<Ref<MissionRewardHelper>> rewards, double pause);

private:
    Ref<Image> rewardIcon;
    Ref<Text> rewardText;
    Ref<Animator> animator;
    Ref<TextGradient> boostGradient;
};

}  // namespace game
