#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/missions/call_to_action_type.h"
#include "game/profile/profile_mission_data.h"

namespace game {

class DailyGrindRoom;
struct GrindMissionsDataEntriesData;

/// Leads through the daily surgeries: a room calls for one, and waits until it is won and claimed, or too late.
class GrindMissionManager : public Singleton<GrindMissionManager> {
public:
    using Mission = RecordPtr<ProfileActiveGrindMissionData>;
    using Row = RowPtr<GrindMissionsDataEntriesData>;

    void frameStep() override;

    /// Once, when the tables and the profile are there.
    void starGrindMissionData();
    /// What the player sees, from all rooms.
    const RecordList<ProfileActiveGrindMissionData>& InListAllMissions() const;
    static Row rowOf(const Mission& mission);
    /// The one that a room waits for; none for others.
    Mission InListRoomByMissionData(int roomNumber) const;

    /// There is something that such a room can call for.
    static bool hasMissionsFor(DepartmentType type);
    /// A room calls.
    void NewMission(const DailyGrindRoom& room);
    /// Answers whether any is won now.
    bool checkMissionsCompletion();
    /// Counts every listed one of this id as won.
    void forceCompleteListMission(std::string_view missionId);
    /// It is too late once the deadline has passed, unless it is won. The room follows what became of its mission.
    void checkDeadline(const Mission& mission);

    // The player starts, claims and dismisses them
    /// Answers whether anybody was chosen.
    bool useEnergyForMission(const Mission& mission);
    void TriggerCallToActionMethod(CallToActionType type, const Mission& mission);
    /// By value, as it leaves the list.
    void giveListMissionReward(Mission mission);
    /// It was too late: the room can call for the next one.
    void onMissionDismissed(Mission mission);

    int missionsReadyToClaim() const;
    /// 1 once it is won.
    static float getProgress(const Mission& mission);
    /// The member of the staff has helped with one that is won, and stays with it until the claim.
    bool isStaffAssignedToGrindMission(int staffId) const;

private:
    Row drawRow(DepartmentType type) const;
    void completeListMission(ProfileActiveGrindMissionData& mission) const;
    /// False when it had ended before.
    bool onMissionEnd(const Mission& mission, bool isWon);

    float _timeSinceLastAlertSfxTrigger = 0;
};

}  // namespace game
