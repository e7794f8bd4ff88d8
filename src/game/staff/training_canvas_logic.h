#pragma once

#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/department_type.h"
#include "game/profile/records/records.h"
#include "game/staff/staff_training.h"

#include <vector>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class StaffInfoCard;
class StaffMoreInfoSceneController;
class TrainingStatView;
struct PlayerItemData;
struct ProfileDepartmentData;

/// The tools for looking after one member of the staff: training, food, and a place in the break room.
///
/// What is paid for counts when the publisher has booked it, also if the screen is closed by then.
class TrainingCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void Init(Ref<StaffMoreInfoSceneController> controller, RowPtr<StaffDataEntriesData> row,
              RecordPtr<ProfileStaffData> staff);
    bool isReady() const { return _profileStaffData != nullptr; }
    /// Shows amounts, prices and buttons anew.
    void refresh();
    void checkForEnergyInfoUpdate();

    // The player's taps
    void onCardUsed(TrainingItemTypes stat);
    void onButtonGetMoreTrainingCards();
    void onButtonGetMoreCash(TrainingItemTypes stat);
    void onUseEnergyConsumable(ConsumableType tier);
    void onButtonSendToRoom();

    /// Whether the guide can have this stat trained: she brings the notes.
    bool canTrain(TrainingItemTypes stat) const;
    /// The button that trains this stat, for the guide to point at.
    Ref<Button> TrainingButton(TrainingItemTypes stat) const;

private:
    /// Something that gives energy.
    struct EnergyTier {
        ConsumableType type{};
        Ref<Button> button;
        Ref<Text> owned, amountRecovered;
        /// The picture behind the number owned.
        Ref<Image> badge;

        void describe(Fields& fields);
    };

    void checkAvailableUpgrades();
    /// What the button for the break room offers, or why it can't be pressed.
    const char* restButtonKey() const;
    void updateEnergyButtonsState();
    void updateOwnedAmounts(const PlayerItemData&);
    Routine showNewAmounts();
    void updateStaffTaskAssignmentState();
    void onTrained(TrainingItemTypes stat, int spentNotes);
    void onEnergyRecovered();
    /// True when the store doesn't sell this food yet; the player is then told from which level on it will.
    static bool tellIfNotSoldYet(ConsumableType type);
    /// Offers the food that is missing.
    void onNotEnoughEnergyConsumable(ConsumableType tier);
    /// Counts the spent notes off in the top bar, once the publisher has taken them.
    Routine countNotes(TrainingItemTypes stat, int spentNotes);
    Routine smile();
    static Routine letLevelBeSeen();
    void onSendToRoom();
    bool assignStaffToBreakRoom(const ProfileDepartmentData& room);
    void showUnavailableRoomPopUp(bool noRoomInHospital);
    bool isBusy() const;
    bool worksIn(DepartmentType type) const;

    Ref<StaffInfoCard> _staffCard;
    Ref<Text> _taskAssignedTo;
    /// The stats' views, in the order of `trainedStats`.
    std::vector<Ref<TrainingStatView>> _stats;
    std::vector<EnergyTier> _energyTiers;
    Ref<SceneObject> _energyConsumableEventParticles;
    Ref<Button> _sendToRoomButton;
    Ref<Text> _sendToRoomLabel;

    Ref<StaffMoreInfoSceneController> _controller;
    RowPtr<StaffDataEntriesData> _staffDataEntry;
    RecordPtr<ProfileStaffData> _profileStaffData;
    RoutineHandle _smile;
    /// Until the player has seen the new level, the buttons take no tap: two quick ones would pay for two levels.
    RoutineHandle _newLevel;
    /// In the frame before, a training order was under way or the member still smiled.
    bool _wasWaiting = false;
};

}  // namespace game
