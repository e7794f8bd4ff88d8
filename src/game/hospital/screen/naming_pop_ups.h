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

    /// Answers whether a question was due; then `onFinish` runs after the player's last answer.
    bool CheckForNamingPopUpsDisplay(std::function<void()> onFinish);
    void RequestPlayerNamingPopUp(std::function<void()> onFinish);
    void RequestHospitalNamingPopUp(std::function<void()> onFinish);
    bool isOpen() const { return _isNamingPopUpInDisplay; }

private:
    void answered(const std::function<void()>& onFinish);

    std::string _playerNameTitleText, _playerNameAcceptText, _defaultPlayerNameText;
    std::string _playerHospitalTitleText, _playerHospitalAcceptText, _defaultHospitalNameText;
    bool _isNamingPopUpInDisplay = false;
};

}  // namespace game
