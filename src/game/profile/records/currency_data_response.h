#pragma once

#include "game/backend/bridge/game_currency.h"
#include "game/core/game.h"

#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// What the player got and spent of a currency.
struct CurrencyDataResponse {
    CurrencyDataResponse() = default;
    CurrencyDataResponse(CurrencyTypes currency, int spent, int collected);

    int id = 0;
    std::optional<std::string> user_id;
    std::optional<std::string> type;
    int currency_spent = 0;
    int currency_collected = 0;
    std::optional<std::string> created_at;
    std::optional<std::string> updated_at;

    void Clear() { currency_spent = currency_collected = 0; }
    void describe(Fields& fields);
};

/// A payment in the log that older versions of the game kept.
struct TransactionData {
    TransactionData() = default;
    /// A payment that is made now.
    TransactionData(int idx, int spent, int collected, std::string transaction, int version);

    int id = 0;
    int currency_spent = 0;
    int currency_collected = 0;
    std::string transactionId;
    int dmVersion = 0;
    std::string created_at;

    /// The payment as a line for the developers' log.
    std::string ToString() const;
    void describe(Fields& fields);
};

}  // namespace game
