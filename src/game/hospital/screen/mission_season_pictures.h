#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <memory>
#include <string>

namespace engine {
struct PictureAsset;
}

namespace game {

/// Keeps the pictures of the story's current season at hand, so that the mission panel opens with them.
class MissionSeasonPictures : public Component {
public:
    using Picture = std::shared_ptr<const PictureAsset>;

    /// Loads the season's pictures. The former ones stay until the new ones are there.
    void onMissionSeasonChange();
    /// There are no pictures before the first season.
    const Picture& MissionSeasonBanner() const { return _missionSeasonBanner; }
    const Picture& MissionSeasonBackground() const { return _missionSeasonBackground; }

private:
    void load(const std::string& path, Picture& picture);

    Picture _missionSeasonBanner, _missionSeasonBackground;
};

}  // namespace game
