#pragma once

#include "engine/base/clock.h"
#include "engine/base/service.h"
#include "engine/scene/object.h"

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

/// What a suspended routine is waiting for; `Routines` tests it once a frame.
struct Wait {
    enum class Until { NextFrame, EndOfFrame, GameTime, RealTime, Condition };
    Until until = Until::NextFrame;
    double time = 0;
    std::function<bool()> ready;

    bool await_ready() const { return until == Until::Condition && ready(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> frame) {
        frame.promise().root->wait = std::move(*this);
    }
    void await_resume() const noexcept {}
};

inline Wait nextFrame() { return {}; }
/// After the frame has been drawn.
inline Wait endOfFrame() { return {Wait::Until::EndOfFrame, 0, {}}; }
/// Goes on at once when the condition already holds.
inline Wait until(std::function<bool()> ready) { return {Wait::Until::Condition, 0, std::move(ready)}; }
inline Wait seconds(double gameSeconds) { return {Wait::Until::GameTime, Clock::get().gameTime() + gameSeconds, {}}; }
inline Wait realSeconds(double seconds) { return {Wait::Until::RealTime, Clock::get().realTime() + seconds, {}}; }

/// A sequence that runs over several frames, written as a coroutine.
///
/// `co_await child()` runs a child inline: it belongs to the routine that awaits it. A frame
/// that was started as a member function of an Object remembers that object and is never
/// resumed after the object's destruction, so `this` is always valid after a wait.
class Routine {
public:
    struct promise_type {
        promise_type() = default;
        template <std::derived_from<Object> Self, class... Args>
        explicit promise_type(Self& owner, Args&&...) : self(&owner), isMember(true) {}

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept {
            struct ToParent {
                bool await_ready() noexcept { return false; }
                std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> frame) noexcept {
                    promise_type& done = frame.promise();
                    if (!done.parent) return std::noop_coroutine();
                    done.root->top = done.parent;
                    return done.parent;
                }
                void await_resume() noexcept {}
            };
            return ToParent{};
        }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        Ref<Object> self;
        bool isMember = false;
        std::exception_ptr error;
        std::coroutine_handle<promise_type> parent;
        promise_type* root = this;

        // Used by the outermost frame only.
        std::coroutine_handle<promise_type> top = std::coroutine_handle<promise_type>::from_promise(*this);
        Wait wait;
    };

    Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame_, other.frame_);
        return *this;
    }
    ~Routine() {
        if (frame_) frame_.destroy();
    }

    /// Runs on to the next wait. Answers false once the routine has ended.
    ///
    /// A child whose object is gone is abandoned, and the routine that awaited it goes on.
    bool resume();
    const Wait& wait() const { return frame_.promise().wait; }
    /// Whether the object of the routine, or of a child that it awaits, is gone; its wait may refer to that object.
    bool isAbandoned() const;

    auto operator co_await() && {
        struct RunInline {
            std::coroutine_handle<promise_type> child;
            bool await_ready() const noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> parent) {
                child.promise().parent = parent;
                child.promise().root = parent.promise().root;
                parent.promise().root->top = child;
                return child;
            }
            void await_resume() const {
                if (child.promise().error) std::rethrow_exception(child.promise().error);
            }
        };
        return RunInline{frame_};
    }

private:
    explicit Routine(std::coroutine_handle<promise_type> frame) : frame_(frame) {}
    std::coroutine_handle<promise_type> frame_;
};

/// A started routine: it can be stopped, asked, and awaited. An empty handle counts as ended.
class RoutineHandle {
public:
    RoutineHandle() = default;

    bool isRunning() const;
    void stop();
    /// `co_await handle` goes on when the routine has ended, whether by itself or by a stop.
    Wait operator co_await() const {
        return until([handle = *this] { return !handle.isRunning(); });
    }

private:
    friend class Routines;
    struct Running;
    explicit RoutineHandle(std::shared_ptr<Running> running) : running_(std::move(running)) {}
    std::shared_ptr<Running> running_;
};

/// Carries every started routine from frame to frame.
class Routines : public Service<Routines> {
public:
    Routines() = default;
    ~Routines();

    /// Runs the routine at once up to its first wait. `who` names it in the log when it throws.
    RoutineHandle start(Routine routine, std::string_view who = "routine");

    /// Resumes those whose wait is over, in the order in which they were started.
    void runFrame();
    void runEndOfFrame();

private:
    using Running = RoutineHandle::Running;
    void step(Running& running);
    void resumeReady(bool endOfFrame);
    bool isReady(const Running& running, bool endOfFrame) const;

    std::vector<std::shared_ptr<Running>> running_;
    std::uint64_t pass_ = 1;
};

}  // namespace engine
