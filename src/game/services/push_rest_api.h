#pragma once

#include "game/core/game.h"

#include <memory>
#include <optional>
#include <string>

namespace engine {
class HttpRequest;
}

namespace game {

/// The push service's own address on the web, where a message that was asked for is taken back.
class PushRestApi {
public:
    /// Reads the environment's `WHISKERFIELD_PUSH_URL`, `WHISKERFIELD_PUSH_APP_ID` and `WHISKERFIELD_PUSH_KEY`, so that
    /// no key lies among the game's files. None without an address.
    static std::optional<PushRestApi> fromSettings();

    std::shared_ptr<HttpRequest> cancel(const std::string& pushId) const;

private:
    std::string _baseAddress, ApplicationId;
    /// A secret: it goes into no log.
    std::string RestAPIKey;
};

}  // namespace game
