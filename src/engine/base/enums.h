#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

/// For names in code and data, which are plain ASCII.
bool isSameName(std::string_view one, std::string_view otherInAnyLetterCase);

struct EnumMember {
    std::string name;
    long long value;
};

/// Reads a declaration list such as "None, Left = 8, Right".
std::vector<EnumMember> parseEnumMembers(std::string_view declaration);

/// Declares an enumeration together with the table of its names, in a namespace:
/// `NAMED_ENUM(TipState, Hidden, Shown = 4)`. Values are plain integers.
#define NAMED_ENUM(Name, ...)                                              \
    enum class Name : int { __VA_ARGS__ };                                 \
    inline std::string_view enumDeclaration(Name) { return #__VA_ARGS__; } \
    inline std::string_view enumTypeName(Name) { return #Name; }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { enumDeclaration(value); };

/// Every member in declared order.
template <NamedEnum E>
const std::vector<EnumMember>& enumMembers() {
    static const std::vector<EnumMember> members = parseEnumMembers(enumDeclaration(E{}));
    return members;
}

/// The declared name, or the number for a value without one.
template <NamedEnum E>
std::string enumName(E value) {
    for (const EnumMember& member : enumMembers<E>())
        if (member.value == static_cast<long long>(value)) return member.name;
    return std::to_string(static_cast<long long>(value));
}

const EnumMember* findEnumMember(const std::vector<EnumMember>& members, std::string_view name, bool ignoreCase);

/// The value of exactly this name.
template <NamedEnum E>
std::optional<E> enumValue(std::string_view name) {
    const EnumMember* member = findEnumMember(enumMembers<E>(), name, false);
    return member ? std::optional(static_cast<E>(member->value)) : std::nullopt;
}

template <NamedEnum E>
std::optional<E> enumValueIgnoringCase(std::string_view name) {
    const EnumMember* member = findEnumMember(enumMembers<E>(), name, true);
    return member ? std::optional(static_cast<E>(member->value)) : std::nullopt;
}

}  // namespace engine
