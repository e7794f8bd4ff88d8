/*
 * Keeps a list of notices, each waiting or delivered, and writes it to a file whenever it changes.
 * Requests for ids, posts and cancellations are only queued; `update` carries them out and then
 * delivers what is due. Because they run late, they see the settings and the list as they are at
 * that moment, not as they were when the game asked.
 */
#include "platform/push_service.h"

#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/scene/fields.h"
#include "engine/storage/files.h"
#include "platform/new_number.h"

#include <algorithm>
#include <ctime>
#include <iomanip>
#include <locale>
#include <sstream>

namespace platform {
namespace {

using engine::DateTime;
using engine::Json;
using engine::TimeSpan;

/// How many delivered messages can still be read.
constexpr std::size_t longestMemory = 50;

/// "Wednesday, 01 May 2024 12:30:00", in UTC.
std::optional<DateTime> readDate(const std::string& text) {
    std::tm time{};
    std::istringstream words(text);
    // The names of days and months are read in English, whatever locale the program has set.
    words.imbue(std::locale::classic());
    words >> std::get_time(&time, "%A, %d %B %Y %H:%M:%S");
    if (words.fail()) return std::nullopt;
    // `std::tm` counts years from 1900 and months from 0, so May 2024 is read as 124 and 4. The
    // time 12:30:00 adds 45000 seconds to the start of the day.
    return DateTime::onDay(time.tm_year + 1900, time.tm_mon + 1, time.tm_mday) +
           TimeSpan::fromSeconds(time.tm_hour * 3600 + time.tm_min * 60 + time.tm_sec);
}

}  // namespace

PushService::PushService(const std::filesystem::path& folder) : file_(folder / "push.json") {
    try {
        if (std::filesystem::exists(file_)) {
            const Json saved = engine::parseForeignJson(engine::readFile(file_));
            player_ = saved.at("player");
            tags_ = saved.at("tags");
            for (const Json& notice : saved.at("notices"))
                notices_.push_back(
                    {notice.at("id"), notice.at("message"),
                     DateTime::fromUnixMilliseconds(engine::numberFromJson<std::int64_t>(notice.at("due"))),
                     notice.at("isDelivered")});
        }
    } catch (const std::exception& error) {
        // A broken file doesn't stop the start. Notices read before the failure are dropped too,
        // so that no partial list remains, while a player id that was already read is kept.
        engine::log::warning("The messages that were to come are lost: {}", error.what());
        notices_.clear();
    }
    if (player_.empty()) player_ = newNumber() + newNumber();
    // No handler is known yet, so what came due while the game was closed is marked as delivered
    // and nobody is told.
    deliverDue({});
}

// The keys and the milliseconds must match what the constructor reads, or the next start loses the
// notices.
void PushService::save() const {
    Json notices = Json::array();
    for (const Notice& notice : notices_)
        notices.push_back({{"id", notice.id},
                           {"message", notice.message},
                           {"due", notice.due.toUnixMilliseconds()},
                           {"isDelivered", notice.isDelivered}});
    engine::guarded("messages to come", [&] {
        engine::writeFile(file_, Json{{"player", player_}, {"tags", tags_}, {"notices", notices}}.dump());
    });
}

// The pointer leads into the vector, so it holds only until a notice is added or erased.
PushService::Notice* PushService::find(std::string_view id) {
    const auto found = std::ranges::find(notices_, id, &Notice::id);
    return found == notices_.end() ? nullptr : &*found;
}

// What the game may ask

void PushService::start(Handler received, Handler opened) {
    received_ = std::move(received);
    opened_ = std::move(opened);
}

void PushService::requestIds(std::function<void(const DeviceIds&)> answer) {
    answers_.add([this, answer = std::move(answer)] {
        answer({player_, isForbidden ? std::nullopt : std::optional("token-" + player_)});
    });
}

void PushService::post(Json notice, Answer success, Answer failure) {
    answers_.add([this, notice = std::move(notice), success = std::move(success), failure = std::move(failure)] {
        // Without "send_after" the notice is due at once. A date that can't be read leaves `due`
        // empty, which fails the request below instead of sending the message at a wrong time.
        const auto due = notice.contains("send_after") ? readDate(notice["send_after"]) : DateTime::utcNow();
        const Json& addressees = notice.at("include_player_ids");
        // The notice has to name this player among its addressees; that is why a success always
        // reports one recipient.
        if (refuses || !due || std::ranges::find(addressees, Json(player_)) == addressees.end())
            return failure(Json{{"errors", {refuses ? "refused" : "wrong request"}}});
        notices_.push_back({newNumber(), notice.at("contents").at("en"), *due});
        save();
        success(Json{{"id", notices_.back().id}, {"recipients", 1}});
    });
}

void PushService::cancel(std::string id, std::function<void(const std::string& error)> answer) {
    answers_.add([this, id = std::move(id), answer = std::move(answer)] {
        if (refuses) return answer("refused");
        // What the player has seen can't be taken back, which is no error.
        if (std::erase_if(notices_, [&](const Notice& notice) { return notice.id == id && !notice.isDelivered; }))
            save();
        // An id that isn't in the list gets the same empty answer, so cancelling twice does no
        // harm.
        answer("");
    });
}

void PushService::sendTag(const std::string& name, const std::string& value) {
    tags_[name] = value;
    save();
}

// Any outstanding answer holds back delivery, not just that of a cancellation, so a due message
// may come some frames late.
void PushService::update() {
    answers_.give("push service");
    // One that is being cancelled mustn't come.
    if (answers_.areAllGiven()) deliverDue(received_);
}

void PushService::deliverDue(const Handler& tell) {
    const DateTime now = DateTime::utcNow();
    // The handlers get copies, because the list is trimmed before they run and they may change it
    // themselves.
    std::vector<Notice> delivered;
    for (Notice& notice : notices_) {
        if (notice.isDelivered || notice.due > now) continue;
        notice.isDelivered = true;
        delivered.push_back(notice);
    }
    if (delivered.empty()) return;
    // Only delivered notices are dropped, those nearest the front of the list first; waiting ones
    // stay however many there are. With 52 delivered, two go and 50 remain.
    for (auto old = std::ranges::count_if(notices_, &Notice::isDelivered); old > static_cast<long>(longestMemory);
         --old)
        notices_.erase(std::ranges::find_if(notices_, &Notice::isDelivered));
    // Saved before anyone is told, so that a handler that fails can't make the same message come
    // again after a restart.
    save();
    for (const Notice& notice : delivered)
        if (tell) engine::guarded("push message", [&] { tell(notice); });
}

// What the driver may do

bool PushService::deliver(std::string_view id) {
    Notice* notice = find(id);
    if (!notice || notice->isDelivered) return false;
    // Moving the due time to now sends the notice down the usual path. Others that happen to be
    // due go out with it.
    notice->due = DateTime::utcNow();
    deliverDue(received_);
    return true;
}

bool PushService::open(std::string_view id) {
    const Notice* notice = find(id);
    if (!notice || !notice->isDelivered) return false;
    // The handler gets a copy, since it may change the list that `notice` points into. Nothing is
    // marked, so a message can be opened again.
    if (opened_) opened_(Notice(*notice));
    return true;
}

}  // namespace platform
