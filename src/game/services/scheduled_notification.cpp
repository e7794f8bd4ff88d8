/*
 * Turns a requested message into JSON and back, with the same keys on both sides: a key renamed in
 * one function alone makes the records unreadable.
 */
#include "game/services/scheduled_notification.h"

#include <stdexcept>

namespace game {
namespace {

// The format stops at whole seconds, so a fraction is lost on the way through JSON. The quoted Z
// is plain text and converts no time zone.
std::string written(DateTime time) { return time.format("yyyy-MM-dd'T'HH:mm:ss'Z'"); }

DateTime readTime(const Json& json) {
    const std::string text = json.get<std::string>();
    const auto time = DateTime::parse(text);
    // A time that can't be parsed fails the whole record instead of passing as a default time.
    if (!time) throw std::invalid_argument(text + " is no time");
    return *time;
}

// An empty text is stored as null, and orEmpty turns null back into an empty text, so a message
// without an Id or a cap survives the round trip.
Json textOrNull(const std::string& text) { return text.empty() ? Json() : Json(text); }
std::string orEmpty(const Json& json) { return json.is_null() ? "" : json.get<std::string>(); }

}  // namespace

Json ScheduledNotification::toJson() const {
    return {{"_recipients", recipients},
            {"_content", content},
            {"_schedule", schedule},
            {"Id", textOrNull(Id)},
            {"TimePushed", written(TimePushed)},
            {"ExpectedDeliveryTime", written(ExpectedDeliveryTime)},
            {"FrequencyName", textOrNull(FrequencyName)},
            {"IsScheduled", IsScheduled},
            {"Cancelled", Cancelled}};
}

ScheduledNotification ScheduledNotification::fromJson(const Json& json) {
    ScheduledNotification read;
    read.recipients = json.at("_recipients").get<int>();
    // Taken over as it stands, whatever its type; the other fields must have the expected one.
    read.content = json.at("_content");
    read.schedule = json.at("_schedule").get<int>();
    read.Id = orEmpty(json.at("Id"));
    read.TimePushed = readTime(json.at("TimePushed"));
    read.ExpectedDeliveryTime = readTime(json.at("ExpectedDeliveryTime"));
    read.FrequencyName = orEmpty(json.at("FrequencyName"));
    read.IsScheduled = json.at("IsScheduled").get<bool>();
    read.Cancelled = json.at("Cancelled").get<bool>();
    return read;
}

}  // namespace game
