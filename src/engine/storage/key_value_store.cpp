/*
 * Keeps texts and whole numbers in one SQLite table and remembers in `known_` what was read. The
 * getters for a single key go through `valueOf`, which asks the database only for keys that aren't
 * remembered. Every change calls `forget` before it writes, so the next read fetches what the
 * database really holds, even after a failed write.
 */
#include "engine/storage/key_value_store.h"

#include <utility>

namespace engine {
namespace {

constexpr const char* replaceValue = "INSERT OR REPLACE INTO entries (key, value) VALUES (?, ?)";

}  // namespace

// `value` has no declared type, so SQLite keeps the text "12" a text and doesn't turn it into a
// number.
KeyValueStore::KeyValueStore(const std::filesystem::path& folder)
    : database_(folder, fileName, "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID") {}

// A missing key is remembered too, as an empty value, so asking again costs no query. The
// reference holds until `forget` drops that key, since new entries in a map leave the others in
// place.
const KeyValueStore::Value& KeyValueStore::valueOf(std::string_view key) const {
    if (const auto known = known_.find(key); known != known_.end()) return known->second;
    Statement select = database_.statement("SELECT value FROM entries WHERE key = ?");
    Value value;
    if (select.bind(1, key).step()) {
        if (select.isText()) value = select.text();
        if (select.isInteger()) value = select.integer();
    }
    return known_.emplace(key, std::move(value)).first->second;
}

void KeyValueStore::forget(std::string_view key) {
    if (const auto known = known_.find(key); known != known_.end()) known_.erase(known);
}

std::string KeyValueStore::text(std::string_view key, std::string_view fallback) const {
    const auto* text = std::get_if<std::string>(&valueOf(key));
    return text ? *text : std::string(fallback);
}

std::int64_t KeyValueStore::integer(std::string_view key, std::int64_t fallback) const {
    const auto* number = std::get_if<std::int64_t>(&valueOf(key));
    return number ? *number : fallback;
}

// Index 0 is the `std::monostate` that a missing key leaves.
bool KeyValueStore::has(std::string_view key) const { return valueOf(key).index() > 0; }

std::vector<std::string> KeyValueStore::keys() const {
    Statement select = database_.statement("SELECT key FROM entries ORDER BY key");
    std::vector<std::string> keys;
    while (select.step()) keys.push_back(select.text());
    return keys;
}

void KeyValueStore::setText(std::string_view key, std::string_view value) {
    forget(key);
    database_.statement(replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::setInteger(std::string_view key, std::int64_t value) {
    forget(key);
    database_.statement(replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::erase(std::string_view key) {
    forget(key);
    database_.statement("DELETE FROM entries WHERE key = ?").bind(1, key).step();
}

}  // namespace engine
