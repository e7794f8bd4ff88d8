/*
 * Takes a currency's type from its catalogue name and its balance from the wallet, which is stored
 * before it is returned.
 */
#include "game/backend/bridge/game_currency.h"

#include <stdexcept>

namespace game {

CurrencyTypes GameCurrency::CurrencyType() const {
    if (const auto type = enumValue<CurrencyTypes>(Data.name)) return *type;
    throw std::runtime_error(Data.name + " is none of the game's currencies");
}

int GameCurrency::FetchCurrentBalance() { return _currentAmount = Tarvo::PlayerData().GetCurrencyBalance(Data.id); }

}  // namespace game
