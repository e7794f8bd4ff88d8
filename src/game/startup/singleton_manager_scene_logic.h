#pragma once

#include "game/core/singleton.h"

namespace game {

/// Keeps the object that holds all managers through every change of scene.
class SingletonManagerSceneLogic : public Singleton<SingletonManagerSceneLogic> {
public:
    void describe(Fields& fields) override;

    Ref<SceneObject> SingletonManagerObject() const { return _singletonManagerObject; }
    /// Ends when the manager scene is there.
    static Routine LoadSingletonScene();

protected:
    void OnAwake() override;

private:
    Ref<SceneObject> _singletonManagerObject;
};

}  // namespace game
