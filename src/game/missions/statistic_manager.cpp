/*
 * Answers what a statistic stands at, how far it can still rise, and where to send a player who
 * wants to raise it. The values are worked out anew at each call from the profile, the tables and
 * the publisher's balances; nothing is cached here. An id is first checked against the
 * consumables, whose collected and spent counts share one path, and only then goes through a
 * switch. Most of the sums run through a few helpers that walk the departments, the surgeries or
 * the staff.
 */
#include "game/missions/statistic_manager.h"

#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/names.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/profile/profile_manager.h"
#include "game/social/social_user_manager.h"
#include "game/staff/staff_training.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <set>

namespace game {
namespace {

// Each value is cast to int before it is added, so a yes-or-no question turns the sum into a
// count: true adds 1 and false adds 0. An empty list gives 0.
template <class List, class Value>
int sumOf(const List& list, Value&& value) {
    return std::accumulate(list.begin(), list.end(), 0,
                           [&](int sum, const auto& entry) { return sum + static_cast<int>(value(entry)); });
}

/// Wide rooms and new floors take further places, which are no departments.
int sumOfDepartments(const std::function<int(const ProfileDepartmentData&)>& value) {
    // Places of type EMPTY are left out here, so the functions passed in never see one and needn't
    // check for it.
    return sumOf(profile().DepartmentsOwned, [&](const auto& department) {
        return department->Type == DepartmentType::EMPTY ? 0 : value(*department);
    });
}

int sumOfSurgeries(const std::function<int(const ProfileSurgeryStatistics&)>& value) {
    return sumOf(profile().SurgeriesStatistics, [&](const auto& entry) { return value(*entry.second); });
}

int amountOf(CurrencyTypes currency) {
    const auto money = GameData::Currencies()->get(currency);
    return money ? money->CurrentAmount() : 0;
}

/// The row of a department that keeps patients in beds; none for others.
RowPtr<CashLimiterEntriesData> bedsOf(const ProfileDepartmentData& department) {
    // The type of the department leads to its row in the rooms table, and that row's
    // `Logicentryid` to the row with the beds. A department whose `WingId` differs from `onlyWing`
    // has no beds here, whatever its type.
    const auto tables = DataManager::Instance();
    const auto row = tables->RoomsTypeDataMap.get(department.Type);
    if (department.WingId != onlyWing || !row || row->DEPARTMENTLOGICTYPE != DepartmentLogicType::CashLimiter)
        return nullptr;
    return tables->CashLimiterDataMap.get(row->Logicentryid);
}

int invitesSent() {
    // Either the user or the list may be absent, which counts as no invitations.
    const auto& user = profile().SocialUser;
    return user && user->invitesSent ? static_cast<int>(user->invitesSent->size()) : 0;
}

int upgradesLeft() {
    return sumOfDepartments([](const ProfileDepartmentData& department) {
        const auto row = DataManager::Instance()->RoomsTypeDataMap.get(department.Type);
        // A department at level 2 of at most 5 adds 3. The lower bound of 0 keeps one above its
        // maximum from taking away what others have left, and a type without a row adds nothing.
        return row ? std::max(DepartmentObjectLogic::getMaxLevel(*row) - department.Level, 0) : 0;
    });
}

int trainingLeft() {
    const auto tables = DataManager::Instance();
    return sumOf(profile().StaffOwned, [&](const auto& staff) {
        const auto row = tables->StaffConfigurationDataMap.get(staff->StaffTypeID);
        // Staff without a row have no rank to look up a maximum for, so they add nothing.
        if (!row) return 0;
        // The levels still open are added up over the trained stats and then over the staff. If
        // the maximum for a rank is 10 and a stat stands at 7, that stat adds 3.
        return sumOf(trainedStats, [&](TrainingItemTypes stat) {
            return tables->getMaxLevelForRankAndTrainingStat(row->STAFFRANK, stat) -
                   StaffTraining(row, staff).getCurrentLevelForTrainingStat(stat);
        });
    });
}

/// The store's boxes bring nobody twice.
int recruitsLeft() {
    // The same person may appear in several collections. The set keeps each id once, so the result
    // counts people and not their places in the boxes.
    std::set<std::string> strangers;
    for (const auto& [id, people] : DataManager::Instance()->GachaItemCollectionData)
        for (const std::string& staff : people->Stafftoshow)
            if (!profile().hasStaffProfileDataByType(staff)) strangers.insert(staff);
    return static_cast<int>(strangers.size());
}

// This goes by the spelling of the enumerator: `ItemInsuranceSpent` is spent,
// `ItemInsuranceCollected` is not. A new statistic for a consumable must keep that ending.
// `SoftCurrencySpent` has it too, which is why callers ask only after they have found a
// consumable.
bool isSpent(StatisticValues id) { return enumName(id).ends_with("Spent"); }

}  // namespace

int StatisticManager::getIdValue(std::string_view id) { return getIdValue(Constants::ParseEnum<StatisticValues>(id)); }

int StatisticManager::getIdValue(StatisticValues id) {
    // `Max` means that the id belongs to no consumable. Ids that do belong to one return here and
    // need no case below.
    if (const auto item = getConsumableTypeForStatisticValue(id); item != ConsumableType::Max)
        return isSpent(id) ? calculateItemSpent(item) : calculateItemCollected(item);
    switch (id) {
        using enum StatisticValues;
        // This and the next case give the balance held now, which goes down when the player
        // spends.
        case HardCurrencyAcquired: return amountOf(CurrencyTypes::HardCurrency);
        case SoftCurrencyAcquired: return amountOf(CurrencyTypes::SoftCurrency);
        // Unlike the balance above, this is a running total kept in the profile.
        case SoftCurrencySpent: return profile().SoftCurrencyData->currency_spent;
        case Reputation: return ProfileManager::Instance()->GetReputation();
        case TotalBeds: return calculateTotalBeds();
        case UsedBeds: return calculateUsedBeds();
        case RushConstructions: return profile().RushConstructions;
        case RushUpgrades: return profile().RushUpgrades;
        case AverageEfficiency: return calculateAverageEfficiency();
        case TotalOperations: return calculateTotalOperations();
        case FailedOperations: return calculateFailedOperations();
        case TotalStaff: return calculateTotalStaff();
        case TotalDepartments: return calculateTotalDepartments();
        case EmptyDepartments: return calculateEmptyDepartments();
        case TotalWings: return calculateTotalWings();
        case RecruitPurchased: return profile().RecruitPurchased;
        case PatientsDischarged: return calculateTotalPatientsDischarged();
        case TotalItems: return calculateTotalItems();
        case TotalConstructionDepartments: return calculateTotalConstructionDepartments();
        case TotalUpgrades: return calculateTotalUpgrades();
        case TrainingUsed: return profile().TrainingUsed;
        case TotalOperationsGrind: return calculateTotalOperationsGrind();
        case TotalOperationsNotGrind: return calculateTotalOperationsNotGrind();
        case TotalDepartmentsBought: return calculateTotalDepartmentsBought();
        case TotalOperationsSucceed: return calculateTotalOperationsSucceed();
        case TotalDepartmentsFilled: return calculateTotalDepartmentsFilled();
        case CashFromDepartments: return profile().CashFromDepartments;
        case StaffAtFullEnergy: return calculateStaffAtFullEnergy();
        case ReputationCollected: return ProfileManager::Instance()->GetTotalReputation();
        // The answer becomes 1 or 0, so a goal of 1 is met by being logged in.
        case SocialLogin: return SocialUserManager::IsLoggedIn();
        case InviteFriend: return invitesSent();
        // An id without a case counts as 0 and isn't logged.
        default: return 0;
    }
}

// Three statistics have an end that follows from what the player owns and what the tables allow.
// For the others the largest int stands for no limit; a caller mustn't add to it, as that would
// overflow.
int StatisticManager::calculateLeft(StatisticValues id) {
    switch (id) {
        case StatisticValues::TotalUpgrades: return upgradesLeft();
        case StatisticValues::TrainingUsed: return trainingLeft();
        case StatisticValues::RecruitPurchased: return recruitsLeft();
        default: return std::numeric_limits<int>::max();
    }
}

CallToActionType StatisticManager::getCallToActionType(std::string_view id) {
    return getCallToActionType(Constants::ParseEnum<StatisticValues>(id));
}

CallToActionType StatisticManager::getCallToActionType(StatisticValues id) {
    // Consumables are settled first, as in `getIdValue`: to spend one the player is sent to
    // `Manage`, to collect one to `ItemShop`.
    if (getConsumableTypeForStatisticValue(id) != ConsumableType::Max)
        return isSpent(id) ? CallToActionType::Manage : CallToActionType::ItemShop;
    switch (id) {
        using enum StatisticValues;
        case HardCurrencyAcquired: return CallToActionType::HardCurrencyShop;
        case RushConstructions:
        case RushUpgrades:
        case TotalDepartments:
        case TotalWings:
        case TotalConstructionDepartments:
        case TotalDepartmentsBought: return CallToActionType::BuildShop;
        case TotalOperations:
        case FailedOperations:
        case TotalOperationsNotGrind:
        case TotalOperationsSucceed: return CallToActionType::Operate;
        case TotalOperationsGrind: return CallToActionType::OperateScreen;
        case TotalStaff:
        case RecruitPurchased: return CallToActionType::RecluitmentShop;
        case TotalItems: return CallToActionType::ItemShop;
        case TrainingUsed: return CallToActionType::StaffCollection;
        case SocialLogin:
        case InviteFriend: return CallToActionType::SocialMission;
        // `Max` names no statistic, so it is logged and answered with the `Max` of the other enum.
        // Real statistics without a case of their own fall through to `Manage` silently.
        case Max:
            GameLog::LogError("call to action for statistic {} not found", enumName(id));
            return CallToActionType::Max;
        default: return CallToActionType::Manage;
    }
}

// Both ids of a pair give the same consumable; whether it was collected or spent is for `isSpent`
// to tell. A new consumable needs both of its ids here, or `getIdValue` answers 0 for them.
ConsumableType StatisticManager::getConsumableTypeForStatisticValue(StatisticValues id) {
    switch (id) {
        using enum StatisticValues;
        case ItemHypothermyCollected:
        case ItemHypothermySpent: return ConsumableType::Hypothermy;
        case ItemInsuranceCollected:
        case ItemInsuranceSpent: return ConsumableType::Insurance;
        case ItemCampaignCollected:
        case ItemCampaignSpent: return ConsumableType::Campaign;
        case ItemEnergyNormalCollected:
        case ItemEnergyNormalSpent: return ConsumableType::EnergyNormal;
        case ItemEnergySilverCollected:
        case ItemEnergySilverSpent: return ConsumableType::EnergySilver;
        case ItemEnergyGoldCollected:
        case ItemEnergyGoldSpent: return ConsumableType::EnergyGold;
        default: return ConsumableType::Max;
    }
}

// The constant lists the types that take no staff, so a type missing from it counts as valid. A
// new type that takes no staff must be added there, or `calculateEmptyDepartments` will count it.
bool StatisticManager::IsValidDepartmentForStaffAssignment(DepartmentType type) {
    return std::ranges::find(Constants::InvalidDepartmentsForStaffAsignment, type) ==
           Constants::InvalidDepartmentsForStaffAsignment.end();
}

// Departments and beds

int StatisticManager::calculateTotalBeds() {
    return sumOfDepartments([](const ProfileDepartmentData& department) {
        // The number of beds depends on the level of the department. Without a row it has none.
        const auto row = bedsOf(department);
        return row ? atLevel(row->Bedsamount, department.Level) : 0;
    });
}

int StatisticManager::calculateUsedBeds() {
    // `InternalNumber` is read as occupied beds only where the department has a row for beds. For
    // the others it is left out of the sum.
    return sumOfDepartments(
        [](const ProfileDepartmentData& department) { return bedsOf(department) ? department.InternalNumber : 0; });
}

int StatisticManager::calculateAverageEfficiency() {
    const int count = calculateTotalDepartmentsBought();
    // Without departments there is nothing to divide by, and the answer is 0. The sum and the
    // count leave out the same empty places. The division drops the fraction: efficiencies of 70,
    // 80 and 85 make 235, and 235 / 3 gives 78.
    return count == 0 ? 0 : sumOfDepartments([](const auto& department) { return department.Efficiency; }) / count;
}

int StatisticManager::calculateTotalDepartments() {
    // Only what is already built counts here, while `calculateTotalDepartmentsBought` counts the
    // rest as well.
    return sumOfDepartments([](const auto& department) { return department.isBuilt(); });
}

int StatisticManager::calculateTotalRooms() {
    return sumOfDepartments([](const auto& department) {
        // A built `EXPANSION_FLOOR` counts in `calculateTotalDepartments` but not as a room.
        return department.isBuilt() && department.Type != DepartmentType::EXPANSION_FLOOR;
    });
}

int StatisticManager::calculateTotalDepartmentsBought() {
    // One for each place that isn't empty, built or not. This is also the divisor of the average
    // efficiency.
    return sumOfDepartments([](const auto&) { return 1; });
}

int StatisticManager::calculateTotalDepartmentsFilled() {
    // One member of the staff is enough for a department to count as filled.
    return sumOfDepartments([](const auto& department) { return !department.StaffData.empty(); });
}

int StatisticManager::calculateTotalConstructionDepartments() {
    // A start time above 0 marks a department as under construction; 0 means that no construction
    // is noted.
    return sumOfDepartments([](const auto& department) { return department.ConstructionStartTime > 0; });
}

int StatisticManager::calculateEmptyDepartments() {
    return sumOfDepartments([](const auto& department) {
        // This isn't simply the rest after `calculateTotalDepartmentsFilled`, because types that
        // take no staff are neither. With 10 departments, 6 of them staffed and 1 of such a type,
        // 3 are empty and not 4.
        return department.StaffData.empty() && IsValidDepartmentForStaffAssignment(department.Type);
    });
}

int StatisticManager::calculateTotalWings() { return static_cast<int>(profile().HospitalWingsOwned.size()); }

int StatisticManager::calculateTotalUpgrades() {
    // Level 1 is the start and no upgrade, so a department at level 4 adds 3. At level 0 the lower
    // bound keeps it from adding -1.
    return sumOfDepartments([](const auto& department) { return std::max(department.Level - 1, 0); });
}

// Surgeries

int StatisticManager::calculateTotalOperations() {
    return sumOfSurgeries([](const auto& surgeries) { return surgeries.completed; });
}

int StatisticManager::calculateFailedOperations() {
    return sumOfSurgeries([](const auto& surgeries) { return surgeries.failed; });
}

int StatisticManager::calculateTotalOperationsGrind() {
    return sumOfSurgeries([](const auto& surgeries) { return surgeries.completedGrinding; });
}

int StatisticManager::calculateTotalOperationsNotGrind() {
    // `completed` is taken to include the grinding ones: 20 completed with 8 of them grinding
    // leave 12.
    return calculateTotalOperations() - calculateTotalOperationsGrind();
}

int StatisticManager::calculateTotalOperationsSucceed() {
    // Failed surgeries are taken as part of the completed ones, so `completed` must be counted up
    // for failures too. With 20 completed and 3 failed, 17 succeeded.
    return calculateTotalOperations() - calculateFailedOperations();
}

// Staff, items and patients

int StatisticManager::calculateTotalStaff() { return static_cast<int>(profile().StaffOwned.size()); }

int StatisticManager::calculateStaffAtFullEnergy() {
    return sumOf(profile().StaffOwned, [](const auto& staff) { return staff->isAtFullEnergy(); });
}

int StatisticManager::calculateTotalItems() {
    // The profile says which consumables to look at, and the publisher how many of each there are.
    // One that the publisher doesn't know adds 0.
    return sumOf(profile().ConsumablesMap, [](const auto& entry) {
        const auto item = GameData::Items()->get(entry.first);
        return item ? item->CurrentAmount() : 0;
    });
}

int StatisticManager::calculateItemCollected(ConsumableType type) {
    // A consumable gets its value from the profile's own record of it; without an entry, nothing
    // has been collected yet. The count is separate from the amount in stock, which
    // `calculateTotalItems` reads.
    const auto item = profile().ConsumablesMap.get(type);
    return item ? item->collected : 0;
}

int StatisticManager::calculateItemSpent(ConsumableType type) {
    const auto item = profile().ConsumablesMap.get(type);
    return item ? item->spent : 0;
}

// This is the number of entries in the map, one for each key, and not a sum of the amounts behind
// them.
int StatisticManager::calculateTotalTrainingCards() { return static_cast<int>(profile().TrainingItemMap.size()); }

int StatisticManager::calculateTotalPatientsDischarged() { return profile().PatientsDischarged; }

}  // namespace game
