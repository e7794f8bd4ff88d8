/*
 * Lets the player pull a slider before time runs out. internalUpdate counts frames and time,
 * onChangeSliderValue judges each change by that frame count, and whichever decides first calls
 * end, which tells the block. Only in SlideTime do time and changes count.
 */
#include "game/surgery/emergencies/qte_slider.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/ui/slider.h"
#include "game/surgery/emergencies/qte_block.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<QteSlider> registered;

constexpr int longAgo = -1000;
/// Of the grip, from where on it looks as if it were at its end.
constexpr float wholeWay = 0.85f;

}  // namespace

void QteSlider::describe(Fields& fields) {
    QteElementBase::describe(fields);
    describeMembers(fields, MEMBERS(buttonSliderAnim, slider, feedback, feedbackGlow, feedbackAnimator, extraFeedback,
                                    maxSliderClickSeparation));
}

void QteSlider::init(QteBlock& qteB, int difficulty) {
    QteElementBase::init(qteB, difficulty);
    slider->onChange.add(this, &QteSlider::onChangeSliderValue);
    _timeToMove = tunableFor("QteSliderTime", difficulty);
    _state = QteSliderStates::Idle;
    show(false);
}

void QteSlider::show(bool isShown) {
    slider->object().setActive(isShown);
    feedback->setActive(isShown);
    for (const auto& each : extraFeedback) each->setActive(isShown);
}

void QteSlider::startQte(int qteNumber) {
    QteElementBase::startQte(qteNumber);
    show(true);
    // Set before SlideTime begins, so that a change reported from here isn't taken for a pull.
    slider->setValue(0);
    _state = QteSliderStates::SlideTime;
    _lastSliderValue = 0;
    // Far enough back that the first change can't pass for a steady one.
    _lastSliderChangeFrame = longAgo;
    _stateTimer = 0;
    feedbackGlow->setLocalScale({1, 1, 1});
    feedbackAnimator->speed = 1;
    if (buttonAnimator) {
        buttonAnimator->speed = 0;
        buttonAnimator->play(buttonSliderAnim);
    }
}

void QteSlider::internalUpdate(float dt) {
    ++_frameCounter;
    if (_state != QteSliderStates::SlideTime) return;
    _stateTimer += dt;
    if (_stateTimer >= _timeToMove) return end(false);
    const float part = _stateTimer / _timeToMove;
    // After 1 of 4 seconds, the glow is 0.75 wide and its animation runs at 1.25 times its speed.
    feedbackGlow->setLocalScale({1 - part, 1, 1});
    feedbackAnimator->speed = 1 + part;
}

void QteSlider::pointOut() {
    QteElementBase::pointOut();
    _qteBlock->remind("EmergencyPull");
}

void QteSlider::onChangeSliderValue(float value) {
    if (_state != QteSliderStates::SlideTime) return;
    const float step = value - _lastSliderValue;
    _lastSliderValue = value;
    // Steady means that the value changed in the frame before as well: 57 and then 58 is, while
    // two changes within 58 are not.
    const bool isSteady = _frameCounter - _lastSliderChangeFrame == 1;
    _lastSliderChangeFrame = _frameCounter;
    // The thing comes along with its grip.
    if (buttonAnimator) buttonAnimator->play(buttonSliderAnim, value * buttonAnimator->lengthOf(buttonSliderAnim));
    // A jump longer than allowed is a tap along the way, so the grip goes back to its start.
    if (_qteBlock->Paused() || step > maxSliderClickSeparation) return slider->setValue(0);
    // A first step to 0.08 isn't enough; one to 0.14 in the next frame is. A slow pull with pauses
    // counts from 0.85 on.
    if (step > 0 && (isSteady || value >= wholeWay)) end(true);
}

void QteSlider::end(bool isRight) {
    // Set first, so that neither the time nor another change can end it twice.
    _state = QteSliderStates::End;
    if (buttonAnimator) buttonAnimator->speed = 1;
    show(false);
    AudioManager::Instance()->PlaySFX(isRight ? AudioEventsType::QteSuccess : AudioEventsType::QteFailed);
    if (isRight) {
        _qteBlock->ShowOnTimeFeedback();
    } else {
        _qteBlock->InflictLifeDamange();
        _qteBlock->ShowTooLateBadFeedback();
    }
    _qteBlock->onEndQte(_qteNumber, isRight);
}

}  // namespace game
