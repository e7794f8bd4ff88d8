#pragma once

#include "engine/scene/component.h"
#include "engine/scene/world.h"
#include "game/core/game_log.h"

namespace game {

/// Base of every manager: one live object per type, placed by a scene file and reached from anywhere.
/// `class TimeManager : public Singleton<TimeManager>`
template <class T, class Base = Component>
class Singleton : public Base {
public:
    /// None while no active object of the type is loaded; no manager is ever made on demand.
    static Ref<T> Instance() {
        if (!_instance) _instance = World::get().find<T>();
        return _instance;
    }

    void created() override {
        if (!_instance) {
            _instance = static_cast<T*>(this);
            GameLog::Log("Creating Singleton for {}", typeName<T>());
        }
        OnAwake();
    }
    void destroyed() override {
        BeforeOnDestroy();
        _instance = nullptr;
    }

protected:
    virtual void OnAwake() {}
    virtual void BeforeOnDestroy() {}

private:
    static inline Ref<T> _instance;
};

}  // namespace game
