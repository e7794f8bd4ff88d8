/*
 * Turns the declaration text of an enumeration into a table of names and values, and looks names
 * up in that table. The lookup hands back a pointer into the caller's vector, so it holds only
 * while that vector stays unchanged.
 */
#include "engine/base/enums.h"

#include <algorithm>
#include <cctype>

namespace engine {
namespace {

std::string_view trimmed(std::string_view text) {
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.front()))) text.remove_prefix(1);
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.remove_suffix(1);
    return text;
}

}  // namespace

bool isSameName(std::string_view one, std::string_view otherInAnyLetterCase) {
    return std::ranges::equal(one, otherInAnyLetterCase,
                              [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

std::vector<EnumMember> parseEnumMembers(std::string_view declaration) {
    std::vector<EnumMember> members;
    long long next = 0;
    while (!declaration.empty()) {
        // The last member has no comma behind it, so both cuts are limited to the end of the text.
        const std::size_t comma = std::min(declaration.find(','), declaration.size());
        const std::string_view member = trimmed(declaration.substr(0, comma));
        declaration.remove_prefix(std::min(comma + 1, declaration.size()));
        if (member.empty()) continue;
        const std::size_t equals = member.find('=');
        // Counting goes on from a given value: "None, Left = 8, Right" yields 0, 8 and 9. Base 0
        // also reads 0x10 as 16.
        if (equals != std::string_view::npos) next = std::stoll(std::string(member.substr(equals + 1)), nullptr, 0);
        members.push_back({std::string(trimmed(member.substr(0, equals))), next++});
    }
    return members;
}

const EnumMember* findEnumMember(const std::vector<EnumMember>& members, std::string_view name, bool ignoreCase) {
    const auto found = std::ranges::find_if(members, [&](const EnumMember& member) {
        return ignoreCase ? isSameName(member.name, name) : member.name == name;
    });
    return found == members.end() ? nullptr : &*found;
}

}  // namespace engine
