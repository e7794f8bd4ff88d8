#pragma once

#include "engine/base/date_time.h"
#include "engine/base/json.h"
#include "engine/base/service.h"
#include "platform/late_answers.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// A stand-in for the service that brings push notifications to the player's device. It keeps what it was asked for,
/// and what it has delivered, in a file of its own. What comes due while the game is closed counts as delivered then.
///
/// All answers come on a later frame, with `update`.
class PushService : public engine::Service<PushService> {
public:
    struct Notice {
        std::string id, message;
        engine::DateTime due;
        bool isDelivered = false;
    };
    struct DeviceIds {
        std::string player;
        /// None while the device takes no messages.
        std::optional<std::string> token;
    };
    using Answer = std::function<void(const engine::Json& answer)>;
    using Handler = std::function<void(const Notice&)>;

    explicit PushService(const std::filesystem::path& folder);

    // What the game may ask
    /// The first handler hears of messages that come while the game runs, the second of those that the player opens.
    void start(Handler received, Handler opened);
    void requestIds(std::function<void(const DeviceIds&)> answer);
    /// The answer has "id" and "recipients", or "errors".
    void post(engine::Json notice, Answer success, Answer failure);
    /// The answer is empty, or says what went wrong.
    void cancel(std::string id, std::function<void(const std::string& error)> answer);
    void sendTag(const std::string& name, const std::string& value);
    /// Once a frame.
    void update();

    // What the driver may do
    const std::vector<Notice>& notices() const { return notices_; }
    const engine::Json& tags() const { return tags_; }
    /// Delivers a message now, without waiting until it is due. False for one that isn't waiting.
    bool deliver(std::string_view id);
    /// The player taps a message that was delivered.
    bool open(std::string_view id);

    /// The service refuses every request, or the player has forbidden messages.
    static inline bool refuses = false, isForbidden = false;

private:
    Notice* find(std::string_view id);
    void deliverDue(const Handler& tell);
    void save() const;

    std::filesystem::path file_;
    std::string player_;
    std::vector<Notice> notices_;
    engine::Json tags_ = engine::Json::object();
    LateAnswers answers_;
    Handler received_, opened_;
};

}  // namespace platform
