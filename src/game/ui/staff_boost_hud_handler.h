#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Text;
}

namespace game {

/// Shows what the training of staff adds, in percent.
class StaffBoostHUDHandler : public Component {
public:
    void describe(Fields& fields) override;

    /// `rewardValue` is a share: 0.15 shows as "15%", and 0 shows nothing.
    void set(float rewardValue);
    void hide();
    void ShowExtraBoostHighlightContainer(bool state);

private:
    Ref<Text> _boostRewardValue;
    Ref<SceneObject> _boostRewardContainer, _extraBoostHighlightContainer;
};

}  // namespace game
