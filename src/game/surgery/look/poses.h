#pragma once

#include "engine/render/mesh_field.h"
#include "engine/scene/component.h"

#include <memory>
#include <vector>

namespace game {

/// Something soft that an animator leads through several shapes of its mesh, and beyond the first and the last one. The
/// property "pose" is 0 for the first shape, 1 for the second, and so on.
///
///     "Poses": {"shapes": ["meshes/tail.mesh:bent", "meshes/tail.mesh:straight"]}
class Poses : public engine::Component {
public:
    void describe(engine::Fields& fields) override;
    void setPose(float pose);

private:
    std::vector<std::shared_ptr<engine::Mesh>> shapes_;
};

}  // namespace game
