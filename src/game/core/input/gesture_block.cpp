#include "game/core/input/gesture_block.h"

#include "engine/scene/component_types.h"
#include "game/core/input/input_manager.h"

namespace game {
namespace {

const Registered<GestureBlock> registered;

}  // namespace

void GestureBlock::frameStep() {
    // The first news can come before there are any gestures.
    if (_block.isHeld()) return;
    if (const auto input = InputManager::Instance()) _block = input->DeactivateInput(true);
}

}  // namespace game
