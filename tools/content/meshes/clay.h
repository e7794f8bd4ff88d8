#pragma once

#include "engine/render/mesh_file.h"

#include <glm/glm.hpp>
#include <glm/gtx/component_wise.hpp>

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace tools {

/// Rounded bodies that flow into each other, by their distance and colour at a place.
struct Clay {
    float distance = 1e3f;
    glm::vec3 color{1};

    /// Adds a body; `blend` is how wide the two run together.
    Clay& add(float other, const glm::vec3& otherColor, float blend = 0.05f);
    Clay& carve(float other, const glm::vec3& otherColor, float blend = 0.03f);
    /// Changes the colour where `share` is 1, not the shape.
    Clay& paint(const glm::vec3& otherColor, float share);
};
using Form = std::function<Clay(const glm::vec3&)>;

/// "0xffc3d2" as a colour.
glm::vec3 hex(unsigned rgb);
/// A colour as vertices have it.
inline engine::Color opaque(const glm::vec3& color) { return {color.r, color.g, color.b, 1}; }

// Distances to simple bodies
float ball(const glm::vec3& p, const glm::vec3& center, const glm::vec3& radii);
float limb(const glm::vec3& p, const glm::vec3& from, const glm::vec3& to, float fromRadius, float toRadius);
float slab(const glm::vec3& p, const glm::vec3& center, const glm::vec3& halfSize, float radius);
/// A body with round edges. `over` tells how far a place is beyond each of its sides, before these grow by the radius.
template <int sides>
float rounded(const glm::vec<sides, float>& over, float radius) {
    return glm::length(glm::max(over, 0.f)) + std::min(glm::compMax(over), 0.f) - radius;
}

/// A line through places.
class Line {
public:
    explicit Line(std::vector<glm::vec3> places);
    /// A soft curve from one place over two others to a fourth.
    static std::vector<glm::vec3> curve(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c, const glm::vec3& d,
                                        int count = 24);
    /// A soft line through all these places.
    static Line through(const std::vector<glm::vec3>& places);

    const std::vector<glm::vec3>& places() const { return places_; }
    /// The place after a part of the line's length.
    glm::vec3 at(float part) const;
    /// How far a place is away; `along` tells beside which part of the line it lies, from 0 to 1.
    float distance(const glm::vec3& p, float& along) const;
    /// The same line in steps of one length.
    Line even(int steps) const;

private:
    std::vector<glm::vec3> places_;
};

/// The skin of a form, with shade in its folds as vertex colours. `cell` tells how fine it is.
engine::MeshFile mould(const Form& form, const glm::vec3& low, const glm::vec3& high, float cell, float shade = 0.5f);
/// Puts a place onto the form, as seen along `way`.
glm::vec3 drop(const Form& form, glm::vec3 from, const glm::vec3& way);

/// A smooth tube through the places, round at its ends.
engine::MeshFile tube(const std::vector<glm::vec3>& places, float radius, const glm::vec3& color, float endRadius = -1);
/// A net over a part of the ground, from `low` to `high` in x and z.
engine::MeshFile sheet(const glm::vec2& low, const glm::vec2& high, int across,
                       const std::function<float(const glm::vec2&)>& height, const glm::vec3& color);

/// What is left without the triangles of which nobody sees any corner.
engine::MeshFile seenPart(const engine::MeshFile& mesh,
                          const std::function<bool(const glm::vec3& place, const glm::vec3& normal)>& isSeen);

/// Makes a moulded mesh of one material finer where its colour changes, down to edges of this length, so that markings
/// get clear borders.
engine::MeshFile withClearMarkings(engine::MeshFile mesh, const Form& form,
                                   const std::function<bool(const glm::vec3& place)>& isNear, float shortest);

/// What programs read at each vertex and nobody sees. A channel that is new is 0 everywhere.
std::vector<glm::vec4>& channelOf(engine::MeshFile& mesh, const std::string& name);

/// Several things of one material.
engine::MeshFile merged(const std::vector<engine::MeshFile>& parts);
/// Several things that keep a material each. What has only one shape has it in all shapes of the others.
engine::MeshFile layered(const std::vector<engine::MeshFile>& parts);
/// One thing in several named shapes: all have its vertices in the same order, and the first one tells the rest.
engine::MeshFile shaped(std::vector<std::pair<std::string, engine::MeshFile>> shapes);
/// Turns by degrees around x, y and z, after scaling, and moves.
engine::MeshFile placed(engine::MeshFile mesh, const glm::vec3& place, const glm::vec3& angles = glm::vec3(0),
                        const glm::vec3& scale = glm::vec3(1));
/// Places of operation are seen from so near that they are half as large as the instruments are moulded.
engine::MeshFile inField(engine::MeshFile mesh, const glm::vec3& angles = glm::vec3(0));

/// Makes a mesh.
struct MeshMaker {
    /// What is seen from near may lose 3 mm.
    template <class Make>
    MeshMaker(Make function, float loss = 0.003f) : make(std::move(function)), mostLost(loss) {}

    std::function<engine::MeshFile()> make;
    /// How far its surface may move, in metres, where vertices are left out that nobody would miss.
    float mostLost;
};
using MeshMakers = std::map<std::string, MeshMaker>;

}  // namespace tools
