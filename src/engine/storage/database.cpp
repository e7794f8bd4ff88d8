#include "engine/storage/database.h"

#include "engine/base/guarded.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <stdexcept>

namespace engine {
namespace {

constexpr int waitForOtherProgramMilliseconds = 2000;

void check(sqlite3* database, int result) {
    if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
        throw std::runtime_error(fmt::format("database: {}", sqlite3_errmsg(database)));
}

}  // namespace

void Statement::Finalize::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Statement::Statement(sqlite3* database, const char* sql) : database_(database) {
    sqlite3_stmt* prepared = nullptr;
    check(database, sqlite3_prepare_v2(database, sql, -1, &prepared, nullptr));
    statement_.reset(prepared);
}

Statement& Statement::bind(int place, std::string_view text) {
    // An empty view may point nowhere, which would store "no value".
    const char* start = text.empty() ? "" : text.data();
    check(database_, sqlite3_bind_text64(statement_.get(), place, start, text.size(), SQLITE_STATIC, SQLITE_UTF8));
    return *this;
}

Statement& Statement::bind(int place, std::int64_t number) {
    check(database_, sqlite3_bind_int64(statement_.get(), place, number));
    return *this;
}

bool Statement::step() {
    const int result = sqlite3_step(statement_.get());
    check(database_, result);
    return result == SQLITE_ROW;
}

bool Statement::isText(int column) const { return sqlite3_column_type(statement_.get(), column) == SQLITE_TEXT; }
bool Statement::isInteger(int column) const { return sqlite3_column_type(statement_.get(), column) == SQLITE_INTEGER; }
std::int64_t Statement::integer(int column) const { return sqlite3_column_int64(statement_.get(), column); }

std::string Statement::text(int column) const {
    const auto* start = reinterpret_cast<const char*>(sqlite3_column_text(statement_.get(), column));
    return std::string(start, static_cast<std::size_t>(sqlite3_column_bytes(statement_.get(), column)));
}

void Database::Close::operator()(sqlite3* database) const { sqlite3_close(database); }

Database::Database(const std::filesystem::path& folder, std::string_view name, const char* tables) {
    const bool inMemory = folder == ":memory:";
    const std::filesystem::path file = inMemory ? folder : folder / name;
    std::error_code ignored;  // opening the file tells what is wrong with the folder
    if (!inMemory) std::filesystem::create_directories(folder, ignored);

    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    database_.reset(opened);
    try {
        check(opened, result);
        if (sqlite3_db_readonly(opened, "main") == 1) throw std::runtime_error("it is read-only");
        sqlite3_busy_timeout(opened, waitForOtherProgramMilliseconds);
        run("PRAGMA journal_mode = WAL");
        run("PRAGMA synchronous = NORMAL");
        run(tables);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(
            fmt::format("can't keep progress in {}: {}. May its folder be written?", file.string(), error.what()));
    }
}

void Database::run(const char* sql) {
    check(database_.get(), sqlite3_exec(database_.get(), sql, nullptr, nullptr, nullptr));
}

Transaction::~Transaction() {
    if (database_) guarded("database", [this] { database_->run("ROLLBACK TO changes; RELEASE changes"); });
}

void Transaction::commit() {
    database_->run("RELEASE changes");
    database_ = nullptr;
}

}  // namespace engine
