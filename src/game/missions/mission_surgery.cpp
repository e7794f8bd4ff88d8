/*
 * Prepares the surgery that a mission asks for and opens the operation scene with it. `of` builds
 * the model from a row, and `begin` hands it to the scene flow. Missions with drawn surgeries go
 * through `draw` first, which stores the chosen places in the mission's record; `operationsOf`
 * later turns these places back into operations. So a mission that is begun again has the same
 * operations until it is drawn anew.
 */
#include "game/missions/mission_surgery.h"

#include "engine/base/random.h"
#include "game/core/game_log.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/profile/records/profile_surgery_data.h"
#include "game/ui/models/operation_main_view_model.h"

namespace game {
namespace {

// Read from rows, it ends the list of operations; written to the model, it fills the fields for
// unlocked rewards.
constexpr const char* noOperation = "None";

}  // namespace

// Null when the objective's id names no kind of operation. `begin` accepts that null, so callers
// can pass the result on unchecked.
std::shared_ptr<OperationMainViewModel> MissionSurgery::of(const MissionRow& mission) {
    const auto type = enumValue<OperationTypes>(mission.Objectiveid);
    if (!type) {
        GameLog::LogError("{} is no kind of surgery", mission.Objectiveid);
        return nullptr;
    }
    const auto surgery = std::make_shared<OperationMainViewModel>();
    surgery->operationType = *type;
    surgery->difficulty = mission.Difficulty;
    surgery->reputation = MissionManager::amountOf(MissionRewardType::Reputation, mission);
    surgery->operationEntryId = mission.Entryid;
    surgery->needsStaffEnergy = MissionManager::needsStaffEnergy(mission);
    return surgery;
}

void MissionSurgery::begin(const std::shared_ptr<OperationMainViewModel>& surgery, MenuBeforeOperationEnum from) {
    const auto flow = SceneTransitionManager::Instance();
    // Comes before the check for null: the scene on top is closed even if there is no surgery to
    // go to.
    flow->CloseCurrentAdditiveScene();
    if (!surgery) return;
    flow->menuBeforeOperation = from;
    flow->LoadSceneAsync(SceneIndexEnum::OperationScene, surgery);
}

// Drawn ones

int MissionSurgery::drawPlace(std::size_t count) {
    // For three entries the bounds are 0 and 2. An empty column would make the upper bound -1, so
    // it gets place 0 without a draw.
    return count == 0 ? 0 : engine::Random::ofThisThread().between(0, static_cast<int>(count) - 1);
}

// Places are stored, not names, so changing the order of a row's column changes what an already
// drawn mission asks for.
void MissionSurgery::draw(const DrawnSurgeryRow& row, ProfileOperationMissionData& mission) {
    mission.operation1Number = drawPlace(row.Operationid1st.size());
    mission.operation2Number = drawPlace(row.Operationid2nd.size());
    mission.operation3Number = drawPlace(row.Operationid3rd.size());
    // The mission may come again. What was operated on for it then doesn't count now.
    for (const auto& surgery : profile().LastSurgeries)
        if (surgery->missionId == row.Entryid) surgery->missionId.reset();
}

std::vector<std::string> MissionSurgery::operationsOf(const DrawnSurgeryRow& row,
                                                      const ProfileOperationMissionData& mission) {
    // The first operation is taken as it is, without a check for "None"; only the second and third
    // are optional.
    std::vector<std::string> operations{drawnFrom(row.Operationid1st, mission.operation1Number)};
    // Nothing comes after one that is left out.
    for (const std::string& next : {drawnFrom(row.Operationid2nd, mission.operation2Number),
                                    drawnFrom(row.Operationid3rd, mission.operation3Number)}) {
        // With "None" as the second, the third is dropped even if it names an operation, and the
        // list has one entry.
        if (next.empty() || next == noOperation) break;
        operations.push_back(next);
    }
    return operations;
}

void MissionSurgery::begin(const DrawnSurgeryRow& row, const ProfileOperationMissionData& mission,
                           MissionTypeIdentifier kind) {
    const auto surgery = of(row);
    if (surgery) {
        surgery->missionTypeIdentifier = kind;
        surgery->requiredOperationsID = operationsOf(row, mission);
        surgery->requiredOperationsDescriptions = row.Briefdescription;
        // Each of the four lists gets the single entry "None", as this way of starting a surgery
        // names no unlocked content.
        surgery->unlockedRewardsImgPath = surgery->unlockedRewardsImgBundles = surgery->unlockedRewardsDescLocKey =
            surgery->unlockedContentType = {noOperation};
    }
    begin(surgery, MenuBeforeOperationEnum::Missions);
}

}  // namespace game
