#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/assets/named_asset.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"
#include "game/data/types/staff_rank.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Image;
}

namespace game {

/// The small faces over a department: who works there, what places are free, and who can't go on. In the break room,
/// the marks are for those who are fresh again.
///
/// The parent of a face is the whole place, which shows and hides.
class DepartmentEfficiencyLogic : public Component {
public:
    void describe(Fields& fields) override;

    void Init(DepartmentLogicType departmentLogicType);
    void HideGroup() { object().setActive(false); }
    void ShowGroup() { object().setActive(true); }

    void ShowStaffIcon(int slotNumber, const NamedAsset& staffEfficiencyIcon, StaffRank staffRank);
    void ShowEmptyStaffIcon(int slotNumber) { ToggleStaffSlots(true, slotNumber); }
    void ToggleStaffSlots(bool enable, int slotToToggle);
    void ToggleAllSlotIcons(bool enable);
    /// Closes the gap that a member left.
    void HideStaffIcons(int slotNumber, int currentActiveStaffCount, int maxActiveStaffCount);
    void ToggleStaffEnergyNofication(bool enable, int slotToToggle);
    void ShowStaffEnergyNotification(int slotToToggle) { ToggleStaffEnergyNofication(true, slotToToggle); }
    void HideStaffEnergyNotification(int slotToToggle) { ToggleStaffEnergyNofication(false, slotToToggle); }

private:
    struct Slot {
        Ref<Image> icon, rarity, notification;
    };
    Slot slot(int number) const;
    void showFace(int slotNumber, const NamedAsset& face);

    std::vector<Ref<Image>> _efficiencySlotIcons, _staffRarityIcons, _staffEnergyNotification;
    /// The picture for a place without staff.
    std::string _defaultStaffTexture;
    /// Who shows in each slot.
    std::map<int, NamedAsset> _faces;
    bool isInitialized = false;
};

}  // namespace game
