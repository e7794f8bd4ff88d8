/*
 * Builds currency totals and payment records, and describes them to `Fields`.
 */
#include "game/profile/records/currency_data_response.h"

#include "engine/scene/fields.h"
#include "game/core/connection/time_manager.h"

namespace game {

// The currency's enum number serves as the id. The user, type and both dates stay unset.
CurrencyDataResponse::CurrencyDataResponse(CurrencyTypes currency, int spent, int collected)
    : id(static_cast<int>(currency)), currency_spent(spent), currency_collected(collected) {}

void CurrencyDataResponse::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, user_id, type, currency_spent, currency_collected, created_at, updated_at));
}

// The time is taken once, here, and kept as text; a default-constructed payment has an empty
// `created_at` until `describe` or a caller fills it.
TransactionData::TransactionData(int idx, int spent, int collected, std::string transaction, int version)
    : id(idx),
      currency_spent(spent),
      currency_collected(collected),
      transactionId(std::move(transaction)),
      dmVersion(version),
      created_at(now().toString()) {}

std::string TransactionData::ToString() const {
    return fmt::format("Id: {}, Spent: {}, Collected: {}, TransactionId: {}, DM Version: {}, Created at: {}", id,
                       currency_spent, currency_collected, transactionId, dmVersion, created_at);
}

// All six members are named, so a payment's original `created_at` can be carried along with it.
void TransactionData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, currency_spent, currency_collected, transactionId, dmVersion, created_at));
}

}  // namespace game
