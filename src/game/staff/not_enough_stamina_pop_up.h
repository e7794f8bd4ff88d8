#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/data/types/department_type.h"
#include "game/data/types/staff_category.h"

#include <string>
#include <vector>

namespace engine {
class Image;
}

namespace game {

/// Stamina is energy: somebody has too little of it to work in a room (`Department`).
struct NotEnoughStaminaPopUpModel : PopUpModel {
    /// `staminaRequired` is the energy that a round of work there takes; its sign doesn't matter.
    explicit NotEnoughStaminaPopUpModel(game::DepartmentType department = game::DepartmentType::ICU,
                                        int staminaRequired = 0);

    game::DepartmentType DepartmentType;
    int StaminaRequired;
};

/// Tells who can work in the room, and how fresh they have to be.
class NotEnoughStaminaPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    Ref<Image> _staffCategoryIcon;
    /// Pictures, by `StaffCategory`.
    std::vector<std::string> _iconPerStaffCategory;
};

}  // namespace game
