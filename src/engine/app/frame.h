#pragma once

namespace engine {

/// Moves every existing part of the engine on by one frame, always in the same order. The picture of the frame, if
/// anyone looks, is drawn before `endFrame`.
void beginFrame(double seconds);
void endFrame();

}  // namespace engine
