#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <string>

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

/// A department unlock is a festival's gift of a new kind of room for the store. This shows the room with its price,
/// and then, to a player who knew it already, what has come instead.
class EventDepartmentUnlockReward : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    void showPrice() const;
    Routine showWhatCameInstead();

    Ref<Text> _departmentTitle, _departmentCost, _duplicatedRewardAmount;
    Ref<Image> _priceIcon;
    DepartmentType _departmentType{};
    /// Has the trigger "PlayDuplicated".
    Ref<Animator> _animator;
    std::string _eventRewardId;
};

}  // namespace game
