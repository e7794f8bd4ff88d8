#pragma once

#include "engine/scene/routine.h"
#include "game/core/game.h"

namespace game {

/// Whether something lies over all scenes that belongs to none, such as the publisher's news.
bool isEveryScreenCovered();

/// Whether the player is in a full scene with nothing over it and nothing on its way.
bool isScreenFree();
inline Wait untilScreenIsFree() { return until(isScreenFree); }

/// What opens without the player's asking. The hospital's news come before any offer, and nothing covers a party. What
/// is for sale is in no hurry: it lets players finish what they do.
enum class Unasked { News, Offer, Sale, Party };
/// Whatever opens unasked waits for this, so that one voice speaks at a time: the screen is free, the player does
/// nothing there that a surprise would spoil, and what they did last has had its say. Nobody is free who still taps:
/// the next tap would meet what has just opened.
Routine untilPlayerIsFreeFor(Unasked what);

}  // namespace game
