#pragma once

#include <cstddef>
#include <span>

namespace engine {

/// Bytes. No picture that the game downloads needs more.
inline constexpr std::size_t largestPictureFile = 10'000'000;

/// Throws `std::runtime_error` for what is no PNG or JPEG picture, and for one that would fill the memory: a small file
/// can unpack to gigabytes.
void checkPicture(std::span<const std::byte> file);

}  // namespace engine
