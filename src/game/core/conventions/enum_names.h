#pragma once

#include "engine/base/enums.h"
#include "game/core/game.h"
#include "game/core/game_log.h"

#include <optional>
#include <string_view>
#include <vector>

/// Values of enumerations that tables and saves name.
namespace game::Constants {

/// Reads a name in any letter case, a number, or several names joined by commas.
std::optional<long long> findEnumNames(const std::vector<EnumMember>& members, std::string_view text);

/// The value that a table's text names; 0 with an error line when it names none.
template <NamedEnum E>
E ParseEnum(std::string_view text) {
    if (const auto value = findEnumNames(enumMembers<E>(), text)) return static_cast<E>(*value);
    GameLog::LogError("{} is not a member of the {} enumeration.", text, enumTypeName(E{}));
    return E{};
}

}  // namespace game::Constants
