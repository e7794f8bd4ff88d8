/*
 * Takes a text apart at its commas, looks up each piece as a name first and as a whole number
 * second, and joins the values bit by bit. One unreadable piece makes the whole text fail.
 */
#include "game/core/conventions/enum_names.h"

#include <algorithm>
#include <charconv>

namespace game {

std::optional<long long> Constants::findEnumNames(const std::vector<EnumMember>& members, std::string_view text) {
    long long value = 0;
    while (true) {
        const std::size_t comma = text.find(',');
        std::string_view name = text.substr(0, comma);
        // A blank piece gives `npos` here; the minimum turns that into removing everything.
        name.remove_prefix(std::min(name.find_first_not_of(" \t\r\n"), name.size()));
        name = name.substr(0, name.find_last_not_of(" \t\r\n") + 1);

        int number = 0;
        // The number must fill the whole piece and fit an `int`: "3x" is refused, and "1, 4" gives
        // 5.
        const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
        if (const EnumMember* member = findEnumMember(members, name, true))
            value |= member->value;
        else if (error == std::errc() && end == name.data() + name.size())
            value |= number;
        else
            return std::nullopt;
        if (comma == std::string_view::npos) return value;
        text.remove_prefix(comma + 1);
    }
}

}  // namespace game
