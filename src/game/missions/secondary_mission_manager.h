#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/missions/call_to_action_type.h"
#include "game/profile/profile_mission_data.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

struct MissionRow;
struct PatientsInfoData;
struct SecondaryMissionConfigEntriesData;
struct SecondaryMissionDataEntriesData;

/// Gives the small tasks beside the story: surgeries on patients who come by, and errands in the hospital. They are
/// drawn from a table, as many as the player's level has room for.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
public:
    using Mission = RecordPtr<ProfileActiveSecondaryMissionData>;
    using Row = RowPtr<SecondaryMissionDataEntriesData>;

    /// Once, when the tables and the profile are there.
    void startSecondaryMissionData();
    /// What the player sees.
    const RecordList<ProfileActiveSecondaryMissionData>& InListMissions() const;
    static Row rowOf(const Mission& mission);

    /// Fills the list, once the story has come far enough.
    void checkNewMissionsActivation();
    /// Answers whether any is done now.
    bool checkMissionsCompletion();
    /// Counts every listed task of this id as done, whatever its goal.
    void forceCompleteListMission(std::string_view missionId);
    /// From 0 to 1, and as "3/5".
    static float getProgress(const Mission& mission);
    static std::string getProgressText(const Mission& mission);

    // The player starts and claims them
    static bool canStartSecondaryMission(const Mission& mission);
    /// Answers whether anybody was chosen.
    bool useEnergyForMission(const Mission& mission);
    void TriggerCallToActionMethod(CallToActionType type, const Mission& mission);
    /// By value, as it leaves the list.
    void giveListMissionReward(Mission mission);

    // Questions
    int missionsReadyToClaim() const;
    bool isMissionInList(std::string_view id) const;
    /// The patient of a listed task; none for other missions.
    RowPtr<PatientsInfoData> patientInfo(std::string_view id) const;
    static bool isStaffAssignedToSecondaryMission(int staffId);
    /// The text that names the task which keeps a member of the staff busy; empty for others.
    std::string titleOfMissionWithStaff(int staffId) const;

private:
    // What is drawn next (secondary_mission_draw.cpp). Surgeries and errands have places of their own.
    bool canShowSecondaryMissions() const;
    bool checkNewOperationMissionsActivation();
    bool checkNewManagementMissionsActivation();
    bool canAddMission(const SecondaryMissionDataEntriesData& row) const;
    std::vector<Row> getGreenlightOperationMissions() const;
    std::vector<Row> getGreenlightManagementMissions() const;
    /// False when there are no candidates.
    bool addOneMissionToList(const std::vector<Row>& candidates, std::string_view kind);
    int countListed(bool areSurgeries) const;
};

}  // namespace game
