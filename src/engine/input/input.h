#pragma once

#include "engine/base/hold.h"
#include "engine/base/service.h"

#include <glm/vec2.hpp>

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

union SDL_Event;

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen during this frame. The mouse is finger 0.
struct Touch {
    int finger;
    TouchPhase phase;
    /// Pixels, from the bottom left.
    glm::vec2 position;
    glm::vec2 movement{0};
    /// Seconds in which the movement happened.
    float sinceLastUpdate = 0;
};

/// What the player did since the last frame: fingers, the back key, typed text.
///
/// Each finger changes its phase at most once a frame, so that even the quickest tap is seen to begin and to end.
class Input : public Service<Input> {
public:
    const std::vector<Touch>& touches() const { return touches_; }
    /// The back key, Escape on a keyboard, went down in this frame.
    bool isBackPressed() const { return backPressed_ && !takenBack_.isHeld(); }
    /// Keeps the back key from everybody else, see `BackKey`.
    [[nodiscard]] Hold takeBackKey() { return takenBack_.hold(); }
    bool isTakenBackPressed() const { return backPressed_ && takenBack_.isHeld(); }
    /// Whether somebody waits for text. A tablet shows its keyboard for so long, and an input method composes.
    void expectText(bool isExpected);
    const std::string& typedText() const { return typedText_; }
    /// What is being written by an input method, as in Japanese: it changes until it is typed, or given up.
    const std::string& composedText() const { return composedText_; }
    int erasedCharacters() const { return erased_; }
    bool isEnterPressed() const { return enterPressed_; }
    /// Wheel steps of this frame, up positive; over a list they scroll, elsewhere they pinch.
    float wheelSteps() const { return wheelSteps_; }
    glm::vec2 pointer() const { return pointer_; }

    /// Dots per inch, 0 when the screen does not tell.
    float screenDensity = 0;

    // From the window, or from a test: they take effect with the next frame.
    /// The window's size is in pixels, whereas the mouse may go in steps of several.
    void handle(const SDL_Event& event, glm::vec2 windowSize, float pixelsPerMouseStep = 1);
    void touchBegins(int finger, glm::vec2 position) { queue_.push_back({finger, TouchPhase::Began, position}); }
    void touchMoves(int finger, glm::vec2 position) { queue_.push_back({finger, TouchPhase::Moved, position}); }
    void touchEnds(int finger, glm::vec2 position) { queue_.push_back({finger, TouchPhase::Ended, position}); }
    /// For a window that is hidden: nobody tells it any more that a finger was lifted.
    void cancelTouches();
    void pressBack() { next_.back = true; }
    void type(const std::string& text) { next_.text += text; }
    void compose(const std::string& text) { composedText_ = text; }
    void erase() { ++next_.erased; }
    void pressEnter() { next_.enter = true; }
    /// Plays two fingers that spread (steps above 0) or close around a point.
    void pinch(glm::vec2 center, int steps);
    static constexpr float pinchStepsPerSecond = 60;

    /// Takes in what has happened since the last frame.
    void beginFrame(float seconds);

private:
    struct Change {
        int finger;
        TouchPhase phase;
        glm::vec2 position;
    };
    struct Typed {
        bool back = false, enter = false;
        int erased = 0;
        float wheel = 0;
        std::string text;
    };

    /// Devices name their fingers as they like; the first on the screen is 0 here.
    int numberOf(std::int64_t deviceFinger, bool isLifted);
    void settle(float seconds);
    void apply(const Change& change);
    void addPinchFingers(float seconds);

    std::vector<Touch> touches_;
    std::vector<std::optional<std::int64_t>> deviceFingers_;
    std::deque<Change> queue_;
    Typed next_;
    bool backPressed_ = false, enterPressed_ = false;
    Held takenBack_;
    int erased_ = 0;
    float wheelSteps_ = 0;
    std::string typedText_, composedText_;
    glm::vec2 pointer_{0}, pinchCenter_{0};
    int pinchSteps_ = 0;
    bool isMouseDown_ = false;
};

}  // namespace engine
