#include "game/backend/bridge/mismatch_handler.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/error_handling.h"
#include "game/backend/sdk/tarvo.h"

namespace game {
namespace {

const Registered<MismatchHandler> registered;

}  // namespace

void MismatchHandler::created() {
    Tarvo::Instance()->OnUserDataError.add(
        this, [this](const TarvoErrorMessage& error) { start(ErrorHandling::HandleUserDataError(error)); });
}

}  // namespace game
