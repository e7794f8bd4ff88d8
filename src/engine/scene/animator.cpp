/*
 * Runs state machines that move object properties over time. The check given to describe validates
 * names and binds tracks to channels. Each frame a running animator enters a requested state or
 * advances its time, takes at most one transition and writes its values. Channels carry the last
 * written value from state to state, where a blend starts. Callbacks gather in news_ and run last.
 */
#include "engine/scene/animator.h"

#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {
namespace {

const Registered<Animator> registered;

}  // namespace

void Animator::describe(Fields& fields) {
    fields("parameters", parameters_);
    fields("states", states_);
    fields("fromAnyState", fromAnyState_);
    fields("entry", entry_);
    fields("speed", speed);
    fields("keepsStateWhileOff", keepsStateWhileOff);
    fields.method("setTrigger", this, &Animator::setTrigger);
    fields.method("turnOn", this, &Animator::turnOn);
    fields.method("turnOff", this, &Animator::turnOff);
    fields.check([this] { check(); });
}

void Animator::check() {
    if (!hasState(entry_)) throw ContentError("entry: there is no state \"" + entry_ + "\"");
    checkTransitions(fromAnyState_);
    for (const auto& [name, state] : states_) checkTransitions(state.transitions);
    bind();
}

// nextStep and isReady look parameters up with at(), and enter takes the target state as known, so
// each name must pass here first.
void Animator::checkTransitions(const std::vector<animation::Transition>& transitions) const {
    for (const animation::Transition& transition : transitions) {
        if (!hasState(transition.to)) throw ContentError("there is no state \"" + transition.to + "\" to go to");
        for (const animation::Condition& condition : transition.when)
            if (!parameters_.contains(condition.parameter))
                throw ContentError("there is no parameter \"" + condition.parameter + "\"");
    }
}

void Animator::bind() {
    // Tracks of different states that move the same property of the same object share one channel,
    // so a state can blend from what another wrote.
    std::map<std::pair<SceneObject*, std::string>, std::shared_ptr<Channel>> channels;
    for (auto& [name, state] : states_) {
        double lastKey = 0;
        std::vector<BoundTrack>& tracks = tracks_[name];
        tracks.clear();
        for (const animation::Track& track : state.tracks) {
            SceneObject& target = track.target ? *track.target : object();
            std::shared_ptr<Channel>& channel = channels[{&target, track.property}];
            if (!channel) channel = std::make_shared<Channel>(AnimatedProperty::bind(track.property, target));
            BoundTrack& bound = tracks.emplace_back(channel);
            for (const animation::Track::Key& key : track.keys) {
                bound.keys.push_back({key.at, AnimatedProperty::read(key.value, *channel->property.kind), key.easing});
                lastKey = std::max(lastKey, key.at);
            }
            // valueAt reads the first key without a test, so a track needs at least one.
            if (bound.keys.empty()) throw ContentError(name + ": a track of \"" + track.property + "\" has no keys");
        }
        if (state.length == 0) state.length = lastKey;
    }
}

void Animator::created() {
    // tracks_ is not among the described fields, so an animator copied from another may arrive
    // without it and binds here to its own objects.
    if (tracks_.empty()) bind();
}

void Animator::enabled() {
    // A play before switching on keeps its request, and an animator that still has a state goes on
    // from there.
    if (current_.empty() && !requested_) requested_ = Step{entry_};
    Animators::get().running_.push_back(this);
}

void Animator::disabled() {
    std::erase(Animators::get().running_, Ref<Animator>(this));
    if (object().isActive() || keepsStateWhileOff) return;
    current_.clear();
    requested_.reset();
    blend_ = 0;
}

void Animator::set(const std::string& name, double value) {
    const auto parameter = parameters_.find(name);
    if (parameter == parameters_.end())
        log::warning("{}: the animator has no parameter {}", object().path(), name);
    else
        parameter->second.value = value;
}

void Animator::setTrigger(const std::string& name) { set(name, 1); }
void Animator::resetTrigger(const std::string& name) { set(name, 0); }
void Animator::setBool(const std::string& name, bool value) { set(name, value ? 1 : 0); }
void Animator::setInteger(const std::string& name, int value) { set(name, value); }

void Animator::play(const std::string& state, double startTime) {
    if (hasState(state))
        requested_ = Step{state, startTime};
    else
        log::warning("{}: the animator has no state {}", object().path(), state);
}

double Animator::lengthOf(const std::string& state) const {
    const auto known = states_.find(state);
    return known == states_.end() ? 0 : known->second.length;
}

double Animator::normalisedTime() const {
    if (current_.empty()) return 0;
    // A state without length counts as finished at once, so a transition without conditions can
    // leave it.
    return currentLength() > 0 ? time_ / currentLength() : 1;
}

void Animator::update(double seconds) {
    if (requested_)
        enter(*std::exchange(requested_, std::nullopt));
    else
        advance(seconds);
    if (const auto next = nextStep()) {
        // What the next state doesn't animate stays where this one has led it.
        writeValues();
        enter(*next);
    }
    writeValues();
    // A callback may destroy the animator, so self is tested before each one. The list is moved
    // out first, so it outlives the animator.
    const Ref<Animator> self = this;
    for (const auto& tell : std::exchange(news_, {}))
        if (self) tell();
}

void Animator::enter(const Step& step) {
    if (!current_.empty()) news_.push_back([this, left = current_] { runAll(states_.at(left).onExit); });
    current_ = step.state;
    time_ = step.time;
    blend_ = step.blend;
    blendTime_ = 0;
    // A channel never written has no last value, so it starts at the new state's value without a
    // glide.
    for (const BoundTrack& track : tracks_[current_]) track.channel->blendFrom = track.channel->last;
    news_.push_back([this, entered = current_] {
        runAll(states_.at(entered).onEnter);
        stateEntered.raise(entered);
    });
    noteMoments(std::nextafter(time_, -std::numeric_limits<double>::infinity()), time_);
}

void Animator::advance(double seconds) {
    const double before = time_;
    time_ += seconds * speed * states_.at(current_).speed;
    // The blend runs on plain seconds, while the state's time is scaled by both speeds.
    blendTime_ += seconds;
    noteMoments(before, time_);
}

void Animator::noteMoments(double after, double upTo) {
    const animation::State& state = states_.at(current_);
    for (const animation::Moment& moment : state.moments) {
        // Counts how often the moment has come by that time. In a loop of length 2 with a moment
        // at 0.5, going from 2.4 to 2.6 moves the count from 0 to 1. Several rounds in one update
        // still tell it once.
        const auto roundsBy = [&](double time) {
            return state.loop && state.length > 0 ? std::floor((time - moment.at) / state.length) : time >= moment.at;
        };
        if (roundsBy(upTo) > roundsBy(after)) news_.push_back([actions = moment.actions] { runAll(actions); });
    }
}

std::optional<Animator::Step> Animator::nextStep() {
    const auto isTrigger = [this](const animation::Condition& condition) {
        return parameters_.at(condition.parameter).isTrigger;
    };
    // Resets just the triggers of the transition taken; others stay set for later.
    const auto take = [&](const animation::Transition& transition) {
        for (const animation::Condition& condition : transition.when)
            if (isTrigger(condition)) parameters_.at(condition.parameter).value = 0;
        return Step{transition.to, 0, transition.blend};
    };
    for (const animation::Transition& transition : fromAnyState_) {
        // A state starts itself anew only when triggered, else it would do so every frame.
        if (transition.to == current_ && std::ranges::none_of(transition.when, isTrigger)) continue;
        if (isReady(transition)) return take(transition);
    }
    for (const animation::Transition& transition : states_.at(current_).transitions)
        if (isReady(transition)) return take(transition);
    return std::nullopt;
}

bool Animator::isReady(const animation::Transition& transition) const {
    const double exitTime = transition.exitTime.value_or(transition.when.empty() ? 1 : 0);
    return normalisedTime() >= exitTime &&
           std::ranges::all_of(transition.when, [this](const animation::Condition& condition) {
               return condition.compare(parameters_.at(condition.parameter).value, condition.value);
           });
}

void Animator::writeValues() {
    const animation::State& state = states_.at(current_);
    // time_ itself keeps growing for normalisedTime and noteMoments; only the lookup wraps, 2.5 in
    // a loop of 2 becoming 0.5.
    const double time = state.loop && state.length > 0 ? std::fmod(time_, state.length) : time_;
    for (const BoundTrack& track : tracks_.at(current_)) {
        Channel& channel = *track.channel;
        AnimatedProperty::Value value = track.valueAt(time);
        // The start is fixed while the new state's value moves on: with a blend of 0.2, 0.05
        // seconds in gives a quarter of the way.
        if (isInTransition() && channel.blendFrom && !channel.property.kind->isStepped)
            value = between(*channel.blendFrom, value, static_cast<float>(blendTime_ / blend_));
        // Stored after blending, so a transition that cuts in starts from the value last written.
        channel.last = value;
        channel.property.write(value);
    }
}

AnimatedProperty::Value Animator::BoundTrack::valueAt(double time) const {
    // Keys must stand in order of time. With keys at 0 and 0.3, a time of 0.1 is a third of the
    // way, shaped by the later key's easing. A time equal to a key counts as past it, so the
    // divisor below is above 0.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::at);
    if (next == keys.begin()) return next->value;
    const Key& last = *std::prev(next);
    if (next == keys.end() || channel->property.kind->isStepped) return last.value;
    return between(last.value, next->value,
                   eased(next->easing, static_cast<float>((time - last.at) / (next->at - last.at))));
}

void Animators::update() {
    const double seconds = Clock::get().delta();
    // Walks a copy, since callbacks may switch animators on or off; the test skips those gone or
    // stopped meanwhile, and new ones wait for the next frame.
    for (const Ref<Animator>& animator : std::vector(running_))
        if (animator && animator->isRunning()) guarded("Animator", [&] { animator->update(seconds); });
}

}  // namespace engine
