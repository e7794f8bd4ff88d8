/*
 * Renders a mesh in software and writes it as a small PNG with a transparent background.
 * savePortrait fits the first shape into the picture, lights its corners with shaded and hands the
 * triangles to Photo, whose depth buffer keeps the nearest sample. Drawing happens at four times
 * the final width and height, and save averages the samples into pixels, so it has to follow the
 * last draw. The eye looks along +z without perspective, so a smaller z is nearer.
 */
#include "meshes/portrait.h"

#include <stb_image_write.h>
#include <glm/glm.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <vector>

namespace tools {
namespace {

using glm::vec2, glm::vec3, glm::vec4;

constexpr int size = 256, samples = 4, side = size * samples;
constexpr float margin = 0.04f;

/// Light from the upper left, a soft highlight, and an edge that stands out on white.
vec3 shaded(const vec3& base, const vec3& normal) {
    const vec3 toLight = glm::normalize(vec3(-0.5f, 0.7f, -0.8f)), toEye(0, 0, -1);
    // The normal has to have unit length. Light runs from 0.72 on sides turned away to 1.08
    // towards the light; the edge is 0 where the normal points at the eye and 1 at the outline,
    // and squaring it keeps the tint close to there.
    const float light = 0.72f + 0.36f * std::max(0.f, glm::dot(normal, toLight)),
                shine = 0.45f * std::pow(std::max(0.f, glm::dot(normal, glm::normalize(toLight + toEye))), 26.f),
                edge = 1 - std::max(0.f, -normal.z);
    return glm::min(base * light * glm::mix(vec3(1), vec3(0.62f, 0.60f, 0.78f), edge * edge) + shine, vec3(1));
}

class Photo {
public:
    Photo() : depths_(side * side, 1e9f), colors_(side * side) {}

    void draw(const std::array<vec3, 3>& places, const std::array<vec3, 3>& colors) {
        const vec2 a(places[0]), b(places[1]), c(places[2]);
        const float area = cross(b - a, c - a);
        // A triangle seen edge-on covers nothing, and its area would ruin the divisions below.
        if (std::abs(area) < 1e-6f) return;
        const vec2 low = glm::max(glm::min(a, glm::min(b, c)), vec2(0)),
                   high = glm::min(glm::max(a, glm::max(b, c)), vec2(side - 1));
        for (int y = static_cast<int>(low.y); y <= static_cast<int>(high.y); ++y)
            for (int x = static_cast<int>(low.x); x <= static_cast<int>(high.x); ++x) {
                const vec2 p(x, y);
                // Dividing by the signed area makes the weights positive inside for either
                // winding, so backs are drawn as well as fronts.
                const float u = cross(p - a, c - a) / area, v = cross(b - a, p - a) / area;
                if (u < 0 || v < 0 || u + v > 1) continue;
                const float depth = places[0].z * (1 - u - v) + places[1].z * u + places[2].z * v;
                const std::size_t i = static_cast<std::size_t>(y) * side + x;
                if (depth >= depths_[i]) continue;
                depths_[i] = depth;
                colors_[i] = vec4(colors[0] * (1 - u - v) + colors[1] * u + colors[2] * v, 1);
            }
    }

    void save(const std::filesystem::path& png) const {
        std::vector<std::uint8_t> bytes;
        // Rows are written from the top down, while y grows upwards in the samples.
        for (int y = size - 1; y >= 0; --y)
            for (int x = 0; x < size; ++x) {
                vec4 sum(0);
                for (int i = 0; i < samples * samples; ++i)
                    sum +=
                        colors_[static_cast<std::size_t>(y * samples + i / samples) * side + x * samples + i % samples];
                // Uncovered samples add nothing, so dividing by the summed alpha keeps outlines
                // from darkening: 4 of 16 samples with red 0.8 sum to 3.2, which gives 0.8 again,
                // at alpha 0.25.
                const vec3 color = vec3(sum) / std::max(sum.a, 1e-4f);
                for (const float part : {color.r, color.g, color.b, sum.a / (samples * samples)})
                    bytes.push_back(static_cast<std::uint8_t>(std::lround(255 * glm::clamp(part, 0.f, 1.f))));
            }
        if (!stbi_write_png(png.c_str(), size, size, 4, bytes.data(), 0))
            throw std::runtime_error("can't write " + png.string());
    }

private:
    static float cross(const vec2& a, const vec2& b) { return a.x * b.y - a.y * b.x; }

    std::vector<float> depths_;
    std::vector<vec4> colors_;
};

}  // namespace

void savePortrait(const engine::MeshFile& mesh, const std::filesystem::path& png) {
    const auto& [name, vertices, normals] = mesh.shapes.at(0);
    vec3 low(1e9f), high(-1e9f);
    for (const vec3& vertex : vertices) low = glm::min(low, vertex), high = glm::max(high, vertex);
    // The longer of width and height fills 92% of the 1024 samples; a mesh 2 wide and 1 high is
    // scaled by 471. Depth shares the scale but has no say in the fit.
    const float scale = side * (1 - 2 * margin) / std::max(high.x - low.x, high.y - low.y);
    const vec3 middle = (low + high) / 2.f;
    Photo photo;
    for (const auto& submesh : mesh.submeshes)
        for (std::size_t i = 0; i + 2 < submesh.size(); i += 3) {
            std::array<vec3, 3> places, colors;
            for (std::size_t corner = 0; corner < 3; ++corner) {
                const std::uint32_t vertex = submesh[i + corner];
                const engine::Color& tint = mesh.colors[vertex];
                places[corner] = (vertices[vertex] - middle) * scale + vec3(side / 2.f, side / 2.f, 0);
                colors[corner] = shaded({tint.r, tint.g, tint.b}, normals[vertex]);
            }
            photo.draw(places, colors);
        }
    photo.save(png);
}

}  // namespace tools
