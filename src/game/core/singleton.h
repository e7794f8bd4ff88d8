#pragma once

#include "engine/scene/component.h"
#include "engine/scene/world.h"
#include "game/core/game_log.h"

namespace game {

/// What a manager does when it comes and goes.
class Manager : public Component {
protected:
    virtual void OnAwake() {}
    virtual void BeforeOnDestroy() {}
};

/// Base of every manager: one live object per type, placed by a scene file and reached from anywhere.
/// `class TimeManager : public Singleton<TimeManager>`
template <class T, class Base = Manager>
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
        this->OnAwake();
    }
    void destroyed() override {
        this->BeforeOnDestroy();
        _instance = nullptr;
    }

private:
    static inline Ref<T> _instance;
};

}  // namespace game
