/*
 * Switches toggles and keeps those of a group exclusive. Taps and code both go through setIsOn,
 * which first turns the others off, then shows the new state, runs the actions and raises
 * onChange.
 */
#include "engine/ui/toggle.h"

#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<Toggle> registeredToggle;
const Registered<ToggleGroup> registeredToggleGroup;

}  // namespace

void Toggle::describe(Fields& fields) {
    Control::describe(fields);
    fields("isOn", isOn_);
    fields("group", group_);
    fields("shownOn", shownOn_);
    fields("shownOff", shownOff_);
    fields("onTurnOn", onTurnOn_);
    fields("onTurnOff", onTurnOff_);
}

void Toggle::created() {
    Control::created();
    if (!group_) group_ = object().componentAbove<ToggleGroup>();
    if (group_) group_->add(*this);
    // Shows the starting state without running actions or raising onChange.
    showState();
}

void Toggle::setIsOn(bool on) {
    if (isOn_ == on) return;
    const Ref<Toggle> self = this;
    // Set before the others go off, so that their handlers already see the new state. The loop
    // below uses a copy of the list, which handlers may extend by creating toggles.
    isOn_ = on;
    if (on && group_)
        for (const Ref<Toggle>& other : std::vector(group_->toggles_))
            if (other && other != self && other->isOn_) other->setIsOn(false);
    // A handler of the others may have destroyed this one, or turned it off again.
    if (!self || isOn_ != on) return;
    showState();
    runAll(on ? onTurnOn_ : onTurnOff_);
    if (self) onChange.raise(on);
}

void Toggle::clicked(const Pointer&) {
    // In such a group the toggle that is on goes off by another one turning on, not by its own
    // tap.
    if (isOn_ && group_ && !group_->allowsOff_) return;
    setIsOn(!isOn_);
}

void Toggle::showState() {
    if (shownOn_) shownOn_->setActive(isOn_);
    if (shownOff_) shownOff_->setActive(!isOn_);
}

void ToggleGroup::describe(Fields& fields) { fields("allowOff", allowsOff_); }

void ToggleGroup::add(Toggle& toggle) {
    // Drops the entries of destroyed toggles, so the list doesn't grow as screens come and go.
    std::erase_if(toggles_, [](const Ref<Toggle>& each) { return !each; });
    toggles_.push_back(&toggle);
}

}  // namespace engine
