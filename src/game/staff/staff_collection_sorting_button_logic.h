#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

/// Opens and closes the choice of orders beside it. Its animator lays out both: "Highlighted" opens it, "Normal" closes
/// it, and "NormalNoTransition" does so at once.
class StaffCollectionSortingButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    void onButtonClick();
    void cancelHighlightedState(bool useTransition);

private:
    Ref<Animator> _anim;
    bool _isPressed = false;
};

}  // namespace game
