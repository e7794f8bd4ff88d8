#pragma once

#include "engine/scene/event.h"
#include "engine/ui/control.h"
#include "engine/ui/text.h"

namespace engine {

/// A line that players type in.
///
/// - `label`: the object whose Text shows it; `placeholder`: shown while it is empty.
/// - `limit`: characters at most, 0 for any number; `full`: tells whoever writes that there is no room for more;
///   `refused`: that a handler has taken out what they just typed.
class InputField : public Control {
public:
    void describe(Fields& fields) override;
    void created() override;
    void disabled() override;
    void frameStep() override;

    const std::string& text() const { return text_; }
    /// Raises `onChange` when the text is another one. A handler may set the text again: that raises nothing.
    void setText(std::string text);
    Event<const std::string&> onChange;

    bool isFocused() const { return isFocused_; }
    /// What the field holds is selected, and shown paler: the first key replaces all of it.
    void focus();
    void unfocus();
    void clicked(const Pointer&) override { focus(); }

private:
    /// The player is done with the text.
    void finish();
    bool isFull() const;
    void select(bool isSelected);
    void show();

    std::string text_;
    Ref<Text> label_;
    Ref<SceneObject> placeholder_, full_, refused_;
    int limit_ = 0;
    bool isFocused_ = false, isSelected_ = false, isRaising_ = false, isRefused_ = false;
};

}  // namespace engine
