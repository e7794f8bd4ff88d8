#pragma once

#include "engine/ui/image.h"
#include "game/core/game.h"

namespace game {

/// How a list frames a staff member, as tables name it.
NAMED_ENUM(CustomStaffRank, GOLD_SMALL, GOLD_BIG, SILVER_SMALL, SILVER_BIG, NORMAL_SMALL, NORMAL_BIG, DIAMOND_SMALL,
           DIAMOND_BIG, NONE)

/// A staff member in a list of rewards: a portrait with the badge of the rank.
class TooltipStaffPresenter : public Component {
public:
    void describe(Fields& fields) override;

    /// Throws `std::out_of_range` for `NONE`.
    void Initialize(CustomStaffRank rank);

    Ref<Image> ImagePresenter;

private:
    Ref<SceneObject> _goldenRank, _silverRank, _normalRank;
};

}  // namespace game
