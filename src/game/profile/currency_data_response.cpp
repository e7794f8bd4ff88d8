/*
 * Names the members of a currency's sums and of a single transaction for Fields; a new member has
 * to be added here to be seen by it.
 */
#include "game/profile/currency_data_response.h"

#include "engine/scene/fields.h"

namespace game {

void CurrencyDataResponse::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, user_id, type, currency_spent, currency_collected, created_at, updated_at));
}

void TransactionData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, currency_spent, currency_collected, transactionId, dmVersion, created_at));
}

}  // namespace game
