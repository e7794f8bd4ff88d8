/*
 * Fills the explanation text once at the start with the builders' time saving as a whole
 * percentage.
 */
#include "game/boosts/builder_consumable_god_box_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/boosts/consumable_manager.h"

#include <cmath>

namespace game {
namespace {

const Registered<BuilderConsumableGodBoxController> registered;

}  // namespace

void BuilderConsumableGodBoxController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(explanationText, explanationLocKey));
}

void BuilderConsumableGodBoxController::started() {
    // Rounded to the nearest percent, since a cast would cut the fraction off: 0.25 gives 25, and
    // 0.125 gives 13.
    const auto percent = std::lround(ConsumableManager::Instance()->GetBuilderTimeSaving() * 100);
    explanationText->setText(formatText(localised(explanationLocKey), {percent}));
}

}  // namespace game
