/*
 * Keeps the research room in step with the current research node and its boost. `IsAnyBoostActive`
 * looks up the node, its status and its boost, and `OnCheckBlockCondition` moves the saved state
 * on from what it finds. Boost events, claims, finished building and finished cycles all end in
 * that check. A running boost gives the room a cycle as long as the boost; otherwise the room is
 * blocked with a research warning.
 */
#include "game/research/research_department_room.h"

#include "engine/scene/component_types.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"

namespace game {
namespace {

const Registered<ResearchDepartmentRoom> registered;

using enum ResearchDepartmentState;

}  // namespace

void ResearchDepartmentRoom::Init(Ref<DepartmentObjectLogic> roomLogic,
                                  const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency, int currentLevel,
                                  Ref<DepartmentUiConfig> uiConfig) {
    // Boosts that run already are told of before the state is known.
    _state = Idle;
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    // A stand-by length for the first calculation; `SetForWorkingCycle` replaces it with the
    // boost's own length.
    BaseRoomLapseInSecs = 1;
    calculateCycle(currentLevel);
    ResearchNodeManager::Instance()->OnResearchNodeClaim.add(this, &ResearchDepartmentRoom::OnResearchNodeClaim);
    if (!_roomProfileData) return;
    _state = static_cast<ResearchDepartmentState>(_roomProfileData->SpecialState);
    // A room saved in mid-cycle takes its cycle up again here, counted from the boost's start,
    // before the check below looks at it.
    if (_state == Cycling && _roomProfileData->isBuilt()) SetForWorkingCycle();
    OnCheckBlockCondition();
}

bool ResearchDepartmentRoom::IsAnyBoostActive() {
    const auto research = ResearchNodeManager::Instance();
    // The lookup is also for the callers: it refreshes the node, its status and the boost that the
    // other methods use. A node that waits for its claim makes the result false but leaves
    // `_nodeStatus` set.
    _nodeData = research->GetFirstRunningOrWaitingForClaimResearchNode();
    _nodeStatus = _nodeData ? research->ResearchNodeStatus.get(_nodeData->id) : nullptr;
    if (!_nodeStatus) return false;
    _currentBoost =
        GameBoostsManager::Instance()->GetGameBoostById(_nodeStatus->researchNodeData->Boostid, _nodeStatus->Level());
    return _nodeStatus->IsResearchRunning() && _currentBoost && _currentBoost->IsValid();
}

void ResearchDepartmentRoom::become(ResearchDepartmentState state) {
    _state = state;
    // The record keeps the state as a number, which `Init` casts back, so the order of the enum's
    // values must not change.
    saveSpecialState(static_cast<int>(state));
}

bool ResearchDepartmentRoom::CanShowCycleGroup() const {
    return _state == Cycling && GetWorkingCycleTimeLeft() > TimeSpan();
}

// The cycle

void ResearchDepartmentRoom::SetForWorkingCycle() {
    if (!IsAnyBoostActive()) return;
    // The start is that of the boost and not the present moment, so a cycle taken up after loading
    // doesn't begin anew.
    saveCycleStart(_currentBoost->startTimeDt());
    // Minutes become seconds: a boost of 90 gives a cycle of 5400.
    BaseRoomLapseInSecs = _currentBoost->localTimeSpan() * 60;
    SetGenerationCycle(BaseRoomLapseInSecs);
    LinkResearchStaff();
    _roomLogic->StartWorkingCycle(_onFastSimulation);
}

void ResearchDepartmentRoom::StartResearchCycle() {
    if (!IsAnyBoostActive()) return;
    // `StartCycle` lasts until a later check finds the room working and makes it `Cycling`.
    become(StartCycle);
    SetForWorkingCycle();
}

void ResearchDepartmentRoom::LinkResearchStaff() {
    std::vector<int> team;
    // Staff who are no longer in the profile are left out of the team.
    for (const int id : _nodeData->staffIds)
        if (ProfileManager::Instance()->LocalProfileData->HasStaffProfileDataById(id)) team.push_back(id);
    _roomLogic->chooseTeam(team);
}

bool ResearchDepartmentRoom::OnCheckBlockCondition() {
    if (isClosedForBuilding()) return false;
    // This must come before the next line, since it refreshes the `_nodeStatus` that is read
    // there.
    const bool isUnderWay = IsAnyBoostActive();
    const bool isAnswerThere = _nodeStatus && _nodeStatus->IsWaitingForClaim();
    switch (_state) {
        case StartCycle:
        case Cycling:
            if (isUnderWay) {
                if (!_roomIsWorking)
                    SetForWorkingCycle();
                else if (_state == StartCycle)
                    become(Cycling);
                return false;
            }
            // An answer that waits for its claim keeps the state and the team, and the room is
            // blocked. A room in `Cycling` with neither a boost nor an answer goes on to the end
            // of the cycle.
            if (isAnswerThere || _state == StartCycle) break;
            [[fallthrough]];
        case EndCycle:
            // The state has to be `Idle` before the check is made again: that case has no such
            // call of its own, so the repetition ends there.
            become(Idle);
            _roomLogic->chooseTeam({});
            // Another question may be under way.
            return OnCheckBlockCondition();
        case Idle:
            if (isUnderWay) {
                StartResearchCycle();
                return false;
            }
            // The team stays linked to the room until the player claims the answer.
            if (isAnswerThere) LinkResearchStaff();
            break;
        default: return false;
    }
    OnBlockedState(RoomDiagnosticWarning::RunningResearch);
    return true;
}

// What happens around it

void ResearchDepartmentRoom::UpdateEfficiency(float /*e*/, int currentLevel) {
    if (isClosedForBuilding()) return;
    // The efficiency that callers pass isn't read. A running boost means 100 and anything else 0,
    // so both boost handlers below lead to the same fresh look.
    RoomBehaviourBase::UpdateEfficiency(IsAnyBoostActive() ? 100 : 0, currentLevel);
    OnCheckBlockCondition();
}

void ResearchDepartmentRoom::OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& /*gameBoostStatus*/) {
    UpdateEfficiency(100, _roomLogic->CurrentLevel());
}
void ResearchDepartmentRoom::OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& /*gameBoostStatus*/) {
    UpdateEfficiency(0, _roomLogic->CurrentLevel());
}

void ResearchDepartmentRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
    // From `Idle`, the check starts a cycle for research that is still running, whatever state the
    // room had before the building work.
    become(Idle);
    OnCheckBlockCondition();
}

void ResearchDepartmentRoom::OnFinishedState(bool rushed) {
    RoomBehaviourBase::OnFinishedState(rushed);
    // If the answer now waits for its claim, the check links the team again from `Idle` and blocks
    // the room.
    become(Idle);
    OnCheckBlockCondition();
}

void ResearchDepartmentRoom::OnResearchNodeClaim(const std::string& nodeId) {
    // `_nodeStatus` is the one found by the last look, so claims of other nodes don't disturb this
    // room.
    if (!_nodeStatus || _nodeStatus->id != nodeId) return;
    become(EndCycle);
    OnCheckBlockCondition();
}

}  // namespace game
