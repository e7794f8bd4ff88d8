/*
 * Fills two elements of an explanation from the `CustomData` of the scene's model: one shows a
 * member's picture and energy, the other a number. Each `Initialize` runs the base class first,
 * then casts the data to the type it expects, and leaves its own parts untouched if the data is of
 * another type.
 */
#include "game/staff/staff_god_box_elements.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_scene_controller.h"
#include "game/ui/staff_colors.h"

namespace game {
namespace {

const Registered<StaffCardGodBoxElement> registeredStaffCard;
const Registered<UseConsumableGodBoxElement> registeredConsumable;

}  // namespace

void StaffCardGodBoxElement::describe(Fields& fields) {
    GodBoxElement::describe(fields);
    describeMembers(fields, MEMBERS(_staffEnergy, _staffEnergySliderImage, _noEnergy, _staffIcon));
}

void StaffCardGodBoxElement::Initialize(Ref<GodBoxSceneController> sceneController) {
    GodBoxElement::Initialize(sceneController);
    // Given a pointer, `any_cast` returns null for another type instead of throwing. The record
    // inside may be null as well, so both are checked.
    const auto* data = std::any_cast<RecordPtr<ProfileStaffData>>(&sceneController->Model()->CustomData);
    if (!data || !*data) return;
    const ProfileStaffData& member = **data;
    if (const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(member.StaffTypeID))
        showPicture(*_staffIcon, {row->Staffcollectioniconname, row->Staffcollectioniconabpackage});
    const float current = member.EnergyCurrentFloat, most = member.EnergyMaximumFloat;
    // In whole points, as on the card itself.
    _staffEnergy->setText(fmt::format("{}/{}", saturated<int>(current), saturated<int>(most)));
    // 30 of 120 gives 0.25; a maximum of 0 gives an empty bar instead of a division by zero.
    const float share = most > 0 ? current / most : 0;
    _staffEnergySliderImage->setFill(share);
    _staffEnergySliderImage->setColor(StaffColors::GetColorForCurrentEnergy(share));
    // Energy is fractional, so somebody with 0.4 left already counts as having none.
    _noEnergy->setActive(current < 1);
}

void UseConsumableGodBoxElement::describe(Fields& fields) {
    GodBoxElement::describe(fields);
    describeMembers(fields, MEMBERS(_disabledGameobject, _energyAmount));
}

void UseConsumableGodBoxElement::Initialize(Ref<GodBoxSceneController> sceneController) {
    GodBoxElement::Initialize(sceneController);
    // `any_cast` doesn't convert: the number has to be stored as exactly an `int`.
    const int* amount = std::any_cast<int>(&sceneController->Model()->CustomData);
    if (!amount) return;
    setShown(_disabledGameobject, *amount < 1);
    _energyAmount->setText(std::to_string(*amount));
}

}  // namespace game
