#include "engine/storage/key_value_store.h"

#include <sqlite3.h>

#include <fmt/format.h>
#include <stdexcept>

namespace engine {
namespace {

constexpr int waitForOtherProgramMilliseconds = 2000;

void check(sqlite3* database, int result) {
    if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
        throw std::runtime_error(fmt::format("key-value store: {}", sqlite3_errmsg(database)));
}

void run(sqlite3* database, const char* sql) {
    check(database, sqlite3_exec(database, sql, nullptr, nullptr, nullptr));
}

class Statement {
public:
    Statement(sqlite3* database, const char* sql) : database_(database) {
        check(database, sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr));
    }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(statement_); }

    Statement& bind(int place, std::string_view text) {
        // An empty view may point nowhere, which would store "no value".
        const char* start = text.empty() ? "" : text.data();
        check(database_, sqlite3_bind_text64(statement_, place, start, text.size(), SQLITE_STATIC, SQLITE_UTF8));
        return *this;
    }
    Statement& bind(int place, std::int64_t number) {
        check(database_, sqlite3_bind_int64(statement_, place, number));
        return *this;
    }
    bool step() {
        const int result = sqlite3_step(statement_);
        check(database_, result);
        return result == SQLITE_ROW;
    }

    int type() const { return sqlite3_column_type(statement_, 0); }
    std::int64_t integer() const { return sqlite3_column_int64(statement_, 0); }
    std::string text() const {
        const auto* start = reinterpret_cast<const char*>(sqlite3_column_text(statement_, 0));
        return std::string(start, static_cast<std::size_t>(sqlite3_column_bytes(statement_, 0)));
    }

private:
    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
};

constexpr const char* selectValue = "SELECT value FROM entries WHERE key = ?";
constexpr const char* replaceValue = "INSERT OR REPLACE INTO entries (key, value) VALUES (?, ?)";

}  // namespace

void KeyValueStore::Close::operator()(sqlite3* database) const { sqlite3_close(database); }

KeyValueStore::KeyValueStore(const std::filesystem::path& folder) {
    const bool inMemory = folder == ":memory:";
    const std::filesystem::path file = inMemory ? folder : folder / "store.sqlite";
    std::error_code ignored;  // opening the file tells what is wrong with the folder
    if (!inMemory) std::filesystem::create_directories(folder, ignored);

    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    database_.reset(opened);
    try {
        check(opened, result);
        if (sqlite3_db_readonly(opened, "main") == 1) throw std::runtime_error("key-value store: it is read-only");
        sqlite3_busy_timeout(opened, waitForOtherProgramMilliseconds);
        run(opened, "PRAGMA journal_mode = WAL");
        run(opened, "PRAGMA synchronous = NORMAL");
        run(opened, "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("can't open {}: {}", file.string(), error.what()));
    }
}

std::string KeyValueStore::text(std::string_view key, std::string_view fallback) const {
    Statement select(database_.get(), selectValue);
    return select.bind(1, key).step() && select.type() == SQLITE_TEXT ? select.text() : std::string(fallback);
}

std::int64_t KeyValueStore::integer(std::string_view key, std::int64_t fallback) const {
    Statement select(database_.get(), selectValue);
    return select.bind(1, key).step() && select.type() == SQLITE_INTEGER ? select.integer() : fallback;
}

bool KeyValueStore::has(std::string_view key) const {
    return Statement(database_.get(), selectValue).bind(1, key).step();
}

std::vector<std::string> KeyValueStore::keys() const {
    Statement select(database_.get(), "SELECT key FROM entries ORDER BY key");
    std::vector<std::string> keys;
    while (select.step()) keys.push_back(select.text());
    return keys;
}

void KeyValueStore::setText(std::string_view key, std::string_view value) {
    Statement(database_.get(), replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::setInteger(std::string_view key, std::int64_t value) {
    Statement(database_.get(), replaceValue).bind(1, key).bind(2, value).step();
}

void KeyValueStore::erase(std::string_view key) {
    Statement(database_.get(), "DELETE FROM entries WHERE key = ?").bind(1, key).step();
}

void KeyValueStore::flush() { run(database_.get(), "PRAGMA wal_checkpoint(FULL)"); }

}  // namespace engine
