#pragma once

#include "engine/base/service.h"
#include "engine/scene/animator_states.h"
#include "engine/scene/component.h"
#include "engine/scene/event.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Moves the objects below its own through states that a scene file lays out:
/// ```
/// "Animator": {"entry": "Hidden", "parameters": {"Show": "trigger"}, "states": {
///     "Hidden": {"tracks": [{"target": "Panel", "property": "scale", "keys": [{"value": 0}]}],
///                "transitions": [{"to": "Shown", "when": "Show"}]},
///     "Shown":  {"tracks": [{"target": "Panel", "property": "scale", "keys": [
///                    {"value": 0}, {"at": 0.3, "value": 1, "easing": "backOut"}]}]}}}
/// ```
/// A state moves only what its tracks name; the rest stays as it is. Switching the object off and on starts again at
/// the entry state, while switching only the component off holds everything until it is on again.
class Animator : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void enabled() override;
    void disabled() override;

    // Parameters keep their values while the animator is off. A trigger stays set until a transition uses it.
    void setTrigger(const std::string& name);
    void resetTrigger(const std::string& name);
    void setBool(const std::string& name, bool value);
    void turnOn(const std::string& name) { setBool(name, true); }
    void turnOff(const std::string& name) { setBool(name, false); }
    void setInteger(const std::string& name, int value);

    /// Goes to a state with the next update; `startTime` is in seconds.
    void play(const std::string& state, double startTime = 0);
    bool hasState(const std::string& name) const { return states_.contains(name); }
    /// Seconds; 0 for a state that the animator lacks.
    double lengthOf(const std::string& state) const;

    /// Empty before the first update.
    const std::string& currentState() const { return current_; }
    double currentLength() const { return lengthOf(current_); }
    /// 1 at the end of the state's first round, and growing on.
    double normalisedTime() const;
    /// Values still glide from the state before.
    bool isInTransition() const { return blendTime_ < blend_; }

    /// A factor on the animator's time; 0 freezes it.
    double speed = 1;
    /// Switching the object off and on doesn't start it again: it goes on where it was.
    bool keepsStateWhileOff = false;
    Event<const std::string&> stateEntered;

private:
    friend class Animators;
    /// One property of one object, which the tracks of several states may move.
    struct Channel {
        AnimatedProperty::Bound property;
        std::optional<AnimatedProperty::Value> last, blendFrom;
    };
    struct BoundTrack {
        struct Key {
            double at;
            AnimatedProperty::Value value;
            Easing easing;
        };
        std::shared_ptr<Channel> channel;
        std::vector<Key> keys;

        AnimatedProperty::Value valueAt(double time) const;
    };
    struct Step {
        std::string state;
        double time = 0, blend = 0;
    };

    void check();
    void checkTransitions(const std::vector<animation::Transition>& transitions) const;
    void bind();
    void set(const std::string& name, double value);
    void update(double seconds);
    void enter(const Step& step);
    void advance(double seconds);
    /// The first transition that is ready; its triggers are used up.
    std::optional<Step> nextStep();
    bool isReady(const animation::Transition& transition) const;
    void noteMoments(double after, double upTo);
    void writeValues();

    std::map<std::string, animation::Parameter> parameters_;
    std::map<std::string, animation::State> states_;
    std::vector<animation::Transition> fromAnyState_;
    std::string entry_;
    std::map<std::string, std::vector<BoundTrack>> tracks_;

    std::string current_;
    std::optional<Step> requested_;
    double time_ = 0, blend_ = 0, blendTime_ = 0;
    /// What the scene file and listeners want to hear of this update, told once it is complete.
    std::vector<std::function<void()>> news_;
};

/// Every running animator, moved on once a frame: after routines and tweens, before the late steps.
class Animators : public Service<Animators> {
public:
    void update();

private:
    friend class Animator;
    std::vector<Ref<Animator>> running_;
};

}  // namespace engine
