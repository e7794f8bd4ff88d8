#pragma once

#include "engine/base/service.h"
#include "engine/scene/event.h"
#include "engine/ui/canvas.h"

#include <optional>
#include <vector>

namespace engine {

/// Lets the player use screens: while none is active in the scenes, no control answers.
///
/// `dragThreshold`: pixels that a finger may move and still tap.
class EventSystem : public Component {
public:
    void describe(Fields& fields) override { fields("dragThreshold", dragThreshold); }
    void enabled() override;
    void disabled() override;

    float dragThreshold = 10;

    /// The earliest active one, if any.
    static EventSystem* active();
};

/// Runs all screens: passes the player's fingers to them and shows them. The main loop calls it.
class Ui : public Service<Ui> {
public:
    /// At the start of the frame, after `Input::beginFrame`.
    void handleInput();
    /// Adds all canvases to the picture.
    void show(RenderList& list);

    /// What a touch at a place of the window (pixels, from the bottom left) reaches first.
    struct Hit {
        Ref<Graphic> graphic;
        /// The control that would answer; none when something without a control lies on top.
        Ref<Control> control;
    };
    Hit hitTest(glm::vec2 pixel) const;

    /// Raised for every finger that comes down, before anything answers, with the control under it, if any.
    Event<const Control*> onTouch;
    /// Raised for every tap on a button or the like, before it acts; the game plays its sound.
    Event<Control&> onTap;
    /// Raised for every tap on a control that refuses it.
    Event<Control&> onRefusedTap;

private:
    struct Finger {
        Pointer pointer;
        Ref<Graphic> touched;
        Ref<Control> pressed, refused, dragged;
    };
    /// The last tap on a control.
    struct Tap {
        Ref<SceneObject> screen;
        glm::vec2 position;
        double time;
    };
    void begin(const Pointer& pointer, float threshold);
    /// The second tap of a quick pair whose first one has closed the screen. It isn't meant for what lay behind.
    bool comesTooLate(const Pointer& pointer, float threshold) const;
    void move(Finger& finger, float threshold);
    void end(Finger& finger);
    void letGo(Finger& finger);
    void passWheel();
    void followLanguage();

    std::vector<Finger> fingers_;
    std::optional<Tap> lastTap_;
    float wheelTurn_ = 0;
    std::uint64_t languageRevision_ = 0;
};

}  // namespace engine
