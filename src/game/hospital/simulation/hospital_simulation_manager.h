#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

#include <vector>

namespace game {

class HospitalFlowManager;
class RoomBehaviourBase;

/// The simulation is the hospital's clock. It keeps up with the present in small steps, and after an absence in one go.
///
/// Each step leads through all rooms, in the order in which they opened. During a catch-up (the "fast simulation")
/// they show nothing, and refresh once at its end.
class HospitalSimulationManager : public Singleton<HospitalSimulationManager> {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Takes up the hospital where the profile left it, at most five hours ago.
    void init();
    void startSimulation() { _onSimulation = true; }

    /// The moment up to which the hospital has worked.
    DateTime CurrentSimulationTime() const { return _currentSimulationTime; }
    void setFlowManager(Ref<HospitalFlowManager> flowManager) { _flowManager = flowManager; }

    /// The time since the hospital began to load.
    TimeSpan sinceLoading() const;

    /// An absence is being caught up.
    bool isCatchingUp() const { return _isCatchingUp; }
    /// The room works from now until it is destroyed.
    void add(Ref<RoomBehaviourBase> room) { _rooms.push_back(room); }

protected:
    void OnAwake() override;

private:
    void step(TimeSpan length);
    void endCatchUp();

    // In seconds
    float normalSimulationTime = 0.1f;
    float longSimulationTime = 1;
    float savesTime = 5;
    float simulationLimit = 18000;

    DateTime _currentSimulationTime, _lastSaveTime;
    TimeSpan _timeBetweenNormalSimulations, _timeForFastSimulations, _timeBetweenLongSimulations, _timeBetweenSaves;
    Ref<HospitalFlowManager> _flowManager;
    std::vector<Ref<RoomBehaviourBase>> _rooms;
    double _loadedAt = 0;
    bool _onSimulation = false;
    bool _isCatchingUp = false;
};

}  // namespace game
