/*
 * Checks what the profile makes of elapsed time and of the tables: which popup offer has its turn,
 * how shares are counted, when videos pause, and what the packs contain. The first fixture writes
 * its own table rows and moves a clock that otherwise stands still. The second launches the game
 * into the hospital and works with the tables and the configuration found there, so its tests
 * reach the profile through the singletons.
 */
#include "game/backend/sdk/tarvo_records.h"
#include "game/startup/initialization_manager.h"
#include "tests/game/launched_game.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

constexpr double hour = 3600, day = 24 * hour;

class OffersTest : public ProfileTest {};

TEST_F(OffersTest, OffersTakeTurns) {
    fill("GeneralData", R"([{"generaldataentriesid": "ChangeDayTime", "stringvalue": "06:00:00"},
                            {"generaldataentriesid": "PopupOfferStartDate", "stringvalue": "2024-05-11"},
                            {"generaldataentriesid": "PopupOfferLengthInDays", "floatvalue": 2}])");
    fill("PopupOfferEntries", R"([{"offerid": "a"}, {"offerid": "b"}, {"offerid": "c"}, {"offerid": "d"}])");
    const DateTime firstStart = DateTime::onDay(2024, 5, 11) + TimeSpan::fromHours(6);

    // A turn's number is the days since the start divided by the length of 2, rounded down. At 9.5
    // days that is 4, so the start is day 8 and the index 4 mod 4 = 0. At -0.5 it is -1, where the
    // index has to wrap to 3 and not become negative.
    struct Turn {
        double daysSinceStart;
        int index, cycle, startDay;
    };
    // The turn at day 0 comes last because the steps after the loop go on from there.
    for (const Turn& turn : {Turn{-0.5, 3, -1, -2}, Turn{-2.5, 2, -2, -4}, Turn{9.5, 0, 4, 8}, Turn{0, 0, 0, 0}}) {
        setTime(firstStart + TimeSpan::fromDays(turn.daysSinceStart));
        profile.updatePopupOffer();
        const ProfilePopupOfferData& offer = *profile.PopupOfferData;
        EXPECT_EQ(offer.offerNumber, turn.index) << turn.daysSinceStart;
        EXPECT_EQ(offer.currentCycle, turn.cycle);
        EXPECT_EQ(offer.startTimeTicks, (firstStart + TimeSpan::fromDays(turn.startDay)).ticks());
        EXPECT_EQ(offer.endTimeTicks - offer.startTimeTicks, TimeSpan::fromDays(2).ticks());
    }

    // A day later the same offer still runs, so an update must keep its record of purchases.
    profile.PopupOfferData->boughtStaff = true;
    pass(day);
    profile.updatePopupOffer();
    EXPECT_TRUE(profile.PopupOfferData->boughtStaff);
    // Now 2.5 days have passed: the second turn runs from day 2 to day 4, which leaves 1.5 days.
    // The test calls no update after this jump, yet expects the new offer with its purchases
    // cleared.
    pass(1.5 * day);
    EXPECT_EQ(profile.getRemainingOfferTime(), TimeSpan::fromDays(1.5));
    EXPECT_EQ(profile.PopupOfferData->offerId, "b");
    EXPECT_FALSE(profile.PopupOfferData->boughtStaff);
    // A given index goes before the clock, which would still choose 1, "b".
    profile.updatePopupOffer(3);
    EXPECT_EQ(profile.PopupOfferData->offerId, "d");
}

TEST_F(OffersTest, OffersThatLastNoTimeAreNotMade) {
    // The length stands in intvalue here and not in floatvalue as above, so the offer gets no
    // length.
    fill("GeneralData", R"([{"generaldataentriesid": "ChangeDayTime", "stringvalue": "06:00"},
                            {"generaldataentriesid": "PopupOfferStartDate", "stringvalue": "2024-05-11"},
                            {"generaldataentriesid": "PopupOfferLengthInDays", "intvalue": 2}])");
    fill("PopupOfferEntries", R"([{"offerid": "a"}, {"offerid": "b"}, {"offerid": "c"}])");
    profile.updatePopupOffer();
    EXPECT_FALSE(profile.PopupOfferData);
}

TEST_F(OffersTest, SharesAreCountedByTheDay) {
    // The fixture's clock starts at midnight. The second share is at 23:00 of the same day, the
    // later three on the next, so the count ends at 3 and not at 5.
    profile.OnFacebookShare();
    pass(23 * hour);
    profile.OnFacebookShare();
    EXPECT_EQ(profile.DailyShareAmount, 2);
    pass(hour);
    for (int i = 0; i < 3; ++i) profile.OnFacebookShare();
    EXPECT_EQ(profile.DailyShareAmount, 3);
}

// TemporaryFolder has to stay the first base: its path must exist before LaunchedGame is
// constructed with it.
class PlayedOffersTest : TemporaryFolder, public LaunchedGame {
protected:
    PlayedOffersTest() : LaunchedGame(TemporaryFolder::path()) { wayToHospital(); }
    static void pass(TimeSpan span) {
        TimeManager::Instance()->setTimeFromServer(TimeManager::Instance()->CurrentTime() + span);
    }
};

TEST_F(PlayedOffersTest, VideosComeInSeriesWithAPause) {
    LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    const TarvoGameConfig& config = InitializationManager::Instance()->TarvoConfig();
    const TimeSpan minute = TimeSpan::fromMinutes(1), storePause = TimeSpan::fromHours(config.hourLapse);
    ASSERT_GT(config.maxAds, 0);
    for (int i = 0; i < config.maxAds; ++i) {
        EXPECT_TRUE(profile.IsVideoAdAvailable());
        profile.SaveVideoAdsInstance();
        pass(minute);
    }
    EXPECT_FALSE(profile.IsVideoAdAvailable());
    // The pause counts from the first video. Each video moved the clock by a minute, so with 3 of
    // them 3 minutes are already gone.
    EXPECT_EQ(profile.GetVideoAdsCooldown(), storePause - minute * config.maxAds);
    // Restoring in the middle of a pause must neither lengthen nor shorten it.
    profile.restoreVideoPauses();
    pass(storePause - minute * config.maxAds);
    EXPECT_EQ(profile.GetVideoAdsCooldown(), TimeSpan());
    EXPECT_TRUE(profile.IsVideoAdAvailable());

    // On the billboard the pause starts with the first video, not with its end or with a later one.
    for (int i = 0; i < 2; ++i) {
        profile.SaveBillboardVideoAdsStart();
        pass(minute);
        profile.SaveBillboardVideoAdsFinish();
    }
    EXPECT_EQ(profile.GetBillboardVideoAdsCooldown(), TimeSpan::fromHours(config.gachaHourLapse) - minute * 2);

    // A journey to another time zone doesn't change a saved pause.
    profile.SaveBreakRoomVideoAdStart();
    profile.SaveBreakRoomVideoAdFinish();
    EXPECT_EQ(profile.BreakRoomAdsCooldownEnding.kind(), DateTimeKind::Utc);
}

TEST_F(PlayedOffersTest, PacksSoldForMoneyTellWhatIsInThem) {
    const DataManager& data = *DataManager::Instance();
    EXPECT_EQ(data.StoreOfferCurrencyQORVEntriesDataMap.size(), data.StoreOfferCurrencyIAPEntriesDataMap.size());
    // One id can lead to several rows, one for each thing in the pack.
    const auto gems = data.StoreOfferCurrencyQORVEntriesDataMap.get("whiskerfield.gems.bowl");
    ASSERT_EQ(gems.size(), 1u);
    EXPECT_EQ(gems[0]->value, "210");
    EXPECT_EQ(data.StoreOfferCurrencyQORVEntriesDataMap.get("whiskerfield.pack.starter").size(), 3u);
}

}  // namespace
