#pragma once

#include "engine/scene/object.h"
#include "game/backend/bridge/game_bundle.h"
#include "game/store/store_scene_model.h"

#include <functional>
#include <string>

namespace game {

class DepartmentObjectLogic;

/// What the player pays for in a department's menu and pop-ups.
namespace DepartmentPayments {

/// In the price's own currency, and without what is already on its way to be paid.
bool canPay(GameBundle::Price price);
/// Pays for the end of what goes on in a department; once that is granted, it ends. False when the player can't.
bool hurry(const DepartmentObjectLogic& department, GameBundle::Price price, const std::string& details);

/// Opens the store where the player gets more of a currency.
void openStoreFor(CurrencyTypes missing, std::function<void()> onBack = nullptr);

}  // namespace DepartmentPayments
}  // namespace game
