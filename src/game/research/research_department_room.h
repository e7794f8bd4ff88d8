#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

#include <memory>
#include <string>

namespace game {

struct ProfileResearchNodeData;
struct ResearchNodeStatus;

/// What the research department is doing; also the number that its record keeps.
enum class ResearchDepartmentState { StartCycle, Cycling, EndCycle, Idle };

/// The research department. It earns nothing: it shows who works on the current question, and for how long its boost
/// still helps the hospital.
class ResearchDepartmentRoom : public RoomBehaviourBase {
public:
    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    void UpdateEfficiency(float e, int currentLevel) override;
    bool OnCheckBlockCondition() override;
    void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
    void OnFinishedState(bool rushed) override;
    void OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    /// Research takes its time: what ends sooner would help nobody.
    bool CanBeRushed() override { return false; }

    /// The question that is under way or waits for the player, and its boost; null while there is no such question.
    const std::shared_ptr<ProfileResearchNodeData>& NodeData() const { return _nodeData; }
    const std::shared_ptr<ResearchNodeStatus>& NodeStatus() const { return _nodeStatus; }
    const std::shared_ptr<GameBoostStatus>& CurrentBoost() const { return _currentBoost; }
    bool CanShowCycleGroup() const;

private:
    /// Looks again at what is researched, and whether it is still under way.
    bool IsAnyBoostActive();
    void become(ResearchDepartmentState state);
    /// The cycle is as long as the boost.
    void SetForWorkingCycle();
    void StartResearchCycle();
    void LinkResearchStaff();
    void OnResearchNodeClaim(const std::string& nodeId);

    std::shared_ptr<ProfileResearchNodeData> _nodeData;
    std::shared_ptr<ResearchNodeStatus> _nodeStatus;
    std::shared_ptr<GameBoostStatus> _currentBoost;
    ResearchDepartmentState _state{};
};

}  // namespace game
