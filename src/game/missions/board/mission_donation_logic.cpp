/*
 * Fills the box of a mission that asks for a donation: the icon, the amount wanted, what the
 * player owns, and the label of the description's button, which depends on whether the balance is
 * enough.
 */
#include "game/missions/board/mission_donation_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/data/mission_reward_config.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/donation_order.h"

namespace game {
namespace {

const Registered<MissionDonationLogic> registered;

}  // namespace

void MissionDonationLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(currencyIcon, currencyAmount, _owned));
}

void MissionDonationLogic::init(const MissionDescriptionLogic& descriptionParent, DonationTypes type,
                                int donationValue) {
    const auto& colors = MissionCanvasBgColorsConfig::get();
    const int owned = DonationOrder::balanceOf(type);
    // Having exactly enough counts: with 50 wanted, 50 owned gives the normal colour and the
    // donate label, 49 the warning colour and the other label. Whether the button can be pressed
    // isn't decided here.
    const bool canDonate = owned >= donationValue;
    // Without a sprite for the type, the icon keeps its last picture.
    if (const auto sprite = MissionRewardConfig::GetSpriteForDonationType(type)) sprite->showOn(*currencyIcon);
    currencyAmount->setText(formatAmount(donationValue));
    currencyAmount->setColor(canDonate ? colors.textNormalColor : colors.textWarningColor);
    _owned->setText(formatText(localised("MissionScreen/You_Have"), {formatAmount(owned)}));
    descriptionParent.buttonText->setText(
        localised(canDonate ? "General/Message_Donate" : "Store/Message_NotEnoughSCDesc"));
}

}  // namespace game
