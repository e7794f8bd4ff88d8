/*
 * Fills the small description of a consumable: an icon, and beside it either a duration or an
 * amount. `show` sets every part anew at each call, so nothing remains from goods shown before.
 */
#include "game/store/consumable_description.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"

namespace game {
namespace {

const Registered<ConsumableDescription> registeredDescription;

}  // namespace

void ConsumableDescription::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_descriptionImage, _descriptionDurationText, _descriptionEffectAmountText,
                                    _consumableDescriptionIcons));
}

void ConsumableDescription::show(ConsumableType type, int duration, float effectAmount) {
    const auto place = static_cast<std::size_t>(type);
    const bool hasIcon = place < _consumableDescriptionIcons.size() && !_consumableDescriptionIcons[place].empty();
    // A duration wins over an amount: 30 with an effect of 0.25 shows only the duration, while 0
    // with 0.25 shows "0.25".
    const bool hasDuration = duration > 0, hasAmount = !hasDuration && effectAmount > 0;
    object().setActive(hasIcon || hasDuration || hasAmount);

    _descriptionImage->object().setActive(hasIcon);
    if (hasIcon) _descriptionImage->setPicture(_consumableDescriptionIcons[place]);
    _descriptionDurationText->object().setActive(hasDuration);
    _descriptionDurationText->setText(worksForTime(type) ? Constants::formatTime(TimeSpan::fromMinutes(duration), false)
                                                         : std::to_string(duration));
    _descriptionEffectAmountText->object().setActive(hasAmount);
    // Up to seven significant digits without trailing zeros: 20 gives "20" and 0.5 gives "0.5".
    _descriptionEffectAmountText->setText(fmt::format("{:.7g}", effectAmount));
}

}  // namespace game
