/*
 * Puts requests and messages to the SDK and checks which events the game hears, what balances it
 * sees and what the publisher's books hold. Answers come with later frames, so most tests act, run
 * uiFrame and then read said, where the fixture's listeners write in order of arrival. The static
 * mood and seconds of PublisherServer decide whether and when a request succeeds, and the device
 * clock stands still until a test moves it. Tests that need other events add their own listeners
 * before they act.
 */
#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/net/http.h"
#include "engine/render/texture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/backend/sdk/daily_bonus_helper.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/full_disk.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <deque>
#include <map>

using namespace game;
using platform::Publisher;
using platform::PublisherServer;
using platform::ServerMood;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

/// The publisher's services with the game's own catalogue, and what they have said so far.
class SdkTest : public UiTest {
protected:
    // The clock is held before Initialize so that the daily bonus starts from a known day.
    // ProjectId and the privacy switch must also be set first, which is possible because addTo
    // keeps the component from initialising itself.
    SdkTest() {
        device_clock::holdAt(DateTime::onDay(2026, 3, 1));
        tarvo.ProjectId = "test";
        tarvo.checkPrivacyPolicyAndroid = false;
        tarvo.Initialize();
        const auto heard = [this](std::string name) { return [this, name] { said.push_back(name); }; };
        sdk->OnDailyBonusAvailable.add(heard("available"));
        sdk->OnDailyBonusNotAvailable.add(heard("not available"));
        sdk->OnDailyBonusClosed.add(heard("closed"));
        sdk->OnUserDataError.add(
            [this](const TarvoErrorMessage& error) { said.push_back("error " + std::to_string(error.id)); });
        sdk->OnAdFinished.add([this](const TarvoAdFinishedResponse& response) {
            said.push_back(response.reason + (response.reward ? " with a reward" : " early"));
        });
        uiFrame();
    }

    // The flag is cleared while the object is still inactive, so activation no longer starts the
    // SDK and the caller can fill in its settings before calling Initialize.
    static Tarvo& addTo(SceneObject& object) {
        object.setActive(false);
        auto& added = object.add<Tarvo>();
        added.initializeOnCreation = false;
        object.setActive(true);
        return added;
    }
    // Clicks every button of that name below the canvas it finds, so a canvas must be open. The
    // frame afterwards lets the click take effect.
    void press(const std::string& name) {
        for (Button* button : world.find<Canvas>()->object().componentsBelow<Button>())
            if (button->object().name == name) button->onPointerClick(0);
        uiFrame();
    }
    // The name must be in the catalogue, since the result is dereferenced unchecked. It asks the
    // static Tarvo and not the fixture's member, so it also works after a test has replaced the
    // component.
    int currency(const char* name) const { return Tarvo::GameData().GetCurrency(name)->id; }
    /// What the first day brings, by what designers have written.
    static int firstBonus() {
        return engine::Content::get().json("config/offers.json")["dailyBonus"][0]["SoftCurrency"];
    }

    // Members are built in this order: the folder exists before the application that stores in it
    // and outlives it, and sdk is fetched once tarvo has been added.
    const TemporaryFolder dataFolder;
    Application application{"1.0", dataFolder.path()};
    Localisation texts{contentFolder() / "texts"};
    Tarvo& tarvo = addTo(root.addChild("Sdk"));
    const Ref<TarvoImplementationBase> sdk = Tarvo::Instance();
    std::vector<std::string> said;
};

/// Plays on through refusals and delays: every request is answered once, and what the game believes to have is what the
/// answers add up to and what the books say.
TEST_F(SdkTest, TheGameAgreesWithTheBooks) {
    Random& random = Random::ofThisThread();
    const auto& books = Publisher::get().ledger().books();
    std::map<std::string, int> expected;
    // Only currencies have a starting amount here. Items are missing from the map and so begin at
    // zero when first touched.
    for (const auto& each : Tarvo::PlayerData().Wallet().Currencies) expected[each.name] = each.currentBalance;
    // The box that each request opens, if any: it goes without a word.
    std::deque<std::string> asked;
    // A refused request changes nothing in expected and just leaves the queue. Matching by the
    // front entry relies on answers arriving in the order of the requests.
    sdk->OnUserDataError.add([&](const TarvoErrorMessage&) { asked.pop_front(); });
    // The opened box is taken off here because the update's lists do not mention it: with two
    // boxes expected, opening one leaves 1 before the winnings are added. For other requests the
    // front is an empty name, whose count is thrown away at the end.
    sdk->OnPlayerDataUpdated.add([&](const std::string&, const PlayerDataUpdatedData& update) {
        --expected[asked.front()];
        asked.pop_front();
        for (const auto& each : update.currencies) {
            expected[each.name] += each.delta;
            // Compared inside the event, so the game's balance must already be up to date when
            // listeners are called.
            EXPECT_EQ(Tarvo::PlayerData().GetCurrencyBalance(each.id), books.amountOf(each.name)) << each.name;
        }
        for (const auto& each : update.items) expected[each.name] += each.delta;
    });

    const auto pick = [&](const auto& list) -> const auto& { return random.oneOf(list); };
    const auto& catalogue = Tarvo::GameData();
    const auto boxes = catalogue.GetAllGachas();
    for (int i = 0; i < 300; ++i) {
        // Only a draw of 0 refuses, so most requests go through. The random delay lets several
        // requests be under way at once.
        PublisherServer::mood = random.between(0, 9) ? ServerMood::Answers : ServerMood::Refuses;
        PublisherServer::seconds = random.between(0.f, 0.1f);
        const auto& wallet = Tarvo::PlayerData().Wallet();
        const auto& inventory = Tarvo::PlayerData().Inventory();
        const auto& box = *pick(boxes);
        const int action = random.between(0, 6);
        // Queued before the request is made, so that an answer finds its entry however early it
        // comes. Exactly one of the actions below runs in each round.
        asked.push_back(action == 0 ? box.name : "");
        if (action == 0) Tarvo::PlayerData().OpenGacha(box.id, "", "");
        if (action == 1) inventory.Add(box.id, 1, "", "");
        if (action == 2) inventory.Add(pick(catalogue.Items()).id, random.between(1, 3), "", "");
        if (action == 3) inventory.Subtract(pick(catalogue.Items()).id, 1, "", "");
        if (action == 4) wallet.Add(pick(catalogue.Currencies()).id, random.between(1, 2000), "", "");
        if (action == 5) wallet.Subtract(pick(catalogue.Currencies()).id, random.between(1, 500), "", "");
        if (action == 6) Tarvo::PlayerData().BuyBundle(pick(catalogue.Bundles()).id, "", "");
        uiFrame();
    }
    // The last answers may still be up to a tenth of a second away. Every entry must have been
    // taken from the queue by then, or a request went unanswered.
    for (int i = 0; i < 10; ++i) uiFrame();
    EXPECT_TRUE(asked.empty());
    // The empty name has gone down by one for each successful request that opened no box, and
    // stands for nothing in the books.
    expected.erase("");
    for (const auto& [name, amount] : expected) {
        EXPECT_EQ(books.amountOf(name), amount) << name;
        // GetItemAmount can give -1 for an item the player does not have, as after ResetInventory,
        // where the books say 0. Currencies are passed over, as GetItem finds no item of that
        // name.
        if (const auto item = catalogue.GetItem(name))
            EXPECT_EQ(std::max(Tarvo::PlayerData().GetItemAmount(item->id), 0), amount) << name;
    }
}

TEST_F(SdkTest, APlayerMayHaveAnInventoryAndNoWallet) {
    struct Services : TarvoImplementationBase {
        std::string CallNativeMethod(std::string_view method, const Json&, Log) override {
            // The wallet comes back as a JSON null and anything else asked for as the inventory,
            // so the helper has to turn null into an empty wallet and still read the items.
            return method == "getWallet" ? "null" : R"({"items": [{"id": 7, "amount": 2}]})";
        }
        void deliverMessages() override {}
    } services;
    const PlayerDataHelper player(services);
    EXPECT_TRUE(player.Wallet().Currencies.empty());
    EXPECT_EQ(player.GetItemAmount(7), 2);
}

TEST_F(SdkTest, AnswersComeLater) {
    PublisherServer::seconds = 0.05;
    sdk->SubtractCurrencyFromWallet(currency("SoftCurrency"), 100'000, "", "", "", "");
    EXPECT_THAT(said, ElementsAre());
    uiFrame(0.02);
    EXPECT_THAT(said, ElementsAre());
    // These two frames bring the total to 0.06 seconds, past the delay of 0.05. After the single
    // frame above only 0.02 had gone by, so nothing could be heard yet.
    uiFrame(0.02), uiFrame(0.02);
    EXPECT_THAT(said, ElementsAre("error 7"));
}

TEST_F(SdkTest, TheSavedGameOutlivesTheDevice) {
    // Quotes, a backslash and a letter beyond ASCII show that the text survives being wrapped in
    // JSON and stored.
    const std::string save = R"({"PlayerName":"Dr. \"Paws\" \\ ü"})";
    sdk->SetPrivateGameState(save);
    sdk->AddCurrencyToWallet(currency("HardCurrency"), 17, "", "", "", "");
    const std::string player = sdk->GetTarvoUserId();

    tarvo.object().destroy();
    // The old component must be really gone before the next one is added, so that what the new one
    // knows can only come from what was stored.
    world.runDestructions();
    Tarvo& next = addTo(root.addChild("Next"));
    next.ProjectId = "test";
    next.checkPrivacyPolicyAndroid = false;
    next.Initialize();
    // Asks Tarvo::Instance() afresh, because the fixture's sdk was fetched from the component that
    // has been destroyed.
    EXPECT_EQ(Tarvo::Instance()->GetPrivateGameState(), save);
    EXPECT_EQ(Tarvo::Instance()->GetTarvoUserId(), player);
    // A new player starts with 25, so the gift makes it 42.
    EXPECT_EQ(Tarvo::PlayerData().GetCurrencyBalance(currency("HardCurrency")), 25 + 17);
}

TEST_F(SdkTest, TheChosenProgressTakesOver) {
    // Gives the current progress something to lose: the other one has no items, so an empty
    // inventory afterwards shows that it was replaced and not added to.
    sdk->AddItemToInventory(Tarvo::GameData().GetItem("Skill")->id, 3, "", "", "", "");
    MergeConflictData other;
    // Starting from the real wallet keeps the ids and the remaining fields valid, and only the
    // first balance differs.
    other.playerData.wallet = valueFromForeignJson<WalletData>(Json::parse(sdk->GetWalletFromSdk()));
    other.playerData.wallet.currencies[0].currentBalance = 12345;
    other.gameState.gameStates = {{"private", "the other save"}};
    sdk->OnUserDataMergeSuccessful.add([this] { said.push_back("merged"); });
    sdk->MergeUserData(JsonHelper::getJSONFromObject(other), MergeConflict::Remote);
    uiFrame();
    EXPECT_THAT(said, ElementsAre("merged"));
    EXPECT_EQ(Tarvo::PlayerData().GetCurrencyBalance(currency("SoftCurrency")), 12345);
    EXPECT_TRUE(Tarvo::PlayerData().Inventory().Items.empty());
    EXPECT_EQ(sdk->GetPrivateGameState(), "the other save");
}

TEST_F(SdkTest, MessagesBecomeEvents) {
    std::vector<std::string> heard;
    sdk->OnReward.add([&](const PushNotificationRewardResponse& gift) {
        heard.push_back("gift of " + std::to_string(gift.data.eventData.reward));
    });
    sdk->OnAdNotAvailable.add([&](enumAdType type) { heard.push_back("no " + enumName(type)); });
    sdk->OnDeepLinkReceived.add(
        [&](const std::string& url, const Json& payload) { heard.push_back(url + payload.dump()); });
    sdk->OnLoginSuccessful.add([&](bool reset, const std::string& provider, const std::string&, bool isGuest) {
        heard.push_back(fmt::format("login {} '{}' {}", reset, provider, isGuest));
    });
    sdk->OnLiveEventMetRequirements.add([&](bool met) { heard.push_back(met ? "met" : "not met"); });

    // Each row holds the message, its text and the one event expected, where an empty text means
    // that no event may be raised. Spaces and letter case do not matter in a type, an unknown ad
    // type still comes through as Unknown, and a missing payload arrives as null. A login without
    // resetData is dropped, while a null provider becomes an empty text.
    const std::vector<std::array<std::string, 3>> messages{
        {"OnResponseReceived", R"({"type": " NOTIFICATIONREWARD ", "data": {"eventData": {"reward": 5}}})",
         "gift of 5"},
        {"OnResponseReceived", R"({"type": "notification"})", ""},
        {"AdNotAvailable", " RewardVideo ", "no RewardVideo"},
        {"AdNotAvailable", "banner", "no Unknown"},
        {"DeepLinkReceived", R"({"url": "game://gift"})", "game://giftnull"},
        {"LoginSuccessful", R"({"resetData": true, "socialProvider": null, "isGuest": false})", "login true '' false"},
        {"LoginSuccessful", R"({"isGuest": false})", ""},
        {"LiveEventMetRequirements", "TRUE", "met"},
        {"LiveEventMetRequirements", "perhaps", ""},
        {"NoSuchMessage", "", ""},
    };
    for (const auto& [name, text, expected] : messages) {
        heard.clear();
        // The event must be raised within fire itself, since no frame runs before the comparison.
        sdk->fire(name, text);
        EXPECT_EQ(heard, expected.empty() ? std::vector<std::string>{} : std::vector{expected}) << name << " " << text;
    }
}

TEST_F(SdkTest, TheLogHoldsNoSecrets) {
    // Drops what the fixture's start wrote, so both checks below concern these calls alone.
    log::clear();
    TrackingParameters purchase;
    purchase.set("token", "s3cret");
    purchase.set("transactionId", "s3cret");
    sdk->SendCustomEventInternal("iapPurchased", purchase);
    sdk->UserLogin("s3cret", "social", "s3cret");
    sdk->ClaimToken("s3cret", "s3cret");
    sdk->BuyBundle(1, "", "", "", "s3cret");
    sdk->fire("RewardTokenReceived", R"({"token": "s3cret"})");
    // Here the reward is a text where a list belongs, so a message that cannot be read as a gift
    // must also keep its token out of the log.
    sdk->fire("RewardTokenReceived", R"({"token": "s3cret", "reward": "s3cret"})");
    sdk->fire("IAPValid", "s3cret");
    uiFrame();
    // Shows that calls are logged at all. Without it an empty log would pass the next check.
    EXPECT_TRUE(log::contains("CallNativeMethod userLogin"));
    EXPECT_FALSE(log::contains("s3cret"));
}

TEST_F(SdkTest, TrackedValuesTravelInTheirFixedForm) {
    TrackingParameters wallet, event;
    wallet.set("offset", 0);
    event.set("none", nullptr);
    event.set("list", std::vector<int>{1, 2});
    event.set("yes", true);
    event.set("share", 0.1f);
    event.set("wallet", wallet);
    event.set("long", std::int64_t{5});
    // Keys keep the order in which they were set. Null turns into an empty text and a list into
    // its JSON as text, while the float 0.1f must read 0.1 and not show the digits it gains as a
    // double.
    EXPECT_EQ(event.text(), R"({"none":"","list":"[1,2]","yes":true,"share":0.1,"wallet":{"offset":0}})");
    sdk->SendCustomEventInternal("updatePlayerData", event);
    // Inside an event a nested set is an object, but on sending it becomes a text with escaped
    // quotes.
    EXPECT_THAT(Publisher::get().trackedEvents().back().parameters, HasSubstr(R"("wallet":"{\"offset\":0}")"));
}

TEST_F(SdkTest, OnlyAWholeVideoBringsAReward) {
    sdk->PlayVideo("Hospital", "");
    press("Close");
    uiFrame();
    EXPECT_THAT(said, ElementsAre("close early"));
    sdk->PlayVideo("Hospital", "");
    // Up to six seconds pass without a click, which is enough for the video to end and close by
    // itself.
    for (int i = 0; i < 60; ++i) uiFrame(0.1);
    EXPECT_THAT(said, ElementsAre("close early", "close with a reward"));
}

TEST_F(SdkTest, WhatIsRefusedStaysDueAndComesOnce) {
    const int before = Tarvo::PlayerData().GetCurrencyBalance(currency("SoftCurrency"));
    const auto earned = [&] { return Tarvo::PlayerData().GetCurrencyBalance(currency("SoftCurrency")) - before; };
    const std::string gift = fmt::format(
        R"({{"token": "t", "reward": [{{"id": {}, "type": "CURRENCY", "amount": 7}}]}})", currency("SoftCurrency"));
    // The token has to be known before it can be claimed, so the link arrives while the disk still
    // has room.
    Publisher::get().send("RewardTokenReceived", gift);
    sdk->OnRewardTokenClaimed.add([this](const auto&, const auto&) { said.push_back("claimed"); });
    sdk->OnDailyBonusError.add([this](const auto&) { said.push_back("no bonus"); });
    {
        // Nothing can be written while this object lives. Neither the claim nor the bonus may then
        // be paid out, and both must remain due after the block.
        const FullDisk full;
        sdk->ClaimToken("t", "");
        sdk->CollectDailyBonus();
        uiFrame();
        EXPECT_EQ(earned(), 0);
    }
    for (const auto mood : {ServerMood::Refuses, ServerMood::Answers, ServerMood::Answers}) {
        PublisherServer::mood = mood;
        sdk->ClaimToken("t", "");
        sdk->CollectDailyBonus();
        uiFrame();
        // The link may be followed again.
        Publisher::get().send("RewardTokenReceived", gift);
        // The refused round brings nothing, the first answered one pays 7 and the bonus, and the
        // second leaves the sum as it was, although the same link was sent again in between.
        EXPECT_EQ(earned(), mood == ServerMood::Refuses ? 0 : 7 + firstBonus());
    }
    // The first refusal comes from the full disk and the second from the server; failed claims add
    // no word of their own. The first answered round gives claimed and closed, the last one just
    // not available.
    EXPECT_THAT(said, ElementsAre("no bonus", "no bonus", "claimed", "closed", "not available"));
}

TEST_F(SdkTest, LimitsCutWhatIsGivenAndResetsBringTheStartBack) {
    const int cash = currency("SoftCurrency"), atFirst = Tarvo::PlayerData().GetCurrencyBalance(cash);
    const int tea = Tarvo::GameData().GetItem("EnergyNormal")->id;
    // Runs a frame before reading, so that requests made just before are answered. The currency is
    // given as the change since the start, the item as its plain amount.
    const auto amounts = [&] {
        uiFrame();
        return std::pair(Tarvo::PlayerData().GetCurrencyBalance(cash) - atFirst,
                         Tarvo::PlayerData().GetItemAmount(tea));
    };
    sdk->SetCurrencyLimit(cash, atFirst + 10);
    sdk->SetItemLimit(tea, 2);
    Tarvo::PlayerData().Wallet().Add(cash, 50, "", "");
    Tarvo::PlayerData().Inventory().Add(tea, 5, "", "");
    // Of 50 coins 10 fit below the limit, and of 5 items 2, so the surplus is cut and the request
    // is not refused as a whole.
    EXPECT_EQ(amounts(), std::pair(10, 2));
    sdk->ResetWallet();
    EXPECT_EQ(amounts(), std::pair(0, 2));
    sdk->ResetInventory();
    // An item that is not held reads as -1 and not as 0. The wallet's reset above had left the
    // items alone.
    EXPECT_EQ(amounts(), std::pair(0, -1));
}

TEST_F(SdkTest, APictureIsFetchedKeptAndLoaded) {
    Http http;
    const auto file = dataFolder.path() / "picture.png";
    Texture(3, 2).savePng(file);
    sdk->OnImageLoadFailed.add([this](const ImageContext& which, const auto&) { said.push_back("no " + which.id); });
    // Fetching and loading are two steps: the first gives the path of the kept file, which is then
    // loaded as a picture and reported by OnImageLoaded.
    sdk->OnImageLoadSuccess.add(
        [this](const std::string& path, const auto&) { sdk->LoadImage(tarvo, fileUrl(path), 1, 1); });
    sdk->OnImageLoaded.add(
        [this](const auto& picture, const auto&) { said.push_back(fmt::format("{} wide", picture->width())); });
    sdk->RequestImage(fileUrl(file), 1, "item");
    sdk->RequestImage(fileUrl(file) + ".gone", 2, "item");
    // Ends as soon as both requests have had their outcome, and after 100 rounds at the latest, so
    // a lost answer fails the check below and does not hang the test. The two may finish in either
    // order.
    for (int i = 0; i < 100 && said.size() < 2; ++i) {
        http.update();
        uiFrame();
    }
    EXPECT_THAT(said, testing::UnorderedElementsAre("no 2", "3 wide"));
    EXPECT_NE(sdk->GetImagePath(fileUrl(file)), "");
    sdk->ClearDiskCache();
    EXPECT_EQ(sdk->GetImagePath(fileUrl(file)), "");
}

TEST_F(SdkTest, TheServicesOwnDialogsTellWhatThePlayerChose) {
    sdk->OnUserDataHandleMerge.add([this](const std::string& which) { said.push_back(which); });
    sdk->ShowMergeConflictDialog("Two hospitals", "Which one?", "This one", "The other", "");
    // Buttons are found by object name, so the label given above does not matter here.
    press("Remote");
    uiFrame();
    EXPECT_THAT(said, ElementsAre("remote"));
    EXPECT_FALSE(world.find<Canvas>());
}

TEST(SdkRecords, KeysAreSortedAndHashesRead) {
    // Objects inside a list are sorted too, but the list keeps its own order.
    EXPECT_EQ(JsonHelper::SortJSONAlphabetically(R"({"b": [{"z": 1, "Y": 2}, 3], "a": null})"),
              R"({"a":null,"b":[{"Y":2,"z":1},3]})");
    const auto bundle = JsonHelper::getObjectFromJson<TarvoAssetBundle>(R"({"hash": "0aFF", "version": -3})");
    // Two hex digits of either case make a byte, so 0a gives 10 and FF gives 255, and the bytes
    // without digits stay zero. A negative version counts as 0.
    EXPECT_EQ(bundle.Hash(), (std::array<std::uint8_t, 16>{10, 255}));
    EXPECT_EQ(bundle.Version(), 0);
}

/// No bundle can be fetched here, so the services show the bonus themselves.
TEST_F(SdkTest, OneBonusADay) {
    const int before = Tarvo::PlayerData().GetCurrencyBalance(currency("SoftCurrency"));
    sdk->RequestDailyBonus();
    uiFrame();
    EXPECT_THAT(said, ElementsAre("not available")) << "the first day";
    said.clear();
    device_clock::pass(TimeSpan::fromDays(1));
    // The first round finds the bonus, shows it and collects it. The second only asks again on the
    // same day and must hear that there is none.
    for (int i = 0; i < 2; ++i) {
        sdk->RequestDailyBonus();
        uiFrame();
        if (i > 0) break;
        sdk->ShowDailyBonus();
        press("Collect");
        uiFrame();
    }
    EXPECT_THAT(said, ElementsAre("available", "closed", "not available"));
    EXPECT_EQ(Tarvo::PlayerData().GetCurrencyBalance(currency("SoftCurrency")), before + firstBonus());
    device_clock::pass(TimeSpan::fromDays(1));
    sdk->RequestDailyBonus();
    uiFrame();
    EXPECT_EQ(said.back(), "available");
    EXPECT_EQ(DailyBonusHelper::DailyBonus.days[0].status, "collected");
    EXPECT_EQ(DailyBonusHelper::DailyBonus.days[1].status, "collectible");

    // A clock that goes to and fro brings nothing, and one that was far ahead costs little.
    sdk->CollectDailyBonus();
    uiFrame();
    // The last bonus was collected on 3 March. The steps lead to 2 March, back to the 3rd, 400
    // days ahead, back to the 3rd and on to the 5th. Only the third and the last find a bonus.
    for (const int days : {-1, 1, 400, -400, 2}) {
        device_clock::pass(TimeSpan::fromDays(days));
        said.clear();
        sdk->RequestDailyBonus();
        uiFrame();
        EXPECT_THAT(said, ElementsAre(days > 1 ? "available" : "not available")) << days;
        // Collecting far ahead puts the latest collection in what is the future once the clock
        // returns. The step of 2 days must still bring a bonus, without waiting for that date.
        if (days == 400) sdk->CollectDailyBonus();
        uiFrame();
    }
}

}  // namespace
