#pragma once

#include <glm/glm.hpp>

#include <filesystem>
#include <functional>
#include <vector>

namespace tools {

/// A colour such as 0xffc84f.
glm::vec3 rgb(unsigned color);

/// How far a point is from a rounded line.
float line(glm::vec2 p, glm::vec2 from, glm::vec2 to, float radius);
/// The same for a line that is bent: where y points down, its ends hang down by `high`.
float arch(glm::vec2 p, glm::vec2 middle, float half, float high, float radius);
/// How far it is from two bodies that run together.
float joined(float a, float b, float blend);

/// A picture that is painted by shapes: functions that tell how far a point is from them, or their colour there.
class Picture {
public:
    Picture(int width, int height);

    /// In pixels, with y pointing down.
    void fill(const std::function<float(glm::vec2)>& shape, const glm::vec3& color, float alpha = 1, float soft = 1);
    /// The colour of each pixel; its place runs from -1 to 1, upwards too.
    void color(const std::function<glm::vec4(glm::vec2)>& at);
    void save(const std::filesystem::path& file) const;

private:
    int width_, height_;
    std::vector<glm::vec4> pixels_;
};

}  // namespace tools
