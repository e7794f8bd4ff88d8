#pragma once

namespace game {

/// The player's balances as the publisher's books have them. There are none yet.
class GameData {
public:
    static void StopListening() {}
    static void StartListening() {}
};

}  // namespace game
