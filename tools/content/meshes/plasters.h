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
/// In the space of a wound, whose heights are along z.
using HeightAt = std::function<float(glm::vec2)>;
engine::MeshFile longPlasterOn(const HeightAt& below, float half);
/// The bandage around a tail that was open.
engine::MeshFile brokenTailPlaster();

}  // namespace tools
