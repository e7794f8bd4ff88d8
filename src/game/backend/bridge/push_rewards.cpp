/*
 * Keeps gifts from push messages as one JSON object in the key-value store, from transaction to
 * currency and amount. `keep` adds an entry and `payOut` asks for each one; an entry is erased in
 * the answer to its booking, so a gift without an answer is asked for again next time under the
 * same transaction.
 */
#include "game/backend/bridge/push_rewards.h"

#include "engine/base/foreign_json.h"
#include "engine/base/random.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"

namespace game {
namespace {

constexpr const char* dueKey = "_pushRewardsDue";

/// Gifts by their transaction.
Json due() {
    Json rewards = foreignJsonOrNull(KeyValueStore::get().text(dueKey));
    return rewards.is_object() ? rewards : Json::object();
}
void setDue(const Json& rewards) { KeyValueStore::get().setText(dueKey, rewards.dump()); }

}  // namespace

void PushRewards::keep(const NotificationRewardData& reward) {
    // A message never takes anything.
    if (reward.reward <= 0) return;
    Json rewards = due();
    const std::string transaction =
        fmt::format("push-{}-{}", DateTime::utcNow().ticks(), Random::ofThisThread().between(0, 999'999));
    rewards[transaction] = {{"currencyId", reward.currencyId}, {"reward", reward.reward}};
    setDue(rewards);
}

void PushRewards::payOut() {
    const Json rewards = due();
    for (const auto& [transaction, reward] : rewards.items()) {
        const auto currency = GameData::Currencies()->get(reward.value("currencyId", 0));
        // A gift in a currency that isn't found stays due for a later run.
        if (!currency) continue;
        currency->Balance(reward.value("reward", 0), PlayerDataUpdateReasons::PushNotification, Constants::QORV_REWARD,
                          "", transaction, [paid = transaction](const PlayerCurrencyData&) {
                              // Reads the list anew, because gifts may have been added or paid
                              // since the request; writing back `rewards` would undo that.
                              Json left = due();
                              left.erase(paid);
                              setDue(left);
                          });
    }
}

}  // namespace game
