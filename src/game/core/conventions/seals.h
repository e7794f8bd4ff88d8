#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Seals (salted hashes) on lists of texts, by which the game knows those that it has written itself.
namespace game::Constants {

std::string createHash(const std::vector<std::string>& texts);
bool checkHash(const std::vector<std::string>& texts, std::string_view hash);

}  // namespace game::Constants
