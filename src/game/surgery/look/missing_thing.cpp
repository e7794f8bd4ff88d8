#include "game/surgery/look/missing_thing.h"

#include "engine/render/mesh_renderer.h"

namespace game {

SceneObject& markPlaceOf(SceneObject& thing) {
    SceneObject& mark = thing.parent()->addChild(thing.name + "Place");
    mark.setActive(false);
    mark.layer = thing.layer;
    mark.setLocalPosition(thing.localPosition());
    mark.setLocalRotation(thing.localRotation());
    mark.setLocalScale(thing.localScale());
    auto& renderer = mark.add<MeshRenderer>();
    renderer.setMesh(thing.require<MeshRenderer>().sharedMesh());
    renderer.setMaterial(contentMaterial("missing"));
    return mark;
}

}  // namespace game
