#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/call_to_action_type.h"
#include "game/profile/records/profile_mission_data.h"

namespace game {

class DailyGrindRoom;
struct GrindMissionsDataEntriesData;

/// `Grind` missions are the daily operations: a room calls for one, and waits until it is won and claimed, or too late.
class GrindMissionManager : public Singleton<GrindMissionManager> {
public:
    using Mission = RecordPtr<ProfileActiveGrindMissionData>;
    using Row = RowPtr<GrindMissionsDataEntriesData>;

    void frameStep() override;

    /// Called once, when the tables and the profile are there.
    void starGrindMissionData();
    /// The daily operations in the player's list, from all rooms.
    const RecordList<ProfileActiveGrindMissionData>& InListAllMissions() const;
    static Row rowOf(const Mission& mission);
    /// The mission that a room waits for; none if it waits for none.
    Mission InListRoomByMissionData(int roomNumber) const;

    /// Whether the table has a daily operation for this type of room.
    static bool hasMissionsFor(DepartmentType type);
    /// Draws a daily operation for the room that calls, and lists it.
    void NewMission(const DailyGrindRoom& room);
    /// Answers whether any daily operation has just been won.
    bool checkMissionsCompletion();
    /// Counts every listed mission of this id as won.
    void forceCompleteListMission(std::string_view missionId);
    /// Fails a mission that isn't won by its deadline. The room follows what became of its mission.
    void checkDeadline(const Mission& mission);

    // The player starts, claims and dismisses them
    /// Spends the energy of the chosen staff; false when nobody was chosen.
    bool useEnergyForMission(const Mission& mission);
    void TriggerCallToActionMethod(CallToActionType type, const Mission& mission);
    /// Takes the mission by value, as it leaves the list.
    void giveListMissionReward(Mission mission);
    /// The player dismisses a mission that was missed: the room can call for the next one.
    void onMissionDismissed(Mission mission);

    int missionsReadyToClaim() const;
    /// The progress is 1 once the operation is won.
    static float getProgress(const Mission& mission);
    /// The member of the staff has helped with a daily operation that is won, and stays with it until the claim.
    bool isStaffAssignedToGrindMission(int staffId) const;

private:
    Row drawRow(DepartmentType type) const;
    void completeListMission(ProfileActiveGrindMissionData& mission) const;
    /// Takes the mission out of the list; false when it had left before.
    bool onMissionEnd(const Mission& mission, bool isWon);

    float _timeSinceLastAlertSfxTrigger = 0;
};

}  // namespace game
