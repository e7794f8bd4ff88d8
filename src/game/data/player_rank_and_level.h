#pragma once

#include "game/core/game.h"

namespace engine {
class Fields;
}

namespace game {

/// How far the player has come.
struct PlayerRankAndLevel {
    int Level = 1;
    int Rank = 1;

    void Clear() { *this = {}; }
    void describe(Fields& fields);
};

}  // namespace game
