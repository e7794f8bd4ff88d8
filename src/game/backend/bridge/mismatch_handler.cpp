#include "game/backend/bridge/mismatch_handler.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/profile_data.h"
#include "game/backend/bridge/push_rewards.h"
#include "game/backend/bridge/splash_screen.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/coroutine_runner.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/profile/profile_manager.h"

#include <memory>
#include <utility>

namespace game {
namespace {

const Registered<MismatchHandler> registered;

Routine tellOfPrizes() {
    // A change of scenes would close it.
    co_await until([] {
        const auto flow = SceneTransitionManager::Instance();
        return flow && flow->IsAvailableForTransition() &&
               flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::HospitalMainView;
    });
    const auto notice = std::make_shared<SmallPopUpModel>();
    notice->titleTextKey = "General/Left_Box_Title";
    notice->secondaryTitleKey = "General/Left_Box_SubTitle";
    notice->descriptionTextKey = "General/Left_Box_Desc";
    notice->buttonAcceptTextKey = "General/Message_Confirm";
    notice->showWarningIcons = false;
    notice->onAcceptAction = [] {};
    PopUpManager::Instance()->ShowPopUp(notice);
}

/// Boxes are opened as soon as the player has them. Those that are still there were left by a game that ended too soon.
void openLeftBoxes() {
    const auto isTold = std::make_shared<bool>(false);
    const auto takePrize = [isTold](const PlayerDataUpdatedData&, const GameGachaContent&) {
        ProfileData::HandleInconsistencies();
        if (!std::exchange(*isTold, true)) CoroutineUtils::Start(tellOfPrizes());
    };
    for (const auto& [id, box] : GameData::Gachas()->Data())
        for (int left = box->CurrentAmount(); left > 0; --left)
            box->Open(PlayerDataUpdateReasons::OpenGacha, Constants::QORV_INITIALIZATION, "", takePrize);
}

}  // namespace

void MismatchHandler::created() {
    Tarvo::Instance()->OnPlayerDataUpdated.add(this, Callbacks::CheckForDeeplink);
    start(HandleProfileConsistency());
}

Routine MismatchHandler::HandleProfileConsistency() {
    co_await until([] {
        const auto profiles = ProfileManager::Instance();
        const auto data = DataManager::Instance();
        return profiles && profiles->IsInitialized() && data && data->IsDataReady() && GameData::isReady();
    });
    ProfileData::HandleInconsistencies();
    openLeftBoxes();
    PushRewards::payOut();
}

}  // namespace game
