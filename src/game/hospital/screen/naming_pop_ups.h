#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>
#include <string>

namespace game {

/// Asks new players for their own name and that of their hospital, once they have come that far in the story.
class NamingPopUps : public Component {
public:
    void describe(Fields& fields) override;

    /// Asks the next question that is due; false when none is.
    bool CheckForNamingPopUpsDisplay();
    // `onFinish` runs after the answer.
    void RequestPlayerNamingPopUp(std::function<void()> onFinish);
    void RequestHospitalNamingPopUp(std::function<void()> onFinish);

private:
    std::string _playerNameTitleText, _playerNameAcceptText, _defaultPlayerNameText;
    std::string _playerHospitalTitleText, _playerHospitalAcceptText, _defaultHospitalNameText;
};

}  // namespace game
