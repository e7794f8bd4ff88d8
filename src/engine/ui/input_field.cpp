/*
 * Turns what is typed in each frame into a text, and shows it with a caret through the label.
 * focus() starts the typing, frameStep() applies it, and finish() ends it and trims the text.
 * Changes go through setText(), which keeps the limit and tells the listeners. A chosen text is
 * always the whole one, and the next input replaces it.
 */
#include "engine/ui/input_field.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/ui/ui.h"

#include <cmath>

namespace engine {
namespace {

const Registered<InputField> registeredInputField;

// In UTF-8, the bytes after the first of a character have the form 10xxxxxx.
bool continuesCharacter(char byte) { return (byte & 0xC0) == 0x80; }

// Takes the following bytes first and then the leading one, so no broken character stays behind.
// An empty text stays empty.
void eraseLast(std::string& text) {
    while (!text.empty() && continuesCharacter(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
}

int countCharacters(const std::string& text) {
    // Counts leading bytes: "aé" has three bytes, one of them a following one, which makes 2.
    return static_cast<int>(text.size()) - static_cast<int>(std::ranges::count_if(text, continuesCharacter));
}

}  // namespace

void InputField::describe(Fields& fields) {
    Control::describe(fields);
    fields("label", label_);
    fields("placeholder", placeholder_);
    fields("limit", limit_);
    fields("full", full_);
    fields("refused", refused_);
    fields("text", text_);
}

void InputField::created() {
    Control::created();
    // In time for a button that waits for a whole name.
    if (Ui::exists())
        Ui::get().onTouch.add(this, [this](const Control* touched) {
            if (touched != this) finish();
        });
    show();
}

void InputField::disabled() {
    // Gives back the expected text input; unlike finish(), this neither trims the text nor tells
    // the listeners.
    unfocus();
    Control::disabled();
}

void InputField::setText(std::string text) {
    while (limit_ > 0 && countCharacters(text) > limit_) eraseLast(text);
    if (text_ == text) return;
    text_ = std::move(text);
    // A listener may call setText() itself; that changes the text but doesn't raise the event
    // again, which could go on forever.
    if (!isRaising_) {
        isRaising_ = true;
        // A listener may also destroy this field. Then the reference is empty, and no member may
        // be touched any more.
        const Ref<InputField> self = this;
        onChange.raise(std::string(text_));
        if (!self) return;
        isRaising_ = false;
    }
    show();
}

void InputField::focus() {
    // A second tap puts the caret behind the text.
    select(!isFocused_ && !text_.empty());
    isFocused_ = true;
    Input::get().expectText(true);
    isRefused_ = false;
    show();
}

void InputField::unfocus() {
    if (!isFocused_) return;
    isFocused_ = false;
    Input::get().expectText(false);
    select(false);
    show();
}

void InputField::frameStep() {
    if (!isFocused_) return;
    const Input& input = Input::get();
    // Text still being composed counts too, so the chosen text gives way before its first letter
    // is final.
    const bool isReplacing =
        isSelected_ && (input.erasedCharacters() > 0 || !input.typedText().empty() || !input.composedText().empty());
    std::string text = isReplacing ? "" : text_;
    if (isReplacing) select(false);
    // Erasing comes before the new letters. A replaced text is already empty here, so the erasing
    // key just clears it.
    for (int i = 0; i < input.erasedCharacters(); ++i) eraseLast(text);
    text += input.typedText();
    if (text != text_) {
        // The limit shortens the text as well, so only a difference with room left means that a
        // listener refused it.
        setText(text);
        // The next letter mustn't take the words away before they are read.
        if (text_ != text && !isFull()) isRefused_ = true;
    }
    show();
    if (input.isEnterPressed()) finish();
}

void InputField::finish() {
    if (!isFocused_) return;
    // Comes first, so that a finish() called by a listener returns at once. For nothing but
    // blanks, npos + 1 wraps around to 0 and the text becomes empty.
    unfocus();
    // Nobody sees a blank at the end.
    setText(text_.substr(0, text_.find_last_not_of(' ') + 1));
}

bool InputField::isFull() const { return limit_ > 0 && countCharacters(text_) >= limit_; }

void InputField::select(bool isSelected) {
    // Halving and doubling the alpha have to take turns; halving twice would leave the label too
    // pale for good.
    if (isSelected == isSelected_) return;
    isSelected_ = isSelected;
    if (!label_) return;
    Color color = label_->color();
    color.a *= isSelected ? 0.5f : 2.0f;
    label_->setColor(color);
}

void InputField::show() {
    if (placeholder_) placeholder_->setActive(text_.empty() && !isFocused_);
    // The next letter would replace a chosen text.
    const bool isWriting = isFocused_ && !isSelected_;
    if (full_) full_->setActive(isWriting && isFull());
    if (refused_) refused_->setActive(isWriting && isRefused_ && !isFull());
    if (!label_) return;
    if (!isFocused_) return label_->setText(text_);
    // The caret shows in the first half of each second, which is why frameStep() calls this even
    // when nothing was typed.
    const bool showsCaret = std::fmod(Clock::get().realTime(), 1.0) < 0.5;
    // Behind Hebrew, the mark that follows brings the caret to the left end, where the next letter comes.
    label_->setText(text_ + Input::get().composedText() + (showsCaret ? "|\u200F" : ""));
}

}  // namespace engine
