#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/profile/records.h"
#include "game/staff/staff_category.h"
#include "game/staff/training_item_types.h"

#include <functional>

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class DepartmentEditStaffLogic;
class HospitalMainViewController;
class StaffInfoCard;
struct ProfileStaffData;

NAMED_ENUM(SlotState, Occupied, Available, Locked)

/// What a tap on somebody in a slot does.
NAMED_ENUM(OccupiedSlotClickType, Default, ContextualMenu, SelectOnTray, ResearchDetail)

/// A place for somebody of the staff, in a department or in the tray. An empty one opens the tray when it is tapped.
class StaffSlotController : public Component {
public:
    /// Answers whether the tray leaves somebody out.
    using FilterSpecificStaffEventHandler = std::function<bool(int staffId)>;
    /// Somebody takes the slot, or nobody has it any more.
    using staffSelectedEventHandler = std::function<void(int slot, const RecordPtr<ProfileStaffData>& staffData)>;

    struct Selection {
        int slotNumber = 0;
        StaffCategory staffCategory = StaffCategory::NONE;
        TrainingItemTypes statType = TrainingItemTypes::Max;
        bool hasCollision = true;
        /// None for an empty slot.
        RecordPtr<ProfileStaffData> currentStaffData;
        Ref<HospitalMainViewController> hospitalController;
        FilterSpecificStaffEventHandler filterSpecificStaff;
        /// The tray leaves out who has a task.
        bool filterStaffOnTask = false;
        staffSelectedEventHandler staffSelected;
        OccupiedSlotClickType clickType = OccupiedSlotClickType::Default;
        bool descendingStaffSortOnTray = true;
    };

    void describe(Fields& fields) override;

    /// The slot is one of a department's.
    void initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic) { _editLogic = editLogic; }
    void initForSelection(Selection selection);
    void initLocked() { setState(SlotState::Locked); }

    SlotState State() const { return _state; }
    Ref<StaffInfoCard> GetStaffInfoCard() const { return _occupiedInfo; }
    const Selection& selection() const { return _selection; }
    Ref<DepartmentEditStaffLogic> EditLogic() const { return _editLogic; }

    void selectStaffForSlot(const RecordPtr<ProfileStaffData>& staffData);
    void removeStaffFromSlot();
    void updateSlot();
    /// The tray has closed.
    void removeSelection();
    bool IsStaffBusy() const;
    void showBusyStatus();

    void onClickSlot();
    void hideContextualMenu() { showContextualMenu(false); }

private:
    void setState(SlotState state);
    void showCard();
    void showContextualMenu(bool isShown);
    void onClickOccupiedSlot();

    // Parts of its look; any may be missing
    Ref<Button> _slotButton;
    Ref<SceneObject> _occupiedGroup, _availableGroup, _lockedGroup, _busyGroup, _contextualMenuGroup, _selectionGroup;
    Ref<Text> _staffCategoryLabel;
    Ref<StaffInfoCard> _occupiedInfo;

    Selection _selection;
    SlotState _state = SlotState::Available;
    Ref<DepartmentEditStaffLogic> _editLogic;
};

}  // namespace game
