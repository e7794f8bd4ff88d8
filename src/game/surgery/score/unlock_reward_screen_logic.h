#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Canvas;
}  // namespace engine

namespace game {

class UnlockRewardItem;

/// Presents what a surgery has unlocked, after its score, and leads to the hospital.
class UnlockRewardScreenLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Four lists of the same length: pictures, their bundles, descriptions, kinds. A first kind "None" means nothing.
    void Init(const std::vector<std::string>& paths, const std::vector<std::string>& bundles,
              const std::vector<std::string>& keys, const std::vector<std::string>& types);
    bool HasUnlockedContent() const { return !_availableRewards.empty(); }
    void ShowUnlockedRewardScreen();
    void OnContinueButton();
    bool isShown() const;

private:
    void InitializeContentToUnlock(const std::string& path, const std::string& bundle, const std::string& key,
                                   const std::string& type);
    void ToggleCanvasMenu(bool value);

    Ref<Canvas> _unlockRewardCanvas;
    Ref<Animator> _unlockRewardAnimator;
    Ref<SceneObject> _unlockedContentContainer;
    std::string _itemTemplate = "UnlockRewardItem";
    std::vector<Ref<UnlockRewardItem>> _availableRewards;
};

}  // namespace game
