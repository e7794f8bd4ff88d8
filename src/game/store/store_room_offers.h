#pragma once

#include "game/data/index.h"
#include "game/data/types/department_type.h"
#include "game/store/store_offer_logic.h"
#include "game/store/store_scroll_view_logic.h"

namespace game {

class DepartmentPrerequisiteValidationLogic;
struct DepartmentDataEntriesData;
struct StoreOfferDepartmentsEntriesData;

/// A room (`Department`) in the store: what kind it is, how many of it there are, and what the player needs for the
/// next one. It is paid for in the hospital, once it has a place.
class StoreRoomOffer : public StoreOfferLogic {
public:
    void describe(Fields& fields) override;
    /// Leaves the store, so that a place can be chosen.
    void buy() override;

    /// No room stays locked that the story needs, or that the hospital has.
    static void unlockIfDue(DepartmentType type);

    /// By `DepartmentLogicType`, from the first after `None`.
    const std::vector<std::string>& DepartmentDescriptionIcons() const { return _departmentDescriptionIcons; }

protected:
    StoreOfferState showOffer() override;
    void showInformation() override { OnRoomInformationButtonPressed(); }

private:
    void showKind();
    StoreOfferState showNextRoom();
    void OnRoomInformationButtonPressed();
    void OnPrerequisitesButtonPressed();

    /// Stands before the number: the one of the next room, or of all that the player has.
    Ref<Text> _countMeaning;
    Color _allOwnedColor;
    Ref<Image> _descriptionImage;
    std::vector<std::string> _departmentDescriptionIcons;
    Ref<SceneObject> _offerPrerequisiteLockedContainer;
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;

    RowPtr<StoreOfferDepartmentsEntriesData> _row;
    RowPtr<DepartmentDataEntriesData> _currentDepartmentData;
    int _ownedAmount = 0;
};

/// The tab with the rooms that the player knows of.
class StoreRoomsLogic : public StoreScrollViewLogic {
protected:
    void makeOffers() override;

private:
    /// What can be built comes first, then what the player isn't ready for, then what is there already; each by price.
    void DepartmentSortByPrerequisites();
};

}  // namespace game
