#pragma once

#include "engine/base/numbers.h"
#include "game/data/types/department_type.h"
#include "game/profile/records/currency_data_response.h"
#include "game/profile/records/profile_surgery_data.h"
#include "game/profile/records/records.h"

#include <cstddef>
#include <memory>
#include <vector>

namespace game {

/// Operations (surgeries) and what else is counted in the player's profile.
struct ProfileStatistics {
    RecordList<ProfileSurgeryData> LastSurgeries;
    /// The surgery that is won, until its score is shown: a game that ends meanwhile counts it at the next start.
    RecordPtr<ProfileSurgeryData> UnscoredWin;
    RecordMap<OperationTypes, ProfileSurgeryStatistics> SurgeriesStatistics;
    /// Working cycles that rooms have completed.
    Index<DepartmentType, int> CyclesStatistic;
    /// Only profiles of older versions bring this log of cash payments along; it is never saved.
    RecordList<TransactionData> ScTransactionLog;
    std::shared_ptr<CurrencyDataResponse> SoftCurrencyData = std::make_shared<CurrencyDataResponse>();
    int CashFromDepartments = 0;
    int RecruitPurchased = 0;
    int RushConstructions = 0;
    int RushUpgrades = 0;
    int TrainingUsed = 0;
    int PatientsDischarged = 0;

    /// Keeps the result among the last ones, and counts it. Then none waits for its score any more.
    void addSurgeryData(const RecordPtr<ProfileSurgeryData>& surgeryData);
    void addCycleData(DepartmentType type) { ++CyclesStatistic.findOrAdd(type); }

    // Players need no hint for a tool that they have used, nor for an operation that they have played.
    void SetToolUsage(int toolIdx);
    void SetDragToolUsage(int toolIdx);
    bool IsToolAlreadyUsed(int toolIdx, OperationTypes type) const;
    bool IsDragToolAlreadyUsed(int toolIdx, OperationTypes type) const;

    void AddRecruitmentPurchase() { ++RecruitPurchased; }
    void AddRushConstruction() { ++RushConstructions; }
    void AddRushUpgrade() { ++RushUpgrades; }
    void AddTrainingUsed() { ++TrainingUsed; }
    void AddDischargedPatient() { ++PatientsDischarged; }
    void addCashFromDepartments(int value) { CashFromDepartments += value; }
    void addSoftCurrencyStatistic(int value) { addTo(SoftCurrencyData->currency_collected, value); }
    void removeSoftCurrencyStatistic(int value) { addTo(SoftCurrencyData->currency_spent, value); }

protected:
    /// Amounts come from the publisher, and may be anything.
    static void addTo(int& sum, int value) { sum = saturated<int>(static_cast<double>(sum) + value); }

    static constexpr std::size_t _surgeriesToSave = 10;

    /// Tools with which the player has tapped or dragged. Only profiles of older versions bring them along.
    std::vector<int> _toolGesturesRegistered;
    std::vector<int> _toolDragGesturesRegistered;
};

}  // namespace game
