#pragma once

#include "game/core/game.h"
#include "game/data/types/consumable_type.h"

#include <cstdint>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// What the player got and used of one kind of consumable, and its running effect.
struct ConsumableDescriptor {
    ConsumableDescriptor() = default;
    explicit ConsumableDescriptor(ConsumableType type) : consumableType(type) {}

    int currentAmount = 0;
    int collected = 0;
    int spent = 0;
    float effectAmountFloat = 0;
    /// When it was last used and when its effect ends, as file times (`DateTime::fromFileTime`).
    std::int64_t lastUsedFileTime = 0;
    std::int64_t effectEndFileTime = 0;
    ConsumableType consumableType{};

    void describe(Fields& fields);
    /// How many the player has, by the publisher's books.
    int Amount() const;
    std::string ToString() const;
};

}  // namespace game
