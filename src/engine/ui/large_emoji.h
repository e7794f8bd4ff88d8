#pragma once

#include "engine/base/rect.h"
#include "engine/render/texture.h"

#include <memory>
#include <string>

namespace engine {

/// Emoji are made to be small. Where one is shown large, the modelled toy takes its place that config/large_emoji.json
/// names for it: one file, or several by the amount from which on they show (`{"💎": {"0": ..., "5": ...}}`).
namespace large_emoji {

/// In units.
inline constexpr float smallestSide = 58;

/// None for an emoji that has no toy.
std::shared_ptr<Texture> toyFor(const std::string& emoji, int amount);
/// Where the toy's picture goes, so that the toy is as large as the emoji would be: there is room for its shadow around
/// it. `side`, unless 0, is that picture's own.
Rect placeFor(const Rect& emoji, float side);

}  // namespace large_emoji

}  // namespace engine
