#include "engine/storage/key_value_store.h"

namespace engine {
namespace {

constexpr const char* selectValue = "SELECT value FROM entries WHERE key = ?";
constexpr const char* replaceValue = "INSERT OR REPLACE INTO entries (key, value) VALUES (?, ?)";

}  // namespace

KeyValueStore::KeyValueStore(const std::filesystem::path& folder)
    : database_(folder, fileName, "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID") {}

std::string KeyValueStore::text(std::string_view key, std::string_view fallback) const {
    Statement select = database_.statement(selectValue);
    return select.bind(1, key).step() && select.isText() ? select.text() : std::string(fallback);
}

std::int64_t KeyValueStore::integer(std::string_view key, std::int64_t fallback) const {
    Statement select = database_.statement(selectValue);
    return select.bind(1, key).step() && select.isInteger() ? select.integer() : fallback;
}

bool KeyValueStore::has(std::string_view key) const { return database_.statement(selectValue).bind(1, key).step(); }

std::vector<std::string> KeyValueStore::keys() const {
    Statement select = database_.statement("SELECT key FROM entries ORDER BY key");
    std::vector<std::string> keys;
    while (select.step()) keys.push_back(select.text());
    return keys;
}

void KeyValueStore::setText(std::string_view key, std::string_view value) {
    database_.statement(replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::setInteger(std::string_view key, std::int64_t value) {
    database_.statement(replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::erase(std::string_view key) {
    database_.statement("DELETE FROM entries WHERE key = ?").bind(1, key).step();
}

void KeyValueStore::flush() {
    // A change that waits for the disk takes all earlier ones along, and is much quicker than tidying up the journal.
    database_.run("PRAGMA synchronous = FULL");
    database_.run("PRAGMA user_version = 1");
    database_.run("PRAGMA synchronous = NORMAL");
}

}  // namespace engine
