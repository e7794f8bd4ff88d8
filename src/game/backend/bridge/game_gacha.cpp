/*
 * Opens boxes and brings each prize to whoever asked. Open() places a BoxOpening as an order; its
 * ask() sends the request and leaves callbacks in the box's _openings under the request's number.
 * OnGachaContentReceived() finds the prize in the answer and grants the opening, which stores the
 * taking-in of the prize for fulfil() to run. What was queued with Task() is handed out to
 * openings one by one, oldest first.
 */
#include "game/backend/bridge/game_gacha.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/profile/kept_order.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

template <class Record>
std::ptrdiff_t timesTold(const std::vector<Record>& changes, const TarvoGachaContent& content) {
    // Both have to agree: a content of 3 pieces isn't found in a change of 2 with the same id.
    return std::ranges::count_if(
        changes, [&](const Record& change) { return change.id == content.id && change.delta == content.amount; });
}

}  // namespace

/// A box that is opened once, and whose prize is taken in once.
struct BoxOpening {
    std::string id, box, reason, location, details;
    DESCRIBE(id, box, reason, location, details)

    /// Of whoever opens it; left out after a kill.
    GameGacha::PrizeAction takeIn = GameGacha::takeInLeftPrize();
    /// What has come out.
    std::shared_ptr<std::function<void()>> prize = std::make_shared<std::function<void()>>();

    void ask(const OrderAnswer& answer) const {
        const auto gacha = GameData::Gachas()->get(box);
        // A box that isn't in the catalogue is refused without a request.
        if (!gacha) return answer.refused();
        gacha->StartListening();
        const int request = Tarvo::Answers().numberOfOpening(
            Tarvo::PlayerData().OpenGacha(gacha->Data.id, reason, location, details, id),
            [gacha](const PlayerDataUpdatedData& update) { return gacha && gacha->findPrize(update); });
        // The order is captured as a copy, but `prize` is shared, so what is stored here reaches
        // the original's fulfil() too. It refers to the update and the content without copying
        // them, so it must run while this answer is being handled.
        gacha->_openings.add(
            request,
            [order = *this, answer](const PlayerDataUpdatedData& update, const GameGachaContent& content) {
                *order.prize = [&] { order.takeIn(update, content); };
                answer.granted();
            },
            answer.refused);
    }
    // Needs a granted answer first: until then the function is empty, and calling it throws.
    void fulfil() const { (*prize)(); }
};

namespace {

class BoxOpenings : public KeptOrder<BoxOpening> {
public:
    BoxOpenings() : KeptOrder("boxOpening", Game) {}

    /// Boxes are opened as soon as the player has them. Those that are still closed were left by a game that ended.
    void takeUp() override {
        KeptOrder::takeUp();
        for (const auto& [id, box] : GameData::Gachas()->Data()) {
            const auto isOfThisKind = [&](const BoxOpening& opening) { return opening.box == box->Data.name; };
            const auto opened = std::ranges::count_if(underWay(), isOfThisKind);
            // With three boxes and one opening of them under way, two are opened here.
            for (auto left = box->CurrentAmount() - opened; left > 0; --left)
                box->Open(PlayerDataUpdateReasons::OpenGacha, Constants::QORV_INITIALIZATION, "",
                          GameGacha::takeInLeftPrize());
        }
    }
};
BoxOpenings openings;

}  // namespace

// Answers a reference, so assigning to it changes what later openings start with; those already
// made keep their copy.
GameGacha::PrizeAction& GameGacha::takeInLeftPrize() {
    static PrizeAction takeIn = [](const auto&, const auto&) {};
    return takeIn;
}

void GameGacha::Open(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                     PrizeAction OnGachaResolve) {
    PrizeAction task;
    // The oldest task goes to this opening alone and runs before OnGachaResolve.
    if (!_tasks.empty()) {
        task = std::move(_tasks.front());
        _tasks.pop_front();
    }
    BoxOpening opening{"", Data.name, reason, location, reasonDetails};
    opening.takeIn = [task = std::move(task), resolve = std::move(OnGachaResolve)](const auto& update,
                                                                                   const auto& prize) {
        for (const PrizeAction& action : {task, resolve})
            if (action) guarded("prize action", [&] { action(update, prize); });
    };
    openings.place(std::move(opening));
}

void GameGacha::Task(PrizeAction OnResolve) {
    if (OnResolve) _tasks.push_back(std::move(OnResolve));
}

void GameGacha::StartListening() {
    // Each opening starts listening again; removing first keeps it at one listener, so that no
    // answer is handled twice.
    StopListening();
    Tarvo::Answers().OnUpdated.add(this, &GameGacha::OnGachaContentReceived);
}

void GameGacha::StopListening() { Tarvo::Answers().OnUpdated.removeAllOf(this); }

void GameGacha::OnGachaContentReceived(const std::string& /*reason*/, const PlayerDataUpdatedData& updatedData) {
    if (!_openings.contains(updatedData.request)) return;
    const GameGachaContent* prize = findPrize(updatedData);
    if (!prize) {
        GameLog::Log("[BACKEND] Couldn't find expected gacha in PlayerDataUpdatedData {}", Data.name);
        return refuse(updatedData.request);
    }
    OnGachaContent.raise(*prize);
    _openings.grant(updatedData.request, updatedData, *prize);
    // Other openings of the same box may still wait for their answers.
    if (_openings.isEmpty()) StopListening();
}

// The prize is recognised by id and amount: with 50 cash and 3 of an item as contents, a change of
// +3 of that item is one match and thus the prize. If the update has both, there are two matches
// and the answer is none. The pointer leads into _content, which the next mirror() empties.
const GameGachaContent* GameGacha::findPrize(const PlayerDataUpdatedData& updatedData) const {
    const GameGachaContent* prize = nullptr;
    std::ptrdiff_t matches = 0;
    for (const GameGachaContent& content : _content) {
        if (content.ContentType == GachaContentType::CURRENCY)
            matches += timesTold(updatedData.currencies, content.Data);
        if (content.ContentType == GachaContentType::ITEM) matches += timesTold(updatedData.items, content.Data);
        if (matches > 0 && !prize) prize = &content;
    }
    return matches == 1 ? prize : nullptr;
}

// The collection calls this on each of its boxes, so the number may belong to another's request.
void GameGacha::refuse(int request) {
    GameItem::refuse(request);
    _openings.refuse(request);
    if (_openings.isEmpty()) StopListening();
}

void GameGacha::forgetRequests() {
    GameItem::forgetRequests();
    _openings.clear();
    _tasks.clear();
    StopListening();
}

void GameGacha::mirror(const TarvoItemData& record) {
    GameItem::mirror(record);
    _content.clear();
    // value() throws for an unknown type, which keeps the box out of the collection.
    for (const TarvoGachaContent& content : record.content)
        _content.push_back({content, enumValue<GachaContentType>(content.type).value()});
}

}  // namespace game
