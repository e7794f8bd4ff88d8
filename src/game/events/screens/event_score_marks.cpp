/*
 * Rebuilds the marks on a bar: it destroys all of the bar's children, then adds one copy of the
 * template for each score.
 */
#include "game/events/screens/event_score_marks.h"

#include "engine/scene/world.h"
#include "engine/ui/place.h"
#include "game/events/runtime_event_player_progress.h"

namespace game {

void DistributeSeparatorsUsingRewardsData(SceneObject& bar, const std::string& markTemplate,
                                          const RuntimeEventPlayerProgress& progress) {
    for (const auto& former : bar.children()) former->destroy();
    const float width = Place::of(bar).size().x;
    for (const auto score : progress.Scores) {
        // A score of 50 out of 200 gives 0.25, which on a bar 400 wide puts the mark at x = 100.
        // Without the casts, a division of whole numbers would give 0.
        const float part = static_cast<float>(score) / static_cast<float>(progress.MaxScore);
        Place::of(World::get().instantiate(markTemplate, &bar)).setPosition({width * part, 0});
    }
}

}  // namespace game
