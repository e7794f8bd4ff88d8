#pragma once

#include "meshes/clay.h"

#include <string>

namespace tools {

// Nets that are made ring by ring around what one looks at. An edge that runs along a ring is clean: where a colour
// ends, two rings lie 0.01 apart. Units are those of `places.h`.

struct NetPoint {
    glm::vec3 place;
    glm::vec3 color{1};
    /// Which way fur is combed, and how long it is.
    glm::vec4 fur{0};
    /// Where it lies in a picture, if there is one.
    glm::vec2 uv{0};
};
/// The innermost ring comes first; angles go from x towards z.
engine::MeshFile ringNet(int rings, int steps, const std::function<NetPoint(int ring, float angle)>& at);

/// Columns and rows from 0 to as many. It is seen where rows go up while columns go to the right.
engine::MeshFile gridNet(int columns, int rows, const std::function<NetPoint(int column, int row)>& at);

/// The pouch that a cut has opened: satin, a cream roll, and the skin with its fur, which the cloth ends.
struct Pouch {
    /// Half of its opening.
    glm::vec2 half;
    float depth = 0.85f;
    /// Its satin, at the bottom and at the roll.
    glm::vec3 deep = hex(0xa995ee), edge = hex(0xd9ceff);
    /// Fur goes on below the cloth, for a belly that closes.
    bool closes = false;

    /// How high it is within its opening.
    float heightAt(const glm::vec2& at) const;
    engine::MeshFile mesh() const;
};

/// A seam in an organ, or a hole.
struct Seam {
    glm::vec2 from, to;
    /// Half of what it opens, and how deep it is then.
    float width, depth;
    /// Its bed, at the bottom and at the lip.
    glm::vec3 deep = hex(0xa995ee), edge = hex(0xd9ceff);
    bool isHole = false;
    /// The height of a line inside of the organ, from which all of its skin can be seen.
    float start = -0.46f;
    /// How far its open edges go to and fro, as cloth tears.
    float torn = 0;

    /// The organ as rings around its seam, with the shapes "closed" and "open". A hole stays open.
    engine::MeshFile mesh(const Form& form) const;
};

/// What leads into an organ and out of it: a striped hose, from an organ's skin to where it ends in the satin.
engine::MeshFile organPipe(const glm::vec3& from, const glm::vec3& to, float fromRadius, float toRadius);

/// A patch for a hole: an oval of cloth with a paw on it, sewn on with crosses.
engine::MeshFile patch(const Form& form, const glm::vec2& middle, const glm::vec2& half);

/// A flat star, where it hurts.
engine::MeshFile painStar(const glm::vec2& at, float size, float turn);
/// The same on a body, as seen from above.
engine::MeshFile painStarOn(const Form& form, const glm::vec2& at, float size, float turn);

/// A body as far as the surgeon sees it. Cells of 0.03 are fine enough.
engine::MeshFile seenBody(const Form& form, const glm::vec3& low, const glm::vec3& high, float cell,
                          float shade = 0.3f);

/// Where a line from the middle leaves the place.
glm::vec2 borderOfPlace(const glm::vec2& way);

/// All that lies at a place as one thing, with its picture over it.
engine::MeshFile asPlace(const std::vector<engine::MeshFile>& parts);

}  // namespace tools
