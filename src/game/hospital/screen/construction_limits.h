#pragma once

#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;

/// How many departments can be built or upgraded at a time, and the mode in which the player chooses where to build.
///
/// Departments are known by their place in the grid, which moves when a floor is added.
class ConstructionLimits : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalMainViewController> controller);

    // New floors don't count against the limits.
    int GetCurrentConstructionsAmount() const;
    int GetCurrentUpgradingsAmount() const { return static_cast<int>(_roomIndexesUnderUpgrading.size()); }
    int GetCurrentTotalConstructAndUpgradeAmount() const {
        return GetCurrentConstructionsAmount() + GetCurrentUpgradingsAmount();
    }
    /// A new floor counts too.
    bool HasDepartmentInConstruction() const { return !_roomIndexesUnderContruction.empty(); }
    bool IsAnyRoomUpgrading() const { return !_roomIndexesUnderUpgrading.empty(); }
    bool IsConstructionAvailable() const;
    bool IsUpgradingAvailable() const;
    int PlayerUpgradeLimit() const { return _playerUpgradeLimit; }

    // Departments tell when their construction or upgrade starts and ends. Telling an end twice does no harm.
    void SetTargetRoomIndexOnConstruction(int idx);
    void SetTargetRoomIndexAsFinished(int idx);
    void SetTargetRoomIndexUpgrading(int idx);
    void FinishUpgradingInRoomIndex(int idx);

    // Choosing a place
    /// Offers the places for a type of department, or tells why none can be built now.
    void SetSelectionState(DepartmentType roomToBuildType);
    void DeactivateSelectionState();
    void CancelConstructionState(bool showFastBuildingPopUp);
    /// For whoever goes on to something else while choosing a place: that room isn't built.
    void stopChoosing();
    bool IsInSelectionState() const { return _selectionStateActivated; }
    /// `MAX` when nothing is to be built.
    DepartmentType SelectionTargetRoom() const { return _selectionTargetRoom; }
    void ResetLastSelectedForConstructionRoom() { _selectionTargetRoom = DepartmentType::MAX; }
    void InstantConstruction(int gridIdx, DepartmentType roomType);

    /// Tells the player why a department can't be upgraded now, and what would help.
    void explainWhyNoUpgrade();
    /// Tells the player, when it is so, that an upgrade of the department at `roomNumber` is on order already.
    bool explainOrderedUpgrade(int roomNumber);
    /// Explains that the builders are busy, and offers more of them when that would help.
    void ShowBuilderConsumableConditionalPopup(int buildLimit, const std::string& titleTextKey,
                                               const std::string& secondaryTitleTextKey,
                                               const std::string& descTextKey);
    void InvitePlayerToBuyBuilderConsumable();

    Event<bool> OnToggleSelectionMode;

private:
    void OnNewHospitalFloorAdded();
    /// Builders at work, and those whose order is still being paid.
    int busyBuilders() const;
    std::vector<int> placesOfTutorial() const;
    void explainBusyBuilders();
    /// Tells the player why nothing can be built now, where more builders wouldn't help.
    void explain(const std::string& titleKey, const std::string& descriptionKey);

    Ref<HospitalMainViewController> _controller;
    std::vector<int> _roomIndexesUnderContruction, _roomIndexesUnderUpgrading;
    int _playerConstructionLimit = 1, _playerUpgradeLimit = 1;
    bool _selectionStateActivated = false;
    DepartmentType _selectionTargetRoom = DepartmentType::MAX;

    // Keys of texts
    std::string _buildAlertTitle, _buildAlertDescription;
    std::string _buildSpaceAlertTitle, _buildSpaceAlertDescription;
    std::string _buildAlertAcceptText, _buildAlertDeclineText, _buildAlertWarningText;
};

}  // namespace game
