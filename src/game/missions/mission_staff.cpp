/*
 * Decides whether staff can fill a mission's places, takes their energy, and marks them as busy
 * until the mission lets them go. The checks look at places by index, matching chosen ids with the
 * columns for energy and skill. `hasStaffAndEnergy` judges a given choice, `canFreeStaffHelp`
 * looks through all owned staff. Who is busy is held by `UsedStaffManager`, under a kind and a
 * mission id, and `release` needs the same two that `keepBusy` entered.
 */
#include "game/missions/mission_staff.h"

#include "game/boosts/perks_helper.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/rows/staff_tables.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

// A negative id stands for a place that nobody has taken, and a list shorter than the places
// counts the same. Callers must expect null.
RecordPtr<ProfileStaffData> memberAt(const std::vector<int>& staffIds, std::size_t place) {
    if (place >= staffIds.size() || staffIds[place] < 0) return nullptr;
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffIds[place]);
}

/// Rows can leave out what they don't ask for.
template <class T>
T valueAt(const std::vector<T>& column, std::size_t place, T otherwise) {
    return place < column.size() ? column[place] : otherwise;
}

// A place without an entry for the skill asks for none. If only the level is missing, level 0 is
// asked for.
bool isAbleEnough(const ProfileStaffData& member, const MissionStaffPlaces& places, std::size_t place) {
    const std::string skill = valueAt<std::string>(places.skillRequired, place, "NONE");
    return skill == "NONE" || member.getCurrentLevelForTrainingStat(Constants::ParseEnum<TrainingItemTypes>(skill)) >=
                                  valueAt(places.skillLevelRequired, place, 0);
}

// Measures against the cost after perks, the same that `useEnergy` takes. At a cost of 3, an
// energy of 3.0 is enough and 2.9 isn't.
bool isReadyFor(const ProfileStaffData& member, const MissionStaffPlaces& places, std::size_t place) {
    return member.EnergyCurrentFloat >= static_cast<float>(places.energyCost(place)) &&
           isAbleEnough(member, places, place);
}

}  // namespace

// Two categories followed by "NONE" give 2, whatever comes after it. Without "NONE" the whole list
// counts.
std::size_t MissionStaffPlaces::count() const {
    return static_cast<std::size_t>(std::ranges::find(staff, "NONE") - staff.begin());
}

int MissionStaffPlaces::energyCost(std::size_t place) const {
    // The bonus is a share of the cost: with 0.5, a cost of 5 becomes 2.5 and then 2, and 7
    // becomes 3.5 and then 4. A place beyond the column costs 0.
    const float saved = PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerMissionEnergy);
    // Halves go to the even neighbour.
    return static_cast<int>(std::nearbyint(static_cast<float>(valueAt(energyRequired, place, 0)) * (1 - saved)));
}

// A mission without places passes with any choice, even an empty one. Ids beyond the last place
// aren't looked at.
bool MissionStaff::hasStaffAndEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places) {
    for (std::size_t place = 0; place < places.count(); ++place) {
        const auto member = memberAt(staffIds, place);
        if (!member || !isReadyFor(*member, places, place)) return false;
    }
    return true;
}

bool MissionStaff::canFreeStaffHelp(const MissionStaffPlaces& places) {
    const auto profiles = ProfileManager::Instance();
    for (std::size_t place = 0; place < places.count(); ++place) {
        // `count()` stops before "NONE", so that word doesn't get to the parser as a category.
        const auto wanted = Constants::ParseEnum<StaffCategory>(places.staff[place]);
        const bool isAnybodyFree = std::ranges::any_of(profiles->LocalProfileData->StaffOwned, [&](const auto& member) {
            const auto row = profiles->LocalProfileData->GetStaffDataById(member->StaffID);
            return row && canWorkAs(row->STAFFCATEGORY, wanted) &&
                   UsedStaffManager::Instance().isFree(member->StaffID) && isReadyFor(*member, places, place);
        });
        if (!isAnybodyFree) return false;
    }
    return true;
}

// Reads the plain column, without perks: a cost of 1 that a perk of 0.5 rounds down to 0 still
// counts as needing energy.
bool MissionStaff::needsStaffEnergy(const MissionStaffPlaces& places) {
    for (std::size_t place = 0; place < places.count(); ++place)
        if (valueAt(places.energyRequired, place, 0) > 0) return true;
    return false;
}

// Doesn't check whether the energy suffices; that is for `hasStaffAndEnergy` beforehand. Somebody
// whose place costs nothing still counts as chosen, so the result is true for them.
bool MissionStaff::useEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places) {
    bool isAnybodyThere = false;
    for (std::size_t place = 0; place < staffIds.size(); ++place) {
        const auto member = memberAt(staffIds, place);
        if (!member) continue;
        isAnybodyThere = true;
        if (const int cost = places.energyCost(place)) member->updateEnergy(static_cast<float>(-cost));
    }
    return isAnybodyThere;
}

// Empty places and members no longer in the profile are skipped, so that no task is entered for
// them.
void MissionStaff::keepBusy(const ProfileMissionDataBase& mission, StaffAssignationType kind) {
    for (const int id : mission.staffIds)
        if (ProfileManager::Instance()->LocalProfileData->HasStaffProfileDataById(id))
            UsedStaffManager::Instance().Add(id, kind, mission.id, "", true);
}

void MissionStaff::sendOff(const ProfileMissionDataBase& mission, StaffAssignationType kind) {
    keepBusy(mission, kind);
    for (const int id : mission.staffIds)
        if (id >= 0) MissionHospital::sendOff(id);
}

// Kind and mission id must both match. If a member has gone from mission A to mission B of the
// same kind, releasing A leaves them alone and doesn't put them back into a room.
void MissionStaff::release(const ProfileMissionDataBase& mission, StaffAssignationType kind) {
    for (const int id : mission.staffIds) {
        const auto task = UsedStaffManager::Instance().GetStaffAsignationData(id);
        if (task.type != kind || task.id != mission.id) continue;
        UsedStaffManager::Instance().Remove(id, kind);
        MissionHospital::takeBack(id);
    }
}

bool MissionStaff::isStaffAssigned(int id) { return UsedStaffManager::Instance().IsBusy(id); }

bool MissionStaff::isStaffAssignedToMission(int id) {
    return UsedStaffManager::Instance().IsBusy(id, StaffAssignationType::ActiveMission);
}

// The answer depends on the kind of task. Missions of the story and of care keep their staff while
// they run, so their state has to be asked; a care mission without a status counts as not waiting.
bool MissionStaff::waitsForReward(int id) {
    const auto task = UsedStaffManager::Instance().GetStaffAsignationData(id);
    if (task.type == StaffAssignationType::ActiveMission)
        return MissionManager::Instance()->MissionHasBeenCompleted(task.id);
    if (task.type == StaffAssignationType::PassiveMission) {
        const auto care = PassiveMissionManager::Instance()->PassiveMissionStatus.get(task.id);
        return care && care->passiveMissionState == PassiveMissionStates::CompletedWaitPrize;
    }
    // These take their staff when they are done.
    return task.type == StaffAssignationType::SecondaryMission || task.type == StaffAssignationType::EventMission;
}

}  // namespace game
