#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// A picture as graphics cards draw it straight from a quarter of the memory: blocks of 4 by 4 pixels (BC3), with its
/// smaller copies, largest first. Programs that make content write it as a .dds file, with the lowest row first.
struct PackedPicture {
    int width = 0, height = 0;
    std::vector<std::vector<std::byte>> copies;

    /// The bytes of a copy; its sides are never less than a pixel.
    static std::size_t sizeOf(int width, int height);

    static bool isPacked(std::span<const std::byte> file);
    /// Throws std::runtime_error for a file that is damaged or of another kind.
    static PackedPicture read(std::span<const std::byte> file);
    std::string toFile() const;
};

}  // namespace engine
