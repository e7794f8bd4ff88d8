/*
 * Gives the mesh of a building site the material listed for its kind of department, using the
 * logic type's number as the index.
 */
#include "game/hospital/simulation/rooms/construction_room.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<ConstructionRoom> registered;

}  // namespace

void ConstructionRoom::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_constructionMaterialColors, _constructionColorMesh));
}

void ConstructionRoom::Init(DepartmentLogicType logicType) {
    const auto type = static_cast<std::size_t>(logicType);
    // With 4 colours only types 0 to 3 have one; for a higher type, or without a mesh, the
    // material stays as it is.
    if (_constructionColorMesh && type < _constructionMaterialColors.size())
        _constructionColorMesh->setMaterial(contentMaterial(_constructionMaterialColors[type]));
}

}  // namespace game
