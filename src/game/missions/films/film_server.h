#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {
class HttpRequest;
}

namespace game {

/// In bytes.
inline constexpr std::size_t largestFilm = 500'000'000;

/// The films' folder on the asset server, with a slash at its end.
std::string filmFolder();
/// Whether the server says that there is no such film, which may then exist in English.
bool isFilmMissing(const engine::HttpRequest& request);
/// The same address or file name with the English film.
std::string inEnglish(std::string address);

}  // namespace game
