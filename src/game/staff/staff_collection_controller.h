#pragma once

#include "engine/base/enums.h"
#include "engine/base/interval.h"
#include "game/data/types/staff_category.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/staff/staff_sorter_logic.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Place;
class ScrollView;
}  // namespace engine

namespace game {

class StaffInfoCard;

NAMED_ENUM(StaffSorting, Availability, Energy, Rarity, Stats, Category)

/// The staff screen: everybody who works for the player, and the shadows of those who don't yet.
///
/// Everybody has a place in the list from the start. The card in it is made when the place first comes into view.
class StaffCollectionController : public PanelController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void lateStep() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnBackTransition() override;
    void OnFocus() override;

    /// `NONE` shows all. Specialists show under every tab.
    void SetStaffTab(StaffCategory tabToShow);
    /// A second press of the same button turns the order around.
    void onButtonSort(StaffSorting sorting);
    /// The order for the guide's explanation (`GodBox`), which speaks of the most tired one.
    void CustomSpecialSorting(bool forceLowEnergyStaff);

    /// The card of somebody whom the player has, made at once if need be.
    Ref<StaffInfoCard> GetSpecificCreatedCard(std::string_view staffTypeID);
    void displayStaffMoreInfoScene(int staffId);
    std::vector<ListedStaff> everybody() const;

private:
    struct Entry {
        ListedStaff staff;
        Ref<SceneObject> place;
        /// The card is null until its place has been in view.
        Ref<StaffInfoCard> card;
        /// The member's energy when it was last checked.
        float energy = 0;
    };

    void initializeAllStaff();
    StaffInfoCard& initializeStaffCard(Entry& entry);
    void showCardsInView();
    /// Somebody may have joined, eaten or learnt while another screen was open.
    void refreshCards();
    void checkForEnergyInfoUpdate();
    void sort(StaffSorting sorting, bool isDescending);
    void applySorting();

    std::string _staffCardTemplate;
    Ref<SceneObject> _contentAnchor, _noStaffContainer;
    Ref<ScrollView> _viewPort;
    /// By `StaffSorting`: what marks the chosen button.
    std::vector<Ref<SceneObject>> _chosenSortings;

    /// Everybody, in the order of the table.
    std::vector<Entry> _staffCardsCreated;
    /// Indices into `_staffCardsCreated`, in the order shown.
    std::vector<std::size_t> _staffCardsOrdered;
    /// By `StaffSorting`: the direction that the next press of its button gives.
    std::array<bool, 5> _nextIsDescending{true, true, true, true, true};
    std::optional<StaffSorting> _lastSortingMethodUsed;
    bool _lastWasDescending = true;
    Interval _nextLookAtEnergy{3};
};

}  // namespace game
