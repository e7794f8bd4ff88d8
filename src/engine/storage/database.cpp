/*
 * Wraps an SQLite connection that can recover from a damaged file. The constructor opens and tests
 * the database; when that throws Damaged, it puts the file aside and falls back to the copy kept
 * beside it, or else to a new file. Once a file is open, its copy is renewed. The function check
 * turns SQLite's result codes into the exceptions that steer this: Damaged leads to a replacement,
 * while DiskFull and the rest end in an error for the caller.
 */
#include "engine/storage/database.h"

#include "engine/base/guarded.h"
#include "engine/storage/damaged_files.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <cerrno>
#include <map>
#include <string>
#include <utility>

namespace engine {
namespace {

constexpr const char* inMemory = ":memory:";
constexpr int waitForOtherProgramMilliseconds = 2000;

/// The file holds no whole database.
struct Damaged : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void check(sqlite3* database, int result) {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
    // Extended codes carry the main one in their low byte: SQLITE_IOERR_WRITE is 778, and 778 &
    // 0xff is 10, which is SQLITE_IOERR.
    const int reason = result & 0xff;
    const int systemError = sqlite3_system_errno(database);
    const bool hasNoRoom = systemError == ENOSPC || systemError == EDQUOT || systemError == EFBIG;
    if (reason == SQLITE_FULL || (reason == SQLITE_IOERR && hasNoRoom)) throw DiskFull();
    const std::string text = fmt::format("database: {}", sqlite3_errmsg(database));
    if (reason == SQLITE_CORRUPT || reason == SQLITE_NOTADB) throw Damaged(text);
    throw std::runtime_error(text);
}

std::filesystem::path withEnding(std::filesystem::path file, std::string_view ending) { return file += ending; }

/// The columns of each table, in one text.
std::map<std::string, std::string> columnsByTable(const Database& database) {
    // A key column is listed with its place in the primary key, the others with 0, so a table with
    // the key id and a column name gives "id 1, name 0, ". Column types aren't compared.
    auto columns = database.statement(
        "SELECT tables.name, columns.name, columns.pk FROM sqlite_master tables, pragma_table_info(tables.name) "
        "columns "
        "WHERE tables.type = 'table' ORDER BY tables.name, columns.cid");
    std::map<std::string, std::string> all;
    while (columns.step()) all[columns.text(0)] += fmt::format("{} {}, ", columns.text(1), columns.integer(2));
    return all;
}

/// Left behind, the journal would be taken for that of the copy.
void putAsideWithJournal(const std::filesystem::path& file) { putAside(file, {"-wal", "-shm"}); }

}  // namespace

void Statement::Finalize::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Statement::Statement(sqlite3* database, const char* sql) : database_(database) {
    sqlite3_stmt* prepared = nullptr;
    check(database, sqlite3_prepare_v2(database, sql, -1, &prepared, nullptr));
    statement_.reset(prepared);
}

// Places count from 1. With SQLITE_STATIC, SQLite keeps a pointer and makes no copy, so the text
// must outlive its use by the statement.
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
    // Asked for before the length, since this call may convert the value, and the length must be
    // that of the converted text.
    const auto* start = reinterpret_cast<const char*>(sqlite3_column_text(statement_.get(), column));
    return std::string(start, static_cast<std::size_t>(sqlite3_column_bytes(statement_.get(), column)));
}

// sqlite3_close refuses while a prepared statement is left, so statements must go before their
// database.
void Database::Close::operator()(sqlite3* database) const { sqlite3_close(database); }

Database::Database(const std::filesystem::path& folder, std::string_view name, const char* tables) {
    if (folder == inMemory) {
        open(folder, tables);
        return;
    }
    const std::filesystem::path file = folder / name;
    std::error_code ignored;  // opening the file tells what is wrong with the folder
    std::filesystem::create_directories(folder, ignored);
    try {
        try {
            // The last start may have ended between putting the file aside and taking its copy.
            if (!exists(file) && exists(copyOf(file))) throw Damaged("it is missing");
            open(file, tables);
        } catch (const Damaged& damage) {
            log::error("{} is damaged and put aside: {}", file.string(), damage.what());
            replaceDamaged(file, tables);
        }
        keepCopyOf(file);
    } catch (const DiskFull& full) {
        throw std::runtime_error(
            fmt::format("can't keep progress in {}: {}. Make some room and try again.", file.string(), full.what()));
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(
            fmt::format("can't keep progress in {}: {}. May its folder be written?", file.string(), error.what()));
    }
}

void Database::open(const std::filesystem::path& file, const char* tables) {
    // Asked before opening, which creates a missing file. When the file and its copy have both
    // proved damaged, the file has been moved away, so this is false and the new, empty one is
    // accepted.
    const bool hasCopy = exists(file) && exists(copyOf(file));
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    database_.reset(opened);
    if (result == SQLITE_CANTOPEN && exists(file)) throw Damaged("it can't be opened");
    check(opened, result);
    if (sqlite3_db_readonly(opened, "main") == 1) throw std::runtime_error("it is read-only");
    sqlite3_busy_timeout(opened, waitForOtherProgramMilliseconds);
    run("PRAGMA journal_mode = WAL");
    // In WAL mode this setting doesn't wait for the disk at each commit; a power cut may undo the
    // last ones, unless flush() has run since.
    run("PRAGMA synchronous = NORMAL");
    if (auto test = statement("PRAGMA quick_check(1)"); !test.step() || test.text() != "ok")
        throw Damaged("parts of it make no sense");
    // requireRoomFor opens an in-memory database itself, so leaving those out ends the recursion.
    if (file != inMemory) requireRoomFor(tables, hasCopy);
    // Runs at each opening, so the SQL must bear finding its tables already there.
    run(tables);
}

void Database::requireRoomFor(const char* tables, bool hasCopy) const {
    const auto found = columnsByTable(*this);
    bool hasAny = false;
    // The expected columns come from running the same SQL in an empty database in memory. A table
    // that the file lacks is no damage, as open() runs that SQL on the file afterwards.
    for (const auto& [table, columns] : columnsByTable(Database(inMemory, "", tables))) {
        const auto same = found.find(table);
        if (same == found.end()) continue;
        if (same->second != columns) throw Damaged(fmt::format("{} has the columns {}", table, same->second));
        hasAny = true;
    }
    // Such a file opens like a new one, and would cost the player everything.
    if (hasCopy && !hasAny) throw Damaged("it is empty");
}

void Database::replaceDamaged(const std::filesystem::path& file, const char* tables) {
    database_.reset();
    putAsideWithJournal(file);
    replacedFiles().push_back({file});
    if (exists(copyOf(file))) {
        try {
            // Copied under another name and then renamed, so that a half-written file never stands
            // in the real place. A stop before the rename leaves the file missing, which the
            // constructor takes as damage and so comes here again.
            const auto unfinished = withEnding(file, ".unfinished");
            std::filesystem::remove(unfinished);
            copy_file(copyOf(file), unfinished);
            std::filesystem::rename(unfinished, file);
            open(file, tables);
            replacedFiles().back().hasCopy = true;
            return;
        } catch (const Damaged& damage) {
            log::error("So is its copy: {}", damage.what());
            database_.reset();
            putAsideWithJournal(file);
        }
    }
    open(file, tables);
}

void Database::keepCopyOf(const std::filesystem::path& file) {
    // VACUUM INTO needs a target that is missing or empty, hence the removal. The former copy
    // stays until the rename puts a whole one in its place.
    const auto unfinished = withEnding(copyOf(file), ".unfinished");
    std::error_code ignored;
    std::filesystem::remove(unfinished, ignored);
    guarded("copy of the database", [&] {
        statement("VACUUM INTO ?").bind(1, unfinished.native()).step();
        std::filesystem::rename(unfinished, copyOf(file));
    });
    std::filesystem::remove(unfinished, ignored);
}

void Database::run(const char* sql) {
    check(database_.get(), sqlite3_exec(database_.get(), sql, nullptr, nullptr, nullptr));
}

// Not for use inside a Transaction, where SQLite refuses to change `synchronous`.
void Database::flush() {
    // A change that waits for the disk takes all earlier ones along, and is much quicker than tidying up the journal.
    run("PRAGMA synchronous = FULL");
    run("PRAGMA user_version = 1");
    run("PRAGMA synchronous = NORMAL");
}

Transaction::~Transaction() {
    // A pointer still set means that commit() didn't succeed. ROLLBACK TO undoes the changes but
    // leaves the savepoint open, so RELEASE must follow.
    if (database_) guarded("database", [this] { database_->run("ROLLBACK TO changes; RELEASE changes"); });
}

void Transaction::commit() {
    database_->run("RELEASE changes");
    // Cleared only after RELEASE has worked; if that throws, the destructor still rolls back.
    database_ = nullptr;
}

}  // namespace engine
