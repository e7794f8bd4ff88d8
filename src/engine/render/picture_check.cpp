#include "engine/render/picture_check.h"

#include <stb_image.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {
namespace {

using Bytes = std::span<const std::byte>;

constexpr std::array<std::uint8_t, 8> startOfPng{0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
constexpr std::array<std::uint8_t, 3> startOfJpeg{0xFF, 0xD8, 0xFF};
constexpr std::int64_t mostPixels = 4096 * 4096;

template <std::size_t size>
bool beginsWith(Bytes file, const std::array<std::uint8_t, size>& start) {
    return file.size() >= size && std::memcmp(file.data(), start.data(), size) == 0;
}

std::size_t numberAt(Bytes file, std::size_t place) {
    std::size_t number = 0;
    for (const std::byte each : file.subspan(place, 4)) number = number << 8 | std::to_integer<std::size_t>(each);
    return number;
}

/// The packed pixels, which lie in chunks: a length, a name, so many bytes and a sum of them.
std::string packedPixels(Bytes png) {
    constexpr std::size_t aroundChunk = 12;
    std::string packed;
    for (std::size_t place = startOfPng.size(); place + aroundChunk <= png.size();) {
        const std::size_t length = std::min(numberAt(png, place), png.size() - place - aroundChunk);
        const char* chunk = reinterpret_cast<const char*>(png.data()) + place + 4;
        if (std::memcmp(chunk, "IDAT", 4) == 0) packed.append(chunk + 4, length);
        place += length + aroundChunk;
    }
    return packed;
}

/// The library that reads the picture would go on unpacking for as long as something comes.
bool unpacksToMoreThan(std::size_t most, Bytes png) {
    constexpr std::size_t bestPacking = 1032, harmless = 256 << 20;
    if (png.size() * bestPacking < harmless) return false;
    const std::string packed = packedPixels(png);
    std::vector<char> pixels(most);
    return stbi_zlib_decode_buffer(pixels.data(), static_cast<int>(most), packed.data(),
                                   static_cast<int>(packed.size())) < 0;
}

}  // namespace

void checkPicture(Bytes file) {
    const bool isPng = beginsWith(file, startOfPng);
    if (!isPng && !beginsWith(file, startOfJpeg)) throw std::runtime_error("it is neither PNG nor JPEG");
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()), &width,
                               &height, &channels))
        throw std::runtime_error(stbi_failure_reason());
    if (std::int64_t{width} * height > mostPixels) throw std::runtime_error("it is too large");
    // Up to eight bytes for each pixel, and one for each row of each of the seven passes in which it may come.
    const std::size_t most = (static_cast<std::size_t>(width) + 7) * 8 * (static_cast<std::size_t>(height) + 7);
    if (isPng && unpacksToMoreThan(most, file)) throw std::runtime_error("there is more in it than its pixels");
}

}  // namespace engine
