#pragma once

#include "engine/base/json.h"
#include "game/core/game.h"

#include <string_view>
#include <vector>

namespace game {

/// Developers find goods of the publisher by this: "name:Energy; type:2" leaves the records whose members contain these
/// texts. Answers the places of the records that are left, beginning with the one that is most like the whole search.
std::vector<std::size_t> searchRecords(const std::vector<Json>& records, std::string_view search);

}  // namespace game
