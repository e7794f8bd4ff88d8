#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Animator;
}

namespace game {

class HospitalMainViewController;
class HospitalTopBarLogic;

NAMED_ENUM(HospitalTopBarButtons, DEPARTMENTS, NARRATIVE, OPERATIONS, SOCIAL, MISSIONS, SHOP, CANCEL, INFO,
           STAFFCOLLECTION, EPISODECOLLECTION, EDITMODE, SPECIALOFFERIAP, RESEARCH, POPUPOFFER, SKINS, DISASTER,
           DAILYBONUS, MAX)

/// What the buttons over the hospital have in common: a chosen one is highlighted.
class HighlightedButton : public Component {
protected:
    void rest(bool useTransition);
    /// Answers whether the button is chosen now.
    bool choose();
    void findAnimator();

    bool _isPressed = false;

private:
    void play(const char* trigger) const;

    Ref<Animator> _anim;
};

/// One of the round buttons over the hospital.
class HospitalTopBarButtonLogic : public HighlightedButton {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalTopBarLogic> controller);
    void OnButtonClick();
    /// Highlights the button; the next call takes the highlight back.
    void onSelection();
    void CancelHighlightedState(bool useTransition) { rest(useTransition); }

    HospitalTopBarButtons buttonType = HospitalTopBarButtons::MAX;

private:
    Ref<HospitalTopBarLogic> _controller;
};

/// Holds the buttons that players seldom need, and shows them when it is pressed.
class HospitalTopBarContainerButtonLogic : public HighlightedButton {
public:
    void describe(Fields& fields) override;
    void disabled() override { _isPressed = false; }

    void Init(Ref<HospitalMainViewController> sceneController);
    void OnButtonClick();
    void CancelHighlightedState(bool useTransition);
    bool isOpen() const { return _isPressed; }

    /// The container stays open while the guide points to a button inside.
    bool avoidToCancelOnFocus = false;

private:
    Ref<HospitalMainViewController> _sceneController;
};

}  // namespace game
