#pragma once

#include "meshes/wound.h"

#include <functional>

namespace tools {

/// What ends the work on a wound, in the wound's space: a cushion that is bent over the body, or a bandage around a
/// tail. `pictures/plaster.png` and `pictures/bandage.png` go onto their first submeshes; the second of a bandage is
/// its bow.
engine::MeshFile plasterFor(const Wound& wound);

/// The one over a seam inside of which there was work. The long one goes across a whole belly, and takes
/// `pictures/long_plaster.png`, as do those of long wounds.
engine::MeshFile closingPlaster(bool isLong);
/// One on any body, which tells how high it is at a place; `turn` are degrees.
engine::MeshFile plasterOn(const std::function<float(glm::vec2)>& heightAt, glm::vec2 half, float turn);
/// The bandage around a tail that was open.
engine::MeshFile brokenTailPlaster();

}  // namespace tools
