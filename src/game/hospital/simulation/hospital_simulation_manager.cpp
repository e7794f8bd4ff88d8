/*
 * Advances the hospital's time towards the present in fixed steps, and calls the flow manager and
 * then the rooms at each one. A frame that finds the hospital far behind runs many steps with the
 * catch-up flag set, and afterwards lets everybody refresh once. The time reached goes to the
 * profile at intervals, and init takes it up from there. Since init also switches the simulation
 * off, startSimulation has to come after it.
 */
#include "game/hospital/simulation/hospital_simulation_manager.h"

#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/connection/time_manager.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<HospitalSimulationManager> registered;

/// By then everybody has been tired for weeks. A clock that began in 1970 would stop the game for minutes.
constexpr TimeSpan longestCatchUp(30 * TimeSpan::ticksPerDay);

}  // namespace

void HospitalSimulationManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(normalSimulationTime, longSimulationTime, savesTime, simulationLimit));
}

void HospitalSimulationManager::OnAwake() { _loadedAt = Clock::get().realTime(); }

TimeSpan HospitalSimulationManager::sinceLoading() const {
    return TimeSpan::fromSeconds(Clock::get().realTime() - _loadedAt);
}

void HospitalSimulationManager::init() {
    LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    const DateTime now = TimeManager::Instance()->CurrentTime();
    const TimeSpan limit = TimeSpan::fromMilliseconds(1000. * simulationLimit);
    _currentSimulationTime = profile.getHospitalSimulationTime();
    // A saved time in the future would leave the hospital standing still until the clock had
    // passed it, so work resumes from now.
    if (now < _currentSimulationTime) {
        GameLog::Log("probably cheating, reset the simulation time");
        _currentSimulationTime = now;
        profile.SaveHospitalSimulationTime(now);
    } else if (now - _currentSimulationTime > limit) {
        GameLog::Log("to much time passed for the simulation, change the time passed to te limit of {} sec",
                     simulationLimit);
        // The time before the limit is skipped, not simulated. With the default of 18000 seconds,
        // a player who returns after 8 hours gets the last 5, and the first 3 are dropped.
        _currentSimulationTime = now - limit;
        profile.SaveHospitalSimulationTime(_currentSimulationTime);
    }
    _lastSaveTime = _currentSimulationTime;

    // The float 0.1 times 1000 is slightly more than 100; rounding makes the step exactly 100
    // milliseconds.
    _timeBetweenNormalSimulations = TimeSpan::fromMilliseconds(std::round(1000. * normalSimulationTime));
    _timeForFastSimulations = _timeBetweenNormalSimulations * 2;
    _timeBetweenLongSimulations = TimeSpan::fromMilliseconds(std::round(1000. * longSimulationTime));
    _timeBetweenSaves = TimeSpan::fromMilliseconds(std::round(1000. * savesTime));
    _onSimulation = false;
}

void HospitalSimulationManager::frameStep() {
    if (!_onSimulation) return;
    const DateTime now = TimeManager::Instance()->CurrentTime();
    // This is checked at each frame, so it also limits a jump of the clock that happens after
    // init.
    _currentSimulationTime = std::max(_currentSimulationTime, now - longestCatchUp);
    _isCatchingUp = now - _currentSimulationTime > _timeForFastSimulations;
    // Thousands of steps would fill the log.
    GameLog::hideNormalLogs = _isCatchingUp;
    // Long steps cover most of the gap and normal ones the rest. With the defaults, 2.55 seconds
    // take two steps of 1 second and five of 0.1; the remaining 0.05 waits for a later frame. As a
    // step is taken only when more than its length is left, the simulation never runs ahead of
    // `now`.
    for (TimeSpan left = now - _currentSimulationTime; left > _timeBetweenNormalSimulations;
         left = now - _currentSimulationTime)
        step(left > _timeBetweenLongSimulations ? _timeBetweenLongSimulations : _timeBetweenNormalSimulations);
    GameLog::hideNormalLogs = false;
    // The flag is cleared first, so rooms that ask isCatchingUp during their final refresh get
    // false.
    if (std::exchange(_isCatchingUp, false)) endCatchUp();

    // The interval is measured in simulated time and checked after the loop, so even a long
    // catch-up is saved just once.
    if (_currentSimulationTime - _lastSaveTime <= _timeBetweenSaves) return;
    _lastSaveTime = _currentSimulationTime;
    ProfileManager::Instance()->LocalProfileData->SaveHospitalSimulationTime(_currentSimulationTime);
}

void HospitalSimulationManager::step(TimeSpan length) {
    // The clock moves first: rooms are given the time at the end of the step.
    _currentSimulationTime += length;
    guarded("patients' flow", [&] {
        if (_flowManager) _flowManager->simulationUpdate();
    });
    // Destroyed rooms are removed before the loop, because removal during it would shift the
    // indexes.
    std::erase_if(_rooms, [](const auto& room) { return !room; });
    // One that opens may bring others.
    for (std::size_t i = 0; i < _rooms.size(); ++i)
        guarded("room", [&] { _rooms[i]->simulationUpdate(_currentSimulationTime, _isCatchingUp); });
}

void HospitalSimulationManager::endCatchUp() {
    if (_flowManager) _flowManager->onFastSimulationEnd();
    for (const auto& room : _rooms) guarded("room", [&] { room->onFastSimulationEnd(); });
}

}  // namespace game
