#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/mission_reward_config.h"

namespace game {

struct PlayerDataUpdatedData;

/// The goods that have come out of a present. They show for a moment, and then the player has them: there is nothing to
/// confirm.
class UnpackedPresent : public Component {
public:
    void describe(Fields& fields) override;

    /// Shows what an update has brought.
    static void show(const PlayerDataUpdatedData& update);

private:
    void add(const MissionRewardConfig::Sprite& picture, int amount) const;
    Routine putAway();

    Ref<SceneObject> _goods;
    std::string _goodsTemplate;
    float _secondsToLook = 2;
};

}  // namespace game
