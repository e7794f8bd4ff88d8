/*
 * Adds the manager scene to the world, and has the world keep that scene's manager object when it
 * awakes.
 */
#include "game/startup/singleton_manager_scene_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_index.h"

namespace game {
namespace {

const Registered<SingletonManagerSceneLogic> registered;

}  // namespace

void SingletonManagerSceneLogic::describe(Fields& fields) {
    fields("_singletonManagerObject", _singletonManagerObject);
}

void SingletonManagerSceneLogic::OnAwake() { World::get().keep(*_singletonManagerObject); }

Routine SingletonManagerSceneLogic::LoadSingletonScene() {
    const auto load = World::get().addScene(enumName(SceneIndexEnum::SingletonManagerScene));
    // The lambda holds its own copy of `load` and reads it until the scene is in.
    co_await until([load] { return load->isDone; });
}

}  // namespace game
