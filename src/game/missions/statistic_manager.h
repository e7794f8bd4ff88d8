#pragma once

namespace game {

/// What the hospital has achieved, counted anew whenever somebody asks.
struct StatisticManager {
    static int calculateTotalStaff();
    /// Those that are ready.
    static int calculateTotalDepartments();
    static int calculateFailedOperations();
    static int calculateTotalPatientsDischarged();
};

}  // namespace game
