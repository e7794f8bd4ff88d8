/*
 * Fills one reward box with picture and text, and plays its animations through the triggers
 * Restart and Claim. The overloads that take a number or a NamedAsset go through the one with a
 * sprite and a text; showObject bypasses them and sets no trigger. claimAll runs claimReward on
 * one box after another.
 */
#include "game/ui/mission_reward_helper.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/durations.h"
#include "game/core/input/input_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<MissionRewardHelper> registered;

}  // namespace

void MissionRewardHelper::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(rewardIcon, rewardText, animator, boostGradient));
}

void MissionRewardHelper::showReward(const MissionRewardConfig::Sprite& rewardIconImage, int value,
                                     bool isTimeBasedReward, bool showBoostGradient) {
    showAmountOf(value);
    // A time-based 90 is formatted as a span of 90 minutes, any other 90 as an amount.
    showReward(rewardIconImage,
               isTimeBasedReward ? Constants::formatTime(TimeSpan::fromMinutes(value), false) : formatAmount(value),
               showBoostGradient);
}

void MissionRewardHelper::showReward(const MissionRewardConfig::Sprite& rewardIconImage, const std::string& rawText,
                                     bool showBoostGradient) {
    rewardIcon->setEnabled(rewardIconImage != nullptr);
    if (rewardIconImage) rewardIconImage->showOn(*rewardIcon);
    rewardText->setText(rawText);
    if (boostGradient) boostGradient->setEnabled(showBoostGradient);
    animator->setTrigger("Restart");
}

void MissionRewardHelper::showReward(const NamedAsset& picture, const std::string& rawText) {
    // This call disables the icon for want of a sprite, so the picture has to follow it.
    showReward(nullptr, rawText, false);
    showPictureOrNothing(*rewardIcon, picture);
}

void MissionRewardHelper::showAmountOf(int value) { rewardIcon->setAmount(value); }

void MissionRewardHelper::showObject(const std::string& objectTemplate) {
    showPictureOrNothing(*rewardIcon, {});
    rewardText->setText("");
    // Without this, a second call would add its object to the first.
    rewardIcon->object().destroyAllChildren();
    Place& shown = Place::of(World::get().instantiate(objectTemplate, &rewardIcon->object()));
    // Moved by half the height of the text's box: 40 gives a y of -20.
    shown.setPosition({0, -Place::of(rewardText->object()).height() / 2});
}

void MissionRewardHelper::claimReward() {
    animator->setTrigger("Claim");
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonClaim);
}

Routine MissionRewardHelper::claimAll(std::vector<Ref<MissionRewardHelper>> rewards, double pause) {
    constexpr double lastLook = 0.5;
    // Input is held back until the routine ends, last look included.
    const Hold block = InputManager::Instance()->DeactivateInput(false);
    for (const auto& reward : rewards) {
        // Inactive boxes cost no pause: with two of three active, 0.2 apart, it takes 0.4 + 0.5 =
        // 0.9 seconds.
        if (!reward->object().isActive()) continue;
        reward->claimReward();
        co_await seconds(pause);
    }
    co_await seconds(lastLook);
}

}  // namespace game
