/*
 * Answers the game's calls to the publisher's services. call() looks a name up in the table of
 * methods() and runs the entry, or sends the entry's failure message when the server can't be
 * reached. Text that is ready at once is returned; the rest is queued by send() and handed out by
 * takeMessages() in a later frame. Purchases, gifts and bonuses go through book() inside a
 * transaction and are told only after the commit. isAsking_ marks an open question of which saved
 * game to keep, and save() hands nothing in while it stands.
 */
#include "platform/publisher/publisher.h"

#include "engine/assets/content.h"
#include "engine/base/clock.h"
#include "engine/base/date_time.h"
#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "platform/new_number.h"
#include "platform/outside.h"
#include "platform/publisher/native_screens.h"
#include "platform/publisher/splash_screen_card.h"
#include "platform/publisher/website.h"
#include "platform/publisher_server.h"
#include "platform/social_network/social_network.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <limits>
#include <utility>

namespace platform {

using engine::Json;

namespace {

// Limits both calls_ and trackedEvents_: when entry 1001 comes, the oldest goes.
constexpr std::size_t longestRecord = 1000;
// What getPrivValue answers as long as the books hold no choice.
const std::string neverChosen = "-1";

// The id is the reason of a Refusal where there is one, 2 for a login that isn't confirmed, and 1
// for a failure of the server or the books.
Json error(int id, std::string_view name, std::string_view message) {
    return {{"id", id}, {"name", name}, {"message", message}};
}

const Json& serverIsAway() {
    static const Json text = error(1, "ServerError", "The server can't be reached");
    return text;
}

// A string is taken without the quotes and escapes that dump() would add: "abc" gives abc, while
// {"a":1} gives its JSON text.
std::string plain(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// The number 0 stands for a request without a number, and becomes an empty text.
std::string textOfNumber(int request) { return request == 0 ? "" : std::to_string(request); }

/// What the player can be shown: daily bonuses and splash screens.
Json offers() { return engine::Content::get().json("config/offers.json"); }

// Whole days in UTC, so the day changes at midnight UTC and not at the player's midnight.
std::int64_t today() { return engine::DateTime::utcNow().ticks() / engine::TimeSpan::ticksPerDay; }

/// What a change is known by when it is asked for again: its payment, which may bring several goods. Empty for what
/// isn't bought with money.
std::string receipt(const Json& arguments, std::size_t place, std::string_view kind) {
    // The payment is optional: a list of arguments that ends before its place counts as no
    // payment.
    const std::string payment = arguments.size() > place ? arguments[place].get<std::string>() : "";
    // Kind and number are part of it, so that the several goods of one payment don't pass for
    // repeats of each other. Payment "T1" for currency 3 gives "T1 currency 3", and for item 3 "T1
    // item 3".
    return payment.empty() ? "" : fmt::format("{} {} {}", payment, kind, arguments[0].get<int>());
}

bool isKindOfGoods(const Json& type) { return type == "CURRENCY" || type == "ITEM" || type == "GACHA"; }

/// Gifts come from outside. One that counts names itself, and gives some of each of its goods.
bool isGift(const Json& offer) {
    // Negative numbers and fractions are parsed as other kinds of number and fail the first test.
    // The upper bound matters because goods are booked with int.
    const auto isCount = [](const Json& value) {
        return value.is_number_unsigned() && value <= std::numeric_limits<int>::max();
    };
    // The order counts: value() needs an object, and line["amount"] may be read only once isCount
    // has shown that the key is there.
    const auto gives = [&](const Json& line) {
        return line.is_object() && isKindOfGoods(line.value("type", Json())) && isCount(line.value("id", Json())) &&
               isCount(line.value("amount", Json())) && line["amount"] > 0;
    };
    // Null fails here too. That is how claimGift() and offerGiftsAgain() pass over a gift that has
    // been given, whose entry is null.
    if (!offer.is_object() || !offer.value("token", Json()).is_string()) return false;
    const Json goods = offer.value("reward", Json());
    // all_of holds for an empty list, so emptiness is tested on its own.
    return goods.is_array() && !goods.empty() && std::ranges::all_of(goods, gives);
}

}  // namespace

// ---- Calls and messages ----

struct Publisher::Method {
    using Run = std::function<std::string(Publisher&, const Json& arguments)>;
    // Not explicit, so that the table can write an entry as {nothing}. Without a second argument
    // the failure has no name, which call() reads as needing no server.
    Method(Run action, Message answerWithoutServer = {})
        : run(std::move(action)), failure(std::move(answerWithoutServer)) {}

    // The returned text goes straight back to the caller of call(); whatever comes later has to be
    // sent as a message.
    Run run;
    /// What comes instead when the server can't be reached; nothing for what the device does on its own.
    Message failure;
};

// The table is built at the first call and kept for good. The small helpers above it make its
// entries, and those capture by copy because they outlive the helpers. An entry's second part is
// the message for a server that can't be reached, and its presence alone makes the method depend
// on the server.
const std::map<std::string_view, Publisher::Method>& Publisher::methods() {
    // Turns a function without a result into a Run that returns an empty text, for methods that
    // answer by message or not at all.
    const auto action = [](auto run) {
        return [run](Publisher& self, const Json& arguments) {
            run(self, arguments);
            return std::string();
        };
    };
    // Sends a fixed message whatever the arguments are.
    const auto says = [action](std::string message, std::string text = "") {
        return action([message, text](Publisher& self, const Json&) { self.send(message, text); });
    };
    const auto keeps = [action](const char* key) {
        return action([key](Publisher& self, const Json& arguments) {
            self.ledger_.books().setText(key, plain(arguments.at(0)));
        });
    };
    const auto hasKept = [](const char* key) {
        return [key](Publisher& self, const Json&) { return self.ledger_.books().text(key); };
    };
    // An id that the game has only linked is no login.
    const auto linkedOr = [](const char* linkedKey, const char* loginKey) {
        // The linked value wins over that of the login. isLoggedIn reads only "socialId", so
        // linking alone doesn't change its answer.
        return [=](Publisher& self, const Json&) {
            const std::string linked = self.ledger_.books().text(linkedKey);
            return linked.empty() ? self.ledger_.books().text(loginKey) : linked;
        };
    };
    // Number and amount come first, the reason third, and the number of a payment last.
    const auto changes = [](std::string_view kind, Json (Ledger::*book)(int, int), int sign) {
        // One function of the ledger serves both directions by the sign: subtracting 50 of
        // currency 2 calls changeCurrency(2, -50).
        return [kind, book, sign](Publisher& self, const Json& arguments) {
            return self.change(arguments.at(2), [&] {
                const int id = arguments.at(0), amount = arguments.at(1);
                // Without this, subtracting -50 would add 50. It is thrown inside the function
                // given to change(), which turns it into a "UserDataError" for the game.
                if (amount < 0) throw Refusal(Refusal::WrongRequest, "amounts have no sign");
                // The payment is the sixth argument here. The receipt lets the ledger recognise a
                // purchase that is asked for a second time.
                return self.ledger_.once(receipt(arguments, 5, kind),
                                         [&] { return (self.ledger_.*book)(id, sign * amount); });
            });
        };
    };
    const auto buysBundle = [](Publisher& self, const Json& arguments) {
        // Bundles have no amount, so the reason comes second and the payment fifth, one place
        // earlier than for currencies and items.
        return self.change(arguments.at(1), [&] {
            return self.ledger_.once(receipt(arguments, 4, "bundle"),
                                     [&] { return self.ledger_.buyBundle(arguments.at(0)); });
        });
    };
    const auto opensBox = [](Publisher& self, const Json& arguments) {
        return self.change(arguments.at(1), [&] {
            // Refused from within change(), so that the game hears of it in the same way as of any
            // other refusal.
            if (!PublisherServer::numbersRequests && arguments.size() > 4)
                throw Refusal(Refusal::WrongRequest, "boxes are opened without a transaction");
            return self.ledger_.openBoxOnce(receipt(arguments, 4, "box"), arguments.at(0));
        });
    };
    const auto limits = [action](const std::string* (NumberedCatalogue::*nameOf)(int) const) {
        // A number that the catalogue doesn't have gives a null name, and the call then does
        // nothing and sends nothing.
        return action([nameOf](Publisher& self, const Json& arguments) {
            if (const std::string* name = (self.ledger_.catalogue().*nameOf)(arguments.at(0)))
                self.ledger_.books().setLimit(*name, arguments.at(1));
        });
    };
    // The dialogs get the whole list of arguments and pick out what they need themselves.
    const auto shows = [action](void (*dialog)(const Json&)) {
        return action([dialog](Publisher&, const Json& arguments) { dialog(arguments); });
    };
    const auto nothing = action([](Publisher&, const Json&) {});
    // The failure message for methods whose error text is the plain "ServerError". Those that need
    // another form write their Message out in the table.
    const auto fails = [](std::string message) { return Message{std::move(message), serverIsAway().dump()}; };

    static const std::map<std::string_view, Method> all{
        // Start and privacy
        {"setPluginInformation", {nothing}},
        {"checkPrivacyPolicy", {says("PrivacyPolicyStatus", "true")}},
        {"showPrivacyPolicySettings", {nothing}},
        {"savePrivValue", {keeps("privacy")}},
        {"getPrivValue", {[](Publisher& self, const Json&) {
             const std::string choice = self.ledger_.books().text("privacy");
             return choice.empty() ? neverChosen : choice;
         }}},
        {"init", {[](Publisher&, const Json&) { return PublisherServer::numbersRequests ? "true" : ""; }}},
        {"registerDevice", {nothing}},
        {"requestServerTime",
         {action([](Publisher& self, const Json&) {
              self.send("ServerTimeRequestSuccess", std::to_string(engine::DateTime::utcNow().toUnixMilliseconds()));
          }),
          fails("ServerTimeRequestFailed")}},

        // Configuration and catalogue
        {"requestGameConfig", {says("ConfigUpdated"), fails("ConfigError")}},
        {"getConfigAll", {[](Publisher& self, const Json&) { return self.configuration_().dump(); }}},
        {"getConfigValue", {[](Publisher& self, const Json& arguments) {
             // An unknown key gives null and in the end an empty text. It is kept away from
             // merge_patch, because a patch that is an object would turn null into an object.
             Json value = self.configuration_().value(arguments.at(0).get<std::string>(), Json());
             if (!value.is_null()) value.merge_patch(PublisherServer::configurationPatch);
             return value.is_null() ? "" : value.dump();
         }}},
        {"getTarvoGameData", {[](Publisher& self, const Json&) { return self.ledger_.catalogue().gameData().dump(); }}},
        {"requestPackages", {says("PackagesAvailable"), {"PackagesNotAvailable", ""}}},
        {"getAllPackages", {[](Publisher& self, const Json&) { return self.ledger_.catalogue().packages().dump(); }}},
        {"getPackage", {[](Publisher& self, const Json& arguments) {
             // Compared as JSON, so the argument must have the same type as "packageId": the text
             // "7" doesn't find the number 7.
             for (const Json& package : self.ledger_.catalogue().packages())
                 if (package["packageId"] == arguments.at(0)) return package.dump();
             return std::string();
         }}},

        // This publisher has no promotions, bundles or events of its own
        {"getBundlePromotion", {nothing}},
        {"getPackagePromotion", {nothing}},
        {"showPromotionScreen", {says("SplashScreenNotAvailable")}},
        {"openLiveEvent", {says("LiveEventNotAvailable")}},
        {"getLiveEventConfig", {nothing}},
        {"getLiveEventStartDate", {nothing}},
        {"getLiveEventEndDate", {nothing}},
        {"showTieredEventProgress", {says("TieredEventsNotAvailable")}},
        {"requestPromotions", {says("PromotionsNotAvailable")}},
        {"getAllPromotions", {nothing}},
        {"requestAssetBundles", {says("AssetBundlesNotAvailabl")}},
        {"getAssetBundles", {nothing}},
        {"requestLiveEvent", {says("LiveEventNotAvailable")}},
        {"requestTieredEvents", {says("TieredEventsNotAvailable")}},
        {"getAllTieredEvents", {nothing}},
        {"getTieredEventProgress", {nothing}},

        // Pictures
        {"getImagePath",
         {[](Publisher& self, const Json& arguments) { return self.pictures_.pathOf(arguments.at(0)); }}},
        {"requestImage", {action([](Publisher& self, const Json& arguments) {
             self.pictures_.request(arguments.at(0), arguments.at(1), arguments.at(2));
         })}},
        {"preloadItemAndBundleImages",
         {action([](Publisher& self, const Json&) { self.pictures_.preload(self.ledger_.catalogue().gameData()); })}},
        {"clearDiskCache", {action([](Publisher& self, const Json&) { self.pictures_.clear(); })}},

        // Wallet and inventory
        {"getWallet", {[](Publisher& self, const Json&) { return self.ledger_.wallet().dump(); }}},
        {"getInventory", {[](Publisher& self, const Json&) { return self.ledger_.inventory().dump(); }}},
        {"addCurrencyToWallet", {changes("currency", &Ledger::changeCurrency, 1)}},
        {"subtractCurrencyFromWallet", {changes("currency", &Ledger::changeCurrency, -1)}},
        {"addItemToInventory", {changes("item", &Ledger::changeItem, 1)}},
        {"subtractItemFromInventory", {changes("item", &Ledger::changeItem, -1)}},
        {"buyBundle", {buysBundle}},
        {"openGacha", {opensBox}},
        {"setCurrencyLimit", {limits(&NumberedCatalogue::currency)}},
        {"setItemLimit", {limits(&NumberedCatalogue::item)}},
        {"resetWallet", {action([](Publisher& self, const Json&) { self.resetGoods(true, false); })}},
        {"resetInventory", {action([](Publisher& self, const Json&) { self.resetGoods(false, true); })}},
        {"resetPlayerData", {action([](Publisher& self, const Json&) { self.resetGoods(true, true); })}},

        // The player and the saved game
        {"requestUserData",
         {action([](Publisher& self, const Json&) { self.sendUserData(); }), fails("UserDataError")}},
        {"updatePlayerData", {nothing}},
        {"setPrivateGameState",
         {action([](Publisher& self, const Json& arguments) { self.save(plain(arguments.at(0))); })}},
        {"getPrivateGameState", {hasKept("private")}},
        {"setPublicGameState", {keeps("public")}},
        {"getPublicGameState", {hasKept("public")}},
        {"getTarvoUserId", {[](Publisher& self, const Json&) { return self.identity("player"); }}},
        {"getDeviceId", {[](Publisher& self, const Json&) { return self.identity("device"); }}},
        {"setUserId", {action([](Publisher& self, const Json& arguments) {
             // Only noted in the books. Unlike userLogin, this neither asks the network nor
             // touches the account.
             self.ledger_.books().setText("linkedProvider", plain(arguments.at(0)));
             self.ledger_.books().setText("linkedId", plain(arguments.at(1)));
         })}},
        {"getUserId", {linkedOr("linkedId", "socialId")}},
        {"getUserProvider", {linkedOr("linkedProvider", "socialProvider")}},
        {"getOtherUsersGameState", {action([](Publisher& self, const Json& arguments) {
             // The other players are made up, and have published nothing.
             self.send("OtherUsersGameStateLoaded",
                       Json{{"data", Json::object()}, {"provider", arguments.at(0)}}.dump());
         })}},
        {"isLoggedIn", {[](Publisher& self, const Json&) {
             return self.ledger_.books().text("socialId").empty() ? "false" : "true";
         }}},
        {"userLogin",
         {action([](Publisher& self, const Json& arguments) {
              self.logIn(arguments.at(0), arguments.at(1), arguments.at(2));
          }),
          fails("LoginFailed")}},
        {"userPlayAsGuest", {action([](Publisher& self, const Json&) { self.playAsGuest(); }), fails("LoginFailed")}},
        {"userLogout", {action([](Publisher& self, const Json&) { self.logOut(); }), fails("LogoutFailed")}},
        {"mergeUserData",
         {action([](Publisher& self, const Json& arguments) { self.merge(arguments.at(0), arguments.at(1)); }),
          {"UserDataMergeFailed", "{}"}}},
        {"resetData", {action([](Publisher& self, const Json&) { self.reset(); })}},
        {"claimToken",
         {action([](Publisher& self, const Json& arguments) { self.claimGift(arguments.at(0), arguments.at(1)); }),
          {"RewardTokenClaimFailed", Json{{"error", serverIsAway()}}.dump()}}},

        // What the services show
        {"requestRewardVideo", {says("AdAvailable", "rewardVideo"), {"AdNotAvailable", "rewardVideo"}}},
        {"playVideo",
         {action([](Publisher& self, const Json&) { self.playVideo(); }), {"AdNotAvailable", "rewardVideo"}}},
        {"requestMoreApps", {says("AdAvailable", "moreApps"), {"AdNotAvailable", "moreApps"}}},
        {"playMoreApps", {action([](Publisher&, const Json&) { native_screens::showMoreGames(); })}},
        {"requestAd",
         {action([](Publisher& self, const Json& arguments) { self.send("AdAvailable", arguments.at(1)); })}},
        {"requestDailyBonus",
         {action([](Publisher& self, const Json&) { self.requestDailyBonus(); }), fails("DailyBonusError")}},
        {"getDailyBonusConfig", {[](Publisher& self, const Json&) { return self.dailyBonus(); }}},
        {"showDailyBonus", {action([](Publisher&, const Json&) { native_screens::showDailyBonus(); })}},
        {"collectDailyBonus",
         {action([](Publisher& self, const Json&) { self.collectDailyBonus(); }), fails("DailyBonusError")}},
        {"requestSplashScreen",
         {action([](Publisher& self, const Json& arguments) { self.showSplashScreen(arguments.at(0)); }),
          fails("SplashScreenError")}},

        {"showNativeDialog", {shows(native_screens::showMessage)}},
        {"showMergeConflictDialog", {shows(native_screens::showMergeConflict)}},
        {"showSyncErrorDialog", {shows(native_screens::showSyncError)}},
        {"showUnauthorizedDialog", {shows(native_screens::showUnauthorized)}},
        {"showHelpCenterWebView", {action([](Publisher&, const Json& arguments) { website::open(arguments.at(0)); })}},

        // The device
        {"requestDangerousPermission", {action([](Publisher& self, const Json& arguments) {
             self.send("PermissionResponse", Json{{"permission", arguments.at(0)}, {"granted", true}}.dump());
         })}},
        // The publisher sends no notifications, and has one server and one maker of videos.
        {"enableNotifications", {nothing}},
        {"disableNotification", {nothing}},
        {"setProductionEnvironment", {nothing}},
        {"setStagingEnvironment", {nothing}},
        {"startAdTestA", {nothing}},
        {"startAdTestB", {nothing}},
        {"startAdTestC", {nothing}},

        // Records
        {"getLog", {[](Publisher& self, const Json&) { return fmt::format("{}", fmt::join(self.calls_, "\n")); }}},
        {"clearLog", {action([](Publisher& self, const Json&) { self.calls_.clear(); })}},
        {"trackEvent",
         {action([](Publisher& self, const Json& arguments) { self.track(arguments.at(0), arguments.at(1)); })}},
    };
    return all;
}

// The pictures send their messages through a captured pointer to this object, so it must stay at
// the address where it was built.
Publisher::Publisher(const std::filesystem::path& folder, Catalogue catalogue, Configuration configuration)
    : ledger_(folder, std::move(catalogue)),
      account_(ledger_, folder),
      configuration_(std::move(configuration)),
      pictures_(folder / "pictures",
                [this](std::string name, std::string text) { send(std::move(name), std::move(text)); }) {}

// The way in for each call of the game. The result is the method's immediate answer, or an empty
// text for an unknown name, for a server that can't be reached and for methods that answer by
// message.
std::string Publisher::call(std::string_view name, const Json& arguments) {
    const auto found = methods().find(name);
    if (found == methods().end()) {
        engine::log::warning("The publisher's services don't know {}", name);
        return "";
    }
    // Recorded before the state of the server is looked at, so getLog also shows calls that went
    // unanswered. Unknown names aren't recorded.
    calls_.emplace_back(name);
    if (calls_.size() > longestRecord) calls_.pop_front();
    const auto& [run, failure] = found->second;
    const bool needsServer = !failure.name.empty();
    // A silent server sends not even a failure, and the game is left waiting.
    if (needsServer && PublisherServer::mood == ServerMood::Silent) return "";
    // ServerMood::Refuses isn't stopped here: such calls run, and book() turns down their change
    // of goods.
    if (needsServer && (PublisherServer::mood == ServerMood::Fails || !Outside::isReachable())) {
        send(failure.name, failure.text);
        return "";
    }
    return run(*this, arguments);
}

// Queues a message with the frame and the time from which takeMessages() may hand it out.
void Publisher::send(std::string name, std::string text) {
    // A gift is kept before its message is queued, and before the text is moved away. The message
    // goes to the game even if keepGift() turns the gift down.
    if (name == "RewardTokenReceived") keepGift(text);
    const auto& clock = engine::Clock::get();
    messages_.push_back(
        {{std::move(name), std::move(text)}, clock.frame(), clock.realTime() + PublisherServer::seconds});
}

std::vector<Publisher::Message> Publisher::takeMessages() {
    // Finished downloads queue their messages now, in the current frame, so these leave at the
    // next frame at the earliest.
    pictures_.update();
    const auto& clock = engine::Clock::get();
    std::vector<Message> taken;
    // Looks only at the front, so messages keep their order and one that isn't due holds back
    // those behind it. Sent in frame 10 at 5.0 s with a delay of 0.5 s, a message leaves in frame
    // 11 or later, once the clock shows 5.5 s. Even without a delay it never leaves in the frame
    // in which it was sent, so a call is over before its answer comes.
    while (!messages_.empty() && messages_.front().sentInFrame < clock.frame() &&
           messages_.front().due <= clock.realTime()) {
        taken.push_back(std::move(messages_.front()));
        messages_.pop_front();
    }
    // The game keeps what it hears of, and that outlasts a loss of power. So the books must do so first.
    if (!taken.empty()) engine::guarded("the publisher's books", [this] { ledger_.books().flushGoods(); });
    return taken;
}

// ---- Goods ----

std::string Publisher::change(const std::string& reason, const std::function<Json()>& goods) {
    // Refused requests use up a number as well, since it is drawn before anything is tried. It is
    // 0 where requests have no numbers.
    const int request = PublisherServer::numbersRequests ? ++lastRequest_ : 0;
    const auto refuse = [&](Json why) {
        if (request != 0) why["request"] = request;
        send("UserDataError", why.dump());
    };
    try {
        // The goods and the account's note of the change belong to one transaction. An exception
        // from either leaves this block before commit().
        auto transaction = ledger_.books().together();
        const Json update = book(goods);
        account_.noteChange();
        transaction.commit();
        // Told only after the commit, so the game never hears of a change that the books haven't
        // taken.
        tellChange(update, reason, request);
    } catch (const Refusal& refusal) {
        // A refusal is an ordinary answer and isn't logged, unlike the failures below.
        refuse(error(refusal.reason, "Refused", refusal.what()));
    } catch (const std::exception& problem) {
        engine::log::error("The publisher's books take no change: {}", problem.what());
        refuse(error(1, "ServerError", problem.what()));
    }
    // Returned after a refusal too, so the game can match the number with the "request" in the
    // message that follows.
    return textOfNumber(request);
}

// The one place where a server that refuses takes effect, shared by purchases, gifts and bonuses.
// It throws inside the caller's transaction, so this runs through the same steps as a refusal by
// the ledger.
Json Publisher::book(const std::function<Json()>& goods) {
    if (PublisherServer::mood == ServerMood::Refuses) throw Refusal(Refusal::NotEnough, "refused");
    return goods();
}

void Publisher::tellChange(Json update, const std::string& reason, int request) {
    // The update is this function's own copy, so the additions don't reach the caller's. Below, a
    // missing list of items or currencies counts as empty, since operator[] adds it as null.
    update["reason"] = reason;
    if (request != 0) update["request"] = request;
    // An empty box is the only thing that changes nothing worth telling.
    if (update["items"].empty() && update["currencies"].empty())
        send("PlayerDataEmptyGacha", textOfNumber(request));
    else
        send("PlayerDataUpdated", update.dump());
}

// Puts balances back to their initial values, empties the inventory, or does both. A currency that
// began with 10 and stands at 250 returns to 10, and its other fields stay.
void Publisher::resetGoods(bool ofWallet, bool ofInventory) {
    Json wallet = ledger_.wallet();
    if (ofWallet)
        for (Json& currency : wallet["currencies"]) currency["currentBalance"] = currency["initialValue"];
    // The ledger takes wallet and inventory together, so the half that isn't reset is written back
    // as it was.
    ledger_.replace(wallet, ofInventory ? Json::object() : ledger_.inventory());
    account_.noteChange();
    send("UserDataAvailable");
}

// ---- Gifts: by token, what is still due, or nothing once the player has it ----

void Publisher::keepGift(const std::string& message) {
    // Text that can't be parsed becomes null, which isGift() turns down like any other nonsense.
    const Json offer = engine::foreignJsonOrNull(message);
    if (!isGift(offer)) return engine::log::warning("A gift link is turned down: it makes no sense, or gives nothing");
    Json gifts = ledger_.books().json("gifts");
    // The token of a gift that has been given is still there with null as its value, so the same
    // link brings nothing a second time.
    if (gifts.contains(offer.at("token").get<std::string>())) return;
    gifts[offer["token"].get<std::string>()] = offer;
    ledger_.books().setText("gifts", gifts.dump());
}

// Gives a kept gift once. The reward type is only passed back to the game in the answer.
void Publisher::claimGift(const std::string& token, const std::string& rewardType) {
    const auto fail = [&](int id, const char* why) {
        send("RewardTokenClaimFailed", Json{{"rewardType", rewardType}, {"error", error(id, "Claimed", why)}}.dump());
    };
    Books& books = ledger_.books();
    Json gifts = books.json("gifts");
    // Null both for a token that was never kept and for one whose gift has been given, so both get
    // the same refusal.
    const Json gift = gifts.value(token, Json());
    if (!isGift(gift)) return fail(Refusal::WrongRequest, "unknown gift, or given already");
    try {
        auto transaction = books.together();
        // Set to null and not erased, because keepGift() knows a used token by its key. This is in
        // one transaction with the goods, so a failure before the commit doesn't use the gift up.
        gifts[token] = nullptr;
        books.setText("gifts", gifts.dump());
        const Json update = book([&] { return ledger_.give(gift["reward"]); });
        account_.noteChange();
        transaction.commit();
        // The goods are told first, and the claim itself after them.
        tellChange(update, "Deeplink From Client");
        send("RewardTokenClaimed", Json{{"reward", gift["reward"]}, {"rewardType", rewardType}}.dump());
    } catch (const Refusal& refusal) {
        fail(refusal.reason, refusal.what());
    } catch (const std::exception& problem) {
        engine::log::error("The publisher's books take no gift: {}", problem.what());
        fail(1, problem.what());
    }
}

void Publisher::offerGiftsAgain() {
    const Json gifts = ledger_.books().json("gifts");
    // Entries of given gifts are null and are skipped. The others pass through send() and so
    // through keepGift(), which finds their tokens and changes nothing.
    for (const auto& [token, gift] : gifts.items())
        if (isGift(gift)) send("RewardTokenReceived", gift.dump());
}

// ---- The player ----

void Publisher::sendUserData() {
    // True for the first request and for the first one after reset(). That one catches up with the
    // account, while later ones hand in what the books hold. If either gives false, or a question
    // is still open, the game gets the conflict instead of "UserDataAvailable".
    const bool isFirst = !std::exchange(hasSentConfiguration_, true);
    if (isFirst) {
        // Configuration and catalogue are announced ahead of the player's data, and messages keep
        // their order.
        send("ConfigUpdated");
        send("TarvoGameDataAvailable");
    }
    // Later on, the game is being played with what the books say.
    if (isAsking_ || !(isFirst ? account_.catchUp() : account_.handIn())) return askWhichToKeep();
    if (isFirst) offerGiftsAgain();
    send("UserDataAvailable");
}

std::string Publisher::identity(const char* key) {
    std::string id = ledger_.books().text(key);
    // Made when first asked for and then kept, so later calls give the same number. "player" and
    // "device" each have their own.
    if (id.empty()) ledger_.books().setText(key, id = newNumber());
    return id;
}

void Publisher::logIn(const std::string& socialId, const std::string& socialProvider, const std::string& token) {
    // An unconfirmed login leaves the account as it was.
    if (!SocialNetwork::confirms(socialId, token))
        return send("LoginFailed", error(2, "Unauthorized", "The network doesn't know this player").dump());
    account_.enter(socialId, socialProvider);
    send("LoginSuccessful",
         Json{{"resetData", false}, {"isGuest", false}, {"socialProvider", socialProvider}, {"socialId", socialId}}
             .dump());
    // The login has succeeded by then even if the saved games disagree; the conflict follows as a
    // message of its own.
    if (!account_.handIn()) askWhichToKeep();
}

void Publisher::playAsGuest() {
    // An open question concerned the account that is being left, so it is dropped.
    isAsking_ = false;
    account_.enter("", "");
    send("LoginSuccessful", Json{{"resetData", false}, {"isGuest", true}}.dump());
}

void Publisher::logOut() {
    // The same steps as for a guest; only the message differs.
    isAsking_ = false;
    account_.enter("", "");
    send("LogoutSuccessful");
}

void Publisher::save(const std::string& game) {
    // Written to the books first, so the game is kept even when it can't be handed in.
    ledger_.books().setText("private", game);
    account_.noteChange();
    // setPrivateGameState has no failure message, so call() lets it through in each mood and the
    // server is checked here. Moods other than Answers, Refuses included, count as out of reach.
    const bool isReachable = PublisherServer::mood == ServerMood::Answers && Outside::isReachable();
    if (isReachable && !isAsking_ && !account_.handIn()) askWhichToKeep();
}

void Publisher::askWhichToKeep() {
    // Stays set until merge() succeeds or playAsGuest(), logOut() or reset() clears it. Until then
    // sendUserData() repeats the question.
    isAsking_ = true;
    send("UserDataMergeConflict", account_.conflict().dump());
}

void Publisher::merge(const std::string& data, const std::string& which) {
    try {
        // Only "local" keeps the game on this device. With any other word the data is parsed and
        // kept, so for "local" the data isn't even read.
        which == "local" ? account_.keepLocal() : account_.keepRemote(engine::parseForeignJson(data));
    } catch (const std::exception& problem) {
        engine::log::error("The chosen hospital can't be kept: {}", problem.what());
        // Returns with isAsking_ still set, so the question remains open and can be answered
        // again.
        return send("UserDataMergeFailed", "{}");
    }
    isAsking_ = false;
    send("UserDataMergeSuccessful");
    send("UserDataAvailable");
}

void Publisher::reset() {
    account_.drop();
    // Clearing hasSentConfiguration_ makes the next requestUserData run as a first one, with
    // configuration, catching up and gifts.
    isAsking_ = hasSentConfiguration_ = false;
}

// ---- What the services show ----

void Publisher::playVideo() {
    // Starts the video and returns at once. How it ended is told later by endVideo().
    engine::World::get().keep(engine::World::get().instantiate("RewardVideo"));
    send("AdStart");
}

void Publisher::endVideo(bool wasWatched) {
    Json answer{{"type", "rewardVideo"}, {"reason", "close"}, {"network", "Whiskerfield"}};
    // The "reward" key is there only after a watched video; otherwise the answer leaves it out
    // entirely.
    if (wasWatched) answer["reward"] = {{"currencyName", ""}, {"currencyId", ""}, {"reward", 1}};
    send("AdFinished", answer.dump());
}

// Compares today with the day kept as "bonusDay", which collectDailyBonus() sets. The check can
// write to the books, so it isn't a mere question.
bool Publisher::isBonusDue() {
    Books& books = ledger_.books();
    const std::optional<std::int64_t> kept = books.number("bonusDay");
    // Say today is day 100. A kept 99 is due and 100 isn't. With nothing kept, 100 is stored and
    // the bonus is due from day 101. A kept 150 is cut to 101, so the bonus is due from day 102.
    const std::int64_t last = kept.value_or(today());
    // A clock that was far ahead costs one day, and one that goes to and fro brings nothing.
    if (!kept || last > today() + 1) books.setText("bonusDay", std::to_string(std::min(last, today() + 1)));
    return last < today();
}

// The first request of all stores today as the "bonusDay", so the bonus becomes available on the
// following day.
void Publisher::requestDailyBonus() {
    if (isBonusDue())
        send("DailyBonusAvailable", "assetBundle");
    else
        send("DailyBonusNotAvailable");
}

std::string Publisher::dailyBonus() const {
    const Json bonuses = offers()["dailyBonus"];
    // Starts over after the last day. With 7 bonuses and 9 collected, 9 % 7 is 2: days 1 and 2 are
    // collected, day 3 is collectible and the rest are inactive. The list must not be empty, as
    // its size is the divisor. "collectible" marks the next bonus, whether or not it is due today.
    const std::size_t next = collectedBonuses() % bonuses.size();
    Json days = Json::array();
    for (const Json& goods : bonuses) {
        // The size before the push counts from 0, as next does; the game is shown days from 1.
        const std::size_t day = days.size();
        days.push_back({{"day", day + 1},
                        {"status", day < next    ? "collected"
                                   : day == next ? "collectible"
                                                 : "inactive"},
                        {"collectibles", ledger_.catalogue().lines(goods)}});
    }
    return Json{{"url", "dailybonus"}, {"type", "assetBundle"}, {"days", days}}.dump();
}

void Publisher::collectDailyBonus() {
    Books& books = ledger_.books();
    // With no day kept the bonus is given straight away. Asking isBonusDue() then would store
    // today and deny it.
    if (!books.text("bonusDay").empty() && !isBonusDue()) return send("DailyBonusNotAvailable");
    const Json bonuses = offers()["dailyBonus"];
    // Chosen by the same rule as the "collectible" day in dailyBonus(), and before the count goes
    // up.
    const Json goods = ledger_.catalogue().lines(bonuses[collectedBonuses() % bonuses.size()]);
    try {
        auto transaction = books.together();
        // Day and count are written in one transaction with the goods. If book() throws, commit()
        // isn't reached.
        books.setText("bonusDay", std::to_string(today()));
        books.setText("bonuses", std::to_string(collectedBonuses() + 1));
        const Json update = book([&] { return ledger_.give(goods); });
        account_.noteChange();
        transaction.commit();
        // The changed goods are told first, then what the bonus was, and last that its screen is
        // closed.
        tellChange(update, "Daily Bonus From Client");
        send("DailyBonusReward", goods.dump());
        send("DailyBonusClosed");
    } catch (const Refusal& refusal) {
        // It can be collected later today.
        send("DailyBonusError", error(refusal.reason, "Refused", refusal.what()).dump());
    } catch (const std::exception& problem) {
        engine::log::error("The publisher's books take no daily bonus: {}", problem.what());
        send("DailyBonusError", error(1, "ServerError", problem.what()).dump());
    }
}

std::size_t Publisher::collectedBonuses() const {
    // A missing or negative count is taken as 0. Cast without the lower bound, -1 would become a
    // huge number.
    return static_cast<std::size_t>(std::max(ledger_.books().number("bonuses").value_or(0), std::int64_t{0}));
}

void Publisher::showSplashScreen(const std::string& type) {
    const Json screens = offers()["splashScreens"];
    // The type is looked up first, since isOldNews() reads the screen. That call also notes the
    // news as seen, so it should be made only when the screen is about to be shown.
    if (!screens.contains(type) || isOldNews(type, screens[type])) return send("SplashScreenNotAvailable");
    SplashScreenCard::showNews(screens[type]);
    send("SplashScreenOpen");
}

// Tells whether this news has been shown, and if not, remembers it. The second call with the same
// text therefore gives true.
bool Publisher::isOldNews(const std::string& type, const Json& screen) {
    // A screen that isn't marked as news is shown each time.
    if (!screen.value("isNews", false)) return false;
    const std::string key = "news " + type, text = screen.value("text", "");
    // Known by its text and kept per type, so a changed text is shown once more.
    if (ledger_.books().text(key) == text) return true;
    ledger_.books().setText(key, text);
    return false;
}

void Publisher::track(const std::string& name, const std::string& parameters) {
    // The parameters must be empty or valid JSON, as parse() throws on anything else.
    Json shown = parameters.empty() ? Json::object() : Json::parse(parameters);
    // These two top-level values are blanked before the event is recorded:
    // {"token":"abc","level":3} is kept with "..." as its token and level 3 unchanged.
    for (const char* secret : {"token", "transactionId"})
        if (shown.contains(secret)) shown[secret] = "...";
    // An event without parameters is recorded with an empty text and not with "{}".
    trackedEvents_.push_back({name, parameters.empty() ? "" : shown.dump()});
    if (trackedEvents_.size() > longestRecord) trackedEvents_.pop_front();
}

}  // namespace platform
