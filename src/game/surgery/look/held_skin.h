#pragma once

#include "engine/render/mesh_field.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <memory>
#include <vector>

namespace game {

/// Skin that things hold in place: where one of them has left, it springs open.
///
///     "HeldSkin": {"holders": ["../Thread1", "../Thread2"], "without": ["meshes/seam.mesh:a", "meshes/seam.mesh:b"]}
///
/// `without` has the skin's shape for each of them, if it alone were gone. What the shapes move adds up.
class HeldSkin : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void frameStep() override;

private:
    struct Holder {
        glm::vec3 start;
        /// Since it has left.
        float seconds = 0;
    };

    std::vector<Ref<SceneObject>> holders_;
    std::vector<std::shared_ptr<Mesh>> without_;
    std::vector<Holder> states_;
    std::vector<glm::vec3> held_;
};

}  // namespace game
