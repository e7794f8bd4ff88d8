#pragma once

#include "engine/base/hold.h"
#include "engine/base/interval.h"
#include "engine/storage/damaged_files.h"
#include "game/core/singleton.h"
#include "game/profile/local_profile_data.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct PlayerCurrencyData;

/// Holds the player's profile, and keeps it on the device and with the publisher.
///
/// Features change `LocalProfileData` in place and then call `SaveProfile`.
class ProfileManager : public Singleton<ProfileManager> {
public:
    void applicationPaused(bool isPaused) override;
    void applicationQuits() override;
    void lateStep() override;

    /// Loads the profile, or makes a new one. When there is progress that can't be read, the player is asked first.
    void InitializeProfile();
    /// Brings the profile in line with the tables, once they are there.
    void OnPostDataManagerReady();
    bool IsInitialized() const { return _isInitialized; }
    /// These two take a profile as it is written, for a look at it: it isn't made ready, and so is never saved. They
    /// throw for a text that makes no sense.
    void LoadLocalSave();
    void LoadProfile(std::string_view profileData, bool overrideWithRemote);
    /// Opens the hospital anew; with `destroyLocal` as an empty one, without missions. To be started on the manager.
    Routine ResetProfile(bool destroyLocal);
    /// Saves the profile, and answers whether the device has it by now.
    bool SaveProfile();
    /// What changes meanwhile counts only together, and is saved when the hold ends.
    [[nodiscard]] Hold SaveTogether() { return _changesTogether.hold(); }
    /// Saves once, after all that this frame changes. For choices, of which many can be made at a time.
    void SaveAfterFrame() { _hasChoices = true; }
    /// To be said before the publisher is asked for this save in place of the player's own. From the moment when it is
    /// there, it counts instead of what the device keeps, however the game ends until then.
    static void GiveWayTo(const std::string& save);
    // What the device keeps of this hospital: its save, and its open orders.
    // The player may have chosen a hospital that another device brought into the account. What is here of the one that
    // was played before must not come back then, however the game ended in between. On a full disk it can't be
    // forgotten yet: then it doesn't count, and nothing new is kept beside it.
    std::string TextOnDevice(std::string_view key) const;
    /// Throws when the disk is full.
    void KeepOnDevice(std::string_view key, const std::string& text);
    /// Tells the player that the device has no room left for the save.
    void TellOfFullDisk() { start(tellOfFullDisk()); }
    /// Gives a new player the first rooms, and the staff as soon as the publisher confirms them.
    void SetProfileForFTUE();
    /// Asks again for the first staff and the looks of rooms, should the publisher have refused them so far.
    void RequestWhatIsMissing();

    std::shared_ptr<game::LocalProfileData> LocalProfileData = std::make_shared<game::LocalProfileData>();
    /// Off while the player's progress must not change, such as during a change of accounts.
    bool ProfileSave = true;

    /// The rooms of each wing by room number.
    std::vector<RecordMap<int, ProfileDepartmentData>> DepartmentsByWingMap;
    /// Where each member of the staff works.
    RecordMap<int, ProfileDepartmentData> StaffUsedByDepartments;

    /// Meant for the draws of rooms with daily operations; nothing reads them, and they are never saved.
    Index<std::string, int> RandomWeightForGrindCycle;
    Index<std::string, int> RandomValueForGrindCycle;

    /// A room's number, and the id of the member who is to work there from the first day.
    Event<int, int> OnStaffStartsWork;
    /// A member of the staff who was tired is fresh again.
    Event<int> OnStaffRefreshed;

    // Rooms by number, and who works where
    /// Construction starts now, unless the place is taken. The type's default look comes with it.
    void CreateNewDepartmentEntry(int wing, int roomNumber, DepartmentType type);
    void RemoveDepartmentEntry(int wing, int roomNumber);
    RecordPtr<ProfileDepartmentData> GetDepartmentData(int wing, int roomNumber) const;
    int GetTotalDepartmentsOfType(DepartmentType deptType) const;
    int GetHighestLevelForDepartmentsOfType(DepartmentType deptType) const;
    void AddStaffToDepartment(int wing, int roomNumber, int staffId);
    /// The place that the member leaves, from 0; -1 when there is none.
    int RemoveStaffToDepartment(int wing, int roomNumber, int staffId);
    /// For rooms that choose their own staff: there are places for all of them.
    void ReplaceStaffOfDepartment(const RecordPtr<ProfileDepartmentData>& department, const std::vector<int>& staffIds);
    /// `newId` answers the id that a member goes by from now on; -1 for one who has left the hospital.
    void RenumberStaffOfDepartments(const std::function<int(int)>& newId);
    bool IsStaffAssignedToAnyDepartment(int staffId) const { return StaffUsedByDepartments.contains(staffId); }
    RecordPtr<ProfileDepartmentData> GetDepartmentStaffIsAssignedTo(int staffId) const {
        return StaffUsedByDepartments.get(staffId);
    }
    int GetTotalStaffOfCategory(StaffCategory staffCategory) const;

    // Looks and locks of rooms
    /// The player can show a look on as many rooms as there are copies of it.
    std::vector<std::string> GetAvailableDepartmentSkinIdsForThisDepartment(const ProfileDepartmentData& dept);
    void MigrateDepartmentLockState();
    /// Locks what new players have to earn.
    void InitializeDepartmentLockStateData();

    // Reputation. After every change, LocalProfileData::savePlayerRankAndLevel turns it into levels.
    int GetReputation() const;
    /// All reputation that was ever collected.
    int GetTotalReputation() const;
    bool PlayerIsAtMaxLevel() const;
    /// 0 at the last level.
    int GetReputationNeededForRankUp() const;
    /// Adds the amount when `collect` is set, else takes it away.
    void UpdateReputation(int amount, bool collect);
    void ResetReputation(int leftover);

    // Films and friends
    void InitializeMovieEpisodesData();
    bool IsFriendInviteRewardAlreadyClaimed(const std::string& friendInviteRewardsKey) const;
    void SetFriendInviteRewardsAsClaimed(const RowPtr<FriendInviteRewardsEntriesData>& data);

private:
    void OnSoftCurrencyBalanceChanged(const PlayerCurrencyData& updatedData);
    /// Takes the newer of the device's and the publisher's copy. False when there are copies and none can be read.
    bool LoadProfile();
    /// Finds out whose hospital the device keeps.
    void recogniseHospital();
    /// From now on, it keeps this one alone.
    void claimDevice();
    void UpdateProfile();
    void indexDepartments();
    void setUpNewProfile();
    void askWhetherToStartAnew();
    /// Tells the player of each damaged file that was replaced, one after the other; then the game goes on.
    void tellOfReplacedFiles(std::vector<ReplacedFile> files, bool isHospitalLost);
    /// The same for damage that turns up while the game is played.
    Routine tellOfLaterDamage();
    Routine tellOfFullDisk();

    bool _isInitialized = false;
    /// The publisher's id of the player.
    std::string _hospital;
    bool _keepsGivenUp = false, _isDeviceClaimed = true;
    bool _diskIsFull = false;
    bool _hasChoices = false;
    Held _changesTogether{[this](bool isHeld) {
        if (!isHeld) SaveProfile();
    }};
    /// Game seconds between automatic saves: a game that is killed loses no more than that.
    Interval _nextSave{30};
    std::string _lastSave;
    RoutineHandle _damageNotice;
};

/// What the game keeps about its player.
inline LocalProfileData& profile() { return *ProfileManager::Instance()->LocalProfileData; }

}  // namespace game
