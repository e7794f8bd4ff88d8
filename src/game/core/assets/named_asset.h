#pragma once

#include "game/core/game.h"

#include <string>

namespace game {

/// A thing to show as a table's row names it: by its name, and that of the bundle in which it lies.
struct NamedAsset {
    /// The bundle name of what comes with the game itself.
    static constexpr const char* builtIn = "None";

    std::string name = {}, bundle = builtIn;

    /// A row that names no bundle mustn't end the game over a bundle that nobody offers.
    bool isBuiltIn() const { return bundle == builtIn || bundle.empty(); }
    bool operator==(const NamedAsset&) const = default;
};

}  // namespace game
