/*
 * Sets up the staff slots of a research question and ties them to the team stored in its profile
 * record. `Init` must come first: it takes the needs from the status, clears out busy staff and
 * prepares every card. From then on the slots report choices to `onStaffSelected`, which passes
 * them to the base class and then to the owner's callback. The slots and this controller work on
 * one shared list of ids, in which -1 is an empty place.
 */
#include "game/research/research_staff_controller.h"

#include "engine/scene/component_types.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/research/glow_until_tapped.h"
#include "game/research/leveled_research_node.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_slot_controller.h"

namespace game {
namespace {

const Registered<ResearchStaffController> registered;

}  // namespace

void ResearchStaffController::Init(const std::shared_ptr<ResearchNodeStatus>& status,
                                   const RecordPtr<ProfileResearchNodeData>& researchData,
                                   std::function<void()> onStaffUpdate) {
    created();
    _status = status;
    // Points into the record itself instead of copying the list, so a change to an id here is a
    // change to the record.
    _staffIds = {researchData, &researchData->staffIds};
    // Older versions had fewer places.
    if (_staffIds->size() < Constants::MAX_STAFF_FOR_RESEARCH) _staffIds->resize(Constants::MAX_STAFF_FOR_RESEARCH, -1);
    for (const ResearchStaffRequirement& place : status->staffNeeded) {
        _staffCategoryNeeded.push_back(place.category);
        _staffStatNeeded.push_back(place.skill);
    }
    // The cap keeps every active place inside `_staffIds`, which holds at least
    // `MAX_STAFF_FOR_RESEARCH` entries by now. A question with two needs and a cap of three gets
    // two active places.
    _activeSlots = std::min(static_cast<int>(status->staffNeeded.size()), Constants::MAX_STAFF_FOR_RESEARCH);
    // Once the question has begun, its team stays as recorded, whoever is busy.
    if (!status->hasBegun()) sendAwayWhoIsBusy();
    // Goes over all cards, not just the active ones, so that `showPlace` can hide the surplus.
    for (int place = 0; place < static_cast<int>(_staffCardsCreated.size()); ++place) showPlace(place);
    // Set after the slots, so that on a first `Init` a choice reported during their setup wouldn't
    // reach the caller yet.
    onStaffStatsChange = std::move(onStaffUpdate);
}

void ResearchStaffController::sendAwayWhoIsBusy() const {
    for (int& id : *_staffIds)
        if (id >= 0 && !UsedStaffManager::Instance().isFree(id)) id = -1;
}

void ResearchStaffController::showPlace(int place) {
    const auto slot = GetStaffSlotIndex(place);
    const bool isShown = place < _activeSlots;
    // What is larger than the slot itself goes with it.
    slot->object().parent()->setActive(isShown);
    // The lists of needs have entries only for places the question asks for, so a hidden place
    // must not get as far as the indexing below.
    if (!isShown) return;
    const auto at = static_cast<std::size_t>(place);
    StaffSlotController::Selection selection;
    selection.slotNumber = place;
    selection.staffCategory = _staffCategoryNeeded[at];
    selection.statType = _staffStatNeeded[at];
    selection.hasCollision = !_status->hasBegun();
    selection.team = _staffIds;
    selection.currentStaffData =
        ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(_staffIds->at(at));
    selection.hospitalController = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    // The slot keeps these callbacks, so each tests `self` first. Without the controller the
    // filter accepts nobody and a selection does nothing.
    selection.filterSpecificStaff = [self = Ref(this)](int id) { return self && self->filterSpecificStaff(id); };
    selection.staffSelected = [self = Ref(this)](int slotNumber, const RecordPtr<ProfileStaffData>& staff) {
        if (self) self->onStaffSelected(slotNumber, staff);
    };
    selection.clickType = OccupiedSlotClickType::ContextualMenu;
    selection.descendingStaffSortOnTray = true;
    slot->initForSelection(std::move(selection));
}

void ResearchStaffController::onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) {
    // The base class deals with the choice first, so the callback sees the state it leaves behind.
    BaseStaffController::onStaffSelected(slot, staffData);
    if (onStaffStatsChange) onStaffStatsChange();
}

void ResearchStaffController::refreshRequirements() const {
    // Built afresh on each call, so energy and skill level follow the question's present level,
    // while the kind of skill comes straight from the table row.
    const LeveledResearchNode level(_status->id);
    RefreshStaffRequirements(
        _status->IsResearchRunning(), _status->IsWaitingForClaim() || _status->IsResearchCompleted(),
        {level.StaffEnergyRequired(), _status->researchNodeData->Staffskillrequired, level.StaffSkillLevel()});
}

void ResearchStaffController::pointToPlaces(std::function<void()> onTap) const {
    // Places beyond `_activeSlots` are hidden and get no glow.
    for (int place = 0; place < _activeSlots; ++place)
        glowUntilTapped(GetStaffSlotIndex(place)->AvailableHighlight(), onTap);
}

}  // namespace game
