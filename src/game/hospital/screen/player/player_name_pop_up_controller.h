#pragma once

#include "engine/base/date_time.h"
#include "game/core/pop_ups/pop_up_controller.h"

#include <string>

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace game {

/// Asks the player for a name.
struct PlayerNamePopUpModel : PopUpModel {
    PlayerNamePopUpModel() { popUpIndex = PopUpSceneIndex::PlayerNamePopUp; }

    /// The key of the name that is proposed.
    std::string DefaultPlayerName;
};

/// Lets the player write a name. Characters that a name can't have never get into the field.
class PlayerNamePopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void OnAcceptButton() override;

private:
    void OnPlayerNameChange(const std::string& modifiedName);

    Ref<InputField> PlayerNameInput;
    Ref<Text> PlaceholderName;
    int RequiredPlayerNameLength = 1;
    Ref<Button> _acceptButton;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
