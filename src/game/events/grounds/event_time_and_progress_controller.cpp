/*
 * Fills a timer, a slider, separators and a percentage from the current event, and hides them when
 * there is none. Initialize shows the present state and subscribes to later starts and score
 * changes. A score change touches only the slider and the percentage.
 */
#include "game/events/grounds/event_time_and_progress_controller.h"

#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/text.h"
#include "game/core/widgets/animated_slider.h"
#include "game/events/mission_event_manager.h"
#include "game/events/screens/event_score_marks.h"
#include "game/ui/time_label_logic.h"

#include <cmath>
#include <utility>

namespace game {

void EventTimeAndProgressController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_container, _timer, _playerProgress, _separatorPrefab, _separatorsContainer,
                                    _playerProgressValue));
}

void EventTimeAndProgressController::Initialize(Component& owner) {
    const auto events = MissionEventManager::Instance();
    show(events->CurrentEvent().get());
    // Initialize may be called again to bring the display back, so the handlers are added only the
    // first time. They capture this, which must therefore last as long as the owner they are
    // registered for.
    if (std::exchange(_eventsReady, true)) return;
    events->OnEventStart.add(
        &owner, [this](const RuntimeEventStatus&) { show(MissionEventManager::Instance()->CurrentEvent().get()); });
    events->OnEventScoreChange.add(
        &owner, [this](const RuntimeEventPlayerProgress& progress) { HandleOnEventScoreChange(progress); });
}

void EventTimeAndProgressController::show(const RuntimeEventData* event) const {
    // Also reached when a screen initialises the display while no event is on.
    if (!event) {
        GameLog::LogWarning("Unable to start EvemtTimeAndProgressInitialization because event data is null");
        return Hide();
    }
    const auto& progress = event->playerProgress;
    if (_timer) _timer->Init(event->status.StartTime(), event->status.EndTime(), {}, {});
    if (_playerProgress) _playerProgress->SetValue(progress.ProgressPercent());
    if (_separatorsContainer && !_separatorPrefab.empty())
        DistributeSeparatorsUsingRewardsData(*_separatorsContainer, _separatorPrefab, progress);
    writeProgress(progress);
    _container.SetActive(true);
}

void EventTimeAndProgressController::HandleOnEventScoreChange(const RuntimeEventPlayerProgress& progress) const {
    if (_playerProgress) _playerProgress->setValue(progress.ProgressPercent());
    writeProgress(progress);
}

void EventTimeAndProgressController::writeProgress(const RuntimeEventPlayerProgress& progress) const {
    // Never more than the player has: 100 % means everything.
    const float hundredths = std::floor(progress.ProgressPercent() * 100);
    // A share of 0.996 gives 99.6, is cut to 99 and written as 99 %, where rounding would already
    // claim 100 %.
    if (_playerProgressValue) _playerProgressValue->setText(gameCulture().formatPercent(hundredths / 100));
}

void EventTimeAndProgressController::Hide() const {
    _container.SetActive(false);
    // The timer is ended as well; show starts it again with the event's times.
    if (_timer) _timer->Finish(true);
}

}  // namespace game
