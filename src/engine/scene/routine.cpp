/*
 * Steps coroutines from frame to frame and drops them when they end, throw or are stopped.
 * Routines and the handles share one Running record per routine, so a stop through a handle is
 * seen by the next pass. A pass asks isReady() about the wait stored in the outermost frame;
 * step() then resumes the innermost frame and notes when the new wait began.
 */
#include "engine/scene/routine.h"

#include "engine/base/guarded.h"

#include <algorithm>
#include <optional>
#include <string>

namespace engine {

bool Routine::resume() {
    promise_type& root = frame_.promise();
    // The last match is the outermost frame whose object is gone, so top ends at its parent and
    // the frames inside it are skipped. If that was the routine itself, top is empty and the
    // routine has ended.
    for (auto frame = root.top; frame; frame = frame.promise().parent)
        if (frame.promise().isMember && !frame.promise().self) root.top = frame.promise().parent;
    if (!root.top) return false;
    root.top.resume();
    if (root.error) std::rethrow_exception(std::exchange(root.error, nullptr));
    return !frame_.done();
}

bool Routine::isAbandoned() const {
    for (auto frame = frame_.promise().top; frame; frame = frame.promise().parent)
        if (frame.promise().isMember && !frame.promise().self) return true;
    return false;
}

struct RoutineHandle::Running {
    std::optional<Routine> routine;
    std::string who;
    std::uint64_t waitingSincePass = 0;
    std::uint64_t waitingSinceFrame = 0;
    bool isStepping = false;
    bool isStopped = false;
};

bool RoutineHandle::isRunning() const { return running_ && running_->routine && !running_->isStopped; }

void RoutineHandle::stop() {
    if (!running_) return;
    running_->isStopped = true;
    // A routine that stops itself still runs on to its next wait; its frame goes after that.
    if (!running_->isStepping) std::exchange(running_->routine, std::nullopt);
}

Routines::~Routines() {
    for (const auto& running : std::exchange(running_, {})) RoutineHandle(running).stop();
}

RoutineHandle Routines::start(Routine routine, std::string_view who) {
    auto running = std::make_shared<Running>();
    running->routine = std::move(routine);
    running->who = who;
    running_.push_back(running);
    step(*running);
    return RoutineHandle(running);
}

void Routines::runFrame() { resumeReady(false); }
void Routines::runEndOfFrame() { resumeReady(true); }

void Routines::resumeReady(bool endOfFrame) {
    ++pass_;
    // Routines may start others meanwhile; those have taken their first step already.
    const std::size_t count = running_.size();
    for (std::size_t i = 0; i < count; ++i) {
        // A copy, since a step may start a routine and make the vector reallocate.
        const std::shared_ptr<Running> running = running_[i];
        if (!running->routine) continue;
        bool ready = false;
        guarded(running->who, [&] { ready = isReady(*running, endOfFrame); });
        if (ready) step(*running);
    }
    std::erase_if(running_, [](const auto& running) { return !running->routine; });
}

bool Routines::isReady(const Running& running, bool endOfFrame) const {
    const Wait& wait = running.routine->wait();
    if (endOfFrame != (wait.until == Wait::Until::EndOfFrame)) return false;
    const Clock& clock = Clock::get();
    switch (wait.until) {
        case Wait::Until::NextFrame: return clock.frame() > running.waitingSinceFrame;
        // A wait begun in pass 11, during runFrame(), is over in pass 12 at the end of the same
        // frame.
        case Wait::Until::EndOfFrame: return pass_ > running.waitingSincePass;
        case Wait::Until::GameTime: return clock.frame() > running.waitingSinceFrame && clock.gameTime() >= wait.time;
        case Wait::Until::RealTime: return clock.frame() > running.waitingSinceFrame && clock.realTime() >= wait.time;
        // An abandoned wait counts as over without a call of ready(), which could touch the
        // missing object.
        case Wait::Until::Condition: return running.routine->isAbandoned() || wait.ready();
    }
    return false;
}

void Routines::step(Running& running) {
    running.isStepping = true;
    bool goesOn = false;
    guarded(running.who, [&] { goesOn = running.routine->resume(); });
    running.isStepping = false;
    running.waitingSinceFrame = Clock::get().frame();
    running.waitingSincePass = pass_;
    // exchange() empties the optional before the old frame is destroyed, so destructors of its
    // locals already find the routine ended.
    if (!goesOn || running.isStopped) std::exchange(running.routine, std::nullopt);
}

}  // namespace engine
