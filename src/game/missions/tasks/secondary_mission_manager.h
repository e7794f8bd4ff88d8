#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/call_to_action_type.h"
#include "game/profile/records/profile_mission_data.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

struct MissionRow;
struct PatientsInfoData;
struct SecondaryMissionConfigEntriesData;
struct SecondaryMissionDataEntriesData;

/// `Secondary` missions are the small tasks beside the story: operations on patients who come by, and errands in the
/// hospital. They are drawn from a table, as many as the player's level has room for.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
public:
    using Mission = RecordPtr<ProfileActiveSecondaryMissionData>;
    using Row = RowPtr<SecondaryMissionDataEntriesData>;

    /// Called once, when the tables and the profile are there.
    void startSecondaryMissionData();
    /// The tasks in the player's list.
    const RecordList<ProfileActiveSecondaryMissionData>& InListMissions() const;
    static Row rowOf(const Mission& mission);

    /// Fills the list, once the story has come far enough.
    void checkNewMissionsActivation();
    /// Answers whether any task has just been done.
    bool checkMissionsCompletion();
    /// Counts every listed task of this id as done, whatever its goal.
    void forceCompleteListMission(std::string_view missionId);
    /// How near the goal is: from 0 to 1, and as "3/5".
    static float getProgress(const Mission& mission);
    static std::string getProgressText(const Mission& mission);

    // The player starts and claims them
    static bool canStartSecondaryMission(const Mission& mission);
    /// Spends the energy of the chosen staff; false when nobody was chosen.
    bool useEnergyForMission(const Mission& mission);
    void TriggerCallToActionMethod(CallToActionType type, const Mission& mission);
    /// Takes the mission by value, as it leaves the list.
    void giveListMissionReward(Mission mission);

    // Questions
    int missionsReadyToClaim() const;
    bool isMissionInList(std::string_view id) const;
    /// The patient of a listed task; none for other missions.
    RowPtr<PatientsInfoData> patientInfo(std::string_view id) const;
    static bool isStaffAssignedToSecondaryMission(int staffId);
    /// The key of the text that names the task which keeps a member of the staff busy; empty for others.
    std::string titleOfMissionWithStaff(int staffId) const;

private:
    // What is drawn next (secondary_mission_draw.cpp). Operations and errands (`Management`) have places of their own.
    bool canShowSecondaryMissions() const;
    bool checkNewOperationMissionsActivation();
    bool checkNewManagementMissionsActivation();
    bool canAddMission(const SecondaryMissionDataEntriesData& row) const;
    std::vector<Row> getGreenlightOperationMissions() const;
    std::vector<Row> getGreenlightManagementMissions() const;
    /// Lists a random one of the candidates; false when there are none.
    bool addOneMissionToList(const std::vector<Row>& candidates, std::string_view kind);
    int countListed(bool areSurgeries) const;
};

}  // namespace game
