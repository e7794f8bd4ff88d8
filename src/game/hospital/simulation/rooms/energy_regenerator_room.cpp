#include "game/hospital/simulation/rooms/energy_regenerator_room.h"

#include "engine/scene/component_types.h"
#include "game/hospital/simulation/department/department_object_logic.h"

namespace game {
namespace {

const Registered<EnergyRegeneratorRoom> registered;

}  // namespace

void EnergyRegeneratorRoom::frameStep() {}
void EnergyRegeneratorRoom::Init(Ref<DepartmentObjectLogic> roomLogic,
                                 const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency, int currentLevel,
                                 Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
}
void EnergyRegeneratorRoom::UpdateEfficiency(float /*e*/, int /*currentLevel*/) {}
void EnergyRegeneratorRoom::OnBlockedState(RoomDiagnosticWarning /*warningType*/) { forgetCycleStart(); }
void EnergyRegeneratorRoom::OnWorkingState() {}
void EnergyRegeneratorRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
}
void EnergyRegeneratorRoom::updateEnergyNotificationState(const RecordPtr<ProfileStaffData>&, int) {}
void EnergyRegeneratorRoom::onStaffAdded(const RecordPtr<ProfileStaffData>&, int) {}
void EnergyRegeneratorRoom::onStaffRemoved(const RecordPtr<ProfileStaffData>&) {}
void EnergyRegeneratorRoom::onStaffTrain() {}
void EnergyRegeneratorRoom::OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>&) {}
void EnergyRegeneratorRoom::OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>&) {}

}  // namespace game
