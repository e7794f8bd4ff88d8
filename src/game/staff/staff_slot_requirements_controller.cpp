/*
 * Fills the small panel that lists what a place asks for. Initialize takes the amounts as they are
 * and works out nothing itself: it hides the parts that aren't needed, and writes the two numbers
 * plain or in red.
 */
#include "game/staff/staff_slot_requirements_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/profile/records/profile_staff_data.h"
#include "game/staff/staff_slot_controller.h"
#include "game/ui/staff_colors.h"

namespace game {
namespace {

const Registered<StaffSlotRequirementsController> registered;

}  // namespace

void StaffSlotRequirementsController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_energyNeccesary, _jobNeccesary, _statNecessaryLevel, _energyNecessaryObject,
                                    _statNecessaryObject, _statNecessaryImage, _statIcons));
}

void StaffSlotRequirementsController::Initialize(const StaffSlotRequirements& missing, bool isTaken) {
    const auto show = [isTaken](Text& label, int amount) {
        const std::string red = colorToHtml(StaffColors::exhaustedAtWork);
        // With an amount of 3, a free place shows a plain 3, and a taken one shows the 3 inside a
        // color tag.
        label.setText(isTaken ? fmt::format("<color={}>{}</color>", red, amount) : std::to_string(amount));
    };
    _energyNecessaryObject->setActive(missing.energy >= 1);
    show(*_energyNeccesary, missing.energy);

    // A layout may do without the profession label; the other parts are used unchecked and must be
    // set.
    if (_jobNeccesary) {
        _jobNeccesary->object().setActive(missing.category != StaffCategory::NONE);
        _jobNeccesary->setKey(ProfileStaffData::GetLocalizationKeyForStaffCategory(missing.category));
    }

    _statNecessaryObject->setActive(missing.statLevel != 0);
    show(*_statNecessaryLevel, missing.statLevel);
    showPictureOf(missing.stat, _statIcons, *_statNecessaryImage);
}

}  // namespace game
