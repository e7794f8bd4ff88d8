#pragma once

#include "engine/base/enums.h"
#include "game/backend/bridge/game_item.h"

#include <deque>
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

    /// The publisher draws, and `OnGachaResolve` hears once what was in this very box; never when it stays closed. When
    /// the game ends in between, the next start takes the prize in.
    void Open(const std::string& reason, const std::string& location, const std::string& reasonDetails = "",
              PrizeAction OnGachaResolve = nullptr);
    /// Takes in the prizes of boxes that an ended game has left, closed or open.
    static PrizeAction& takeInLeftPrize();
    /// Speaks up before somebody else opens a box: the next one to be opened tells of its prize here, too.
    void Task(PrizeAction OnResolve);
    using GameItem::Task;

    // It listens to the publisher while boxes of its kind are being opened
    void StartListening();
    void StopListening();
    /// Passes on the prize if the change is the answer to an opening.
    void OnGachaContentReceived(const std::string& reason, const PlayerDataUpdatedData& updatedData);
    void refuse(int request) override;
    void forgetRequests() override;
    void mirror(const TarvoItemData& record) override;

    /// The one currency or item of the box that the update tells of; none when it tells of none, or of several.
    const GameGachaContent* findPrize(const PlayerDataUpdatedData& updatedData) const;

private:
    friend struct BoxOpening;

    std::vector<GameGachaContent> _content;
    RequestsUnderWay<const PlayerDataUpdatedData&, const GameGachaContent&> _openings;
    /// For the boxes to come, one each.
    std::deque<PrizeAction> _tasks;
};

}  // namespace game
