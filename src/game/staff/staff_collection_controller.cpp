/*
 * Lists the whole staff table as cards, with tabs by profession and a choice of orders. Each row
 * gets an empty place at the start, and `lateStep` fills a place with a card once it comes into
 * view. `_staffCardsCreated` keeps its order, while `_staffCardsOrdered` holds indices into it:
 * `sort` rearranges them, `CustomSpecialSorting` pulls some to the front, and `applySorting`
 * carries the result over to the scene. Energies are compared at intervals, and a change repeats
 * the last sorting.
 */
#include "game/staff/staff_collection_controller.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/scroll_view.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_model.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>
#include <numeric>

namespace game {
namespace {

const Registered<StaffCollectionController> registered;

const char* clickIdOf(StaffCategory tab) {
    switch (tab) {
        case StaffCategory::NONE: return "SCOL_002";
        case StaffCategory::NURSE: return "SCOL_004";
        case StaffCategory::AUXILIARY: return "SCOL_007";
        case StaffCategory::DOCTOR: return "SCOL_003";
        case StaffCategory::PARAMEDIC: return "SCOL_006";
        case StaffCategory::SURGEON: return "SCOL_005";
        default: return "SCOL_000";
    }
}

StaffSorterLogic::Comparison comparisonFor(StaffSorting sorting) {
    switch (sorting) {
        case StaffSorting::Energy: return &StaffSorterLogic::energySorting;
        case StaffSorting::Rarity: return &StaffSorterLogic::raritySorting;
        case StaffSorting::Stats: return &StaffSorterLogic::statsSorting;
        case StaffSorting::Category: return &StaffSorterLogic::categorySorting;
        // Also serves `Availability`, which has no case of its own.
        default: return &StaffSorterLogic::availabilitySorting;
    }
}

RecordPtr<ProfileStaffData> recordOf(const RowPtr<StaffDataEntriesData>& row) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(row->Stafftypeid);
}

}  // namespace

void StaffCollectionController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_staffCardTemplate, _contentAnchor, _noStaffContainer, _viewPort, _chosenSortings));
    fields.method("SetStaffTab", this, &StaffCollectionController::SetStaffTab);
    fields.method("onButtonSort", this, &StaffCollectionController::onButtonSort);
}

Routine StaffCollectionController::InitSequence(SceneModelPtr model) {
    // A second run would add every place again. The steps below build on each other: sorting needs
    // the entries, and which cards are in view is known only once the order is set.
    if (_isInitialized) co_return;
    initializeAllStaff();
    if (const auto below = hospital()) below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
    onButtonSort(StaffSorting::Availability);
    showCardsInView();
    co_await PanelController::InitSequence(std::move(model));
}

Routine StaffCollectionController::OnPostLoading() {
    co_await PanelController::OnPostLoading();
    if (const auto below = hospital()) below->GridLogic()->ZoomOutInstantly();
}

void StaffCollectionController::OnBackTransition() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
    AnalyticsManager::UIElementClicked("SCOL_001");
}

void StaffCollectionController::OnFocus() {
    if (const auto below = hospital()) below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
    // Newcomers get their records here, before the energy check reads them; restarting the
    // interval afterwards keeps the next check a full interval away.
    refreshCards();
    checkForEnergyInfoUpdate();
    _nextLookAtEnergy.restart();
    PanelController::OnFocus();
}

// Cards

void StaffCollectionController::initializeAllStaff() {
    for (const auto& [id, row] : DataManager::Instance()->StaffConfigurationDataMap) {
        SceneObject& place = _contentAnchor->addChild(id);
        Place::of(place);
        const auto owned = recordOf(row);
        _staffCardsCreated.push_back({{row, owned}, &place, {}, owned ? owned->EnergyCurrentFloat : 0});
    }
    _staffCardsOrdered.resize(_staffCardsCreated.size());
    std::iota(_staffCardsOrdered.begin(), _staffCardsOrdered.end(), std::size_t{0});
}

StaffInfoCard& StaffCollectionController::initializeStaffCard(Entry& entry) {
    const auto& [row, owned] = entry.staff;
    if (!entry.card) {
        entry.card = World::get().instantiate(_staffCardTemplate, entry.place.get()).component<StaffInfoCard>();
        entry.card->setMoreStaffInfoButton(this);
    }
    // Runs for an existing card too, which is how a member who has just joined turns from unowned
    // (-1) to owned.
    entry.card->SetStaffInfo(owned ? owned->StaffID : -1, row, owned != nullptr);
    return *entry.card;
}

void StaffCollectionController::showCardsInView() {
    if (std::ranges::all_of(_staffCardsCreated, [](const Entry& entry) { return bool(entry.card); })) return;
    Place& view = Place::of(_viewPort->object());
    // A sorting or a change of tab may have moved the places, so the layout is brought up to date
    // before corners are compared.
    view.layOutNow();
    const auto isInView = [window = view.corners()](Place& place) {
        const auto corners = place.corners();
        // Tests for vertical overlap alone. With a view from 0 to 600, a place from -50 to 150
        // counts as in view, and one from 600 to 800 doesn't, as touching the edge isn't enough.
        return corners[0].y < window[2].y && corners[2].y > window[0].y;
    };
    for (Entry& entry : _staffCardsCreated)
        if (!entry.card && entry.place->isSelfActive() && isInView(Place::of(*entry.place))) initializeStaffCard(entry);
}

void StaffCollectionController::lateStep() { showCardsInView(); }

void StaffCollectionController::refreshCards() {
    for (Entry& entry : _staffCardsCreated) {
        // The record is looked up only while it is missing, so `hasJoined` is true just once for a
        // member. The record is kept even without a card, which then starts out right when it is
        // made.
        const bool hasJoined = !entry.staff.owned && (entry.staff.owned = recordOf(entry.staff.row));
        if (!entry.card) continue;
        if (hasJoined)
            initializeStaffCard(entry);
        else
            entry.card->setLevelInfoForAllTrainingStats();
    }
}

Ref<StaffInfoCard> StaffCollectionController::GetSpecificCreatedCard(std::string_view staffTypeID) {
    // Searches owned members only. A card that hasn't come into view yet is made on the spot, so
    // null means that no owned member of this type is listed.
    const auto found = std::ranges::find_if(_staffCardsCreated, [&](const Entry& entry) {
        return entry.staff.owned && entry.staff.owned->StaffTypeID == staffTypeID;
    });
    if (found == _staffCardsCreated.end()) return nullptr;
    return found->card ? found->card : Ref(&initializeStaffCard(*found));
}

void StaffCollectionController::displayStaffMoreInfoScene(int staffId) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(staffId));
}

// Energy

void StaffCollectionController::frameStep() {
    if (!_isInitialized || SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() != sceneIndex()) return;
    PanelController::frameStep();
    if (_nextLookAtEnergy.isDue()) checkForEnergyInfoUpdate();
}

void StaffCollectionController::checkForEnergyInfoUpdate() {
    if (const auto below = hospital()) below->StaffEnergyRegenerator()->doUpdateStaffEnergy();
    bool hasChanged = false;
    for (Entry& entry : _staffCardsCreated) {
        if (entry.card) entry.card->SetEnergyInfo();
        const float energy = entry.staff.owned ? entry.staff.owned->EnergyCurrentFloat : 0;
        // The exchange stands on the left so that it runs for every entry; behind `hasChanged`,
        // the first difference would leave the remaining energies stale and set off another
        // sorting at the next check.
        hasChanged = std::exchange(entry.energy, energy) != energy || hasChanged;
    }
    // Calls `sort` rather than `onButtonSort`, which would scroll to the top and turn the
    // direction round.
    if (hasChanged && _lastSortingMethodUsed) sort(*_lastSortingMethodUsed, _lastWasDescending);
}

// Tabs and order

void StaffCollectionController::SetStaffTab(StaffCategory tabToShow) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _viewPort->setContentPosition({0, 0});
    bool isAnybodyThere = false;
    for (const Entry& entry : _staffCardsCreated) {
        const bool isShown = canWorkAs(entry.staff.row->STAFFCATEGORY, tabToShow);
        // Hidden places keep their position in the order and get no card from scrolling until
        // their tab is shown.
        entry.place->setActive(isShown);
        isAnybodyThere = isAnybodyThere || isShown;
    }
    _noStaffContainer->setActive(!isAnybodyThere);
    AnalyticsManager::UIElementClicked(clickIdOf(tabToShow));
}

void StaffCollectionController::onButtonSort(StaffSorting sorting) {
    if (SceneTransitionManager::Instance()->IsAvailableForTransition())
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _viewPort->setContentPosition({0, 0});
    const auto chosen = static_cast<std::size_t>(sorting);
    const bool isDescending = _nextIsDescending[chosen];
    for (std::size_t i = 0; i < _chosenSortings.size(); ++i) _chosenSortings[i]->setActive(i == chosen);
    sort(sorting, isDescending);
    // The other sortings start descending when next chosen, while pressing the same one again
    // flips it: Energy descending, then ascending, then descending.
    _nextIsDescending.fill(true);
    // Professions have one order only.
    _nextIsDescending[chosen] = !isDescending || sorting == StaffSorting::Category;
}

void StaffCollectionController::sort(StaffSorting sorting, bool isDescending) {
    _lastSortingMethodUsed = sorting;
    _lastWasDescending = isDescending;
    std::ranges::sort(_staffCardsOrdered, [&, compare = comparisonFor(sorting)](std::size_t x, std::size_t y) {
        return compare(_staffCardsCreated[x].staff, _staffCardsCreated[y].staff, isDescending) < 0;
    });
    CustomSpecialSorting(false);
}

std::vector<ListedStaff> StaffCollectionController::everybody() const {
    std::vector<ListedStaff> all;
    for (const Entry& entry : _staffCardsCreated) all.push_back(entry.staff);
    return all;
}

void StaffCollectionController::CustomSpecialSorting(bool forceLowEnergyStaff) {
    for (const auto& wanted :
         StaffSorterLogic::wantedInFront(everybody(), GodBoxManager::CurrentGodBoxID(), forceLowEnergyStaff)) {
        const auto found = std::ranges::find_if(
            _staffCardsOrdered, [&](std::size_t place) { return _staffCardsCreated[place].staff.owned == wanted; });
        // Moves the found index to the front and shifts those before it back by one. With the
        // order 0, 1, 2, 3 and entries 2 and 3 wanted in turn, this gives 2, 0, 1, 3 and then 3,
        // 2, 0, 1: the last one wanted ends up first. Each wanted record has to belong to an
        // entry, as `found + 1` needs a match.
        std::rotate(_staffCardsOrdered.begin(), found, found + 1);
    }
    applySorting();
}

void StaffCollectionController::applySorting() {
    for (std::size_t i = 0; i < _staffCardsOrdered.size(); ++i) {
        SceneObject& place = *_staffCardsCreated[_staffCardsOrdered[i]].place;
        // Going from front to back, a move to `index` doesn't disturb the places before it, which
        // are already final. Places that are right already aren't touched.
        if (const int index = static_cast<int>(i); place.siblingIndex() != index) place.setSiblingIndex(index);
    }
}

}  // namespace game
