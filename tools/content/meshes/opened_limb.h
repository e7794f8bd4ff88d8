#pragma once

#include "meshes/nets.h"

namespace tools {

/// A limb that comes along x from out of the picture, with a cut from above in which a broken bone lies.
struct OpenedLimb {
    /// A place of its skin, which was unrolled, and one above it.
    std::function<glm::vec3(glm::vec2 at, float above)> skin;
    /// The skin goes to out of the picture, to the limb's end, and down to the cloth on both sides.
    glm::vec2 lowest, highest;
    /// Half of the opening, whose middle is at 0, and how deep it is.
    glm::vec2 opening;
    float depth = 0.56f;

    /// With the shapes "closed" and "open". `rest` is what else belongs to the limb.
    engine::MeshFile mesh(const std::vector<engine::MeshFile>& rest = {}) const;

private:
    engine::MeshFile net(bool isOpen) const;
    /// Where a line from the middle of the opening leaves the skin.
    glm::vec2 edgeOfSkin(const glm::vec2& way) const;
};

}  // namespace tools
