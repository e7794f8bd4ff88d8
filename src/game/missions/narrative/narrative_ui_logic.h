#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/narrative_types.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// The box in which somebody speaks in a narrative (a scene of the story), with the buttons that lead on.
class NarrativeUiLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Types a line out. The name stands on the speaker's side.
    void ChangeDialogText(const std::string& key, const std::string& characterNameKey, NarrativeSceneDirection side);
    /// Shows all of the line at once; false when it is there already.
    bool skipTyping();
    /// A tap on the words.
    void OnRequestTextSkip();

    void SetNextDialogActivation(bool isActive) const;
    /// The last line leads to what the mission asks for.
    void SetCallToActionButtonActivation(CallToActionType type) const;

    /// Replaces the skip button with one that confirms it, for `_confirmationTime` seconds.
    void TriggerSkipConfirmation();

private:
    Routine askWhetherToSkip();

    Ref<Text> _dialogLabelText;
    /// By `NarrativeSceneDirection`
    std::vector<Ref<SceneObject>> _characterNames;
    std::vector<Ref<Text>> _characterNameTexts;
    Ref<SceneObject> _nextDialogButton, _callToActionButton, _skipButton, _confirmButton;
    Ref<Image> _callToActionImage;
    /// In seconds.
    float _animatedTextDuration = 1, _confirmationTime = 3;
    std::string _latestLabelContent;
};

}  // namespace game
