#pragma once

#include "game/backend/bridge/game_currency.h"

#include <optional>

namespace engine {
class Text;
}

namespace game {

/// Shows how much the player has of a currency.
class CurrencyLabel : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    Ref<Text> _label;
    std::optional<int> _shown;
};

}  // namespace game
