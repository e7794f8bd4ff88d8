/*
 * Stores the player's goods and texts in one SQLite database with three tables: amounts by name,
 * live texts by key, and archived texts that `texts` doesn't list. Limits are ordinary texts whose
 * key begins with "limit ", so `clear` forgets them too, and `book` reads them back through
 * `number`. Work on several rows runs in a transaction that only counts once `commit` is reached,
 * so leaving early by a return or an exception undoes it.
 */
#include "platform/publisher/books.h"

#include "engine/base/foreign_json.h"
#include "engine/base/log.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <limits>

namespace platform {
namespace {

// The CHECK lets the database itself refuse an amount below 0, while the primary keys let the
// INSERTs below replace or skip a row that is already there.
constexpr const char* tables = R"(
    CREATE TABLE IF NOT EXISTS holdings (name TEXT PRIMARY KEY, amount INTEGER NOT NULL CHECK (amount >= 0)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS texts (key TEXT PRIMARY KEY, text TEXT NOT NULL) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS archive (key TEXT PRIMARY KEY, text TEXT NOT NULL) WITHOUT ROWID;
)";

// Amounts are stored in 64 bits but handed out as int, so 2147483647 is the most that a reader
// sees.
constexpr std::int64_t mostAmount = std::numeric_limits<int>::max();

int heldAmount(std::int64_t written) { return static_cast<int>(std::clamp(written, std::int64_t{0}, mostAmount)); }

}  // namespace

Books::Books(const std::filesystem::path& folder) : database_(folder, fileName, tables) {}

void Books::begin(const std::vector<Goods>& goods) {
    engine::Transaction transaction(database_);
    // A row that exists is left alone even when its amount is 0, so a player who has spent
    // everything gets no second starting amount.
    for (const auto& [name, amount] : goods)
        database_.statement("INSERT OR IGNORE INTO holdings VALUES (?, ?)").bind(1, name).bind(2, amount).step();
    transaction.commit();
}

void Books::clear() {
    engine::Transaction transaction(database_);
    database_.run("DELETE FROM holdings; DELETE FROM texts; DELETE FROM archive");
    transaction.commit();
}

void Books::replaceHoldings(const std::vector<Goods>& goods) {
    engine::Transaction transaction(database_);
    database_.run("DELETE FROM holdings");
    // Limits aren't applied here, and of a name that is listed twice the last amount stays. If a
    // write throws, the deleted holdings come back with the transaction.
    for (const auto& [name, amount] : goods) setAmount(name, amount);
    transaction.commit();
}

void Books::flushGoods() {
    if (!mayLoseGoods_) return;
    database_.flush();
    // Reset only after the flush has returned: if it throws, the next call tries again.
    mayLoseGoods_ = false;
}

void Books::setAmount(const std::string& name, std::int64_t amount) {
    mayLoseGoods_ = true;
    database_.statement("INSERT OR REPLACE INTO holdings VALUES (?, ?)").bind(1, name).bind(2, amount).step();
}

int Books::amountOf(const std::string& name) const {
    auto select = database_.statement("SELECT amount FROM holdings WHERE name = ?");
    return select.bind(1, name).step() ? heldAmount(select.integer()) : 0;
}

std::vector<Goods> Books::holdings() const {
    auto select = database_.statement("SELECT name, amount FROM holdings WHERE amount > 0 ORDER BY name");
    std::vector<Goods> goods;
    while (select.step()) goods.push_back({select.text(0), heldAmount(select.integer(1))});
    return goods;
}

// Each change reads the amount that the changes before it have left. With 5 in the books, changes
// of -3 and -3 give 2, then -1: the answer is none, and the missing `commit` undoes the first
// change too.
std::optional<std::vector<int>> Books::book(const std::vector<Goods>& changes) {
    engine::Transaction transaction(database_);
    std::vector<int> lost;
    for (const auto& [name, change] : changes) {
        // Computed in 64 bits, where the sum of two ints can't overflow.
        const std::int64_t before = amountOf(name), wanted = before + change;
        if (wanted < 0) return std::nullopt;
        // A limit cuts gains but takes nothing that the player already has. With a limit of 100,
        // 90 + 20 becomes 100 and 10 are lost; 120 - 5 becomes 115 and nothing is lost; 120 + 5
        // stays 120 and 5 are lost.
        const std::int64_t amount = std::min(wanted, std::max(before, limitOf(name)));
        lost.push_back(static_cast<int>(wanted - amount));
        setAmount(name, amount);
    }
    transaction.commit();
    return lost;
}

void Books::setLimit(const std::string& name, int limit) {
    // A negative limit also counts as none. Amounts already above a new limit stay as they are.
    limit > 0 ? setText("limit " + name, std::to_string(limit)) : eraseText("limit " + name);
}

std::int64_t Books::limitOf(const std::string& name) const {
    // Without a limit, or with one beyond int, the range of int is the limit.
    return std::min(number("limit " + name).value_or(mostAmount), mostAmount);
}

std::string Books::text(std::string_view key) const {
    auto select = database_.statement("SELECT text FROM texts WHERE key = ?");
    return select.bind(1, key).step() ? select.text() : "";
}

void Books::setText(std::string_view key, std::string_view text) {
    database_.statement("INSERT OR REPLACE INTO texts VALUES (?, ?)").bind(1, key).bind(2, text).step();
}

std::map<std::string, std::string> Books::texts() const {
    auto select = database_.statement("SELECT key, text FROM texts");
    std::map<std::string, std::string> all;
    while (select.step()) all[select.text(0)] = select.text(1);
    return all;
}

void Books::eraseText(std::string_view key) {
    database_.statement("DELETE FROM texts WHERE key = ?").bind(1, key).step();
}

void Books::archive(std::string_view key, std::string_view text) {
    // Written to the archive before it is erased from the texts, so a stop between the two leaves
    // it in both places rather than in neither.
    database_.statement("INSERT OR REPLACE INTO archive VALUES (?, ?)").bind(1, key).bind(2, text).step();
    eraseText(key);
}

std::string Books::archived(std::string_view key) const {
    auto select = database_.statement("SELECT text FROM archive WHERE key = ?");
    return select.bind(1, key).step() ? select.text() : "";
}

void Books::clearArchive() { database_.run("DELETE FROM archive"); }

engine::Json Books::json(std::string_view key) const {
    const std::string kept = text(key);
    if (kept.empty()) return engine::Json::object();
    engine::Json read = engine::foreignJsonOrNull(kept);
    // Valid JSON of another kind, such as a list, is turned down like broken text, so callers can
    // look up members at once.
    if (read.is_object()) return read;
    engine::log::error("The publisher's books hold no JSON under \"{}\"", key);
    return engine::Json::object();
}

std::optional<std::int64_t> Books::number(std::string_view key) const {
    const std::string kept = text(key);
    if (kept.empty()) return std::nullopt;
    std::int64_t read = 0;
    const char* end = kept.data() + kept.size();
    // The whole text must be the number: "12x" stops before the end, and a number too big for 64
    // bits gives an error code. Both are logged and answered with none.
    if (std::from_chars(kept.data(), end, read) == std::from_chars_result{end, std::errc()}) return read;
    engine::log::error("The publisher's books hold no number under \"{}\"", key);
    return std::nullopt;
}

}  // namespace platform
