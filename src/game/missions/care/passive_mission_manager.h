#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/records.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class HospitalMainViewController;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;

/// `Passive` missions are the care missions: staff look after a patient in one of the rooms for a while, and then the
/// player claims the reward.
class PassiveMissionManager : public Singleton<PassiveMissionManager> {
public:
    using Mission = RecordPtr<ProfileProcessingPassiveMissionData>;

    /// Called once, when the tables and the profile are there.
    void startPassiveMissionData();
    /// Brings the patients who are being cared for back to their rooms.
    void onInitHospitalController(Ref<HospitalMainViewController> controller);
    /// Forgets all missions, as a new profile begins.
    void ResetMissions();
    /// All care missions can come again, as the story begins again.
    void resetMissionData();
    /// Ends missions, whatever their state; not those that wait in the player's list.
    void killMissions(const std::vector<std::string>& missionIds);
    /// For a leap ahead in the story: ends the care missions of earlier episodes.
    void killMissionsBeforeEpisode(int episode);

    /// How many care missions the player's list holds.
    int maxListMissions = 2;
    /// Every mission by its id, in the order of the table.
    RecordMap<std::string, game::PassiveMissionStatus> PassiveMissionStatus;
    /// The care missions in the player's list.
    const RecordList<ProfileProcessingPassiveMissionData>& InListMissions() const;
    /// The care missions of the story's current episode.
    RecordList<game::PassiveMissionStatus> CurrentEpisodeMissions;
    std::shared_ptr<game::PassiveMissionStatus> statusOf(const Mission& mission) const;

    /// Fills the player's list. Answers whether there is anything new.
    bool checkForActivation();
    bool isMissionBlockedByPlayerLevel(const game::PassiveMissionStatus& status) const;

    /// A free room can take the patient.
    bool hasEmptyDepartment(const PassiveMissionEntriesData& row) const { return getEmptyDepartment(row) != nullptr; }
    bool canStartPassiveMission(const Mission& mission) const;
    /// Sends the chosen staff off.
    void startPassiveMission(const Mission& mission);

    struct Progress {
        TimeSpan timePassed, timeTotal;
    };
    /// How far the care has come. Also ends the mission when its time is up.
    Progress updatePassiveMissionData(const Mission& mission);
    /// Ends the missions whose full time is up, without what staff and perks take off it. Answers whether there was
    /// one.
    bool checkMissionsCompletion();
    /// Ends a mission in the player's list, however far it is.
    void forceCompleteListMission(std::string_view missionId);
    /// The player has paid for an end at once; the caller saves.
    void rushPassiveMission(const Mission& mission);
    void giveListMissionReward(const Mission& mission);

    // Questions
    /// The nurse finishes the first mission for nothing, to show that it can be done.
    static bool isRushFree(std::string_view id);
    bool isMissionInList(std::string_view id) const;
    /// The mission is listed, and has the staff that it needs.
    bool isMissionActive(std::string_view id) const;
    int missionsReadyToClaim() const;
    static bool isEpisodePieceMission(const PassiveMissionEntriesData& row);
    static bool isStaffAssignedToPassiveMission(int staffId);
    /// The mission that keeps a member of the staff busy; none for others.
    RowPtr<PassiveMissionEntriesData> getPassiveMissionDataOfStaff(int staffId) const;

private:
    /// A mission that has begun has its place in the list.
    void listRunningMissions();
    bool addOneMissionToList();
    /// Takes the mission out of the list, and frees its room and its staff. False when it isn't listed.
    bool leaveList(const Mission& mission);
    void changeState(game::PassiveMissionStatus& status, PassiveMissionStates state);
    void completeListMission(game::PassiveMissionStatus& status);
    /// The free room of the lowest level that will do; none when all are busy.
    RecordPtr<ProfileDepartmentData> getEmptyDepartment(const PassiveMissionEntriesData& row) const;
};

}  // namespace game
