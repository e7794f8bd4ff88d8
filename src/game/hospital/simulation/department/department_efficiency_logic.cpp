/*
 * Shows a small face for each staff place over a department, with a colour for the member's rank
 * and a mark for energy. The three image lists run parallel, so one slot number finds the matching
 * image in each. Init comes first: it hides the places, colours the marks and reads the empty
 * picture from slot 0, and HideStaffIcons does nothing before it. The assets shown are also kept
 * by slot number, so that a face can move down when somebody leaves.
 */
#include "game/hospital/simulation/department/department_efficiency_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/core/assets/pictures.h"
#include "game/core/game_log.h"
#include "game/ui/staff_colors.h"

namespace game {
namespace {

const Registered<DepartmentEfficiencyLogic> registered;

}  // namespace

void DepartmentEfficiencyLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_efficiencySlotIcons, _staffRarityIcons, _staffEnergyNotification));
}

DepartmentEfficiencyLogic::Slot DepartmentEfficiencyLogic::slot(int number) const {
    // A negative number turns into a huge std::size_t, so it fails the same test as a number past
    // the end and gives null. The lists may therefore differ in length.
    const auto at = [place = static_cast<std::size_t>(number)](const std::vector<Ref<Image>>& images) {
        return place < images.size() ? images[place] : nullptr;
    };
    return {at(_efficiencySlotIcons), at(_staffRarityIcons), at(_staffEnergyNotification)};
}

void DepartmentEfficiencyLogic::Init(DepartmentLogicType departmentLogicType) {
    ToggleAllSlotIcons(false);
    const Color mark = departmentLogicType == DepartmentLogicType::EnergyRegenerator ? StaffColors::freshInBreakRoom
                                                                                     : StaffColors::exhaustedAtWork;
    for (const auto& notification : _staffEnergyNotification) {
        notification->object().setActive(false);
        notification->setColor(mark);
    }
    // Read on the first Init only, since slot 0 may show a member's face by the next one.
    if (!isInitialized && !_efficiencySlotIcons.empty()) _defaultStaffTexture = _efficiencySlotIcons[0]->picture();
    if (_defaultStaffTexture.empty()) GameLog::LogError("Efficiency icon on slot 0 is not correctly assigned");
    isInitialized = true;
}

void DepartmentEfficiencyLogic::ShowStaffIcon(int slotNumber, const NamedAsset& staffEfficiencyIcon,
                                              StaffRank staffRank) {
    const Slot place = slot(slotNumber);
    showFace(slotNumber, staffEfficiencyIcon);
    if (place.rarity) place.rarity->setColor(StaffColors::GetColorForStaffRank(staffRank));
    ToggleStaffSlots(true, slotNumber);
}

void DepartmentEfficiencyLogic::showFace(int slotNumber, const NamedAsset& face) {
    _faces[slotNumber] = face;
    if (const auto icon = slot(slotNumber).icon) showPicture(*icon, face);
}

void DepartmentEfficiencyLogic::ToggleStaffSlots(bool enable, int slotToToggle) {
    const Slot place = slot(slotToToggle);
    if (!place.icon) return;
    place.icon->object().setActive(enable);
    place.icon->object().parent()->setActive(enable);
}

void DepartmentEfficiencyLogic::ToggleAllSlotIcons(bool enable) {
    for (int i = 0; i < static_cast<int>(_efficiencySlotIcons.size()); ++i) ToggleStaffSlots(enable, i);
}

// The count is of those who remain. With slotNumber 1, a count of 3 and a maximum of 4, places 1
// and 2 take over from 2 and 3, and place 3 becomes empty. Going upwards matters: each place is
// read before it is overwritten.
void DepartmentEfficiencyLogic::HideStaffIcons(int slotNumber, int currentActiveStaffCount, int maxActiveStaffCount) {
    if (!isInitialized || slotNumber < 0) return;
    for (int i = slotNumber; i < maxActiveStaffCount; ++i) {
        const Slot place = slot(i), next = slot(i + 1);
        const bool isTaken = i < currentActiveStaffCount && next.icon;
        showFace(i, isTaken && _faces.contains(i + 1) ? _faces[i + 1] : NamedAsset{_defaultStaffTexture});
        if (place.rarity)
            place.rarity->setColor(isTaken && next.rarity ? next.rarity->color()
                                                          : StaffColors::GetColorForStaffRank(StaffRank::NONE));
        // The mark moves along with its member, and goes out on a place that is now empty.
        ToggleStaffEnergyNofication(isTaken && next.notification && next.notification->object().isSelfActive(), i);
    }
}

void DepartmentEfficiencyLogic::ToggleStaffEnergyNofication(bool enable, int slotToToggle) {
    const Slot place = slot(slotToToggle);
    if (place.notification && place.notification->object().isSelfActive() != enable)
        place.notification->object().setActive(enable);
}

}  // namespace game
