/*
 * Gathers window events, or calls from a test, between frames and turns them into a steady picture
 * of the input for one frame. Touch changes wait in a queue, while keys, typed text and wheel
 * steps add up in `next_`; `beginFrame` takes in both. It first settles the touches of the
 * previous frame, then applies the queue, and last adds the fingers of a played pinch. The pointer
 * and the composed text skip this and change at once.
 */
#include "engine/input/input.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_keyboard.h>

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

namespace engine {
namespace {

constexpr int mouseFinger = 0;
// Fingers that no hand has: a pinch made by the wheel.
constexpr int firstPinchFinger = 100;
// In pixels: around x = 500, a spreading pinch shows its fingers at 368 and 632, a closing one at
// 392 and 608.
constexpr float pinchReach = 120, pinchStride = 12;

}  // namespace

void Input::handle(const SDL_Event& event, glm::vec2 windowSize, float pixelsPerMouseStep) {
    const auto fromBottom = [&](float x, float y) { return glm::vec2(x, windowSize.y - y); };
    const auto mouse = [&](int x, int y) {
        return fromBottom(static_cast<float>(x) * pixelsPerMouseStep, static_cast<float>(y) * pixelsPerMouseStep);
    };
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            // SDL also reports touches as mouse events; taking those in would count a finger
            // twice.
            if (event.button.button != SDL_BUTTON_LEFT || event.button.which == SDL_TOUCH_MOUSEID) return;
            isMouseDown_ = true;
            return touchBegins(mouseFinger, mouse(event.button.x, event.button.y));
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            pointer_ = mouse(event.motion.x, event.motion.y);
            if (isMouseDown_) touchMoves(mouseFinger, pointer_);
            return;
        case SDL_MOUSEBUTTONUP:
            // The button is compared first, so that releasing another one leaves the drag alone. A
            // release without a known press, as after `cancelTouches`, is dropped.
            if (event.button.button != SDL_BUTTON_LEFT || !std::exchange(isMouseDown_, false)) return;
            return touchEnds(mouseFinger, mouse(event.button.x, event.button.y));
        case SDL_MOUSEWHEEL: next_.wheel += event.wheel.preciseY; return;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const auto phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                               : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                            : TouchPhase::Moved;
            // SDL gives fingers as fractions of the window from the top: y = 0.25 in a window 800
            // high becomes 600.
            const glm::vec2 place = fromBottom(event.tfinger.x * windowSize.x, event.tfinger.y * windowSize.y);
            queue_.push_back({numberOf(event.tfinger.fingerId, phase == TouchPhase::Ended), phase, place});
            return;
        }
        case SDL_TEXTINPUT: return type(event.text.text);
        case SDL_TEXTEDITING: return compose(event.edit.text);
        // SDL leaves this text to the receiver to free, which may happen only after `compose` has
        // copied it.
        case SDL_TEXTEDITING_EXT: compose(event.editExt.text); return SDL_free(event.editExt.text);
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK) {
                if (!event.key.repeat) pressBack();
            } else if (event.key.keysym.sym == SDLK_BACKSPACE) {
                erase();
            } else if (event.key.keysym.sym == SDLK_RETURN) {
                pressEnter();
            }
            return;
        default: return;
    }
}

// Gives the lowest free number. With fingers 0 and 1 down, lifting the first empties slot 0 for
// the next finger, while the other stays 1. A lifted finger's slot is emptied, not removed, as
// removal would renumber those behind it.
int Input::numberOf(std::int64_t deviceFinger, bool isLifted) {
    auto number = std::ranges::find(deviceFingers_, deviceFinger);
    if (number == deviceFingers_.end()) {
        number = std::ranges::find(deviceFingers_, std::optional<std::int64_t>());
        if (number == deviceFingers_.end()) number = deviceFingers_.emplace(number);
        *number = deviceFinger;
    }
    if (isLifted) number->reset();
    return static_cast<int>(number - deviceFingers_.begin());
}

void Input::expectText(bool isExpected) {
    isExpected ? SDL_StartTextInput() : SDL_StopTextInput();
    // Nobody tells any more that it is given up.
    if (!isExpected) composedText_.clear();
}

void Input::cancelTouches() {
    queue_.clear();
    // Changes still waiting were dropped above, so only fingers already shown need an end. The
    // empty position is never used: `apply` leaves a cancelled touch where it was.
    for (const Touch& touch : touches_) queue_.push_back({touch.finger, TouchPhase::Cancelled, {}});
    deviceFingers_.clear();
    isMouseDown_ = false;
}

void Input::pinch(glm::vec2 center, int steps) {
    pinchCenter_ = center;
    // Replaces what is left of an earlier pinch.
    pinchSteps_ = steps;
}

void Input::beginFrame(float seconds) {
    const Typed typed = std::exchange(next_, {});
    backPressed_ = typed.back;
    enterPressed_ = typed.enter;
    erased_ = typed.erased;
    wheelSteps_ = typed.wheel;
    typedText_ = typed.text;

    settle(seconds);
    std::set<int> changed;
    // The queue is swapped out first, so that changes put off below wait for the next frame and
    // not for this loop. Down, up and down again within one frame thus show as Began, Ended and
    // Began over three frames.
    for (std::deque<Change> waiting = std::exchange(queue_, {}); !waiting.empty(); waiting.pop_front()) {
        const Change& change = waiting.front();
        // A finger that began in this frame is seen where it came down; it moves on, or ends, in the next one.
        if (changed.contains(change.finger))
            queue_.push_back(change);
        else
            apply(change);
        // Moves don't count as a change of phase, so several of them, and a lift after them, fit
        // into one frame.
        if (change.phase != TouchPhase::Moved) changed.insert(change.finger);
    }
    addPinchFingers(seconds);
}

void Input::settle(float seconds) {
    // Ended touches have been visible for one frame by now. Pinch fingers go every time, because
    // `addPinchFingers` makes them anew.
    std::erase_if(touches_, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled ||
               touch.finger >= firstPinchFinger;
    });
    for (Touch& touch : touches_) {
        touch.phase = TouchPhase::Stationary;
        touch.movement = {0, 0};
        touch.sinceLastUpdate = seconds;
    }
}

void Input::apply(const Change& change) {
    const auto touch = std::ranges::find(touches_, change.finger, &Touch::finger);
    if (change.phase == TouchPhase::Began) {
        // A second begin for a finger that is already down is ignored.
        if (touch == touches_.end()) touches_.push_back({change.finger, TouchPhase::Began, change.position});
        return;
    }
    if (touch == touches_.end()) return;
    if (change.phase != TouchPhase::Cancelled) {
        // Adds up over the frame: moves from 10 to 14 and on to 20 give 4 + 6 = 10.
        touch->movement += change.position - touch->position;
        touch->position = change.position;
    }
    touch->phase = change.phase;
}

void Input::addPinchFingers(float seconds) {
    if (pinchSteps_ == 0) return;
    const float direction = pinchSteps_ > 0 ? 1.f : -1.f;
    // At least one step is played, or a very short frame would round to 0 and the pinch would
    // stand still. At 30 frames a second this is 2, so 5 steps are played as 2, 2 and 1.
    const int inTime = std::max(1, static_cast<int>(std::lround(seconds * pinchStepsPerSecond)));
    const int steps = std::clamp(pinchSteps_, -inTime, inTime);
    pinchSteps_ -= steps;
    const float lasted = static_cast<float>(std::abs(steps)) / pinchStepsPerSecond;
    for (const float side : {-1.f, 1.f}) {
        const glm::vec2 movement(side * direction * pinchStride, 0);
        const int finger = firstPinchFinger + (side > 0);
        touches_.push_back(
            {finger, TouchPhase::Moved, pinchCenter_ + glm::vec2(side * pinchReach, 0) + movement, movement, lasted});
    }
}

}  // namespace engine
