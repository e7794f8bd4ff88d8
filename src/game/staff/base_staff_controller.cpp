/*
 * Builds the places for a task's team and passes the task's demands on to them. `created` makes
 * the slots once, `usePlaces` then sets how many are active, and the loops over `_activeSlots`
 * rely on both having run. The slots share one index with `_staffIds`, `_staffCategoryNeeded` and
 * the lists of `TeamRequirements`. Selections are written straight into `_staffIds`, which must be
 * set before anybody is selected, cleared or filtered.
 */
#include "game/staff/base_staff_controller.h"

#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/boosts/perks_helper.h"
#include "game/core/conventions/enum_names.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/profile/records/profile_staff_data.h"
#include "game/staff/staff_slot_controller.h"
#include "game/ui/hop.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace game {
namespace {

/// The entry, or what stands for none.
template <class Value>
Value entryOf(const std::vector<Value>& list, std::size_t place, Value none) {
    return place < list.size() ? list[place] : none;
}

}  // namespace

void BaseStaffController::describe(Fields& fields) { describeMembers(fields, MEMBERS(_staffSlotTemplate, _grid)); }

void BaseStaffController::created() {
    // The flag lets a panel's early call and the regular one go together: the second would
    // otherwise append another full set of slots.
    if (std::exchange(_awakened, true)) return;
    for (int i = 0; i < Constants::MAX_STAFF_FOR_MISSIONS; ++i) {
        SceneObject& slot = World::get().instantiate(_staffSlotTemplate, _grid.get());
        slot.setLayerOfAll(object().layer);
        _places.push_back(&slot);
        _staffCardsCreated.push_back(slot.componentBelow<StaffSlotController>());
    }
}

void BaseStaffController::usePlaces(int count) {
    _activeSlots = count;
    // Goes through all the places, so that a smaller count also switches off those that a larger
    // one had left on.
    for (std::size_t i = 0; i < _places.size(); ++i) _places[i]->setActive(static_cast<int>(i) < count);
}

void BaseStaffController::frameStep() {
    if (_nextUpdate.isDue()) slotsUpdate();
}

void BaseStaffController::slotsUpdate() const {
    for (int i = 0; i < _activeSlots; ++i) GetStaffSlotIndex(i)->updateSlot();
}

void BaseStaffController::deactiveCollisions() const {
    for (int i = 0; i < _activeSlots; ++i) GetStaffSlotIndex(i)->deactiveCollision();
}

void BaseStaffController::pointOutWhatIsMissing() const {
    const auto places = std::span(_staffCardsCreated).first(static_cast<std::size_t>(_activeSlots));
    const auto isEmpty = [](const auto& place) { return place->State() == SlotState::Available; };
    // With three places and only the second empty, just the second hops; with none empty, all
    // three do.
    const bool isAnyEmpty = std::ranges::any_of(places, isEmpty);
    for (const auto& place : places)
        if (!isAnyEmpty || isEmpty(place)) hop(place->object());
}

Ref<StaffSlotController> BaseStaffController::GetStaffSlotIndex(int index) const {
    return _staffCardsCreated.at(static_cast<std::size_t>(index));
}

// The team

void BaseStaffController::onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) {
    _staffIds->at(static_cast<std::size_t>(slot)) = staffData ? staffData->StaffID : -1;
}

void BaseStaffController::clearAllStaff() { std::ranges::fill(*_staffIds, -1); }

bool BaseStaffController::filterSpecificStaff(int staffId) const {
    // Only places that the task has a category for are searched. With two categories and the ids
    // 7, -1, 12, the answer is true for 7 and false for 12.
    const auto places = static_cast<std::ptrdiff_t>(std::min(_staffCategoryNeeded.size(), _staffIds->size()));
    return std::find(_staffIds->begin(), _staffIds->begin() + places, staffId) != _staffIds->begin() + places;
}

void BaseStaffController::RefreshStaffRequirements(bool missionInProgress, bool missionFinished,
                                                   const TeamRequirements& wanted) const {
    const float energyShare = 1 - PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerMissionEnergy);
    for (std::size_t i = 0; i < _staffCardsCreated.size(); ++i) {
        StaffSlotRequirements place;
        place.category = entryOf(_staffCategoryNeeded, i, StaffCategory::NONE);
        // The perk's share comes off before rounding: at a bonus of 0.25, an energy of 10 becomes
        // 7.5 and is asked for as 8.
        place.energy = static_cast<int>(std::lrint(static_cast<float>(entryOf(wanted.energy, i, 0)) * energyShare));
        if (const std::string stat = entryOf<std::string>(wanted.stats, i, "NONE"); stat != "NONE") {
            place.stat = Constants::ParseEnum<TrainingItemTypes>(stat);
            place.statLevel = entryOf(wanted.statLevels, i, 0);
        }
        _staffCardsCreated[i]->CheckMissionRequirements(place, missionInProgress, missionFinished);
    }
}

}  // namespace game
