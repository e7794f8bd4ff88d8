#pragma once

namespace game {

/// Brings the player's profile in line with what the publisher's books say the player has.
class ProfileData {
public:
    /// Saves the profile when something had to be changed.
    static void HandleInconsistencies();

private:
    // These answer whether they have changed the profile.
    static bool CheckForStaff();
    static bool CheckForDepartmentSkins();
    static bool ConvertTrainingCardsToTrainingPoints();
};

}  // namespace game
