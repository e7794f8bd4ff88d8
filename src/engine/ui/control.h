#pragma once

#include "engine/ui/ui_part.h"

namespace engine {

/// A finger on a screen, from its press to its release.
struct Pointer {
    int finger;
    /// Pixels, from the bottom left.
    glm::vec2 start, position;
    glm::vec2 movement{0};
    /// It went further than the drag threshold.
    bool isDragging = false;
};

/// Base of what answers to fingers. The graphics of its object and of those below are its touch area.
///
/// - `interactable`: off, the control does nothing, but still keeps touches from what lies behind.
/// - `greyOut`: whether it then is grey; buttons and toggles are, unless told otherwise.
/// - `refuses`: whether it then answers a tap with a no, as grey ones do, though it isn't grey.
/// - `pressScale`: how small it gets under a finger.
class Control : public UiPart {
public:
    void describe(Fields& fields) override;
    void disabled() override;

    bool isInteractable() const { return interactable_; }
    void setInteractable(bool interactable);
    /// Interactable, running, and in no canvas group that says no.
    bool canBePressed() const;

    /// Where a point of the window lies, in this object's coordinates.
    glm::vec2 pointAt(glm::vec2 pixel);

    // What the finger does, as the event system tells it
    virtual void pressed(const Pointer&) {}
    /// After a press: the finger left the screen, dragged away, or was taken away.
    virtual void released(const Pointer&) {}
    /// The finger was lifted where it had pressed.
    virtual void clicked(const Pointer&) {}
    /// Controls that follow drags get them from anywhere on them, also from the controls on them.
    virtual bool followsDrags() const { return false; }
    virtual void dragBegins(const Pointer&) {}
    virtual void drags(const Pointer&) {}
    virtual void dragEnds(const Pointer&) {}
    /// Wheel steps, up positive. Answers whether they were of use.
    virtual bool scrolls(float /*steps*/) { return false; }

    // How it shows its state
    void showPress(bool isDown);
    float currentScale() const;
    /// It is on its way between two looks.
    bool isSettling() const;
    /// It answers a tap with a no.
    void shakeHead();
    /// How far to the right the shaking has it, in units of its own.
    float currentShift() const;
    bool isGrey() const { return greysOut_ && !interactable_; }
    /// Looks as if it could be tapped another time, and answers a tap with a no.
    bool refusesTaps() const { return !interactable_ && (greysOut_ || refuses_); }

protected:
    /// Makes the control shrink under a finger, and turn grey while it isn't interactable.
    void looksLikeButton() { pressScale_ = 0.94f, greysOut_ = true; }

    float pressScale_ = 1;
    bool greysOut_ = false, refuses_ = false;

private:
    bool interactable_ = true;
    bool isDown_ = false;
    double changedAt_ = -1, refusedAt_ = -1;
};

}  // namespace engine
