/*
 * Runs an action that needs the internet, or holds it back until the connection returns.
 * CheckNetworkConnectionRoutine tests once and, when offline, hands the action to a model that it
 * shows; Init then fills in the texts and starts the countdown. The countdown's end and the accept
 * button both lead to OnReconnectRoutine, which either starts the countdown anew or runs the
 * action and closes.
 */
#include "game/ui/internet_not_detected_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/backend/web_request_manager.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/ui/time_label_logic.h"

#include <utility>

namespace game {
namespace {

const Registered<InternetNotDetectedPopUpController> registered;

}  // namespace

Routine InternetNotDetectedPopUpController::CheckNetworkConnectionRoutine(std::function<void()> action,
                                                                          std::function<void()> onGivenUp) {
    // The overlay stays until the routine ends, across the wait for the test. Both callbacks are
    // taken by value, as they have to outlive that wait too.
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    co_await WebRequestManager::Instance()->connectionTest();
    if (!WebRequestManager::Instance()->ServerIsOffline()) {
        action();
        co_return;
    }
    const auto message = std::make_shared<InternetNotConnectedPopUpModel>();
    message->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    // The back key gives up as well. Once the connection is back, the message closes by itself.
    message->onForceCloseAction = [onGivenUp = std::move(onGivenUp)] {
        // The offline check keeps onGivenUp from running when the message closes because a try
        // succeeded.
        if (onGivenUp && WebRequestManager::Instance()->ServerIsOffline()) onGivenUp();
    };
    message->onReconnectAction = std::move(action);
    PopUpManager::Instance()->ShowPopUp(message);
}

void InternetNotDetectedPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_reconnectCountdownLabel, _reconnectLabel, _reconnectTime));
}

void InternetNotDetectedPopUpController::created() {
    GameLog::Log("Registering popup: {}", object().name);
    PopUpManager::Instance()->SetPopUpController(*this, true);
}

void InternetNotDetectedPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = std::dynamic_pointer_cast<InternetNotConnectedPopUpModel>(model);
    if (!_popUpModel) throw std::invalid_argument("the offline pop-up needs its own model");
    _popUpModel->onAcceptAction = [this] { OnReconnect(); };
    // Replaces the model's own 5 seconds, by default with 10.
    _popUpModel->reconnectLapse = _reconnectTime;
    _popUpModel->titleTextKey = "General/Connection_Error";
    _popUpModel->descriptionTextKey = "General/Offer_network_error_desc";
    _popUpModel->buttonAcceptTextKey = "General/Message_Retry";
    // Unlike the other texts set here, this one keeps what the caller chose.
    if (_popUpModel->buttonDeniedTextKey.empty()) _popUpModel->buttonDeniedTextKey = "General/Message_Cancel";
    _popUpModel->reconnectCountdownMessage = localised("General/Retrying_message");
    PopUpController::Init(model);
    _reconnectLabel->setText(_popUpModel->reconnectCountdownMessage);
    startCountdown();
}

void InternetNotDetectedPopUpController::startCountdown() {
    const DateTime now = DateTime::utcNow();
    _reconnectCountdownLabel->Init(
        now, now + TimeSpan::fromSeconds(_popUpModel->reconnectLapse), {}, [this] { OnReconnect(); }, true);
}

void InternetNotDetectedPopUpController::OnAcceptButton() { Run(_onAcceptAction); }

void InternetNotDetectedPopUpController::OnReconnect() { start(OnReconnectRoutine()); }

Routine InternetNotDetectedPopUpController::OnReconnectRoutine() {
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    // Finished before the wait, so that the countdown doesn't run out during the test and start a
    // second try.
    _reconnectCountdownLabel->Finish(true);
    co_await WebRequestManager::Instance()->connectionTest();
    if (WebRequestManager::Instance()->ServerIsOffline()) {
        startCountdown();
        co_return;
    }
    // The exchange empties the field before the action runs, so a later try on the same model
    // can't run it again.
    Run(std::exchange(_popUpModel->onReconnectAction, nullptr));
    Close();
}

}  // namespace game
