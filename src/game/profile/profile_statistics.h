#pragma once

#include "game/hospital/simulation/department_type.h"
#include "game/profile/currency_data_response.h"
#include "game/profile/profile_surgery_data.h"
#include "game/profile/records.h"

#include <memory>
#include <vector>

namespace game {

/// Surgeries and what else is counted in the player's profile.
struct ProfileStatistics {
    RecordList<ProfileSurgeryData> LastSurgeries;
    RecordMap<OperationTypes, ProfileSurgeryStatistics> SurgeriesStatistics;
    /// Working cycles that departments have completed.
    Index<DepartmentType, int> CyclesStatistic;
    /// Only profiles of older versions bring one along; it is never saved.
    RecordList<TransactionData> ScTransactionLog;
    std::shared_ptr<CurrencyDataResponse> SoftCurrencyData = std::make_shared<CurrencyDataResponse>();
    int CashFromDepartments = 0;
    int RecruitPurchased = 0;
    int RushConstructions = 0;
    int RushUpgrades = 0;
    int TrainingUsed = 0;
    int PatientsDischarged = 0;

protected:
    /// Tools with which the player has tapped or dragged. Only profiles of older versions bring them along.
    std::vector<int> _toolGesturesRegistered;
    std::vector<int> _toolDragGesturesRegistered;
};

}  // namespace game
