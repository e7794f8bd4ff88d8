#pragma once

namespace engine {

/// Moves every part of the engine that stands by one frame, in the only order there is. The picture of the frame, if
/// anyone looks, is drawn before `endFrame`.
void beginFrame(double seconds);
void endFrame();

}  // namespace engine
