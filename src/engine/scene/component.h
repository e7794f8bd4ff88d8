#pragma once

#include "engine/scene/object.h"
#include "engine/scene/routine.h"

#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

class Fields;
class SceneObject;

/// A behaviour or a look of one scene object. The hooks run in the order in which they stand here.
class Component : public Object {
public:
    /// Names the members that scene files set and that copies take over, and the methods that buttons may call.
    virtual void describe(Fields&) {}

    /// Once, when the object first becomes active; in a new scene, before the scene counts as loaded.
    virtual void created() {}
    /// Each time the component or its object is switched on.
    virtual void enabled() {}
    /// Once, before the first frame step.
    virtual void started() {}
    virtual void frameStep() {}
    /// After the frame steps, routines, tweens and animators of the frame.
    virtual void lateStep() {}
    virtual void disabled() {}
    virtual void destroyed() {}
    /// The object, or one above it, got another parent or another place among its siblings.
    virtual void movedInTree() {}

    virtual void applicationFocused(bool /*hasFocus*/) {}
    virtual void applicationPaused(bool /*isPaused*/) {}
    virtual void applicationQuits() {}

    SceneObject& object() const { return *object_; }
    /// The component's own switch; it works only while its object is active too.
    bool isEnabled() const { return isEnabled_; }
    void setEnabled(bool enabled);
    bool isRunning() const { return isRunning_; }
    bool wasCreated() const { return isCreated_; }

    /// Runs the routine at once to its first wait. It ends when this object is switched off or destroyed.
    RoutineHandle start(Routine routine);
    void stopRoutines();

private:
    friend class SceneObject;
    friend class World;

    /// Which of the per-frame hooks a type has, so that the others cost nothing.
    struct Hooks {
        bool frameStep, lateStep;
        template <class T>
        static constexpr Hooks of() {
            return {!std::is_same_v<decltype(&T::frameStep), void (Component::*)()>,
                    !std::is_same_v<decltype(&T::lateStep), void (Component::*)()>};
        }
    };

    void create();
    /// Runs the enabled or disabled hook when the state no longer fits the switches.
    void refresh();
    void end();

    SceneObject* object_ = nullptr;
    std::string_view typeName_;
    Hooks hooks_{};
    bool isEnabled_ = true, isCreated_ = false, isRunning_ = false, isStarted_ = false;
    int frameSlot_ = -1, lateSlot_ = -1;
    std::vector<RoutineHandle> routines_;
};

}  // namespace engine
