/*
 * Builds the web request that takes back a push message, with the address, application id and key
 * read from the environment.
 */
#include "game/services/push_rest_api.h"

#include "engine/net/http.h"
#include "game/core/game_log.h"

#include <cstdlib>

namespace game {
namespace {

std::string environmentSetting(const char* name) {
    // The null test below matters: making a std::string from a null pointer is undefined
    // behaviour.
    const char* value = std::getenv(name);
    return value ? value : "";
}

}  // namespace

std::optional<PushRestApi> PushRestApi::fromSettings() {
    PushRestApi api;
    api._baseAddress = environmentSetting("WHISKERFIELD_PUSH_URL");
    api.ApplicationId = environmentSetting("WHISKERFIELD_PUSH_APP_ID");
    api.RestAPIKey = environmentSetting("WHISKERFIELD_PUSH_KEY");
    // Only the address decides; a missing id or key still gives an object.
    return api._baseAddress.empty() ? std::nullopt : std::optional(api);
}

std::shared_ptr<HttpRequest> PushRestApi::cancel(const std::string& pushId) const {
    GameTrace::Log("Attempting DELETE Request");
    // Both ids are encoded, since a character such as & in them would change the address.
    return Http::get().send("DELETE",
                            _baseAddress + fmt::format("/api/v1/notifications/{0}?app_id={1}", urlEncoded(pushId),
                                                       urlEncoded(ApplicationId)),
                            {fmt::format("Authorization: Basic {0}", RestAPIKey)});
}

}  // namespace game
