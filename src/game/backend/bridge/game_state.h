#pragma once

#include <string>

namespace game {

/// The game state is the publisher's copy of the player's profile, with which another device can go on.
class GameState {
public:
    static void SaveProfile(const std::string& serializedData);
    /// Empty when there is no copy. A profile that waits on the device to replace it is taken instead, until
    /// it is dropped.
    static std::string LoadProfile();
    static bool HasReplacement();
    static void DropReplacement();
};

}  // namespace game
