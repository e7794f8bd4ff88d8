#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/staff_category.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/records/records.h"
#include "game/staff/staff_slot_elements_by_main_thread.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class DepartmentEditStaffLogic;
class HospitalMainViewController;
class StaffInfoCard;
class StaffSlotRequirementsController;
struct ProfileStaffData;

NAMED_ENUM(SlotState, Occupied, Available, Locked)

/// What a tap on somebody in a slot does.
NAMED_ENUM(OccupiedSlotClickType, Default, ContextualMenu, SelectOnTray, ResearchDetail)

/// What a task asks of whoever takes the place.
struct StaffSlotRequirements {
    int energy = 0;
    TrainingItemTypes stat = TrainingItemTypes::Max;
    int statLevel = 0;
    StaffCategory category = StaffCategory::NONE;
};

/// A place for somebody of the staff, in a room (`Department`), a mission or the tray. An empty one opens the tray when
/// it is tapped.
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
        /// Where a task keeps who has its places; null in a room, and in the tray.
        std::shared_ptr<std::vector<int>> team;
        /// The member in the slot; null for an empty one.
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

    /// The slot is one of a room's, or in the tray for one of them.
    void initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic) { _editLogic = editLogic; }
    void initForSelection(Selection selection);
    /// Tells from which level of the room on it opens, if that is given.
    void initLocked(int roomLevel = 0);

    SlotState State() const { return _state; }
    Ref<StaffInfoCard> GetStaffInfoCard() const { return _occupiedInfo; }
    /// Marks the place while it is free.
    Ref<ButtonHighlightController> AvailableHighlight() const { return _availableHighlight; }
    const Selection& selection() const { return _selection; }
    Ref<DepartmentEditStaffLogic> EditLogic() const { return _editLogic; }

    void selectStaffForSlot(const RecordPtr<ProfileStaffData>& staffData);
    void removeStaffFromSlot();
    void updateSlot();
    /// The member has the profession, and nothing else speaks against them.
    bool fits(const ProfileStaffData& staff) const;
    /// Whether the member has the energy to begin to work in the room; if not, a pop-up tells the player.
    bool checkEnergyForWork(const ProfileStaffData& staff) const;
    /// Somebody is about to be put here.
    void markAsTarget(bool isTarget);
    /// The tray has closed.
    void removeSelection();
    bool IsStaffBusy() const;
    /// What the tray shows of them, which may be out of date.
    bool isMarkedBusy() const;
    /// For somebody in the tray: tells where they are needed. The guide points only to who is free.
    void showBusyStatus(bool isGuided);
    /// Whether the guide has somebody chosen for this place.
    bool isFilledByGuide() const;
    /// Shows the member's level in this stat; nothing for `Max`.
    void showStat(TrainingItemTypes stat);
    /// Shows what the member lacks, or the whole wish while nobody is there, or that all is well.
    void CheckMissionRequirements(const StaffSlotRequirements& wanted, bool missionInProgress, bool missionFinished);
    /// Marks a member who is too tired for the room.
    void CheckEnergyConsumptionRequirements();
    /// The same for any work that takes this much energy, given as a negative number.
    void CheckEnergyConsumption(float energyConsumption);
    /// What the task, or a round of work in the room, asks of whoever takes the place.
    StaffSlotRequirements requirements() const;
    /// Nobody comes or goes any more.
    void deactiveCollision();

    /// New players have come for this free place. The hand points here, and not back to the board, until they touch it.
    void pointOut();
    void onClickSlot();
    void displayStaffMoreInfoScene();
    void hideContextualMenu() { showContextualMenu(false); }

private:
    void setState(SlotState state);
    /// The hospital runs it, and may outlive the place.
    static Routine pointUntilTrayOpens(Ref<StaffSlotController> place);
    void showCard();
    /// Hides what would lead a new player astray, and marks what helps.
    void OverrideButtonsConfigurationForFTUE() const;
    /// Lets the guidance of missions tell this place from others.
    void nameForGuidance();
    void showContextualMenu(bool isShown);
    /// The menu opens above the card, and below it where the top bar would cover it.
    void keepMenuBelowTopBar() const;
    void closeOtherMenus() const;
    void onClickOccupiedSlot();
    /// The energy that a round of work in the place's room takes, as a negative number; 0 where anybody may begin.
    float energyForWork() const;

    // Parts of its look; any may be missing
    Ref<Button> _slotButton;
    Ref<SceneObject> _occupiedGroup, _availableGroup, _lockedGroup, _busyGroup, _contextualMenuGroup, _selectionGroup;
    /// Shows instead of the available group where nobody can be put.
    Ref<SceneObject> _availableWithoutCollisionGroup;
    Ref<SceneObject> _requirementsOkGroup, _statGroup;
    /// Leads to the training of whoever doesn't know enough for the task.
    Ref<SceneObject> _trainGroup;
    Ref<StaffSlotRequirementsController> _requirements;
    /// The energy that the task will take from whoever is here.
    Ref<Text> _energyPrice;
    Ref<Image> _statImage;
    Ref<Text> _staffCategoryLabel, _statLevelLabel, _busyLabel, _lockedLabel;
    /// Pictures, by `TrainingItemTypes`.
    std::vector<std::string> _statIcons;
    Ref<StaffInfoCard> _occupiedInfo;
    Ref<ButtonHighlightController> _availableHighlight, _occupiedHighlight;
    std::vector<StaffSlotElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    std::vector<StaffSlotElementsToHighlightByMainThread> _gameObjectsToHighlightByMainThread;

    Selection _selection;
    StaffSlotRequirements _wantedByTask;
    SlotState _state = SlotState::Available;
    Ref<DepartmentEditStaffLogic> _editLogic;
};

}  // namespace game
