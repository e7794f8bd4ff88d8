#pragma once

#include "engine/base/enums.h"
#include "engine/base/service.h"
#include "engine/scene/easing.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_object.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Whether a movement runs once, starts over for ever, or goes back and forth for ever.
NAMED_ENUM(LoopMode, once, loop, pingPong)

struct TweenOptions {
    Easing easing = Easing::linear;
    LoopMode loop = LoopMode::once;
    double delay = 0;
    /// Runs after the last value; never for a tween that was cancelled or that loops.
    std::function<void()> onEnd = {};
};

/// A started tween: it can be cancelled, asked, and awaited. An empty handle counts as ended.
class TweenHandle {
public:
    TweenHandle() = default;

    bool isRunning() const;
    /// Leaves the value where it is.
    void cancel();
    Wait operator co_await() const {
        return until([handle = *this] { return !handle.isRunning(); });
    }

private:
    friend class Tweens;
    struct Running;
    explicit TweenHandle(std::shared_ptr<Running> running) : running_(std::move(running)) {}
    std::shared_ptr<Running> running_;
};

/// Moves values over game time: positions, opacities, numbers on labels.
class Tweens : public Service<Tweens> {
public:
    /// Hands `write` a value from `from` to `to` once a frame, and exactly `to` after `duration` seconds. The tween
    /// ends when `owner` is destroyed.
    template <class T>
    TweenHandle start(SceneObject& owner, T from, std::type_identity_t<T> to, double duration,
                      std::function<void(const std::type_identity_t<T>&)> write, TweenOptions options = {}) {
        return startProgress(
            owner, duration, [from, to, write = std::move(write)](float amount) { write(between(from, to, amount)); },
            std::move(options));
    }
    void cancelAllOf(const SceneObject& owner);

    /// Once a frame, after the routines.
    void update();

private:
    using Running = TweenHandle::Running;
    TweenHandle startProgress(SceneObject& owner, double duration, std::function<void(float)> write,
                              TweenOptions options);

    std::vector<std::shared_ptr<Running>> running_;
};

}  // namespace engine
