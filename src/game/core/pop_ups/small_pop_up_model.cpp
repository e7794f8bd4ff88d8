/*
 * Builds the model of the retry message from text keys held by TimeManager. The model's type gives
 * it the index BaseSmallPopUpNotClose, and the caller's onRetry becomes the accept button's
 * action.
 */
#include "game/core/pop_ups/small_pop_up_model.h"

#include "game/core/connection/time_manager.h"

namespace game {

std::shared_ptr<SmallPopUpNotCloseModel> makeConnectionMessage(std::function<void()> onRetry) {
    const auto message = std::make_shared<SmallPopUpNotCloseModel>();
    message->titleTextKey = TimeManager::RetryWarningText;
    message->secondaryTitleKey = TimeManager::RetryTitleText;
    message->descriptionTextKey = TimeManager::RetryDescriptionText;
    message->buttonAcceptTextKey = TimeManager::RetryAcceptText;
    message->onAcceptAction = std::move(onRetry);
    return message;
}

}  // namespace game
