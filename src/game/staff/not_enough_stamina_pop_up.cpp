/*
 * Fills in the message that somebody is too tired for a room: the model carries the room, the
 * energy and the text keys, and `Init` finds the room's table row and takes the picture, the
 * room's name and the profession from it.
 */
#include "game/staff/not_enough_stamina_pop_up.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/profile/records/profile_staff_data.h"

#include <cstdlib>

namespace game {
namespace {

const Registered<NotEnoughStaminaPopUpController> registered;

}  // namespace

// The type is written with `game::` because the member `DepartmentType` hides the enum of the same
// name inside the struct.
NotEnoughStaminaPopUpModel::NotEnoughStaminaPopUpModel(game::DepartmentType department, int staminaRequired)
    : DepartmentType(department), StaminaRequired(staminaRequired) {
    popUpIndex = PopUpSceneIndex::NotEnoughStaminaPopUpScene;
    titleTextKey = "StaffInfo/Too_Tired_Title";
    descriptionTextKey = "StaffInfo/Too_Tired_Desc";
    buttonAcceptTextKey = "General/Message_Confirm";
    onAcceptAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
}

void NotEnoughStaminaPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_staffCategoryIcon, _iconPerStaffCategory));
}

void NotEnoughStaminaPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    PopUpController::Init(model);
    const auto& tired = dynamic_cast<const NotEnoughStaminaPopUpModel&>(*model);
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(tired.DepartmentType);
    // Without a row, the picture and the text stay as the base class left them.
    if (!row) return;
    showPictureOf(row->STAFFCATEGORY, _iconPerStaffCategory, *_staffCategoryIcon);
    // The text that the label holds after the base class's `Init` serves as the pattern, so that
    // call has to come first. An energy of -15 is shown as 15.
    _descriptionText->setText(formatText(
        _descriptionText->text(), {localised(row->Namelocalizedkey),
                                   localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(row->STAFFCATEGORY)),
                                   std::abs(tired.StaminaRequired)}));
}

}  // namespace game
