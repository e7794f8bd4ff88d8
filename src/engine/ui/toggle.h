#pragma once

#include "engine/scene/action.h"
#include "engine/scene/event.h"
#include "engine/ui/control.h"

#include <vector>

namespace engine {

class ToggleGroup;

/// A switch or a tab.
///
///     "Toggle": {"isOn": true, "shownOn": "Selected", "onTurnOn": {"target": "/Store", "call":
///     "ShowGems"}}
///
/// - `isOn`; `group`: the object with the ToggleGroup, when that is not the nearest above.
/// - `shownOn`, `shownOff`: objects that show in one of the two states only.
/// - `onTurnOn`, `onTurnOff`: actions.
class Toggle : public Control {
public:
    Toggle() { looksLikeButton(); }
    void describe(Fields& fields) override;
    void created() override;

    bool isOn() const { return isOn_; }
    /// Raises `onChange`, as a tap does, when the state is another one. Others of the group go off first.
    void setIsOn(bool on);
    Event<bool> onChange;

    void clicked(const Pointer& pointer) override;

private:
    friend class ToggleGroup;
    void showState();

    bool isOn_ = false;
    Ref<ToggleGroup> group_;
    Ref<SceneObject> shownOn_, shownOff_;
    std::vector<Action> onTurnOn_, onTurnOff_;
};

/// Toggles of which at most one is on. With `allowOff` a tap may switch off the last one.
class ToggleGroup : public Component {
public:
    void describe(Fields& fields) override;

private:
    friend class Toggle;
    void add(Toggle& toggle);

    bool allowsOff_ = false;
    std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
