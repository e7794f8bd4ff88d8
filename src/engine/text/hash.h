#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The digest of some bytes in lower-case hexadecimal digits.
std::string sha1(std::string_view bytes);
std::string sha256(std::string_view bytes);

}  // namespace engine
