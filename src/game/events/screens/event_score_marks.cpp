#include "game/events/screens/event_score_marks.h"

#include "engine/scene/world.h"
#include "engine/ui/place.h"
#include "game/events/runtime_event_player_progress.h"

#include <algorithm>

namespace game {

void DistributeSeparatorsUsingRewardsData(SceneObject& bar, const std::string& markTemplate,
                                          const RuntimeEventPlayerProgress& progress) {
    for (const auto& former : bar.children()) former->destroy();
    const glm::vec2 size = Place::of(bar).size();
    // The last one lies in the bar's round end.
    const float furthest = size.x - size.y / 2;
    for (const auto score : progress.Scores) {
        const float part = static_cast<float>(score) / static_cast<float>(progress.MaxScore);
        Place::of(World::get().instantiate(markTemplate, &bar)).setPosition({std::min(size.x * part, furthest), 0});
    }
}

}  // namespace game
