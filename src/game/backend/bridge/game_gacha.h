#pragma once

#include "engine/base/enums.h"
#include "game/backend/bridge/game_item.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

NAMED_ENUM(GachaContentType, CURRENCY, ITEM, GACHA, BUNDLE, NONE)

/// Something that a box may give.
struct GameGachaContent {
    TarvoGachaContent Data;
    GachaContentType ContentType{};
    int Amount() const { return Data.amount; }
};

/// A box of prizes, which is an item until the player opens it and gets one of them.
class GameGacha : public GameItem {
public:
    using PrizeAction = std::function<void(const PlayerDataUpdatedData&, const GameGachaContent&)>;

    Event<const GameGachaContent& /*gachaContent*/> OnGachaContent;

    /// The publisher draws. One box is opened after the other, so that each prize finds its `OnGachaResolve`.
    void Open(const std::string& reason, const std::string& location, const std::string& reasonDetails = "",
              PrizeAction OnGachaResolve = nullptr);
    using GameItem::Task;
    /// Has something done with the next prize of this box.
    void Task(PrizeAction OnResolve);

    /// The prize that a change tells of; none when it is another change, or could be two prizes.
    const GameGachaContent* findPrize(const PlayerDataUpdatedData& updatedData) const;
    void reportPrize(const PlayerDataUpdatedData& updatedData, const GameGachaContent& prize);
    void forgetPrizeActions() { _resolveContentActions.clear(); }

    void mirror(const TarvoItemData& record) override;

private:
    std::vector<GameGachaContent> _content;
    std::vector<PrizeAction> _resolveContentActions;
};

}  // namespace game
