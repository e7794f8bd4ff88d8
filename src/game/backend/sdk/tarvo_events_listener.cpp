#include "game/backend/sdk/tarvo_events_listener.h"

#include "engine/scene/component_types.h"
#include "game/backend/sdk/tarvo.h"

namespace game {
namespace {

const Registered<TarvoEventsListener> registered;

}  // namespace

void TarvoEventsListener::OnAwake() {
    Tarvo::Instance()->OnUserDataAvailable.add(this, [this] { _userDataAvailable = true; });
    Tarvo::Instance()->OnUserDataError.add(this, [](const TarvoErrorMessage& error) {
        GameLog::LogError("The player's data didn't arrive: {}", error.message);
    });
}

}  // namespace game
