#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>
#include <string>

namespace game {

/// Asks new players for their name once they have come that far in the story.
class NamingPopUps : public Component {
public:
    void describe(Fields& fields) override;

    /// Answers whether a question was due; then `onFinish` runs after the player's answer.
    bool CheckForNamingPopUpsDisplay(std::function<void()> onFinish);
    void RequestPlayerNamingPopUp(std::function<void()> onFinish);
    bool isOpen() const { return _isNamingPopUpInDisplay; }

private:
    std::string _playerNameTitleText, _playerNameAcceptText, _defaultPlayerNameText;
    bool _isNamingPopUpInDisplay = false;
};

}  // namespace game
