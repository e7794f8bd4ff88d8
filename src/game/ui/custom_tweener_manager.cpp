/*
 * Animates labels with routines and keeps a handle to each so that it can be stopped. The calls
 * that start an animation check the duration, then begin() stops what the label was doing and
 * starts typeOut() or count(). Both routines hold the label by Ref and test it after a wait, as it
 * may be gone by then. The two flags for running animations belong to the manager, not to one
 * label.
 */
#include "game/ui/custom_tweener_manager.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/text/culture.h"
#include "engine/text/unicode.h"
#include "game/ui/audio_manager.h"

#include <charconv>
#include <cmath>

namespace game {
namespace {

const Registered<CustomTweenerManager> registered;

bool isDuration(float duration) {
    if (duration > 0) return true;
    GameLog::LogError("Animations cannot have duration 0!");
    return false;
}

/// The number that a label shows, without its separators; 0 when it shows none.
std::int64_t shownNumber(std::string text) {
    // "1,250" becomes "1250", whatever separator the culture uses.
    std::erase_if(text, [](char character) { return character < '0' || character > '9'; });
    std::int64_t number = 0;
    // `number` stays 0 when no digits are left or when they don't fit into 64 bits.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::string hidden(const std::string& text) { return "<color=#FFFFFF00>" + text + "</color>"; }

}  // namespace

void CustomTweenerManager::describe(Fields& fields) { fields("interTextDuration", interTextDuration); }

void CustomTweenerManager::ExecuteTextAnimation(Text& target, const std::string& targetText, float duration) {
    if (isDuration(duration)) begin(target, typeOut(&target, targetText));
}

void CustomTweenerManager::ExecuteNumericTextAnimation(Text& target, int targetText, float duration, float delay,
                                                       AudioEventsType rollupSFX) {
    if (isDuration(duration)) begin(target, count(&target, targetText, duration, delay, rollupSFX));
}

void CustomTweenerManager::begin(Text& target, Routine animation) {
    // Without this, two routines could write to the same label in turn.
    StopAnimations(target);
    // Entries whose routines have ended are dropped here, or the list would grow with each
    // animation.
    std::erase_if(_textAnimations, [](const Animation& each) { return !each.routine.isRunning(); });
    _textAnimations.push_back({&target, start(std::move(animation))});
}

void CustomTweenerManager::ExecuteTextSkip(Text& target, const std::string& finalText) {
    // The routine must stop first, or its next step would overwrite the final text.
    StopAnimations(target);
    target.setText(finalText);
}

void CustomTweenerManager::StopAnimations(Text& target) {
    for (Animation& animation : _textAnimations)
        if (animation.label.get() == &target) animation.routine.stop();
    textAnimationInExecution = numericAnimationInExecution = false;
}

void CustomTweenerManager::StopAllAnimations() {
    for (Animation& animation : _textAnimations) animation.routine.stop();
    textAnimationInExecution = numericAnimationInExecution = false;
}

bool CustomTweenerManager::HasAnimationInExecution(const Text&) const {
    return textAnimationInExecution || numericAnimationInExecution;
}

std::string CustomTweenerManager::StripTags(std::string_view input) {
    std::string text;
    while (true) {
        const std::size_t opening = input.find('<');
        const std::size_t closing = opening == input.npos ? opening : input.find('>', opening);
        // Without a complete tag ahead, the rest is kept as it is: "a<b>c</b>d" gives "acd", but
        // "2 < 3" stays whole.
        if (closing == input.npos) return text.append(input);
        text.append(input.substr(0, opening));
        input.remove_prefix(closing + 1);
    }
}

Routine CustomTweenerManager::typeOut(Ref<Text> target, std::string text) {
    textAnimationInExecution = true;
    // The whole text is there from the start, though unseen, so that no word jumps to another line later.
    target->setText(hidden(text));
    bool isInTag = false, isInSpan = false;
    std::size_t place = 0;
    // Going by graphemes keeps a character of several bytes, or one with combining marks, from
    // being cut apart.
    for (const std::string_view character : graphemes(text)) {
        // `start` is the byte at which this character begins, and `place` moves on to the one
        // after it.
        const std::size_t start = std::exchange(place, place + character.size());
        if (character == "<") isInTag = true;
        if (!isInTag) {
            if (!target) break;
            // The visible part ends before this character. Tags are stripped from the rest, since
            // a colour in it would undo the hiding. In "a<color=red>b</color>c", the step at "b"
            // shows "a<color=red>", closes that span and hides "bc".
            target->setText(text.substr(0, start) + (isInSpan ? "</color>" : "") +
                            hidden(StripTags(std::string_view(text).substr(start))));
            co_await seconds(interTextDuration);
        }
        // This comes after the output so that the ">" itself is not typed. Each tag flips
        // `isInSpan`, so spans must open and close in turn, without nesting.
        if (character == ">") isInTag = false, isInSpan = !isInSpan;
    }
    // The last step still hid the last character; this shows it.
    if (target) target->setText(text);
    textAnimationInExecution = false;
}

void CustomTweenerManager::tick(AudioEventsType sound) {
    // Numbers change with every frame. A sound for each would be one hum.
    constexpr double pause = 0.08;
    const double now = Clock::get().realTime();
    // All labels share `_nextTick`, so several counts at once keep to one rhythm. At 60 frames a
    // second, a tick comes with every fifth frame at most.
    if (now < _nextTick) return;
    _nextTick = now + pause;
    AudioManager::Instance()->PlaySFX(sound);
}

Routine CustomTweenerManager::count(Ref<Text> target, int end, float duration, float delay, AudioEventsType rollupSFX) {
    numericAnimationInExecution = true;
    // Read before the delay, so a change of the label during the wait doesn't move the start.
    const auto start = static_cast<double>(shownNumber(target->text()));
    co_await seconds(delay);
    std::int64_t shown = 0;
    // `progress` is the share of the duration that has passed: from 100 to 200 in 2 seconds, the
    // label shows 125 after half a second.
    for (float progress = 0; progress <= 1 && target; progress += Clock::get().delta() / duration) {
        const std::int64_t number = std::llround(std::lerp(start, static_cast<double>(end), progress));
        // The label is set only when the rounded number changes, so a slow count does no work and
        // makes no tick in the frames between.
        if (number != std::exchange(shown, number)) {
            target->setText(formatAmount(number));
            if (rollupSFX != AudioEventsType::None) tick(rollupSFX);
        }
        co_await nextFrame();
    }
    // The steps rarely hit a progress of exactly 1, so the end value is written here.
    if (target) target->setText(formatAmount(end));
    numericAnimationInExecution = false;
}

}  // namespace game
