#pragma once

#include "engine/base/service.h"
#include "engine/storage/database.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// The device's small memory of the game: texts and whole numbers by key, kept from run to run.
///
/// Every change is whole: a game killed at any moment finds the old or the new value.
class KeyValueStore : public Service<KeyValueStore> {
public:
    static constexpr const char* fileName = "store.sqlite";

    /// Opens the store in `folder`, and makes both when missing; ":memory:" keeps nothing. Throws
    /// `std::runtime_error` when the folder can't be written or the file there is no store.
    explicit KeyValueStore(const std::filesystem::path& folder);

    /// The fallback stands for a missing key and for a value of the other type.
    std::string text(std::string_view key, std::string_view fallback = "") const;
    std::int64_t integer(std::string_view key, std::int64_t fallback = 0) const;
    bool has(std::string_view key) const;
    /// All keys, in the order of their bytes.
    std::vector<std::string> keys() const;

    void setText(std::string_view key, std::string_view value);
    void setInteger(std::string_view key, std::int64_t value);
    void erase(std::string_view key);
    /// Makes everything set so far outlast even a device that loses its power.
    void flush() { database_.flush(); }

private:
    /// No value, a text or a whole number.
    using Value = std::variant<std::monostate, std::string, std::int64_t>;
    const Value& valueOf(std::string_view key) const;
    void forget(std::string_view key);

    Database database_;
    /// What has been read and hasn't changed since: some of it is asked for in every frame.
    mutable std::map<std::string, Value, std::less<>> known_;
};

}  // namespace engine
