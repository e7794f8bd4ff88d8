#pragma once

namespace game {

/// Brings the player's profile in line with what the publisher's books say the player has.
class ProfileData {
public:
    /// The key that is set on the device while the books, which come from an old copy, may lack what the profile has.
    static constexpr const char* outdatedBooksKey = "booksAreOutdated";

    /// Saves the profile when something had to be changed. It may run at any time: what is asked for is only given
    /// once.
    static void HandleInconsistencies();

private:
    // The first three answer whether they have changed the profile.
    static bool CheckForStaff();
    static bool CheckForDepartmentSkins();
    /// Adds the looks of the house that only the books have, such as one bought just before the game was killed.
    static bool CheckForHospitalSkins();
    static void ConvertTrainingCardsToTrainingPoints();
};

}  // namespace game
