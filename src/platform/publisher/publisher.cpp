#include "platform/publisher/publisher.h"

#include "engine/assets/content.h"
#include "engine/base/date_time.h"

#include <utility>

namespace platform {

std::string Publisher::call(std::string_view method, const engine::Json& arguments) {
    if (method == "getConfigValue" && engine::Content::get().has("config/publisher.json")) {
        const auto all = engine::Json::parse(engine::Content::get().text("config/publisher.json"), nullptr, true, true);
        const auto found = all.find(arguments.at(0));
        return found == all.end() ? "" : found->dump();
    }
    if (method == "checkPrivacyPolicy") _messages.push_back({"PrivacyPolicyStatus", "true"});
    if (method == "requestServerTime")
        _messages.push_back(
            {"ServerTimeRequestSuccess", std::to_string(engine::DateTime::utcNow().toUnixMilliseconds())});
    if (method == "requestUserData")
        for (const char* name : {"ConfigUpdated", "TarvoGameDataAvailable", "UserDataAvailable"})
            _messages.push_back({name, ""});
    return "";
}

std::vector<Publisher::Message> Publisher::takeMessages() { return std::exchange(_messages, {}); }

}  // namespace platform
