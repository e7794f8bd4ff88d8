#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/consumable_type.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// What a consumable on offer does, at a glance: the icon of its effect, with how long it works or else how much it
/// gives.
class ConsumableDescription : public Component {
public:
    void describe(Fields& fields) override;
    /// `duration` is in minutes for what works for a time; `Max` stands for goods that are no consumable. With nothing
    /// to tell, the description hides.
    void show(ConsumableType type, int duration, float effectAmount);

    /// By `ConsumableType`.
    const std::vector<std::string>& ConsumableDescriptionIcons() const { return _consumableDescriptionIcons; }

private:
    Ref<Image> _descriptionImage;
    Ref<Text> _descriptionDurationText, _descriptionEffectAmountText;
    std::vector<std::string> _consumableDescriptionIcons;
};

}  // namespace game
