#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <string>
#include <vector>

namespace engine {
class MeshRenderer;
}

namespace game {

/// Paints a building site in the colour of what the department will be for.
class ConstructionRoom : public Component {
public:
    void describe(Fields& fields) override;
    void Init(DepartmentLogicType logicType);

private:
    /// The colours, by `DepartmentLogicType`.
    std::vector<std::string> _constructionMaterialColors;
    Ref<MeshRenderer> _constructionColorMesh;
};

}  // namespace game
