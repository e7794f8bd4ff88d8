/*
 * Moves values over game time by handing a write function its share of the way once a frame.
 * startProgress puts a Running into the list, update steps the entries and sweeps out those that
 * are over, and a TweenHandle shares the same Running. Cancelling therefore only sets isOver, and
 * the entry itself stays until the next sweep.
 */
#include "engine/scene/tweens.h"

#include "engine/base/clock.h"
#include "engine/base/guarded.h"

#include <cmath>

namespace engine {

struct TweenHandle::Running {
    Ref<SceneObject> owner;
    double startsAt, duration;
    std::function<void(float)> write;
    TweenOptions options;
    bool isOver = false;

    /// Answers whether the tween is over.
    bool step(double now) {
        if (now < startsAt) return false;
        // A duration of zero or less counts as one full turn, which spares the division and ends a
        // single run at its first write.
        const double turns = duration > 0 ? (now - startsAt) / duration : 1;
        write(eased(options.easing, partOfTurn(turns)));
        // The write itself may have cancelled the tween; then onEnd must not run.
        if (isOver) return true;
        if (options.loop != LoopMode::once || turns < 1) return false;
        isOver = true;
        if (options.onEnd) options.onEnd();
        return true;
    }
    float partOfTurn(double turns) const {
        if (options.loop == LoopMode::once) return static_cast<float>(turns);
        const double part = turns - std::floor(turns);
        // Odd turns of a ping-pong run backwards: at 1.25 turns the part is 0.25 and the answer
        // 0.75, at 2.25 it is 0.25.
        const bool isOnWayBack = options.loop == LoopMode::pingPong && std::fmod(turns, 2) >= 1;
        return static_cast<float>(isOnWayBack ? 1 - part : part);
    }
};

bool TweenHandle::isRunning() const { return running_ && !running_->isOver && running_->owner; }

void TweenHandle::cancel() {
    if (running_) running_->isOver = true;
}

TweenHandle Tweens::startProgress(SceneObject& owner, double duration, std::function<void(float)> write,
                                  TweenOptions options) {
    const double startsAt = Clock::get().gameTime() + options.delay;
    running_.push_back(
        std::make_shared<Running>(Running{&owner, startsAt, duration, std::move(write), std::move(options)}));
    return TweenHandle(running_.back());
}

void Tweens::cancelAllOf(const SceneObject& owner) {
    for (const auto& running : running_)
        if (running->owner.get() == &owner) TweenHandle(running).cancel();
}

void Tweens::update() {
    const double now = Clock::get().gameTime();
    // Callbacks may start others meanwhile; those begin with the next frame.
    const std::size_t count = running_.size();
    for (std::size_t i = 0; i < count; ++i) {
        // Held by value, since a callback that starts a tween may make the vector move its
        // elements.
        const std::shared_ptr<Running> running = running_[i];
        if (!TweenHandle(running).isRunning()) continue;
        // A callback that throws must not do so again every frame.
        bool isOver = true;
        guarded("tween", [&] { isOver = running->step(now); });
        running->isOver = isOver;
    }
    std::erase_if(running_, [](const auto& running) { return !TweenHandle(running).isRunning(); });
}

}  // namespace engine
