#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/donation_types.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class MissionDescriptionLogic;

/// What a mission asks the player to give away, and whether there is enough of it.
class MissionDonationLogic : public Component {
public:
    void describe(Fields& fields) override;
    void init(const MissionDescriptionLogic& descriptionParent, DonationTypes type, int donationValue);

private:
    Ref<Image> currencyIcon;
    Ref<Text> currencyAmount, _owned;
};

}  // namespace game
