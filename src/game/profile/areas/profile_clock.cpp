// The player's clock was set back, or was wrong when the profile was saved.
#include "game/core/connection/time_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/disaster_status.h"
#include "game/profile/records/mission_event_profile_data.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

/// Moves saved times back by as much as the clock was. 0 and less stand for none, and so does the largest number for
/// what ends.
class ClockCorrection {
public:
    // The shift is kept in ticks. File times count in the same steps of 100 nanoseconds from
    // another starting point, so one shift fits both, but the bound for a beginning must be in the
    // field's own scale.
    ClockCorrection(DateTime now, TimeSpan tooLate) : now_(now), tooLate_(tooLate.ticks()) {}

    /// What began in the future begins now.
    void beganInFileTime(std::int64_t& time) const { correct(time, now_.toFileTime()); }
    void began(std::int64_t& ticks) const { correct(ticks, now_.ticks()); }
    void began(DateTime& time) const { set(time, now_.ticks()); }
    // An end may lie in the future, so it is moved but not cut off at the present.
    void ends(std::int64_t& ticks) const {
        // Without this test the mark for what doesn't end would be moved and become an ordinary
        // date.
        if (ticks != std::numeric_limits<std::int64_t>::max()) correct(ticks, DateTime::max().ticks());
    }
    void ends(DateTime& time) const { set(time, DateTime::max().ticks()); }

private:
    // With a present of 1000 and a shift of 300, 1200 becomes 900, 1400 becomes 1100 and is cut to
    // 1000 if it is a beginning, and 200 is raised to 1, because 0 would mean none.
    void correct(std::int64_t& time, std::int64_t latest) const {
        if (time > 0) time = std::min(std::max<std::int64_t>(time - tooLate_, 1), latest);
    }
    void set(DateTime& time, std::int64_t latest) const {
        std::int64_t ticks = time.ticks();
        correct(ticks, latest);
        // Rebuilt only after a change, and with its old kind, which the ticks don't carry.
        if (ticks != time.ticks()) time = DateTime(ticks, time.kind());
    }

    DateTime now_;
    std::int64_t tooLate_;
};

}  // namespace

void LocalProfileData::followClock() {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    // The server hasn't told the time yet.
    if (now == DateTime()) return;
    // Saved at 1000 and now 700 gives a shift of 300. If the clock is ahead of the stamp, the
    // difference is negative and becomes zero, and then only the bounds have an effect.
    const TimeSpan tooLate = std::max(DateTime(SaveTimeStampTicks) - now, TimeSpan());
    const ClockCorrection clock(now, tooLate);

    // The stamp is moved too, down to the present, so a second call finds no difference and
    // doesn't shift everything again.
    clock.began(SaveTimeStampTicks);
    clock.began(HospitalSimulationTimeTicks);
    for (const auto& department : DepartmentsOwned)
        for (auto time : {&ProfileDepartmentData::ConstructionStartTime, &ProfileDepartmentData::UpgradeStartTime,
                          &ProfileDepartmentData::WorkingStartTime})
            clock.beganInFileTime((*department).*time);
    for (const auto& member : StaffOwned) clock.beganInFileTime(member->EnergyRegenerationStartTime);
    for (const auto& boost : ProfileGameBoostsStatus) clock.beganInFileTime(boost->startTime);
    for (const auto& [type, consumable] : ConsumablesMap) {
        clock.beganInFileTime(consumable->lastUsedFileTime);
        clock.ends(consumable->effectEndFileTime);
    }

    clock.began(LastOperationSecondaryMissionTimeTicks);
    for (const auto& mission : ListPassiveMissions) clock.began(mission->startTime);
    for (const auto& mission : ListGrindMissions) {
        clock.began(mission->startTime);
        clock.ends(mission->endCycletime);
        clock.ends(mission->grindMaxTimeWaiting);
    }
    // The next repeat normally lies ahead; treated as a beginning, it would be cut to the present
    // and the wait would be over.
    for (const auto& [id, mission] : MissionStates) clock.ends(mission->nextTimeToRepeatTicks);
    for (const auto& [id, event] : ProfileMissionEventData) {
        for (const auto& [missionId, mission] : event->EventMissionStates) clock.ends(mission->nextTimeToRepeatTicks);
        for (const auto& [name, department] : event->EventDepartments)
            clock.beganInFileTime(department->upgradeStartTime);
    }
    clock.ends(InterDisasterGenerationColdownEnd);
    for (const auto& [id, disaster] : DisasterState) {
        clock.ends(disaster->preparationTimeEnding);
        clock.ends(disaster->disasterTimeEnding);
    }

    for (std::int64_t* time : {&VideoAdsWatchedStartLapseTicks, &BillboardAdsStartLapseTicks,
                               &BreakRoomAdsStartLapseTicks, &FirstDailyShareTimeTicks, &RateUsLastShownTimeTicks})
        clock.began(*time);
    // In spite of their names, these two are handled as moments to come and may stay later than
    // the present.
    for (std::int64_t* time : {&FacebookLikePopupStartLapseTicks, &WhatsComingUpPopupStartLapseTicks})
        clock.ends(*time);
    for (DateTime* time : {&BillboardVideoAdsCooldownEnding, &BreakRoomAdsCooldownEnding, &_videoAdsCooldownEnding})
        clock.ends(*time);
}

void LocalProfileData::saveTimeStamp() {
    // This must come before the new stamp, which wipes out the difference that shows how far the
    // clock went back.
    followClock();
    SaveTimeStampTicks = TimeManager::Instance()->CurrentTime().ticks();
}

}  // namespace game
