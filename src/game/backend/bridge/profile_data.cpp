/*
 * Compares the profile with the publisher's inventory and decides which side to believe. When the
 * books seem lost or outdated, the profile wins and its missing staff and department skins are
 * booked again; otherwise the books win, and the profile loses or gains entries to match. Training
 * cards are exchanged for points in both cases. Profile, game tables and catalogue are used
 * without a null check, so all three must be loaded before `HandleInconsistencies` runs.
 */
#include "game/backend/bridge/profile_data.h"

#include "engine/base/guarded.h"
#include "engine/base/numbers.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>
#include <vector>

namespace game {
namespace {

constexpr int nobody = -1;
/// The number that each member of the staff gets, or nobody.
using NewNumbers = std::map<int, int>;

// Also false for a name that the catalogue lacks. A caller that must tell "not held" from "not
// known" asks `Exists` as well, as `isDismissed` and `isMissing` do.
bool isHeld(const std::string& name) {
    const auto items = GameData::Items();
    return items->Exists(name) && items->get(name)->HasItem();
}

/// Missing data is no reason to dismiss anybody.
bool isDismissed(const ProfileStaffData& member) {
    return GameData::Items()->Exists(member.StaffTypeID) && !isHeld(member.StaffTypeID);
}

// An id that the map lacks comes back unchanged, so a place that already holds `nobody` stays
// empty as long as no member has that id.
int renumbered(int id, const NewNumbers& numbers) {
    const auto found = numbers.find(id);
    return found == numbers.end() ? id : found->second;
}

/// Books that know nobody of the staff were lost, and an old copy of them knows only some: what the profile says holds
/// then.
bool haveBooksForgotten(const LocalProfileData& profile) {
    if (KeyValueStore::get().has(ProfileData::outdatedBooksKey)) return true;
    const auto isInCatalogue = [](const auto& member) { return GameData::Items()->Exists(member->StaffTypeID); };
    const auto isKnown = [](const auto& member) { return isHeld(member->StaffTypeID); };
    // `none_of` is also true for an empty list, so `any_of` comes first: a profile without staff
    // from the catalogue is no sign of lost books. A single member that the books know is enough
    // to believe them.
    return std::ranges::any_of(profile.StaffOwned, isInCatalogue) && std::ranges::none_of(profile.StaffOwned, isKnown);
}

bool isMissing(const std::string& name) { return GameData::Items()->Exists(name) && !isHeld(name); }

bool isAnythingMissing(const LocalProfileData& profile) {
    return std::ranges::any_of(profile.StaffOwned, [](const auto& member) { return isMissing(member->StaffTypeID); }) ||
           std::ranges::any_of(profile.OwnedDepartmentSkins, [](const auto& skin) { return isMissing(skin.first); });
}

// Tests again for each name, because one missing thing is enough to get here while others may be
// held. Held names and names outside the catalogue are passed over.
void giveBack(const std::string& name) {
    if (isMissing(name))
        GameData::Items()->get(name)->Balance(1, PlayerDataUpdateReasons::ClientServerMismatch,
                                              Constants::QORV_DATA_MIGRATION);
}

/// Where places stay empty when their member is gone.
void renumberPlaces(std::vector<int>& staffIds, const NewNumbers& numbers) {
    for (int& id : staffIds) id = renumbered(id, numbers);
}

/// Some missions stand in several lists.
std::set<std::vector<int>*> placesInMissionsAndResearch(const LocalProfileData& profile) {
    // The set holds each list of ids once, however many mission lists share the mission.
    // Renumbering twice would go wrong: with member 1 dismissed, 2 becomes 1 and 3 becomes 2, and
    // a second pass would turn that 2 into 1. The pointers lead into the profile's missions and
    // nodes, so they last no longer than those do.
    std::set<std::vector<int>*> all;
    const auto addAll = [&](const auto& missions) {
        for (const auto& mission : missions) all.insert(&mission->staffIds);
    };
    addAll(profile.ListMissions);
    addAll(profile.HiddenMissions);
    addAll(profile.ListSecondaryMissions);
    addAll(profile.ListGrindMissions);
    addAll(profile.ListPassiveMissions);
    for (const auto& [id, node] : profile.ListResearchNodes) all.insert(&node->staffIds);
    for (const auto& [id, event] : profile.ProfileMissionEventData) {
        addAll(event->ListMissions);
        addAll(event->LockedMissions);
    }
    for (const auto& [id, disaster] : profile.DisasterState) {
        if (!disaster->currentMissionStatuses) continue;
        for (const auto& mission : *disaster->currentMissionStatuses)
            if (mission->profileActiveData) all.insert(&mission->profileActiveData->staffIds);
    }
    return all;
}

}  // namespace

void ProfileData::HandleInconsistencies() {
    const LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    // Comes before the question whether the books have forgotten, which the key alone would answer
    // with yes. A run that still finds something missing leaves the key set, so a later run has to
    // lift it.
    if (!isAnythingMissing(profile)) guarded(outdatedBooksKey, [] { KeyValueStore::get().erase(outdatedBooksKey); });
    if (haveBooksForgotten(profile)) {
        for (const auto& member : profile.StaffOwned) giveBack(member->StaffTypeID);
        for (const auto& [skin, count] : profile.OwnedDepartmentSkins) giveBack(skin);
    } else {
        ProfileManager::Instance()->RequestWhatIsMissing();
        const bool hasNewStaff = CheckForStaff();
        const bool hasNewSkins = CheckForDepartmentSkins();
        const bool hasNewHospitalSkins = CheckForHospitalSkins();
        // The three results are taken beforehand because `||` stops at the first true one, and a
        // check written in here could be skipped.
        if (hasNewStaff || hasNewSkins || hasNewHospitalSkins) ProfileManager::Instance()->SaveProfile();
    }
    ConvertTrainingCardsToTrainingPoints();
}

// Drops the staff that the books no longer have, closes the gaps in the numbers wherever staff is
// referred to, then adds the staff that the inventory lists.
bool ProfileData::CheckForStaff() {
    const auto profiles = ProfileManager::Instance();
    LocalProfileData& profile = *profiles->LocalProfileData;
    const std::size_t before = profile.StaffOwned.size();

    NewNumbers numbers;
    int next = 0;
    // Those who stay are numbered from 1 in their present order. With members 1, 2 and 3, of whom
    // 2 is dismissed, the map is 1 to 1, 2 to `nobody`, 3 to 2, and `next` ends at 2, less than
    // the three owned.
    for (const auto& member : profile.StaffOwned) numbers[member->StaffID] = isDismissed(*member) ? nobody : ++next;
    const bool isAnybodyDismissed = profile.StaffOwned.size() != static_cast<std::size_t>(next);
    if (isAnybodyDismissed) {
        // The map is keyed by the old numbers, so the dismissed must be gone before the others are
        // renumbered; departments, missions and research then follow with the same map. If nobody
        // is dismissed, all numbers stay, even with gaps.
        std::erase_if(profile.StaffOwned, [&](const auto& member) { return numbers[member->StaffID] == nobody; });
        for (const auto& member : profile.StaffOwned) member->StaffID = numbers[member->StaffID];
        profiles->RenumberStaffOfDepartments([&](int id) { return renumbered(id, numbers); });
        for (std::vector<int>* staffIds : placesInMissionsAndResearch(profile)) renumberPlaces(*staffIds, numbers);
    }

    const std::size_t left = profile.StaffOwned.size();
    for (const PlayerItemData& item : Tarvo::PlayerData().Inventory().Items)
        if (const auto staff = DataManager::Instance()->StaffConfigurationDataMap.get(item.name))
            profile.AddNewStaff(staff->Stafftypeid, staff->Skill, staff->Empathy, staff->Dedication);
    // Two comparisons, since one could miss a swap: from five members, one dismissed and one added
    // makes 5, 4, 5, and the first and last sizes agree.
    return left != before || profile.StaffOwned.size() != left;
}

bool ProfileData::CheckForDepartmentSkins() {
    LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    bool hasChanged = false;
    // Goes through the table and not through the owned skins, so removing one doesn't disturb the
    // loop. Owned skins without a row in the table are left alone.
    for (const auto& [skin, row] : DataManager::Instance()->SkinDepartmentDataMap) {
        const bool isOwned = profile.OwnedDepartmentSkins.contains(skin);
        if (isHeld(skin) == isOwned) continue;
        hasChanged = true;
        if (isOwned)
            profile.OwnedDepartmentSkins.remove(skin);
        else
            profile.OwnedDepartmentSkins.set(skin, 1);
    }
    return hasChanged;
}

bool ProfileData::CheckForHospitalSkins() {
    LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    bool hasChanged = false;
    for (const auto& [skin, row] : DataManager::Instance()->SkinDataDataMap) {
        // Works in one direction: a skin that the profile has and the books lack is kept.
        if (profile.OwnedSkins.contains(skin) || !isHeld(skin)) continue;
        profile.OwnedSkins.set(skin, 1);
        hasChanged = true;
    }
    return hasChanged;
}

void ProfileData::ConvertTrainingCardsToTrainingPoints() {
    const auto removeCard = [](const std::string& card) {
        ProfileManager::Instance()->LocalProfileData->TrainingItemMap.remove(card);
        ProfileManager::Instance()->SaveProfile();
    };
    // A copy, because `removeCard` takes entries out of the real map while this loop is running.
    const auto cards = ProfileManager::Instance()->LocalProfileData->TrainingItemMap;
    for (const auto& [card, count] : cards) {
        const auto row = DataManager::Instance()->TrainingConfigData.get(card);
        if (!row) continue;
        // Three cards with an `Amount` of 50 make 150 points. The product is formed as a double,
        // so that large counts don't overflow an int before the result is brought into range.
        const int points = saturated<int>(static_cast<double>(count) * row->Amount);
        if (points <= 0) {
            // A card worth nothing needs no booking, so it goes at once.
            removeCard(card);
            continue;
        }
        // The card stays until its points are there. Should the game end in between, it is the same exchange again.
        const std::string exchange = fmt::format("{} {}", card, count);
        // Three cards named `x` give the exchange `x 3`, the same text in every run until the
        // count changes. The action holds its own copy of the card's name, as it may run after the
        // loop has ended.
        GameData::Items()
            ->get(row->TRAININGITEMTYPES)
            ->Balance(points, PlayerDataUpdateReasons::ClientServerMismatch, Constants::QORV_DATA_MIGRATION, "",
                      exchange, [=](const PlayerItemData&) { removeCard(card); });
    }
}

}  // namespace game
