#pragma once

#include "engine/base/enums.h"
#include "game/backend/bridge/base_game_data.h"

namespace game {

/// The player's currencies, named as in the publisher's catalogue: `SoftCurrency` is cash, `HardCurrency` is gems.
/// `Max` is none.
NAMED_ENUM(CurrencyTypes, SoftCurrency, HardCurrency, Reputation, EventCurrency, Max)

/// The sign that stands beside a price.
inline const char* signOf(CurrencyTypes currency) { return currency == CurrencyTypes::HardCurrency ? "💎" : "💵"; }

/// One of the player's currencies.
class GameCurrency : public CountableGameData<TarvoCurrencyData, PlayerCurrencyData, &PlayerDataHelper::Wallet> {
public:
    /// Throws for a currency that the game doesn't know.
    CurrencyTypes CurrencyType() const;
    /// -1 when the wallet has no such currency.
    int FetchCurrentBalance() override;
};

}  // namespace game
