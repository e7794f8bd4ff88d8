/*
 * Shows the goods that an update has brought and clears them away without the player's doing.
 * `show` creates the object, adds an entry for each gain that has a picture and starts `putAway`.
 * That routine leaves time to look, has the entries claimed and destroys the object, so nobody
 * else has to keep or remove it.
 */
#include "game/hospital/screen/offers/unpacked_present.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/routine.h"
#include "game/backend/bridge/free_screen.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/training_item_types.h"
#include "game/ui/mission_reward_helper.h"

namespace game {
namespace {

const Registered<UnpackedPresent> registered;

// Tries the name as a training item, then as a reward, then as a reward with "Consumable" in
// front, as some goods are listed only under the longer name. Null if nothing fits, and `add` then
// shows nothing.
MissionRewardConfig::Sprite pictureOf(const std::string& goods) {
    if (const auto notes = enumValue<TrainingItemTypes>(goods))
        return MissionRewardConfig::GetSpriteForTrainingItemType(*notes);
    auto reward = enumValue<MissionRewardType>(goods);
    if (!reward) reward = enumValue<MissionRewardType>("Consumable" + goods);
    return reward ? MissionRewardConfig::GetSpriteForRewardType(*reward, "") : nullptr;
}

}  // namespace

void UnpackedPresent::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_goods, _goodsTemplate, _secondsToLook));
}

void UnpackedPresent::show(const PlayerDataUpdatedData& update) {
    auto& present = World::get().instantiate("UnpackedPresent").require<UnpackedPresent>();
    for (const auto& change : update.currencies)
        if (const auto money = GameData::Currencies()->get(change.id))
            present.add(pictureOf(money->Data.name), change.delta);
    for (const auto& change : update.items)
        if (const auto item = GameData::Items()->get(change.id)) present.add(pictureOf(item->Data.name), change.delta);
    present.start(present.putAway());
}

void UnpackedPresent::add(const MissionRewardConfig::Sprite& picture, int amount) const {
    // A change can also be a loss: a delta of -5 adds no entry.
    if (picture && amount > 0)
        World::get()
            .instantiate(_goodsTemplate, _goods.get())
            .require<MissionRewardHelper>()
            .showReward(picture, amount, false, false);
}

Routine UnpackedPresent::putAway() {
    // Needs a name to last until the routine ends; a temporary would be released at once, and
    // offers could cover the goods.
    const Hold quiet = holdBackTheUnasked();
    co_await seconds(_secondsToLook);
    for (auto* goods : _goods->componentsBelow<MissionRewardHelper>()) goods->claimReward();
    // Destroying the object takes the entries with it, so what claiming has set off gets half a
    // second first.
    co_await seconds(0.5);
    object().destroy();
}

}  // namespace game
