#pragma once

#include "engine/base/date_time.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/profile/records/records.h"

namespace game {

struct ProfileStaffData;

/// Lets staff without a task regain their energy.
class StaffEnergyRegeneratorManager : public Component {
public:
    void frameStep() override;

    void init();
    /// Gives what has been regained since the last time.
    void doUpdateStaffEnergy();

    void onStaffAssignedToTask(const RecordPtr<ProfileStaffData>& staff);
    void onStaffUnassignedFromTask(const RecordPtr<ProfileStaffData>& staff);
    /// The member has room for more energy, and begins to regain it.
    void onStaffMaxEnergyIncreased(const RecordPtr<ProfileStaffData>& staff) { onStaffUnassignedFromTask(staff); }
    /// The member ate something.
    void onStaffEnergyIncreased(const RecordPtr<ProfileStaffData>& staff);
    void onNewStaffAdded(const RecordPtr<ProfileStaffData>& staff) { onStaffUnassignedFromTask(staff); }

private:
    /// The present, or the simulated time while the hospital catches up.
    DateTime now() const;

    RecordList<ProfileStaffData> _staffInRegeneration;
    /// Energy is updated every 3 seconds, since missions and research read it without updating it.
    Interval _nextLook{3};
    int _energyRegeneratedPerCycle = 0;
    float _lapseInSecsForEnergyRegeneration = 0;
};

}  // namespace game
