#pragma once

#include "engine/base/color.h"
#include "engine/base/rect.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "game/core/game.h"

#include <optional>
#include <string>

namespace engine {
class Control;
class Image;
class Place;
}  // namespace engine

namespace game {

class GodBoxSceneController;

/// The part of an explanation (`GodBox`) that shows what the guide explains, and that the player touches to go on.
class GodBoxElement : public Component {
public:
    void describe(Fields& fields) override;
    virtual void Initialize(Ref<GodBoxSceneController> sceneController);
    void OnInteraction();
    /// What is explained, if it can be seen and pressed.
    virtual Ref<Control> control() const { return nullptr; }

protected:
    Ref<GodBoxSceneController> _sceneController;
    bool _isInitialized = false;
};

/// Lies over what is explained and takes the player's touch. What is there to be pulled can be pulled here as well.
class GodBoxFrame : public Button {
public:
    void describe(Fields& fields) override;
    /// A second finger doesn't end the explanation while the first one carries something.
    void clicked(const Pointer& pointer) override;
    bool followsDrags() const override { return _takesPulls; }
    void dragBegins(const Pointer& pointer) override;
    void drags(const Pointer& pointer) override;
    void dragEnds(const Pointer& pointer) override;
    /// The player carries off what is explained.
    bool isCarrying() const { return _carried != nullptr; }

private:
    bool _takesPulls = false;
    Ref<Control> _carried;
};

/// Leaves a control of the screen below in the light, wherever it is. While there is none to be seen, a touch anywhere
/// goes on.
class ControlGodBoxElement : public GodBoxElement {
public:
    void describe(Fields& fields) override;
    void lateStep() override;
    Ref<Control> control() const override { return _isOnlyShown ? nullptr : _pressed; }

private:
    /// The control's rectangle in the dialog's own coordinates; none while it can't be seen.
    std::optional<Rect> placeOfControl();
    Ref<Control> _pressed;

    /// The highlight id of the control; empty for what is explained as a whole.
    std::string _control;
    /// Set for what would cost something, or is no button: no hand points to it, and a touch anywhere only goes on.
    bool _isOnlyShown = false;
    /// What stays in the light, as a path from the object that has the highlight id; that object itself when empty.
    std::string _lit;
    Ref<Place> _frame;
    /// The dark around the frame.
    Ref<Image> _shade;
    /// The hand that taps on the control.
    Ref<SceneObject> _hand;
    /// Takes touches where there is no control to press, and says so.
    Ref<SceneObject> _anywhere, _goOn;
    float _margin = 0;
    std::optional<Color> _dark;
};

}  // namespace game
