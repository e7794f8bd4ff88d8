#pragma once

#include "game/core/game.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// An invitation that the player sent to friends at the social network.
struct GameRequest {
    std::string request;
    std::vector<std::string> to;

    void describe(Fields& fields);
};

/// The player at the social network.
struct SocialUser {
    std::optional<std::string> facebookUserId;
    /// The token is never saved.
    std::optional<std::string> facebookToken;
    std::optional<std::string> name;
    std::optional<std::vector<GameRequest>> invitesSent;
    /// Invited friends of whom we know already that they play.
    int invitesConvertedInInstallAmount = 0;

    void describe(Fields& fields);
};

}  // namespace game
