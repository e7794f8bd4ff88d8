/*
 * Runs one scene of a complication as a small state machine: fade in, a countdown if it is the
 * first, the parts in turn, and fade out. frameStep() counts down one timer, and when that runs
 * out, startNextPart() starts the next part, or the fade-out if none is left. An element reports
 * its result through onEndQte(), which can set the timer anew. Losing the last life stops the
 * play; otherwise the surgery controller is told once the screen is dark.
 */
#include "game/surgery/emergencies/qte_block.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/data/data_manager.h"
#include "game/surgery/emergencies/operation_qte_hud_logic.h"
#include "game/surgery/emergencies/qte_element_base.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/screen_fade.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/score/life_label_logic.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<QteBlock> registered;

constexpr std::size_t difficulties = 3;

}  // namespace

void QteMoment::Animation::describe(Fields& fields) { describeMembers(fields, MEMBERS(animator, state)); }
void QteMoment::describe(Fields& fields) { describeMembers(fields, MEMBERS(animations, sfx)); }

void QteMoment::play() const {
    for (const Animation& animation : animations) animation.animator->play(animation.state);
    if (sfx != AudioEventsType::None) AudioManager::Instance()->PlaySFX(sfx);
}

void QtePart::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(qte, timePerDifficulty, atEnd, endAnimationTime, endCorrectMessage,
                                    endFailedMessage, startGodBox));
    // startNextPart() uses the difficulty, 0 to 2, as an index into these times, so a list of
    // another length is refused.
    fields.check([this] {
        if (timePerDifficulty.size() != difficulties) throw ContentError("timePerDifficulty: takes three times");
    });
}

void QteBlock::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(atStart, startMessage, atEnd, atRecovery, atSetback, endMessage, startWaitTime, endWaitTime,
                            circleStartColor, circleEndColor, circleColorChangeThreshold, qteParts));
    fields.method("onTestButtonPress", this, &QteBlock::onTestButtonPress);
}

// The start

void QteBlock::init(SurgeryController& sc, BriefSceneController& sceneController, bool isFirstQte) {
    _state = QteStates::FadeIn;
    _surgeryController = &sc;
    _sceneController = &sceneController;
    _isFirstQte = isFirstQte;
    _paused = false;
    start(fadeIn());

    // Levels 1 and 2 give 0, 3 and 4 give 1, 5 and 6 give 2. Any other level leaves the difficulty
    // as it was.
    if (const int level = sceneController.getDifficulty(); level >= 1 && level <= 6) difficulty = (level - 1) / 2;
    for (const QtePart& part : qteParts) {
        // Parts may share an element. Listing it once keeps it from being set up twice, and from
        // running at double speed in frameStep().
        if (std::ranges::count(_uniqueQte, part.qte) > 0) continue;
        _uniqueQte.push_back(part.qte);
        part.qte->object().setActive(true);
        part.qte->init(*this, difficulty);
    }
    atStart.play();
    sceneController.HudLogic()->showMessage(startMessage);
}

Routine QteBlock::fadeIn() {
    co_await fade(1, 0);
    if (!_isFirstQte) {
        startPlaying();
        co_return;
    }
    _state = QteStates::Countdown;
    // Play now waits for resume(), which calls startPlaying() when it finds the block in its
    // countdown.
    _paused = true;
    _sceneController->showCountdown();
}

Routine QteBlock::fade(float from, float to) {
    return fadeScreen(
        from, to, _sceneController->QteFadeTime(),
        [this](float alpha) { _sceneController->QteHud()->setBlackOutAlpha(alpha); }, [this] { return _paused; });
}

void QteBlock::resume() {
    _paused = false;
    if (_state == QteStates::Countdown) startPlaying();
}

void QteBlock::startPlaying() {
    _state = QteStates::Playing;
    // -1 stands for no part yet. startNextPart() adds one, so the first to start is part 0.
    _currentQteStep = -1;
    _timerForNextStep = startWaitTime;
}

// Playing

void QteBlock::frameStep() {
    // This runs even while paused: a finger that came down before the pause mustn't count as a
    // vain touch when it lifts later.
    _isTouchVain &= !_paused;
    if (_state != QteStates::Playing || _paused) return;
    answerVainTouches();
    const float dt = Clock::get().delta();
    _timerForNextStep -= dt;
    if (_timerForNextStep <= 0) startNextPart();
    for (const auto& element : _uniqueQte) element->internalUpdate(dt);
}

// A touch that begins while something is asked is taken as vain until onEndQte() or a new part
// clears the mark. If the mark is still set when the finger lifts, the touch did nothing, and the
// element points itself out.
void QteBlock::answerVainTouches() {
    for (const Touch& touch : Input::get().touches()) {
        if (touch.phase == TouchPhase::Began) _isTouchVain = bool(_asked);
        if (touch.phase != TouchPhase::Ended || !std::exchange(_isTouchVain, false)) continue;
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        _asked->pointOut();
    }
}

void QteBlock::startNextPart() {
    const auto next = static_cast<std::size_t>(_currentQteStep + 1);
    if (next >= qteParts.size()) return startFadeOut();
    const QtePart& part = qteParts[next];
    part.qte->startQte(++_currentQteStep);
    _asked = part.qte;
    _isTouchVain = false;
    // The next part begins when this time is over, even if this one is still unanswered. An answer
    // replaces what is left: with 5 seconds here and an endAnimationTime of 1, answering after 2
    // seconds brings the next part at 3.
    _timerForNextStep = part.timePerDifficulty[static_cast<std::size_t>(difficulty)];
    // Pausing already here keeps later frames from running down the timer before the guide opens.
    if (showGuide(part.startGodBox)) _paused = true;
}

bool QteBlock::showGuide(GodBoxID id) {
    if (id == GodBoxID::None || !GodBoxManager::CanExecuteGodBox(id)) return false;
    GodBoxWishes wishes;
    wishes.onCloseAction = [scene = _sceneController] {
        if (scene) scene->resumeQteFast();
    };
    // It may have gone on after a break.
    wishes.onOpenAction = [self = Ref(this)] {
        if (self) self->pause();
    };
    return GodBoxManager::RequestGodBoxDisplay(id, std::move(wishes));
}

void QteBlock::onEndQte(int qteNumber, bool correctClick) {
    // Nobody cheers when the last life is gone.
    if (_state == QteStates::Stopped) return;
    const QtePart& part = qteParts.at(static_cast<std::size_t>(qteNumber));
    // A part can end after the next one has started. The timer and the asked element then belong
    // to the newer part and stay as they are.
    if (qteNumber == _currentQteStep) {
        _timerForNextStep = part.endAnimationTime;
        _asked = nullptr;
        _isTouchVain = false;
    }
    part.atEnd.play();
    const bool isLast = static_cast<std::size_t>(qteNumber) + 1 == qteParts.size();
    const std::string& message = correctClick ? part.endCorrectMessage : part.endFailedMessage;
    // What was to be done is done.
    if (isLast || !message.empty()) _sceneController->HudLogic()->hideMessage();
    _sceneController->HudLogic()->showMessage(message);
    if (!isLast) return;
    // Kept for startFadeOut(), which chooses between recovery and setback by it.
    _wasLastRight = correctClick;
    atEnd.play();
    _sceneController->HudLogic()->showMessage(endMessage);
}

void QteBlock::remind(const std::string& message) {
    const auto hud = _sceneController->HudLogic();
    if (!hud->isMessageShown()) hud->showMessage(message);
}

void QteBlock::InflictLifeDamange() {
    const auto hud = _sceneController->QteHud();
    // Only when life runs out are the life points and errors copied to the surgery's own label, so
    // that both agree. Stopped then ends the play in frameStep() and makes onEndQte() ignore the
    // answer that cost the last life.
    if (!hud->InflictLifeDamage()) return;
    const auto surgeryLife = _sceneController->HudLogic()->lifeLabel();
    surgeryLife->forceCurrentLife(hud->GetRemainingLifePoints());
    surgeryLife->forceErrorCount(hud->lifeLabel()->getErrors());
    _state = QteStates::Stopped;
}

void QteBlock::ShowOnTimeFeedback() { _sceneController->QteHud()->ShowOnTimeFeedback(); }
void QteBlock::ShowTooEarlyBadFeedback() { _sceneController->QteHud()->ShowTooEarlyBadFeedback(); }
void QteBlock::ShowTooLateBadFeedback() { _sceneController->QteHud()->ShowTooLateBadFeedback(); }

// The end

void QteBlock::onTestButtonPress() {
    if (_state == QteStates::Countdown || _state == QteStates::Playing) startFadeOut();
}

void QteBlock::startFadeOut() {
    _state = QteStates::FadeOut;
    // Only the last block shows how the complication ended. _wasLastRight starts as false, so
    // skipping ahead with the test button before the last part is answered counts as a setback.
    if (_surgeryController->isLastQteBlock()) (_wasLastRight ? atRecovery : atSetback).play();
    start(fadeOut());
}

Routine QteBlock::fadeOut() {
    // Paused frames don't count, so the wait goes on where it stopped.
    for (float left = endWaitTime; left > 0;) {
        co_await nextFrame();
        if (!_paused) left -= Clock::get().delta();
    }
    co_await fade(0, 1);
    // Called only after the fade to black, so the change to what follows isn't seen.
    _surgeryController->onFinishQteBlock();
}

}  // namespace game
