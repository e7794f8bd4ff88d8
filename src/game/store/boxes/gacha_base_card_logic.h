#pragma once

#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Animator;
}

namespace game {

class StaffInfoCard;
struct StaffDataEntriesData;

/// A card out of a box of prizes (`Gacha`). It waits in the box, flies up with its back to the player, and turns over.
class GachaBaseCardLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    /// The side that the player sees once the card has turned over; what was won goes there.
    SceneObject& front() const { return *_front; }
    /// Puts a staff member on the front, whom the player may have already.
    StaffInfoCard& showStaff(const std::string& staffCardTemplate, const StaffDataEntriesData& row);
    /// While its animation is off, the card stays in the box.
    void ToggleAnimation(bool enable);
    /// Turns the card over at once.
    void SetCardFlip();
    /// Shows its front without turning.
    void forceShowCardFront();
    bool hasFlipped() const { return _hasFlippedCard; }
    Event<> onFlip;

    /// The card shows a staff member whom the player has already.
    bool isDuplicate = false;

private:
    void onStateEntered(const std::string& state);

    Ref<Animator> _currencyAnimator;
    Ref<SceneObject> _front, _rareBack;
    bool _hasFlippedCard = false;
};

}  // namespace game
