#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/types/call_to_action_type.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/records.h"

#include <string>
#include <string_view>

namespace game {

class HospitalMainViewController;
class RuntimeEventData;
class RuntimeEventStatus;
struct MissionEventProfileData;
struct ProfileActiveMissionData;

/// The missions of the current festival (`MissionEvent`). They stay after its end, until the next one starts.
class MissionEventMissionManager : public Singleton<MissionEventMissionManager> {
public:
    using ActiveMission = RecordPtr<ProfileActiveMissionData>;
    using Status = RecordPtr<MissionEvent::MissionStatus>;

    /// Is called at the game's start, after the schedule is read, and again whenever a festival starts.
    void Initialize();
    bool Initialized() const { return _initialized; }

    /// All missions by id, in the order of the table.
    RecordMap<std::string, MissionEvent::MissionStatus> MissionStatus;
    /// The missions of each department, in the order in which the player gets them.
    Index<std::string, RecordList<MissionEvent::MissionStatus>> MissionsByDepartment;
    /// What the player can do, and what still waits for its condition. Both are the profile's own.
    const RecordList<ProfileActiveMissionData>& InListMissions() const;
    const RecordList<ProfileActiveMissionData>& LockedMissions() const;
    Status statusOf(const ActiveMission& mission) const;

    // Missions start
    /// Offers a mission that the player opens for the first time. It is listed, or waits for its condition.
    void AddOneMissionToList(MissionEvent::MissionStatus& status);
    void CheckNewMissionsActivation();
    bool canStartMission(const ActiveMission& mission) const;
    static bool needsStaffEnergy(const EventMissionDataEntriesData& row);
    /// Takes energy from the staff chosen for the mission. Answers whether anybody was chosen.
    bool useEnergyForMission(const ActiveMission& mission);
    void TriggerCallToActionMethod(CallToActionType type, const ActiveMission& mission);

    // And end
    /// Answers whether a mission is done now.
    bool checkMissionsCompletion();
    /// The player has done by hand what no goal measures, such as a donation. False when no festival has such a mission
    /// open.
    bool forceCompleteListMission(const std::string& missionId);
    /// Pays a mission that is done. Its points are added by the MissionEventManager. False when it was paid before.
    bool giveListMissionReward(const ActiveMission& mission);
    /// Pays what the player did in a festival that is over, but didn't claim.
    static void giveRewardsLeftIn(RuntimeEventData& event);

    // Questions
    /// A mission's progress: from 0 to 1, and as a text such as "3/10".
    float getProgress(const ActiveMission& mission) const;
    std::string getProgressText(const ActiveMission& mission) const;
    int missionsReadyToClaim() const;
    bool MissionHasBeenCompleted(std::string_view id) const;
    bool MissionHasBeenKilled(std::string_view id) const;

    void ResetMissions();

    /// The hospital on the screen. None elsewhere.
    Ref<HospitalMainViewController> HospitalController;
    /// One or more missions have just been completed.
    Event<> OnGlobalEventMissionCompletitionCheck;

private:
    void HandleOnEventStart(const RuntimeEventStatus&) { Initialize(); }
    /// Frees the staff who worked on the festival's missions.
    void HandleOnEventEnd(const RuntimeEventStatus&);
    /// Whether the festival of these missions still takes place.
    bool isEventOn() const;
    void readMissions(const RuntimeEventData& event);
    void repairLists();

    bool checkCondition(const MissionEvent::MissionStatus& status) const;
    void changeState(MissionEvent::MissionStatus& status, MissionStates state) const;
    ActiveMission makeActive(MissionEvent::MissionStatus& status) const;
    /// The mission's goal counts from now on.
    static void beginCount(const MissionEvent::MissionStatus& status);
    bool CheckActivationForUnlistedMissions();

    void completeListMission(MissionEvent::MissionStatus& status, const ActiveMission& mission);
    static void keepStaffBusy(const ProfileActiveMissionData& mission);
    static void releaseStaff(const ProfileActiveMissionData& mission);

    std::string _eventId;
    /// The profile's record of the festival whose missions these are.
    RecordPtr<MissionEventProfileData> _record;
    bool _initialized = false, _eventsReady = false;
};

}  // namespace game
