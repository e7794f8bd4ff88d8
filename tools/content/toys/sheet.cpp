/*
 * Makes one packed picture out of all frames of a toy's loop. Every frame is posed and
 * photographed on the same piece of screen, cropped to an area that all of them share, and copied
 * into a grid of equal cells. The grid is then halved again and again down to a single pixel, and
 * each copy is compressed. Colours stay multiplied by their opacity until `pack`, since averaging
 * relies on that.
 */
#include "toys/sheet.h"

#include "engine/render/packed_picture.h"

#include <stb_dxt.h>
#include <glm/glm.hpp>

#include <algorithm>
#include <array>

namespace tools {
namespace {

using glm::ivec2, glm::vec2, glm::vec3, glm::vec4;

/// Keeps neighbours out of each other's smaller copies.
constexpr int gap = 4;
// DXT compression works on squares of this many pixels.
constexpr int blockSide = 4;

/// Colours multiplied by their opacity, rows from the top down.
struct Picture {
    ivec2 size{0};
    // Reads `size`, which must therefore be declared first.
    std::vector<vec4> pixels = std::vector<vec4>(static_cast<std::size_t>(size.x) * size.y);

    // Does not check the place; callers ask `has` or clamp first.
    vec4& at(ivec2 p) { return pixels[static_cast<std::size_t>(p.y) * size.x + p.x]; }
    const vec4& at(ivec2 p) const { return pixels[static_cast<std::size_t>(p.y) * size.x + p.x]; }
    bool has(ivec2 p) const { return p.x >= 0 && p.y >= 0 && p.x < size.x && p.y < size.y; }
};

// Rounds up: 13 becomes 16, and 16 stays.
ivec2 wholeBlocks(ivec2 size) { return (size + blockSide - 1) / blockSide * blockSide; }

/// See-through pixels take the colour of what is next to them, so that edges stay clean when the picture is scaled.
/// Gives colours that are no longer multiplied.
Picture withFullColors(const Picture& picture) {
    Picture full{picture.size};
    for (ivec2 at(0); at.y < full.size.y; ++at.y)
        for (at.x = 0; at.x < full.size.x; ++at.x) {
            // Starts with the pixel itself and widens in rings while hardly any opacity has been
            // gathered. Dividing by the summed opacity gives a weighted average: (0.5, 0, 0) at
            // opacity 0.5 becomes full red. The opacity stored is still the pixel's own.
            vec4 sum = picture.at(at);
            for (int reach = 1; reach <= gap && sum.a < 0.01f; ++reach)
                for (const ivec2 way : {ivec2(1, 0), ivec2(-1, 0), ivec2(0, 1), ivec2(0, -1), ivec2(1, 1), ivec2(-1, 1),
                                        ivec2(1, -1), ivec2(-1, -1)})
                    if (const ivec2 other = at + way * reach; picture.has(other)) sum += picture.at(other);
            full.at(at) = vec4(sum.a > 0 ? vec3(sum) / sum.a : vec3(0), picture.at(at).a);
        }
    return full;
}

Picture halved(const Picture& picture) {
    // Odd sizes round down, so 5 becomes 2 and the last column is dropped. A side of 1 stays 1,
    // and the clamp below then reads the same pixel twice.
    Picture half{glm::max(picture.size / 2, ivec2(1))};
    for (ivec2 at(0); at.y < half.size.y; ++at.y)
        for (at.x = 0; at.x < half.size.x; ++at.x) {
            vec4 sum(0);
            for (const ivec2 part : {ivec2(0, 0), ivec2(1, 0), ivec2(0, 1), ivec2(1, 1)})
                sum += picture.at(glm::min(at * 2 + part, picture.size - 1));
            half.at(at) = sum / 4.f;
        }
    return half;
}

/// One smaller or larger copy, from its lowest row up.
std::vector<std::byte> pack(const Picture& picture) {
    const Picture full = withFullColors(picture);
    // Must leave room for 16 bytes per square, which is how far `next` moves.
    std::vector<std::byte> packed(engine::PackedPicture::sizeOf(full.size.x, full.size.y));
    auto* next = reinterpret_cast<unsigned char*>(packed.data());
    // Squares run from the bottom up, and so do the rows within them: pixel 0 is the lower left
    // one and pixel 4 lies right above it.
    for (int bottom = full.size.y - 1; bottom >= 0; bottom -= blockSide)
        for (int left = 0; left < full.size.x; left += blockSide, next += 16) {
            std::array<unsigned char, 4 * blockSide * blockSide> block;
            for (int i = 0; i < blockSide * blockSide; ++i) {
                const ivec2 at(left + i % blockSide, bottom - i / blockSide);
                // Copies smaller than a square repeat their border pixels to fill it.
                const vec4 color = glm::clamp(full.at(glm::clamp(at, ivec2(0), full.size - 1)), 0.f, 1.f);
                for (int part = 0; part < 4; ++part)
                    block[4 * i + part] = static_cast<unsigned char>(color[part] * 255 + 0.5f);
            }
            // The 1 asks for opacity as well, which makes the result 16 bytes long.
            stb_compress_dxt_block(next, block.data(), 1, STB_DXT_HIGHQUAL);
        }
    return packed;
}

std::string toFile(Picture picture) {
    engine::PackedPicture packed{picture.size.x, picture.size.y, {}};
    packed.copies.push_back(pack(picture));
    // A picture of 24 by 8 is followed by 12 by 4, 6 by 2, 3 by 1 and 1 by 1. Each is halved from
    // the multiplied colours, not from what `pack` has changed.
    while (picture.size.x > 1 || picture.size.y > 1) {
        picture = halved(picture);
        packed.copies.push_back(pack(picture));
    }
    return packed.toFile();
}

/// The part of the screen that the toy can fill in any of its poses: left, lower, right and upper edge.
vec4 edgesOf(const std::vector<Pose>& poses, const View& view) {
    constexpr float shadow = 0.2f;
    // Begins inside out, so that the first solid body sets both corners. The toy needs at least
    // one.
    vec2 low(1e3f), high(-1e3f);
    for (const Pose& pose : poses)
        for (const Body& body : pose.bodies()) {
            if (body.shape == ToyPart::Shape::Face || body.use != ToyPart::Use::Solid) continue;
            low = glm::min(low, view.toScreen(body.middle) - body.reach - shadow);
            high = glm::max(high, view.toScreen(body.middle) + body.reach + shadow);
        }
    return {low, high};
}

struct Area {
    ivec2 first, last;
};

/// What is not empty in any of the pictures.
Area usedArea(const std::vector<Picture>& pictures) {
    // Also begins inside out and takes its size from the first picture, so there must be one. A
    // single area for all frames keeps the toy from jumping between them.
    Area area{pictures[0].size - 1, ivec2(0)};
    for (const Picture& picture : pictures)
        for (ivec2 at(0); at.y < picture.size.y; ++at.y)
            for (at.x = 0; at.x < picture.size.x; ++at.x)
                if (picture.at(at).a > 0.01f) area = {glm::min(area.first, at), glm::max(area.last, at)};
    return area;
}

}  // namespace

Sheet makeSheet(const Toy& toy, const ToyLoop& loop) {
    const View view(loop.camera);
    std::vector<Pose> poses;
    for (int frame = 0; frame < loop.frames; ++frame) poses.emplace_back(toy, loop, frame);
    // Edges given by the camera are kept exactly, without cropping or margin, apart from rounding
    // the size up to whole squares.
    const std::optional<vec4>& wanted = loop.camera.edges;
    const vec4 edges = wanted ? *wanted : edgesOf(poses, view);
    const vec2 low(edges.x, edges.y);
    const ivec2 size = wholeBlocks(glm::ceil((vec2(edges.z, edges.w) - low) * view.pixelsPerMetre));
    std::vector<Picture> pictures;
    for (const Pose& pose : poses) pictures.push_back({size, takePhoto(toy, pose, view, low, size)});

    const Area area = wanted ? Area{ivec2(0), size - 1} : usedArea(pictures);
    const int margin = wanted ? 0 : gap;
    Sheet sheet;
    sheet.frames = loop.frames;
    // 8 frames make 6 columns and, rounded up below, 2 rows.
    sheet.columns = std::min(loop.frames, 6);
    // `last` is included, hence the 1: columns 0 to 20 with a margin of 4 need 29 and get 32. With
    // whole squares, two frames do not share one in the largest copy.
    sheet.frame = wholeBlocks(area.last - area.first + 1 + 2 * margin);
    // Where the origin falls within a frame, from its upper left corner. With `low` (-0.5, -0.2),
    // 100 pixels per metre and 120 rows it is (50, 100); an area from (10, 8) and a margin of 4
    // make that (44, 96).
    sheet.foot = ivec2(glm::round(vec2(-low.x * view.pixelsPerMetre, size.y + low.y * view.pixelsPerMetre))) -
                 area.first + margin;
    Picture all{sheet.frame * ivec2(sheet.columns, (loop.frames + sheet.columns - 1) / sheet.columns)};
    for (int frame = 0; frame < loop.frames; ++frame) {
        // With 6 columns, frame 7 goes to column 1, row 1.
        const ivec2 corner = sheet.frame * ivec2(frame % sheet.columns, frame / sheet.columns) + margin;
        for (ivec2 at = area.first; at.y <= area.last.y; ++at.y)
            for (at.x = area.first.x; at.x <= area.last.x; ++at.x)
                all.at(corner + at - area.first) = pictures[frame].at(at);
    }
    sheet.file = toFile(std::move(all));
    return sheet;
}

}  // namespace tools
