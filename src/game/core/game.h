#pragma once

/// The game is written in the engine's terms.
namespace engine {}
namespace game {
using namespace engine;
}
