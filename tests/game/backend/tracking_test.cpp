/*
 * Sends tracking events and compares what reached the publisher, name and JSON parameters, with
 * literal texts. The fixture instantiates an SDK object from a template, and tracked() reads back
 * the newest entry of the publisher's list, so a check has to follow its event before another is
 * sent. Two routes lead there: chained builders that end in Track(), and older methods on the
 * Tarvo instance with long argument lists. The last test looks at the text form of a purchase date
 * by itself.
 */
#include "game/backend/sdk/tarvo_tracking.h"

#include "engine/app/application.h"
#include "game/backend/sdk/tarvo.h"
#include "platform/publisher/publisher.h"
#include "tests/engine/scene/world_fixture.h"
#include "tests/temporary_folder.h"

using namespace game;

namespace {

class TrackingTest : public WorldTest {
protected:
    TrackingTest() {
        write("templates/Sdk.json", R"({"Tarvo": {"initializeOnCreation": false, "ProjectId": "test"}})");
        world.instantiate("Sdk");
    }
    /// The newest event as the publisher has it, its time replaced by "now".
    static std::string tracked() {
        // back() needs a list that isn't empty, so something must have been tracked before this is
        // called.
        const auto& event = platform::Publisher::get().trackedEvents().back();
        // An event without parameters gives its bare name, which keeps "tutorialComplete" apart
        // from the "tutorialComplete {}" of an empty object.
        if (event.parameters.empty()) return event.name;
        Json parameters = Json::parse(event.parameters);
        // The date depends on the clock. It is replaced only where it is present, so an event that
        // lost it still fails the comparison.
        if (parameters.contains("purchaseDate")) parameters["purchaseDate"] = "now";
        return event.name + " " + parameters.dump();
    }

    // Stands before the application, which takes its path on construction; being declared first,
    // the folder is also destroyed last.
    const TemporaryFolder data;
    Application application{"1.0", data.path()};
};

TEST_F(TrackingTest, EventsTellWhatTheyAreGivenInOrder) {
    using T = TarvoTracking;
    // Keys are expected in the order of the calls. An empty token leaves no key, an empty booster
    // list stays as [], and "€ 1.234,56" loses its sign and blank. The wallet and the custom list
    // arrive as strings that hold JSON, not as nested values.
    const std::vector<std::pair<BaseTracking, std::string>> events{
        {T::TutorialComplete(), "tutorialComplete {}"},
        {T::ObjectStateChanged("a", "b", "c"), R"(objectStateChanged {"changedObject":"a","status":"b","reason":"c"})"},
        {T::LevelStart("1").AddIteration(2).AddActiveBooster({}).AddDifficulty("easy"),
         R"(levelStart {"level":"1","iteration":2,"activeBooster":[],"difficulty":"easy"})"},
        {T::LevelFailed("1").AddScore(0.1f).AddObjectUsed({{"x", "tool", 2, {3, 4}}}),
         R"(levelFailed {"level":"1","score":0.1,"objectUsed":)"
         R"([{"objectId":"x","objectType":"tool","objectCount":2,"objectTimings":[3,4]}]})"},
        {T::IAPPurchased("gems", "").AddToken("").AddLocalPrice("€ 1.234,56"),
         R"(iapPurchased {"skuId":"gems","transactionId":"...","purchaseDate":"now","localPrice":"1.234,56"})"},
        {T::MatchWon().AddItemType({"a"}), R"(matchWon {"itemType":["a"]})"},
        {T::MatchLost().AddItemType("a"), R"(matchLost {"itemType":"a"})"},
        {T::WalletInventoryEvent("why", "where").AddWallet({{"Soft", 5, 1, 0}}),
         R"(updatePlayerData {"reason":"why","location":"where","trackingOnly":true,"wallet":)"
         R"("{\"currencies\":[{\"name\":\"Soft\",\"currentBalance\":5,\"delta\":1,\"type\":0}],\"offset\":0}"})"},
        {T::NotificationOpened("7", true),
         R"(notificationOpened {"uniqueNotificationId":"7","didLaunchApp":true,"type":"local"})"},
        {T::CustomEvent("own").AddCustomParameter("list", std::vector{1, 2}), R"(own {"list":"[1,2]"})"},
    };
    for (const auto& [event, expected] : events) {
        event.Track();
        EXPECT_EQ(tracked(), expected);
    }
    auto level = T::LevelStart("1");
    // LevelStart has already set "level", and a custom parameter may not take the name of one that
    // is there.
    EXPECT_THROW(level.AddCustomParameter("level", "2"), std::invalid_argument);
}

TEST_F(TrackingTest, OlderEventsLeaveOutWhatSaysNothing) {
    const auto none = std::nullopt;
    auto& sdk = *Tarvo::Instance();
    // What is left out depends on the parameter, not just on its value: a score of -1 is dropped
    // but 0 is kept, an iteration of 0 is dropped, and movesLeft keeps its 0. An empty location
    // stays, while one that is none goes.
    const std::vector<std::pair<std::function<void()>, std::string>> events{
        {[&] { sdk.TrackTutorialCompleteEvent(); }, "tutorialComplete"},
        {[&] { sdk.TrackMilestoneAchievedEvent("a", none, -1, "", 0); },
         R"(milestoneAchieved {"name":"a","location":""})"},
        {[&] { sdk.TrackMilestoneAchievedEvent("a", none, 0, none, 3); },
         R"(milestoneAchieved {"name":"a","score":0,"iteration":3})"},
        {[&] { sdk.TrackLevelCompleteEvent("1", none, 0, 3, none, 0, 0, false, none, none, "id", none, 0, 0, "A", 9); },
         R"(levelComplete {"level":"1","levelId":"id","stars":3,"movesLeft":0,"rating":"A","timeLeft":9})"},
        {[&] { sdk.TrackLevelFailedEvent("1", none, 0, none, 0, 0, 0, "x", true, none, none, none, 0, 2, 5); },
         R"(levelFailed {"level":"1","reason":"x","customCreated":true,"timeLeft":5,"movesLeft":2})"},
        {[&] { sdk.TrackIAPPurchasedEvent("gems", "1", ""); },
         R"(iapPurchased {"skuId":"gems","transactionId":"...","purchaseDate":"now"})"},
        {[&] { sdk.TrackIAPFailedEvent("invalid_purchase", "gems"); },
         R"(iapFailed {"errorDescription":"invalid_purchase","skuId":"gems","purchaseDate":"now"})"},
        {[&] { sdk.TrackPrivacyPolicyChanged(true, false, "GeneralSettingsScreen", false); },
         R"(privacyChanged {"personalizedAds":true,"personalizedContents":false,"location":"GeneralSettingsScreen"})"},
        {[&] { sdk.TrackWalletInventoryEvent("why", "where", none, none); },
         R"(updatePlayerData {"reason":"why","location":"where","trackingOnly":true})"},
    };
    for (const auto& [track, expected] : events) {
        track();
        EXPECT_EQ(tracked(), expected);
    }
}

TEST(PurchaseDate, HasSevenDigitsOfASecond) {
    const DateTime time = DateTime::onDay(2024, 3, 5) + TimeSpan(1234567);
    // A tick is a ten-millionth of a second, so 1234567 ticks are .1234567 s. Date and time up to
    // the seconds take 19 characters; the point and seven digits follow.
    EXPECT_EQ(purchaseDate(time).substr(19, 8), ".1234567");
    // Just the length is compared, 19 + 8 + 6 = 33, so the offset may differ with the time zone.
    EXPECT_EQ(purchaseDate(time).size(), std::string("2024-03-05T14:07:09.1234567+01:00").size());
}

}  // namespace
