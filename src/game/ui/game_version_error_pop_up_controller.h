#pragma once

#include "game/core/pop_ups/small_pop_up_controller.h"

namespace game {

/// Tells the player that this version of the game is too old. Its button leads to the new one; the message stays.
class GameVersionErrorPopUpController : public SmallPopUpController {
public:
    void OnAcceptButton() override;
    void OnOutsideTap() override {}
};

}  // namespace game
