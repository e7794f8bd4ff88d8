/*
 * Writes a share as a whole percentage and shows its container, or hides that when there is
 * nothing to add; the extra highlight is switched on its own.
 */
#include "game/ui/staff_boost_hud_handler.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"

#include <cmath>
#include <string>

namespace game {
namespace {

const Registered<StaffBoostHUDHandler> registered;

}  // namespace

void StaffBoostHUDHandler::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_boostRewardValue, _boostRewardContainer, _extraBoostHighlightContainer));
}

void StaffBoostHUDHandler::set(float rewardValue) {
    // Put this way round, the test also hides a NaN, for which `<= 0` would be false.
    if (!(rewardValue > 0)) return hide();
    _boostRewardContainer->setActive(true);
    // Rounds to the nearest: 0.156 shows as "16%".
    _boostRewardValue->setText(std::to_string(std::lrint(rewardValue * 100)) + "%");
}

void StaffBoostHUDHandler::hide() { _boostRewardContainer->setActive(false); }

void StaffBoostHUDHandler::ShowExtraBoostHighlightContainer(bool state) {
    if (_extraBoostHighlightContainer) _extraBoostHighlightContainer->setActive(state);
}

}  // namespace game
