/*
 * Loads the banner and the background of the story's current season into the two members that the
 * getters hand out.
 */
#include "game/hospital/screen/mission_season_pictures.h"

#include "engine/assets/asset.h"
#include "engine/scene/component_types.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/rows/mission_tables.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

const Registered<MissionSeasonPictures> registered;

}  // namespace

void MissionSeasonPictures::onMissionSeasonChange() {
    const auto season = MissionManager::Instance()->CurrentSeasonData();
    if (!season)
        return GameLog::Log(
            "[HospitalMainViewController] Tried to cache the season images, but current season is set to null");
    load(season->Imgpathmissionsbanner, _missionSeasonBanner);
    load(season->Imgpathmissionsbackground, _missionSeasonBackground);
}

void MissionSeasonPictures::load(const std::string& path, Picture& picture) {
    // The callback writes through the reference, so `picture` must outlive the load; both calls
    // pass a member of this component, not a local variable.
    start(AssetLoaderAsyncOperation::LoadAsset(
        path, AssetLoaderAsyncOperation::NULL_AB_NAME, true, [&picture](const std::shared_ptr<const Asset>& asset) {
            // An asset of another kind makes the cast null, and the former picture stays.
            if (auto found = std::dynamic_pointer_cast<const PictureAsset>(asset)) picture = std::move(found);
        }));
}

}  // namespace game
