#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Buys what the publisher (`Tarvo`) offers on its own screens while the player is in the operating room.
class PurchaseInSurgery : public Component {
public:
    void started() override;

private:
    void OnTarvoIAPRequestPurchase(const std::string& skuId);
};

}  // namespace game
