/*
 * Turns the bytes of a .dds file into a PackedPicture and back, without unpacking any pixels. Both
 * ways use a head of 32 words with the copies right behind it, so sizeOf alone tells where one
 * copy ends and the next begins. The head is checked before any size is taken from it.
 */
#include "engine/render/packed_picture.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

// The first letter goes into the lowest byte, so on a little-endian machine the word lies in
// memory just as the text does, and isPacked can compare it with the file byte by byte.
constexpr std::uint32_t word(const char (&text)[5]) {
    return std::uint32_t(text[0]) | std::uint32_t(text[1]) << 8 | std::uint32_t(text[2]) << 16 |
           std::uint32_t(text[3]) << 24;
}

/// The head of a .dds file, in words.
using Head = std::array<std::uint32_t, 32>;
enum HeadWord {
    Magic,
    HeadSize,
    Flags,
    Height,
    Width,
    LinearSize,
    CopyCount = 7,
    FormatSize = 19,
    FormatFlags,
    Format,
    Caps = 27
};
constexpr std::uint32_t magic = word("DDS "), bc3 = word("DXT5");
constexpr int largestSide = 16384;

}  // namespace

std::size_t PackedPicture::sizeOf(int width, int height) {
    // A block that is only partly used still takes its 16 bytes: 10 by 6 pixels are 3 by 2 blocks,
    // so 96 bytes.
    const auto blocks = [](int side) { return static_cast<std::size_t>(std::max(side, 1) + 3) / 4; };
    return blocks(width) * blocks(height) * 16;
}

bool PackedPicture::isPacked(std::span<const std::byte> file) {
    return file.size() >= sizeof(Head) && std::memcmp(file.data(), &magic, sizeof magic) == 0;
}

PackedPicture PackedPicture::read(std::span<const std::byte> file) {
    Head head;
    if (!isPacked(file)) throw std::runtime_error("this is no packed picture");
    std::memcpy(head.data(), file.data(), sizeof head);
    if (head[Format] != bc3 || std::max(head[Width], head[Height]) > largestSide || !head[Width] || !head[Height])
        throw std::runtime_error("packed pictures of this kind can't be read");
    PackedPicture picture{static_cast<int>(head[Width]), static_cast<int>(head[Height]), {}};
    std::span<const std::byte> rest = file.subspan(sizeof head);
    // A count of 0 is read as one copy, and 15 are enough to halve a side of 16384 down to 1. An 8
    // by 8 picture with four copies takes 64, 16, 16 and 16 bytes. Bytes after the last copy are
    // ignored.
    for (std::uint32_t copy = 0; copy < std::clamp(head[CopyCount], 1u, 15u); ++copy) {
        const std::size_t size = sizeOf(picture.width >> copy, picture.height >> copy);
        if (size > rest.size()) throw std::runtime_error("the packed picture is cut off");
        picture.copies.emplace_back(rest.begin(), rest.begin() + static_cast<std::ptrdiff_t>(size));
        rest = rest.subspan(size);
    }
    return picture;
}

std::string PackedPicture::toFile() const {
    Head head{};
    head[Magic] = magic, head[HeadSize] = 124, head[Flags] = 0xA1007;
    head[Height] = static_cast<std::uint32_t>(height), head[Width] = static_cast<std::uint32_t>(width);
    head[LinearSize] = static_cast<std::uint32_t>(sizeOf(width, height));
    head[CopyCount] = static_cast<std::uint32_t>(copies.size());
    head[FormatSize] = 32, head[FormatFlags] = 4, head[Format] = bc3, head[Caps] = 0x401008;
    std::string file(reinterpret_cast<const char*>(head.data()), sizeof head);
    for (const auto& copy : copies) file.append(reinterpret_cast<const char*>(copy.data()), copy.size());
    return file;
}

}  // namespace engine
