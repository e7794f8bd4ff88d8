#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

/// The device has no room left for what should be kept.
struct DiskFull : std::runtime_error {
    DiskFull() : std::runtime_error("the disk is full") {}
};

/// One command to a database, with its values. What goes wrong throws `std::runtime_error`.
class Statement {
public:
    /// The text must outlast the statement.
    Statement& bind(int place, std::string_view text);
    Statement& bind(int place, std::int64_t number);
    /// Goes on to the next row of the answer; false when there is none.
    bool step();

    // A column of the row
    bool isText(int column = 0) const;
    bool isInteger(int column = 0) const;
    std::int64_t integer(int column = 0) const;
    std::string text(int column = 0) const;

private:
    friend class Database;
    Statement(sqlite3* database, const char* sql);
    struct Finalize {
        void operator()(sqlite3_stmt* statement) const;
    };

    sqlite3* database_;
    std::unique_ptr<sqlite3_stmt, Finalize> statement_;
};

/// A small database in one file. Every change is whole: a game killed at any moment finds the old or the new state.
class Database {
public:
    /// Opens the file in `folder`, and makes both when missing; the folder ":memory:" keeps nothing. `tables` makes
    /// what isn't there yet. Throws `std::runtime_error`, whose text the player understands, when that can't be done.
    ///
    /// A damaged file is put aside under another name. In its place, and in that of a lost one, comes the copy that was
    /// made at the last opening, else an empty one; `replacedFiles` tells of it.
    Database(const std::filesystem::path& folder, std::string_view name, const char* tables);

    Statement statement(const char* sql) const { return {database_.get(), sql}; }
    void run(const char* sql);
    /// Makes everything changed so far outlast even a device that loses its power.
    void flush();

private:
    void open(const std::filesystem::path& file, const char* tables);
    /// Throws when the file's tables have other columns than `tables`, or when it has none of them but a copy exists.
    void requireRoomFor(const char* tables, bool hasCopy) const;
    void replaceDamaged(const std::filesystem::path& file, const char* tables);
    void keepCopyOf(const std::filesystem::path& file);

    struct Close {
        void operator()(sqlite3* database) const;
    };
    std::unique_ptr<sqlite3, Close> database_;
};

/// Changes that only count together: without `commit` all of them are taken back. One may be part of another.
class Transaction {
public:
    explicit Transaction(Database& database) : database_(&database) { database.run("SAVEPOINT changes"); }
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    ~Transaction();
    void commit();

private:
    Database* database_;
};

}  // namespace engine
