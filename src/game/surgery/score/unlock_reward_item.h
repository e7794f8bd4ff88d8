#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;

/// Something that a surgery has unlocked: a room (`Department`) or an operation.
class UnlockRewardItem : public Component {
public:
    void describe(Fields& fields) override;

    void Init(AssetLoaderAsyncOperation& screenLoader, const std::string& rewardImgPath,
              const std::string& rewardImgBundleName, const std::string& rewardLocKey,
              const std::string& unlockedContentType);
    void PlayIntroAnimation();

private:
    Ref<Animator> unlockedContentAnimator;
    Ref<Image> unlockedDepartmentImg, unlockedOperationImg;
    Ref<Text> unlockedContentTypeTitle, unlockedContentDescription;
};

}  // namespace game
