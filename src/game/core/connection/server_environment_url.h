#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// The servers that a build can work with.
NAMED_ENUM(ServerEnvironments, DEV, STAGING, PROD1, PROD2, MAX)

/// Where the assets of one environment are.
struct ServerEnvironmentUrl {
    ServerEnvironments environment = ServerEnvironments::DEV;
    std::string url;

    void describe(Fields& fields) {
        fields("environment", environment);
        fields("url", url);
    }
};

}  // namespace game
