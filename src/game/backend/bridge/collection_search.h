#pragma once

#include "engine/base/json.h"
#include "game/core/game.h"

#include <string_view>
#include <vector>

namespace game {

/// A search of the catalogue, for developers: "name:Energy; type:2" leaves the records whose members contain these
/// texts. Answers their indices, beginning with the record that is most like the whole search.
std::vector<std::size_t> searchRecords(const std::vector<Json>& records, std::string_view search);

}  // namespace game
