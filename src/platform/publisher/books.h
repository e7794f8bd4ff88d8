#pragma once

#include "engine/base/json.h"
#include "engine/storage/database.h"
#include "platform/publisher/catalogue.h"

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// What the publisher (`Tarvo`) keeps of the player: amounts of goods, and texts such as the saved game.
class Books {
public:
    static constexpr const char* fileName = "books.sqlite";

    explicit Books(const std::filesystem::path& folder);

    /// Gives the player these amounts of those goods that the books don't know yet.
    void begin(const std::vector<Goods>& goods);
    /// Forgets everything.
    void clear();
    void replaceHoldings(const std::vector<Goods>& goods);

    int amountOf(const std::string& name) const;
    /// Everything of which the player has some.
    std::vector<Goods> holdings() const;

    /// Books all changes, or none when the player has too little for one of them. Answers what went over
    /// a limit and was lost, change by change.
    std::optional<std::vector<int>> book(const std::vector<Goods>& changes);

    /// The player can have no more than this from now on; 0 sets no limit.
    void setLimit(const std::string& name, int limit);

    /// Makes all goods booked so far outlast even a device that loses its power.
    void flushGoods();

    /// Keeps all that happens until its `commit`, or none of it.
    engine::Transaction together() { return engine::Transaction(database_); }

    /// The text under this key; empty when there is none.
    std::string text(std::string_view key) const;
    void setText(std::string_view key, std::string_view text);
    std::map<std::string, std::string> texts() const;
    void eraseText(std::string_view key);
    /// A text that is a JSON object; an empty object when there is none, or it can't be read.
    engine::Json json(std::string_view key) const;
    /// A text that is a whole number; none when there is none, or it can't be read.
    std::optional<std::int64_t> number(std::string_view key) const;

    /// Moves a text that will never change to where it can be looked up, but isn't listed among the `texts`.
    void archive(std::string_view key, std::string_view text);
    /// The archived text under this key; empty when there is none.
    std::string archived(std::string_view key) const;
    void clearArchive();

private:
    std::int64_t limitOf(const std::string& name) const;
    void setAmount(const std::string& name, std::int64_t amount);

    engine::Database database_;
    bool mayLoseGoods_ = true;
};

}  // namespace platform
