#pragma once

#include <string>
#include <string_view>

namespace engine {
class HttpRequest;
}

namespace game {

/// The films' folder on the asset server, with a slash at its end.
std::string filmFolder();
/// Whether the server says that there is no such film, which may then exist in English.
bool isFilmMissing(const engine::HttpRequest& request);
/// The same address or file name with the English film.
std::string inEnglish(std::string address);

}  // namespace game
