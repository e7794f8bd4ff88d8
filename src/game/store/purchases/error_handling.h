#pragma once

#include "engine/scene/routine.h"
#include "game/backend/sdk/tarvo_records.h"

namespace game {

/// Tells the player when the publisher refuses a purchase, and offers the way to the store.
class ErrorHandling {
public:
    static Routine HandleUserDataError(TarvoErrorMessage errorMsg);
    static void OnGoToStoreButton();
    /// For whoever has asked for a purchase, and hears that the publisher hasn't sold it after all.
    static void TellOfRefusal();
};

}  // namespace game
