#pragma once

#include "game/core/pop_ups/pop_up_controller.h"

namespace game {

class TimeLabelLogic;

/// Opens the message that something needs the internet.
struct InternetNotConnectedPopUpModel : PopUpModel {
    InternetNotConnectedPopUpModel() { popUpIndex = PopUpSceneIndex::InternetNotDetectedPopUp; }

    /// Seconds until the next try; set by the pop-up.
    float reconnectLapse = 5;
    std::string reconnectCountdownMessage;
    /// Runs once, when a try finds the connection again.
    std::function<void()> onReconnectAction;
};

/// Says that the connection is missing, and tries again by itself until it is back or the player cancels.
class InternetNotDetectedPopUpController : public PopUpController {
public:
    /// Does something that needs the internet: now, or once the connection is back, unless the player gives up.
    static Routine CheckNetworkConnectionRoutine(std::function<void()> action, std::function<void()> onGivenUp = {});

    void describe(Fields& fields) override;
    void created() override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    /// Tries now; the pop-up stays open meanwhile.
    void OnAcceptButton() override;

private:
    void OnReconnect();
    Routine OnReconnectRoutine();
    void startCountdown();

    Ref<TimeLabelLogic> _reconnectCountdownLabel;
    Ref<Text> _reconnectLabel;
    /// Seconds between two tries.
    float _reconnectTime = 10;
    std::shared_ptr<InternetNotConnectedPopUpModel> _popUpModel;
};

}  // namespace game
