#pragma once

#include "engine/base/json.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The publisher's services, played by the game itself: calls go in by name, and messages come out on later frames.
class Publisher {
public:
    struct Message {
        std::string name, text;
    };

    /// Answers at once with a text, or with nothing.
    std::string call(std::string_view method, const engine::Json& arguments);
    /// What has come in by now, oldest first.
    std::vector<Message> takeMessages();

private:
    std::vector<Message> _messages;
};

}  // namespace platform
