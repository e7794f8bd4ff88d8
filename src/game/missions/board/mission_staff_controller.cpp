/*
 * Fills a mission's staff slots and keeps the choice in the mission's own record. init takes the
 * parsed requirements, points _staffIds at the list inside the record, sets up one slot for each
 * place and then works out the bonuses. Choosing or clearing staff goes through the base class
 * first; the bonuses are then summed again, written to the record and announced through
 * onStaffStatsChange. An id of -1 stands for an empty place.
 */
#include "game/missions/board/mission_staff_controller.h"

#include "engine/scene/component_types.h"
#include "game/boosts/perks_helper.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/constants.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/story_ids.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/mission_status.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_slot_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<MissionStaffController> registered;

/// The first patient who needs only care is looked at.
void reportTutorialStep(const std::string& missionId, const Ref<HospitalMainViewController>& hospital) {
    // The step is reported only for the first care mission, while its tutorial step is active and
    // its box has not been seen. The hospital is needed for the time at which the step began.
    if (missionId != StoryIds::firstCare || !hospital || !AnalyticsManager::isTutorialStepTarvoMissionActive() ||
        profile().HasGodBoxBeenSeen(GodBoxID::PassiveStaffButton))
        return;
    AnalyticsManager::GeneralTutorialStepTarvo(
        "035", "StaffPassive", "034", "ClaimPepper",
        TimeManager::Instance()->CurrentTime() - hospital->TutorialStepStartTime);
}

}  // namespace

MissionTeam::MissionTeam(const std::vector<std::string>& staff, const std::vector<std::string>& skills) {
    // The two lists stay equally long. With three staff entries, the third being TARGET_NONE, and
    // a single skill, two places result: the first with its skill, the second with Max because no
    // skill is given for it.
    for (std::size_t i = 0; i < staff.size() && staff[i] != Constants::TARGET_NONE; ++i) {
        categories.push_back(Constants::ParseEnum<StaffCategory>(staff[i]));
        stats.push_back(i < skills.size() && skills[i] != Constants::TARGET_NONE
                            ? Constants::ParseEnum<TrainingItemTypes>(skills[i])
                            : TrainingItemTypes::Max);
    }
}

void MissionStaffController::init(const MissionTeam& team, const RecordPtr<ProfileMissionDataBase>& missionData,
                                  const std::shared_ptr<PassiveMissionStatus>& status,
                                  Ref<HospitalMainViewController> hospitalController,
                                  std::function<void()> onStaffUpdateButtonLogic, bool canChangeStaff) {
    // The panel may be set up before it first shows.
    created();
    reportTutorialStep(missionData->id, hospitalController);
    _missionData = missionData;
    _hospitalController = hospitalController;
    _staffCategoryNeeded = team.categories;
    _staffStatNeeded = team.stats;
    // Shares the record's ownership while pointing at its list, so changes made through the slots
    // land in the record.
    _staffIds = {missionData, &missionData->staffIds};
    // Older versions had fewer places.
    if (_staffIds->size() < team.categories.size()) _staffIds->resize(team.categories.size(), -1);
    usePlaces(static_cast<int>(team.categories.size()));
    // The id list must be long enough by now, as fillSlot reads it with at, which throws past the
    // end.
    for (int place = 0; place < _activeSlots; ++place) fillSlot(place, status, canChangeStaff);
    // Stored after the slots are filled, so the new listener first hears of the complete team,
    // from the call below.
    onStaffStatsChange = std::move(onStaffUpdateButtonLogic);
    setStaffStatsBonuses();
}

void MissionStaffController::fillSlot(int place, const std::shared_ptr<PassiveMissionStatus>& status,
                                      bool canChangeStaff) {
    const auto index = static_cast<std::size_t>(place);
    int& id = _staffIds->at(index);
    // While the team is still open, someone who has become busy elsewhere loses the place. As id
    // is a reference into the record, this changes the record too. A fixed team is left as it is.
    if (canChangeStaff && id >= 0 && !UsedStaffManager::Instance().isFree(id)) id = -1;

    StaffSlotController::Selection selection;
    selection.slotNumber = place;
    selection.staffCategory = _staffCategoryNeeded[index];
    selection.statType = _staffStatNeeded[index];
    selection.team = _staffIds;
    selection.currentStaffData = profile().GetStaffProfileDataByID(id);
    selection.hasCollision = canChangeStaff;
    // A care mission with a fixed team but nobody to be found for a place gets an open slot again,
    // so that the player can fill it.
    if (status && !canChangeStaff && !selection.currentStaffData) {
        selection.hasCollision = true;
        repair(place, *status);
    }
    selection.hospitalController = _hospitalController;
    // The slot may call back after this controller has gone, so both callbacks keep a Ref and test
    // it first.
    selection.filterSpecificStaff = [self = Ref(this)](int staff) { return self && self->filterSpecificStaff(staff); };
    selection.staffSelected = [self = Ref(this)](int slot, const RecordPtr<ProfileStaffData>& staff) {
        if (self) self->onStaffSelected(slot, staff);
    };
    selection.clickType = OccupiedSlotClickType::ContextualMenu;
    GetStaffSlotIndex(place)->initForSelection(std::move(selection));
}

void MissionStaffController::repair(int place, PassiveMissionStatus& status) {
    // Only a dormant mission is put back in the list; one in another state keeps its state and its
    // staff id.
    if (status.passiveMissionState != PassiveMissionStates::Dormant) return;
    GameLog::LogError("Passive mission in list but is in dormant state, fix the state");
    status.passiveMissionState = PassiveMissionStates::InList;
    _staffIds->at(static_cast<std::size_t>(place)) = -1;
    profile().changePassiveMissionState(_missionData->id, status);
    ProfileManager::Instance()->SaveProfile();
}

void MissionStaffController::onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) {
    // The base class handles the choice first, because the bonuses are summed from the ids as they
    // then stand.
    BaseStaffController::onStaffSelected(slot, staffData);
    setStaffStatsBonuses();
}

void MissionStaffController::clearAllStaff() {
    BaseStaffController::clearAllStaff();
    setStaffStatsBonuses();
}

void MissionStaffController::setStaffStatsBonuses() {
    // There is no record to write to before init.
    if (!_missionData) return;
    float skill = 0, empathy = 0;
    for (const int id : *_staffIds) {
        const auto staff = profile().GetStaffProfileDataByID(id);
        if (!staff) continue;
        skill += staff->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Skill);
        empathy += staff->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Empathy);
    }
    // Boosts of 0.1 and 0.2 give a factor of 0.3. The perk is added to empathy alone and once for
    // the whole team, so even an empty team has it.
    _missionData->totalStaffSkillBonusFactor = skill;
    _missionData->totalEmpathySkillBonusFactor =
        empathy + PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerMissionTimes);
    if (onStaffStatsChange) onStaffStatsChange();
}

}  // namespace game
