#pragma once

#include "engine/base/enums.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/department_type.h"
#include "game/profile/records/consumable_descriptor.h"

#include <string_view>

namespace game {

/// What goals of the family `Statistics` count.
NAMED_ENUM(StatisticValues, HardCurrencyAcquired, HardCurrencySpent, SoftCurrencyAcquired, SoftCurrencySpent,
           Reputation, TotalBeds, UsedBeds, RushConstructions, RushUpgrades, AverageEfficiency, TotalOperations,
           FailedOperations, TotalStaff, TotalDepartments, EmptyDepartments, TotalWings, RecruitPurchased,
           PatientsDischarged, TotalItems, ItemHypothermyCollected, ItemHypothermySpent, ItemInsuranceCollected,
           ItemInsuranceSpent, ItemCampaignCollected, ItemCampaignSpent, TotalConstructionDepartments, TotalUpgrades,
           TrainingUsed, TotalOperationsGrind, TotalOperationsNotGrind, TotalDepartmentsBought, TotalOperationsSucceed,
           TotalDepartmentsFilled, CashFromDepartments, StaffAtFullEnergy, ReputationCollected,
           ItemEnergyNormalCollected, ItemEnergyNormalSpent, ItemEnergySilverCollected, ItemEnergySilverSpent,
           ItemEnergyGoldCollected, ItemEnergyGoldSpent, SocialLogin, InviteFriend, Max)

/// What the hospital has achieved, counted anew whenever somebody asks.
struct StatisticManager {
    static int getIdValue(std::string_view id);
    static int getIdValue(StatisticValues id);
    /// How much can still be added to this count: a hospital that has everything has no upgrades left. Most counts have
    /// no end.
    static int calculateLeft(StatisticValues id);
    /// Where a mission leads that counts this.
    static CallToActionType getCallToActionType(std::string_view id);
    static CallToActionType getCallToActionType(StatisticValues id);
    /// The item that a statistic counts; `Max` for one that counts no item.
    static ConsumableType getConsumableTypeForStatisticValue(StatisticValues id);
    static bool IsValidDepartmentForStaffAssignment(DepartmentType type);

    // Departments and beds
    static int calculateTotalBeds();
    static int calculateUsedBeds();
    static int calculateAverageEfficiency();
    /// Counts the rooms that are built to the end.
    static int calculateTotalDepartments();
    /// The same without the site where a new floor can be built, which is no room for the player.
    static int calculateTotalRooms();
    static int calculateTotalDepartmentsBought();
    static int calculateTotalDepartmentsFilled();
    static int calculateTotalConstructionDepartments();
    /// Counts the rooms without anybody, although staff could work there.
    static int calculateEmptyDepartments();
    static int calculateTotalWings();
    static int calculateTotalUpgrades();

    // Operations
    static int calculateTotalOperations();
    static int calculateFailedOperations();
    static int calculateTotalOperationsGrind();
    static int calculateTotalOperationsNotGrind();
    static int calculateTotalOperationsSucceed();

    // Staff, items and patients
    static int calculateTotalStaff();
    static int calculateStaffAtFullEnergy();
    static int calculateTotalItems();
    static int calculateItemCollected(ConsumableType type);
    static int calculateItemSpent(ConsumableType type);
    /// Counts the kinds of training card, not the cards.
    static int calculateTotalTrainingCards();
    static int calculateTotalPatientsDischarged();
};

}  // namespace game
