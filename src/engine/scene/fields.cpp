/*
 * Runs a class's description with different visitors, to fill its members from JSON or to copy
 * them from another value, and converts times to and from JSON text. Reading takes three steps:
 * construct the reader, describe, then `finish`, which compares the members taken so far with
 * those the object holds. Copying describes the original first and the target second.
 */
#include "engine/scene/fields.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>

namespace engine {

FieldReader::FieldReader(const Json& object, FieldContext& context) : object_(object), context_(context) {
    if (!object.is_object()) throw ContentError("takes an object with named fields, not " + object.dump());
}

void FieldReader::visit(std::string_view name, void* value, const FieldType& type) {
    // Noted before the lookup, so that the list in `finish`'s error also names fields the object
    // lacks.
    known_.append(known_.empty() ? "" : ", ").append(name);
    const auto found = object_.find(name);
    if (found == object_.end()) return;
    // Counts as taken even if its value is then skipped or left out, so `finish` doesn't call it
    // unknown. The address identifies the member, so the object must not change meanwhile.
    taken_.push_back(&*found);
    if (found->is_null() && !type.canBeNone && context_.isForeign()) return;
    try {
        type.read(*found, value, context_);
    } catch (const std::exception& error) {
        // Each level puts its name in front, so a nested error reads like a path: "outer: inner:
        // problem".
        const std::string problem = std::string(name) + ": " + error.what();
        if (!context_.leavesOut(problem)) throw ContentError(problem);
    }
}

void FieldReader::visitOlder(std::string_view name, void* value, const FieldType& type,
                             const std::function<void()>& take) {
    if (!object_.contains(name)) return;
    visit(name, value, type);
    take();
}

void FieldReader::finish() const {
    if (taken_.size() == object_.size() || context_.isForeign()) return;
    for (const auto& [name, value] : object_.items())
        if (std::ranges::find(taken_, &value) == taken_.end())
            throw ContentError("has no field \"" + name + "\"; its fields: " + known_);
}

namespace {

struct Collector : Fields {
    std::vector<void*> values;
    void visit(std::string_view, void* value, const FieldType&) override { values.push_back(value); }
};

// Pairs members by position alone, without comparing names or types: both descriptions must list
// the same members in the same order. If the target lists more, `at` throws.
struct Copier : Fields {
    const std::vector<void*>& from;
    const Copies& copies;
    std::size_t next = 0;

    Copier(const std::vector<void*>& originals, const Copies& known) : from(originals), copies(known) {}
    void visit(std::string_view, void* value, const FieldType& type) override {
        type.copy(from.at(next++), value, copies);
    }
};

}  // namespace

void copyFields(const std::function<void(Fields&)>& describeFrom, const std::function<void(Fields&)>& describeTo,
                const Copies& copies) {
    Collector collector;
    describeFrom(collector);
    Copier copier(collector.values, copies);
    describeTo(copier);
}

void FieldCodec<DateTime>::read(const Json& json, DateTime& value, FieldContext&) {
    constexpr std::string_view start = "/Date(", end = ")/";
    const auto& text = json.get_ref<const std::string&>();
    if (!text.starts_with(start)) {
        const auto time = DateTime::parse(text, DateTimeKind::Unspecified);
        if (!time) throw ContentError(json.dump() + " is no time");
        value = *time;
        return;
    }
    std::int64_t milliseconds = 0;
    // Stops at the first character that is no digit, so `rest` begins at the closing ")/" or at an
    // offset such as "+0100)/".
    const auto [rest, error] = std::from_chars(text.data() + start.size(), text.data() + text.size(), milliseconds);
    if (error != std::errc() || !text.ends_with(end)) throw ContentError(json.dump() + " is no time");
    const DateTime time = DateTime::fromUnixMilliseconds(milliseconds);
    // The milliseconds already count from UTC, so the offset's digits aren't applied; its presence
    // only makes the result local.
    value = rest == end ? time : time.toLocal();
}

void FieldCodec<DateTime>::write(const DateTime& value, JsonText& text) {
    if (value.kind() == DateTimeKind::Utc) {
        text.written(fmt::format(R"("\/Date({})\/")", value.toUnixMilliseconds()));
        return;
    }
    const TimeSpan offset = value.utcOffset();
    // Local ticks less the offset give UTC: 13:00 at +01:00 becomes 12:00, written with "+0100".
    const DateTime utc((TimeSpan(value.ticks()) - offset).ticks(), DateTimeKind::Utc);
    text.written(fmt::format(R"("\/Date({}{}{:02}{:02})\/")", utc.toUnixMilliseconds(), offset < TimeSpan() ? '-' : '+',
                             std::abs(offset.hours()), std::abs(offset.minutes())));
}

}  // namespace engine
