/*
 * Waits until the profile, the game tables and the publisher's goods are all loaded, then settles
 * the profile against the books and after that asks for push gifts that are still due. The
 * listener for links is added before the wait, so an update that comes in meanwhile is heard too.
 */
#include "game/backend/bridge/mismatch_handler.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/profile_data.h"
#include "game/backend/bridge/push_rewards.h"
#include "game/backend/bridge/splash_screen.h"
#include "game/data/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<MismatchHandler> registered;

}  // namespace

void MismatchHandler::created() {
    Tarvo::Instance()->OnPlayerDataUpdated.add(this, Callbacks::CheckForDeeplink);
    start(HandleProfileConsistency());
}

Routine MismatchHandler::HandleProfileConsistency() {
    // Both singletons may still be null while this is polled, so each is tested before it is asked
    // anything.
    co_await until([] {
        const auto profiles = ProfileManager::Instance();
        const auto data = DataManager::Instance();
        return profiles && profiles->IsInitialized() && data && data->IsDataReady() && GameData::isReady();
    });
    ProfileData::HandleInconsistencies();
    PushRewards::payOut();
}

}  // namespace game
