/*
 * Puts up the notices for refused purchases and avoids telling of one refusal twice.
 * HandleUserDataError shows the particular notice for too little currency, with a way to the
 * store, while TellOfRefusal shows a general one if no other is up. Both go by shown, which points
 * to the first open notice.
 */
#include "game/store/purchases/error_handling.h"

#include "game/core/conventions/constants.h"
#include "game/core/coroutine_runner.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/store/store_controller.h"

namespace game {
namespace {

/// The first of the notices that are up. It closes last.
std::weak_ptr<SmallPopUpModel> shown;

// A later notice doesn't replace the remembered one while that lives. The pointer is weak, so it
// expires once nobody else holds the notice, and nothing has to reset it.
void show(const std::shared_ptr<SmallPopUpModel>& notice) {
    if (shown.expired()) shown = notice;
    PopUpManager::Instance()->ShowPopUp(notice);
}

Routine tellOfRefusal() {
    // The publisher may know more about it.
    co_await nextFrame();
    if (shown.expired()) show(makeWarning("Store/IAP_Error_PopUp_Title", "Store/IAP_Error_Other"));
}

}  // namespace

void ErrorHandling::TellOfRefusal() { CoroutineUtils::Start(tellOfRefusal()); }

Routine ErrorHandling::HandleUserDataError(TarvoErrorMessage errorMsg) {
    co_await Initialization::untilReady();
    GameTrace::Log(errorMsg.id, errorMsg.name, errorMsg.message);
    // Other errors end in the log; the general notice for them comes through TellOfRefusal.
    if (errorMsg.id != TarvoErrorMessage::notEnough) co_return;
    co_await SceneTransitionManager::untilPlaying();
    const auto notice = std::make_shared<SmallPopUpModel>();
    notice->titleTextKey = Constants::c_msgWarningKey;
    notice->secondaryTitleKey = Constants::c_msgTransactionNotDoneTitleKey;
    notice->descriptionTextKey = Constants::c_msgTransactionNotDoneDescKey;
    notice->buttonAcceptTextKey = Constants::c_msgNotEnoughCurrencyKey;
    notice->buttonDeniedTextKey = Constants::c_msgCancelKey;
    notice->onAcceptAction = OnGoToStoreButton;
    notice->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    show(notice);
}

// The notice is closed before the top scene is looked for. A store that is already there just
// changes its tab; otherwise one is opened on the currencies with its other tabs disabled.
void ErrorHandling::OnGoToStoreButton() {
    PopUpManager::Instance()->CloseCurrentPopUp();
    const auto flow = SceneTransitionManager::Instance();
    const Ref<SceneController> top = flow->GetLastSceneControllerOnScreen();
    if (auto* open = dynamic_cast<StoreController*>(top.get()))
        return open->SetStoreTabFromType(StoreTabsType::Currencies);
    const auto store = std::make_shared<StoreSceneModel>();
    store->storeInitTab = StoreTabsType::Currencies;
    store->hospitalController = flow->currentScene<HospitalMainViewController>();
    store->disableOtherTabs = true;
    flow->AddSceneAsync(store);
}

}  // namespace game
