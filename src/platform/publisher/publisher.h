#pragma once

#include "engine/base/json.h"
#include "engine/base/service.h"
#include "platform/publisher/account.h"
#include "platform/publisher/ledger.h"
#include "platform/publisher/picture_cache.h"

#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A stand-in for the services of the publisher (`Tarvo`, `QORV`): calls go in by name, and messages come out on later
/// frames.
///
/// They keep books of the player's goods and a copy of the saved game, sell and raffle what is in the catalogue, and
/// show videos, splash screens and daily bonuses. `PublisherServer` says how well they work.
class Publisher : public engine::Service<Publisher> {
public:
    struct Message {
        std::string name, text;
    };
    struct TrackedEvent {
        std::string name, parameters;
    };
    /// The remote configuration of all environments.
    using Configuration = std::function<engine::Json()>;

    /// `folder` is apart from the device's own progress, so that a player who loses that gets it back from here.
    Publisher(const std::filesystem::path& folder, Catalogue catalogue, Configuration configuration);

    /// Runs one of the services' methods, which may answer at once with a text. What it brings about comes as messages.
    std::string call(std::string_view method, const engine::Json& arguments);
    /// What has come in by now, oldest first.
    std::vector<Message> takeMessages();

    /// Queues a message to the game; the driver also makes things happen by it.
    void send(std::string name, std::string text = "");

    /// A video has ended, or the player has closed it early.
    void endVideo(bool wasWatched);

    const Ledger& ledger() const { return ledger_; }
    /// The newest of the events that the game has reported, without proofs of purchases.
    const std::deque<TrackedEvent>& trackedEvents() const { return trackedEvents_; }

private:
    struct Method;
    static const std::map<std::string_view, Method>& methods();
    struct WaitingMessage : Message {
        std::uint64_t sentInFrame;
        double due;
    };

    // Goods
    /// Books a change that the game asks for, and answers it once, under the number that comes back, if any.
    std::string change(const std::string& reason, const std::function<engine::Json()>& goods);
    /// Makes the change, or throws a Refusal.
    engine::Json book(const std::function<engine::Json()>& goods);
    /// `request` is 0 for what the game hasn't asked for.
    void tellChange(engine::Json update, const std::string& reason, int request = 0);
    /// Puts the wallet, the inventory or both back to what a new player has.
    void resetGoods(bool ofWallet, bool ofInventory);

    // The player
    void sendUserData();
    std::string identity(const char* key);
    void logIn(const std::string& socialId, const std::string& socialProvider, const std::string& token);
    void playAsGuest();
    void logOut();
    void save(const std::string& game);
    void askWhichToKeep();
    void merge(const std::string& data, const std::string& which);
    void reset();
    void keepGift(const std::string& message);
    void claimGift(const std::string& token, const std::string& rewardType);
    void offerGiftsAgain();

    // What the services show
    void playVideo();
    void requestDailyBonus();
    /// There is one bonus a day, whether or not the player came yesterday; none on the first day.
    bool isBonusDue();
    std::string dailyBonus() const;
    void collectDailyBonus();
    std::size_t collectedBonuses() const;
    void showSplashScreen(const std::string& type);
    /// Whether this splash screen is news that was shown before. Asking marks it as shown.
    bool isOldNews(const std::string& type, const engine::Json& screen);

    void track(const std::string& name, const std::string& parameters);

    Ledger ledger_;
    Account account_;
    Configuration configuration_;
    std::deque<WaitingMessage> messages_;
    std::deque<TrackedEvent> trackedEvents_;
    PictureCache pictures_;
    /// The names of the newest calls.
    std::deque<std::string> calls_;
    int lastRequest_ = 0;
    bool hasSentConfiguration_ = false;
    /// The player has been asked which hospital to keep, and hasn't answered yet.
    bool isAsking_ = false;
};

}  // namespace platform
