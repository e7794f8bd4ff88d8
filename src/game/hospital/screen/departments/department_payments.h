#pragma once

#include "engine/scene/object.h"
#include "game/backend/bridge/game_bundle.h"
#include "game/ui/models/store_scene_model.h"

#include <functional>
#include <string>

namespace game {

class DepartmentObjectLogic;

/// What the player pays for in a department's menu and pop-ups.
namespace DepartmentPayments {

/// Whether the player has enough of the price's currency, not counting what is already on its way to be paid.
bool canPay(GameBundle::Price price);
/// Pays to rush what goes on in a department; it ends once the payment is granted. False when the player can't pay.
bool hurry(const DepartmentObjectLogic& department, GameBundle::Price price, const std::string& details);

/// Opens the store where the player gets the money for a price.
void openStoreFor(GameBundle::Price price, std::function<void()> onBack = nullptr);

}  // namespace DepartmentPayments
}  // namespace game
