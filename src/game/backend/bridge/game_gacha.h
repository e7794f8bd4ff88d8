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

/// A gacha is a box of prizes (folder, book bag, trunk, parcel): an item until the player opens it and gets one prize.
class GameGacha : public GameItem {
public:
    using PrizeAction = std::function<void(const PlayerDataUpdatedData&, const GameGachaContent&)>;

    Event<const GameGachaContent& /*gachaContent*/> OnGachaContent;
    /// All prizes of which the box holds one.
    const std::vector<GameGachaContent>& Content() const { return _content; }

    /// The publisher draws, and `OnGachaResolve` hears once what was in this very box; never when it stays closed. When
    /// the game ends in between, the next start takes the prize in.
    void Open(const std::string& reason, const std::string& location, const std::string& reasonDetails = "",
              PrizeAction OnGachaResolve = nullptr);
    /// Takes in the prizes of boxes that an ended game has left, closed or open.
    static PrizeAction& takeInLeftPrize();
    /// `OnResolve` hears of the prize of the next box of this kind, whoever opens it.
    void Task(PrizeAction OnResolve);
    using GameItem::Task;

    // The entry listens to the publisher while boxes of its kind are being opened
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
    /// The actions that `Task` has taken, one for each box that is opened next.
    std::deque<PrizeAction> _tasks;
};

}  // namespace game
