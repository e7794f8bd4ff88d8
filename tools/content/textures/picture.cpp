/*
 * Paints pictures in memory from distance functions and writes them as PNG. Distances from line,
 * arch and joined are negative inside a shape, and fill turns such a distance into how much of
 * each pixel is covered. Both fill and color keep colours multiplied by their alpha, which save
 * divides out again.
 */
#include "textures/picture.h"

#include <stb_image_write.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace tools {

using glm::vec2, glm::vec3, glm::vec4;

vec3 rgb(unsigned color) { return vec3((color >> 16) & 255, (color >> 8) & 255, color & 255) / 255.f; }

float line(vec2 p, vec2 from, vec2 to, float radius) {
    const vec2 way = to - from;
    // The bound of 1e-6 lets a line of no length become a disc instead of dividing by zero.
    return glm::distance(
               p, from + way * glm::clamp(glm::dot(p - from, way) / glm::max(glm::dot(way, way), 1e-6f), 0.f, 1.f)) -
           radius;
}

float arch(vec2 p, vec2 middle, float half, float high, float radius) {
    float nearest = 9;
    for (int i = 0; i < 8; ++i) {
        const auto at = [&](int step) {
            const float t = static_cast<float>(step) / 4 - 1;
            // With high at 0.1 the ends lie 0.05 below the middle and the top 0.05 above it; a
            // negative value turns the arch over.
            return middle + vec2(half * t, high * (t * t - 0.5f));
        };
        nearest = std::min(nearest, line(p, at(i), at(i + 1), radius));
    }
    return nearest;
}

float joined(float a, float b, float blend) {
    // Equal distances give a share of 0.5 and a result that is a quarter of blend lower; once they
    // differ by blend, the smaller one is left as it is.
    const float share = glm::clamp(0.5f + 0.5f * (b - a) / blend, 0.f, 1.f);
    return glm::mix(b, a, share) - blend * share * (1 - share);
}

Picture::Picture(int width, int height)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height, vec4(0)) {}

void Picture::fill(const std::function<float(vec2)>& shape, const vec3& color, float alpha, float soft) {
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            const float part = alpha * glm::clamp(0.5f - shape(vec2(x, y) + 0.5f) / soft, 0.f, 1.f);
            vec4& pixel = pixels_[static_cast<std::size_t>(y) * width_ + x];
            pixel = pixel * (1 - part) + vec4(color, 1) * part;
        }
}

void Picture::color(const std::function<vec4(vec2)>& at) {
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            const vec2 part = (vec2(x, y) + 0.5f) / vec2(width_, height_) * 2.f - 1.f;
            const vec4 color = at({part.x, -part.y});
            pixels_[static_cast<std::size_t>(y) * width_ + x] = vec4(vec3(color) * color.a, color.a);
        }
}

void Picture::save(const std::filesystem::path& file) const {
    std::vector<std::uint8_t> bytes;
    bytes.reserve(pixels_.size() * 4);
    for (const vec4& pixel : pixels_) {
        // The bound keeps pixels with no alpha from dividing zero by zero; they are written as
        // black.
        const vec3 color = vec3(pixel) / std::max(pixel.a, 1e-4f);
        for (const float part : {color.r, color.g, color.b, pixel.a})
            bytes.push_back(static_cast<std::uint8_t>(std::lround(255 * glm::clamp(part, 0.f, 1.f))));
    }
    if (!stbi_write_png(file.c_str(), width_, height_, 4, bytes.data(), 0))
        throw std::runtime_error("can't write " + file.string());
}

}  // namespace tools
