/*
 * Asks for one press at the right moment: a ring shrinks, and only when its time is over does the
 * short time for a right click begin. startQte() shows the ring, internalUpdate() leads from there
 * to the click time, and end() follows a click or the end of that time. The block then takes a
 * life point for a failure and learns the result.
 */
#include "game/surgery/emergencies/qte_button.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "game/surgery/emergencies/qte_block.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<QteButton> registered;

}  // namespace

void QteButton::describe(Fields& fields) {
    QteElementBase::describe(fields);
    describeMembers(fields, MEMBERS(ClickColliderObject, circle, innerCircle, perfectCircle, glow, circleMaxScale,
                                    circleMinScale, sfx));
    fields.method("onClickButton", this, &QteButton::onClickButton);
}

void QteButton::init(QteBlock& qteB, int difficulty) {
    QteElementBase::init(qteB, difficulty);
    hideAll();
    _state = QteButtonStates::Idle;
    // Both times depend on the difficulty and are read once here, not at each press.
    _reduceCircleTime = tunableFor("QteCircleReductionTime", difficulty);
    _clickTime = tunableFor("QteCircleClickTime", difficulty);
}

void QteButton::hideAll() {
    for (const auto& part : {ClickColliderObject, perfectCircle, glow}) part->setActive(false);
    for (const auto& ring : {circle, innerCircle}) ring->object().setActive(false);
}

void QteButton::startQte(int qteNumber) {
    QteElementBase::startQte(qteNumber);
    hideAll();
    circle->object().setActive(true);
    innerCircle->object().setActive(true);
    ClickColliderObject->setActive(true);
    _state = QteButtonStates::ReduceCircle;
    _timer = 0;
    // Draws the ring at its full size at once. Otherwise it would keep the size and colour of the
    // last press until the next update.
    reduceCircle(0);
}

void QteButton::internalUpdate(float dt) {
    if (_state == QteButtonStates::ReduceCircle) {
        _timer += dt;
        // The part passed on stays below 1, as a full timer goes on to the click time instead.
        if (_timer < _reduceCircleTime) return reduceCircle(_timer / _reduceCircleTime);
        circle->object().setActive(false);
        innerCircle->object().setActive(false);
        glow->setActive(true);
        glow->setLocalScale({1, 1, 1});
        perfectCircle->setActive(true);
        if (buttonAnimator) buttonAnimator->setTrigger("Alert");
        _state = QteButtonStates::ClickTime;
        _timer = 0;
    } else if (_state == QteButtonStates::ClickTime) {
        _timer += dt;
        // _state is still ClickTime here, so end() takes this as too late, not too early.
        if (_timer >= _clickTime) return end(false);
        // The glow shows the time that is left: after a quarter of _clickTime its scale is 0.75.
        const float left = 1 - _timer / _clickTime;
        glow->setLocalScale({left, left, 1});
    }
}

void QteButton::reduceCircle(float part) {
    const float threshold = _qteBlock->circleColorChangeThreshold;
    // Up to the threshold the start colour stays. With a threshold of 0.66, a part of 0.83 gives
    // 0.17 / 0.34, so the colour is half way to the end.
    const float change = std::max(0.f, (part - threshold) / (1 - threshold));
    const Color color = mix(_qteBlock->circleStartColor, _qteBlock->circleEndColor, change);
    circle->setBorderColor(color);
    // The inner circle fades in over the first half and is opaque from then on.
    innerCircle->setColor(color.withAlpha(std::min(2 * part, 1.f)));
    const float scale = circleMaxScale - part * (circleMaxScale - circleMinScale);
    circle->object().setLocalScale({scale, scale, 1});
}

void QteButton::onClickButton() {
    if (_qteBlock->Paused()) return;
    // Before a start and after an end a click does nothing, so one press can't count twice.
    if (_state == QteButtonStates::ReduceCircle || _state == QteButtonStates::ClickTime)
        end(_state == QteButtonStates::ClickTime);
}

void QteButton::end(bool isRight) {
    // Read before _state changes below, as it alone tells too early from too late.
    const bool isEarly = _state == QteButtonStates::ReduceCircle;
    hideAll();
    _state = QteButtonStates::End;
    _timer = 0;
    if (buttonAnimator) buttonAnimator->setTrigger("End");
    if (myAnimator) {
        myAnimator->object().setActive(true);
        myAnimator->setTrigger(isRight ? "Success" : "Failed");
    }
    const auto audio = AudioManager::Instance();
    audio->PlaySFX(isRight ? AudioEventsType::QteSuccess : AudioEventsType::QteFailed);
    if (sfx != AudioEventsType::None) audio->PlaySFX(sfx);
    if (isRight)
        _qteBlock->ShowOnTimeFeedback();
    else if (isEarly)
        _qteBlock->ShowTooEarlyBadFeedback();
    else
        _qteBlock->ShowTooLateBadFeedback();
    // This has to come before onEndQte(): if it takes the last life, the block has stopped by then
    // and plays no ending for the part.
    if (!isRight) _qteBlock->InflictLifeDamange();
    _qteBlock->onEndQte(_qteNumber, isRight);
}

}  // namespace game
