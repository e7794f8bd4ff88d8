#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Button;
}

namespace game {

/// Lets the guidance of missions point to a control: its mark (highlight) shows when it is the one to touch next.
class ButtonHighlightController : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void disabled() override;

    /// Tells the control from others of its kind, such as the places for staff.
    void Initialize(const std::string& specialTargetID);
    /// Does so for all controls below an object, such as those for a room.
    static void InitializeBelow(const SceneObject& object, const std::string& specialTargetID);
    /// The player has used the control.
    void RequestHighlightInteraction();

    // A mark outside of any sequence, up to the next step of one
    void RequestHighlightNoStep();
    void DisableHighlightNoStep();

    static std::vector<const ButtonHighlightController*> all();
    /// Whether the player sees the mark of any control other than `except`.
    static bool isAnyShown(const ButtonHighlightController* except = nullptr);
    /// Those that can be marked and pressed where the player is now.
    static std::vector<const ButtonHighlightController*> allOnScreen();

    /// Switches the mark off for a control that has nothing to do with guidance where it stands now.
    void ToggleHighlight(bool val) { _toggleHighlight = val; }
    const Ref<Button>& button() const { return _button; }
    const std::string& HighlightID() const { return _highlightID; }
    const Ref<SceneObject>& HighlightObject() const { return _highlightObject; }

private:
    void RefreshHighlight(const std::vector<std::string>& highlightSequence, int currentHighlightIndex,
                          bool preconditionsMet);
    void show(bool isShown);

    std::string _highlightID;
    /// The button whose press leads to the next step: the one that the scene names, or else the one above this.
    Ref<Button> _button;
    std::optional<std::string> _originalHighlightID;
    Ref<SceneObject> _highlightObject;
    bool _highlightEnabled = false;
    bool _toggleHighlight = true;
    double _hiddenAt = -1;
};

/// A mark (highlight) that shows until the player has touched its control once.
class ButtonHighlightAutomaticController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void ExecuteInteraction();

private:
    Ref<SceneObject> _highlightObject;
    std::string _highlightID;
};

}  // namespace game
