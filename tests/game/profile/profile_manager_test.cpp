/*
 * Checks how a profile is loaded, chosen between the device's copy and the cloud's, repaired,
 * saved and reset, and how kept orders survive the end of the game at any moment. Most tests start
 * a new manager again and again over one store, so that a start knows just what was written
 * before. Orders put their answers into a list, from which a test grants or refuses them when it
 * likes. The last fixture launches the whole game to follow money and the order of writes to disk.
 */
#include "game/profile/profile_manager.h"

#include "engine/base/log.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/game_state.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/kept_order.h"
#include "tests/full_disk.h"
#include "tests/game/core/connection/online_fixture.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <limits>

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

/// The databases that the disk has been waited for, in turn. A loss of power can take all other changes.
static std::vector<std::string> flushed;

/// In place of the system's.
extern "C" int fdatasync(int file) {
    // The link in /proc gives the name of the file behind the descriptor, such as
    // "store.sqlite-wal".
    flushed.push_back(std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file)).filename());
    // Calling fdatasync here would call this function again without end. fsync writes at least as
    // much.
    return fsync(file);
}

namespace {

/// A device with its store, on which the game starts again and again.
class ProfileManagerTest : public OnlineTest {
protected:
    ProfileManagerTest() { TimeManager::Instance()->setTimeFromServer(DateTime::onDay(2024, 5, 1)); }

    // Stands for a restart of the game. The old manager has to be really gone before the next one
    // is added, so its destruction is carried out at once and not left to a later frame.
    ProfileManager& start() {
        if (manager_) {
            manager_->object().destroy();
            world.runDestructions();
        }
        manager_ = &world.activeScene().addObject("Profile").add<ProfileManager>();
        manager_->InitializeProfile();
        return *manager_;
    }

    // Every copy has the same player and hash, so that name, stamp and the wish for the remote
    // copy are all that tells two of them apart.
    static std::string copy(const std::string& name, int stamp, bool asksForRemote = false) {
        LocalProfileData profile;
        profile.PlayerID = 0;
        profile.PlayerHash = "0";
        profile.PlayerName = name;
        profile.SaveTimeStampTicks = stamp;
        profile.OverrideLocalProfileWithRemote = asksForRemote;
        return profile.toJson();
    }

    KeyValueStore store{folder() / "device"};

private:
    Ref<ProfileManager> manager_;
};

TEST_F(ProfileManagerTest, ANewPlayerGetsAProfileThatTheNextStartFindsAgain) {
    auto& first = start();
    ASSERT_TRUE(first.IsInitialized());
    EXPECT_EQ(first.LocalProfileData->ReputationData->type, "Reputation");
    EXPECT_EQ(first.LocalProfileData->HospitalWingsOwned.size(), 1);
    EXPECT_EQ(first.LocalProfileData->HospitalSimulationTimeTicks, DateTime::onDay(2024, 5, 1).ticks());
    // Quotes, backslashes, a line break and an emoji test the escaping in JSON; braces and tags
    // must come through as plain text.
    const std::string name = "Zoë \"Z\" \\\\ {0} <b>\n🐈</b>";
    first.LocalProfileData->PlayerName = name;
    // Coming back from a pause saves nothing; going into one does.
    first.applicationPaused(false);
    EXPECT_FALSE(store.has("localSave"));
    first.applicationPaused(true);
    EXPECT_EQ(start().LocalProfileData->PlayerName, name);

    // Another device has only the publisher's copy.
    store.erase("localSave");
    EXPECT_EQ(start().LocalProfileData->PlayerName, name);
    // Some services give texts back escaped.
    std::string escaped = Json(Tarvo::Instance()->GetPrivateGameState()).dump();
    // Dumping a text as JSON escapes it and puts quotes around it. Without the outer quotes,
    // {"a":1} is left as {\"a\":1}, which loading has to recognize.
    GameState::SaveProfile(escaped.substr(1, escaped.size() - 2));
    auto& last = start();
    EXPECT_EQ(last.LocalProfileData->PlayerName, name);
    // A profile that is found again must not get the first wing a second time.
    EXPECT_EQ(last.LocalProfileData->HospitalWingsOwned.size(), 1);

    // The device's copy was erased above and loading from the cloud didn't write it again, so its
    // absence shows that SaveProfile does nothing while ProfileSave is false.
    last.ProfileSave = false;
    last.SaveProfile();
    EXPECT_FALSE(store.has("localSave"));
}

TEST_F(ProfileManagerTest, TheNewerCopyWinsUnlessOneAsksForTheCloud) {
    struct Case {
        std::string device, cloud, winner;
        // Whether the loaded profile still carries the wish for the remote copy.
        bool stillAsks = false;
    };
    // With equal stamps the cloud wins. A wish in either copy lets the cloud win even when it is
    // older, 100 against 200, and is then used up. Where the cloud is newer anyway, its wish had
    // no part in the choice and stays set. An empty or unreadable copy loses to a readable one
    // whatever the stamps say; the last device copy is cut off after 1000 characters, so it can't
    // be parsed.
    const Case cases[] = {
        {copy("device", 100), copy("cloud", 200), "cloud"},
        {copy("device", 200), copy("cloud", 100), "device"},
        {copy("device", 100), copy("cloud", 100), "cloud"},
        {copy("device", -5), copy("cloud", 0), "cloud"},
        {copy("device", 200), copy("cloud", 100, true), "cloud"},
        {copy("device", 200, true), copy("cloud", 100), "cloud"},
        {copy("device", 100), copy("cloud", 200, true), "cloud", true},
        {copy("device", 100), "", "device"},
        {"", copy("cloud", 100), "cloud"},
        {copy("device", 100), "{broken", "device"},
        {copy("device", 200).substr(0, 1000), copy("cloud", 100), "cloud"},
    };
    for (const auto& [device, cloud, winner, stillAsks] : cases) {
        SCOPED_TRACE(device.substr(0, 20) + cloud.substr(0, 20));
        store.setText("localSave", device);
        GameState::SaveProfile(cloud);
        const auto& manager = start();
        EXPECT_TRUE(manager.IsInitialized());
        EXPECT_EQ(manager.LocalProfileData->PlayerName, winner);
        EXPECT_EQ(manager.LocalProfileData->OverrideLocalProfileWithRemote, stillAsks);
    }
    // Texts that can't be read are put aside under a key of their own, and the cases that follow
    // don't remove them.
    EXPECT_EQ(store.text("onlineSave_unreadable"), "{broken");
    EXPECT_EQ(store.text("localSave_unreadable"), copy("device", 200).substr(0, 1000));

    // This entry goes before both other copies. It is removed once loaded, or it would replace the
    // player's progress at every start.
    store.setText("_profileToLoad", copy("support", 300));
    EXPECT_EQ(start().LocalProfileData->PlayerName, "support");
    EXPECT_FALSE(store.has("_profileToLoad"));
}

TEST_F(ProfileManagerTest, AsksBeforeANewProfileReplacesAnUnreadableOne) {
    store.setText("localSave", "{broken");

    auto& manager = start();
    // Time for the question to appear. Until it is answered the manager stays uninitialized, and
    // saving must not write over the text on the device.
    for (int i = 0; i < 20; ++i) uiFrame();
    manager.SaveProfile();
    EXPECT_FALSE(manager.IsInitialized());
    EXPECT_EQ(store.text("localSave"), "{broken");

    // Accepting is what creates the new profile, and the broken text moves aside.
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    manager.SaveProfile();
    EXPECT_TRUE(manager.IsInitialized());
    EXPECT_THAT(store.text("localSave"), HasSubstr("PlayerID"));
    EXPECT_EQ(store.text("localSave_unreadable"), "{broken");

    store.setText("localSave", "{worse");
    start();
    EXPECT_EQ(store.text("localSave_unreadable"), "{broken") << "what was kept first may be worth more";
    EXPECT_EQ(store.text("localSave_unreadable2"), "{worse");
}

TEST_F(ProfileManagerTest, WhoseBooksAreGoneIsTold) {
    start().SaveProfile();
    ASSERT_TRUE(start().IsInitialized());
    // The device still has its saved profile, but Tarvo's data is gone. The start has to wait for
    // the player's answer instead of going on without a word.
    Tarvo::Instance()->ResetData();
    EXPECT_FALSE(start().IsInitialized());
    for (int i = 0; i < 20; ++i) uiFrame();
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    EXPECT_TRUE(ProfileManager::Instance()->IsInitialized());
}

TEST_F(ProfileManagerTest, AFullDiskLeavesTheLastSaveAsItWas) {
    auto& manager = start();
    manager.LocalProfileData->PlayerName = "before";
    manager.SaveProfile();

    {
        // The disk counts as full while this object lives, so the block ends before there is room
        // again.
        const FullDisk full;
        manager.LocalProfileData->PlayerName = "while it is full";
        manager.SaveProfile();
    }

    EXPECT_EQ(LocalProfileData::parse(store.text("localSave"))->PlayerName, "before");
    // The name isn't set again: a save that failed leaves the change in memory, and the next one
    // writes it.
    manager.SaveProfile();
    EXPECT_EQ(start().LocalProfileData->PlayerName, "while it is full");
}

/// The publisher gets them, and answers when a test says so.
std::vector<OrderAnswer> asked;

/// Orders change a number of the profile.
struct PaidOrder {
    std::string id;
    DESCRIBE(id)
    void ask(const OrderAnswer& answer) const { asked.push_back(answer); }
    // A bare counter shows both mistakes: an order that got lost leaves it too low, one fulfilled
    // twice too high.
    void fulfil() const { ++ProfileManager::Instance()->LocalProfileData->TrainingUsed; }
};
// Has no fulfil, since the profile changes when the order is made, through the function given to
// payOut.
struct OwedOrder {
    std::string id;
    DESCRIBE(id)
    void ask(const OrderAnswer& answer) const { asked.push_back(answer); }
};

class KeptOrderTest : public ProfileManagerTest {
protected:
    KeptOrderTest() { start(); }
    // The list outlives the fixture, and the next test must not find answers from this one.
    ~KeptOrderTest() override { asked.clear(); }

    // Saves nothing itself, so what comes back is what the orders wrote on their own. The list is
    // emptied first; what stands in it afterwards was asked for after the restart.
    void killAndStart() {
        asked.clear();
        start();
        KeptOrders::takeUpAll(KeptOrders::Needs::Game);
    }
    static int changes() { return ProfileManager::Instance()->LocalProfileData->TrainingUsed; }
    static void giveUp() { ++ProfileManager::Instance()->LocalProfileData->TrainingUsed; }

    KeptOrder<PaidOrder> paid{"paid", KeptOrders::Needs::Game};
    KeptOrder<OwedOrder> owed{"owed", KeptOrders::Needs::Game};
};

TEST_F(KeptOrderTest, WhatIsPaidForComesOnceWheneverTheGameEnds) {
    bool isGranted = false;
    // Two orders are placed and just the first is answered. The second stays in the store and is
    // asked for again after the restart.
    paid.place({}, [&](bool answer) { isGranted = answer; });
    paid.place({});
    ASSERT_EQ(asked.size(), 2u);
    asked[0].granted();
    EXPECT_TRUE(isGranted);
    // Taken while the second order is still open, to be put back further down.
    const std::string left = store.text("paid");
    killAndStart();
    ASSERT_EQ(asked.size(), 1u) << "the other one has no answer yet";
    EXPECT_EQ(changes(), 1);
    asked[0].granted();
    EXPECT_EQ(store.text("paid"), "");

    // The store now names an order whose goods the profile already has. Taking it up must neither
    // ask nor fulfil again: the count goes from 1 to 2 with the second order and stays there,
    // while a repetition would make it 3.
    store.setText("paid", left);
    killAndStart();
    EXPECT_TRUE(asked.empty()) << "the game ended between saving the profile and forgetting the order";
    EXPECT_EQ(changes(), 2);
    EXPECT_EQ(store.text("paid"), "");

    paid.place({}, [&](bool answer) { isGranted = answer; });
    // A refusal ends a paid order for good. isGranted was true from the first order, so its change
    // to false shows that the answer arrived.
    asked[0].refused();
    killAndStart();
    EXPECT_FALSE(isGranted);
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(changes(), 2);
}

TEST_F(KeptOrderTest, WhatIsOwedStaysDueUntilItIsPaid) {
    owed.payOut({}, giveUp);
    // Unlike with a paid order, a refusal doesn't end this one. After the restart it is asked for
    // again, but giveUp isn't repeated: the count is 1 and not 2.
    asked[0].refused();
    killAndStart();
    EXPECT_EQ(changes(), 1);
    ASSERT_EQ(asked.size(), 1u);
    asked[0].granted();
    killAndStart();
    EXPECT_TRUE(asked.empty());

    // The game ended before the profile was saved: the player still has what would have been given up.
    store.setText("owed", R"([{"id": "owed-1"}])");
    // The rule is the reverse of that for paid orders. There an order is dropped when the profile
    // already contains its result; here it is dropped when the profile doesn't.
    killAndStart();
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(store.text("owed"), "");
}

TEST_F(KeptOrderTest, AFullDiskTakesNoOrders) {
    {
        // An order that can't be written down would be forgotten at the next end of the game. Both
        // calls therefore report failure, nothing is asked for, and nothing is given up.
        const FullDisk full;
        EXPECT_FALSE(paid.place({}));
        EXPECT_FALSE(owed.payOut({}, giveUp));
    }
    killAndStart();
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(changes(), 0);
}

TEST_F(KeptOrderTest, OnAFullDiskAHospitalThatWasGivenUpStaysAwayWithItsOrders) {
    store.setText("localSave", copy("given up", 200));
    // By the stamps the device's copy would win, 200 against 100. The entry for another player is
    // what rules it out, together with paid-1.
    store.setText("_hospital", "another player");
    store.setText("paid", R"([{"id": "paid-1"}])");
    GameState::SaveProfile(copy("chosen", 100));
    {
        // Nothing can be written now, so the old save and its order can't be cleared from the
        // store. They have to be ignored all the same.
        const FullDisk full;
        killAndStart();
        EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->PlayerName, "chosen");
        EXPECT_TRUE(asked.empty());
    }
    // Both new orders have to survive although the old texts were still there when the game
    // started. The two asked for at the end are these; with paid-1 there would be three.
    owed.payOut({}, giveUp);
    paid.place({});
    killAndStart();
    EXPECT_EQ(asked.size(), 2u) << "there was room again, and nobody loses what is paid for";
    EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->PlayerName, "chosen");
}

TEST_F(ProfileManagerTest, TimesFollowAClockThatIsSetBack) {
    auto& manager = start();
    // The clock goes back by 399 days between the two saves.
    const DateTime wrong = DateTime::onDay(2025, 6, 4), right = DateTime::onDay(2024, 5, 1);
    TimeManager::Instance()->setTimeFromServer(wrong);
    const auto ward = std::make_shared<ProfileDepartmentData>(0, 102, DepartmentType::WARD);
    ward->ConstructionStartTime = wrong.toFileTime();
    // Lies ahead even of the wrong clock, so moving it back by 399 days would still leave it in
    // the future.
    ward->UpgradeStartTime = (right + TimeSpan::fromDays(900)).toFileTime();
    // The greatest possible number, which no conversion or sum may let overflow.
    ward->WorkingStartTime = std::numeric_limits<std::int64_t>::max();
    manager.LocalProfileData->DepartmentsOwned.push_back(ward);
    manager.LocalProfileData->BreakRoomAdsCooldownEnding = wrong + TimeSpan::fromHours(2);
    manager.SaveProfile();

    TimeManager::Instance()->setTimeFromServer(right);
    manager.SaveProfile();
    const LocalProfileData& profile = *start().LocalProfileData;
    // A start can't lie in the future, so all three become the present moment. The pause below
    // keeps its remaining 2 hours instead.
    for (const auto time : {&ProfileDepartmentData::ConstructionStartTime, &ProfileDepartmentData::UpgradeStartTime,
                            &ProfileDepartmentData::WorkingStartTime})
        EXPECT_EQ(DateTime::fromFileTime((*profile.DepartmentsOwned.back()).*time), right);
    EXPECT_EQ(profile.BreakRoomAdsCooldownEnding, right + TimeSpan::fromHours(2));
}

TEST_F(ProfileManagerTest, FindsDepartmentsAndStaffByTheirPlaces) {
    LocalProfileData saved;
    saved.PlayerID = 0;
    saved.PlayerHash = "0";
    // The first one got lost.
    for (const int wing : {1, 2}) saved.HospitalWingsOwned.push_back(std::make_shared<ProfileHospitalData>(wing, 12));
    // Two departments claim room 101 of wing 0, and two claim staff member 2; in both cases the
    // first in the list wins. The last one loses the room but still counts as the place of staff
    // member 3. The department of wing 2 is found at index 1, so the index is not the wing's
    // number.
    for (const auto& [wing, room, staff] : {std::tuple(2, 101, 1), {0, 101, 2}, {0, 102, 2}, {0, 101, 3}}) {
        saved.DepartmentsOwned.push_back(std::make_shared<ProfileDepartmentData>(wing, room, DepartmentType::WARD));
        saved.DepartmentsOwned.back()->StaffData = {staff};
    }
    store.setText("localSave", saved.toJson());

    const auto& manager = start();
    const auto& departments = manager.LocalProfileData->DepartmentsOwned;
    ASSERT_EQ(manager.DepartmentsByWingMap.size(), 2);
    EXPECT_EQ(manager.DepartmentsByWingMap[0].size(), 2);
    EXPECT_EQ(manager.DepartmentsByWingMap[0].get(101), departments[1]);
    EXPECT_EQ(manager.DepartmentsByWingMap[1].get(101), departments[0]);
    EXPECT_EQ(manager.StaffUsedByDepartments.get(2), departments[1]);
    EXPECT_EQ(manager.StaffUsedByDepartments.get(3), departments[3]);
}

TEST_F(ProfileManagerTest, ProfilesOfTheFirstVersionsGoOn) {
    // The old form has one entry for each field instead of one text for the whole profile.
    store.setInteger("_playerID", 4);
    store.setText("_playerHash", "h");
    store.setInteger("_initializeFTUE", 0);
    // Any number but 0 counts as true.
    store.setInteger("_isMusicEnabled", 2);
    // Date(0) is the start of 1970, which is 621355968000000000 ticks after the start of year 1.
    store.setText("_rateUsLastShownTime", R"("\/Date(0)\/")");
    store.setText("_departmentsLocked", R"({"ICU": true})");
    store.setText("_departmentsLockState", R"({"MRI": false})");
    // A broken entry must not stop the others from loading, and a null must not take away the
    // record that a new profile has.
    store.setText("_staffOwned", "{broken");
    store.setText("_Reputation", "null");
    store.setText("_nonRepeatableMissionsDone", R"(["a", "b"])");
    store.setText("_consumablesList", R"([{"collected": 7}, {"collected": 8, "consumableType": 1}])");

    LocalProfileData& profile = *start().LocalProfileData;
    EXPECT_EQ(profile.PlayerID, 4);
    EXPECT_FALSE(profile.InitializeFTUE);
    EXPECT_TRUE(profile.ReputationData);
    EXPECT_TRUE(profile.IsMusicEnabled);
    EXPECT_EQ(profile.RateUsLastShownTimeTicks, 621355968000000000);
    EXPECT_TRUE(profile.DepartmentsLocked.contains(DepartmentType::ICU));
    EXPECT_TRUE(profile.DepartmentLockState.contains(DepartmentType::MRI));
    EXPECT_THAT(profile.NonRepeatableMissionsDone, ElementsAre("a", "b"));
    EXPECT_EQ(profile.OwnedSkins.get("DefaultHospital"), 1);
    // Two came from the list; the other kinds were filled in, each with its own type.
    EXPECT_EQ(profile.ConsumablesMap.size(), 11);
    EXPECT_EQ(profile.ConsumablesMap.get(ConsumableType::Insurance)->collected, 8);
    EXPECT_TRUE(log::contains("_consumablesList loaded amount 2"));
    EXPECT_FALSE(log::contains("_consumablesMap loaded amount"));
    EXPECT_EQ(profile.ConsumablesMap.get(ConsumableType::BuilderConsumable)->consumableType,
              ConsumableType::BuilderConsumable);

    profile.PlayerRankAndLevel->Level = 9;
    profile.Reset();
    // Reset removes the old entries as well, or the next start would bring the old progress back.
    // The player's number stays.
    EXPECT_THAT(store.keys(), ElementsAre("_hospital"));
    EXPECT_TRUE(profile.DepartmentsLocked.empty());
    EXPECT_EQ(profile.PlayerRankAndLevel->Level, 1);
    EXPECT_EQ(profile.PlayerID, 4);
}

class PlayedProfileTest : TemporaryFolder, public LaunchedGame {
protected:
    PlayedProfileTest() : LaunchedGame(TemporaryFolder::path()) {}
};

TEST_F(PlayedProfileTest, FollowsThePlayersMoney) {
    wayToHospital();
    // Gains and losses are summed apart: 50 + 5 collected and 20 spent, not 35 in all.
    for (const int change : {50, -20, 5}) {
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->Balance(change, "test", "test");
        for (int i = 0; i < 5; ++i) uiFrame();
    }
    const CurrencyDataResponse& money = *ProfileManager::Instance()->LocalProfileData->SoftCurrencyData;
    EXPECT_EQ(money.currency_collected, 55);
    EXPECT_EQ(money.currency_spent, 20);
    // 61 frames of half a second make 30.5 seconds, just past the interval.
    for (int i = 0; i < 61; ++i) uiFrame(0.5);
    EXPECT_EQ(LocalProfileData::parse(KeyValueStore::get().text("localSave"))->SoftCurrencyData->currency_spent, 20)
        << "what no feature saves is saved every 30 seconds";
}

struct GemOrder {
    std::string id;
    DESCRIBE(id)

    void ask(const OrderAnswer& answer) const {
        // The order's id goes along with the payment, which ties the two together.
        GameData::Currencies()
            ->get(CurrencyTypes::HardCurrency)
            ->Balance(-1, "test", "test", "", id, answer.granted, answer.refused);
    }
    void fulfil() const {}
};

TEST_F(PlayedProfileTest, APowerCutNeverLeavesThePaymentAlone) {
    wayToHospital();
    KeptOrder<GemOrder> orders{"gemOrder"};
    // Forgets the writes made while the game was launched.
    flushed.clear();
    // The order has to reach the disk before the payment does. In the other sequence a power cut
    // between them would leave gems spent with nothing to tell what for.
    orders.place({});
    for (int i = 0; i < 5; ++i) uiFrame();
    // The order, the payment, and what came for it
    EXPECT_THAT(flushed, ElementsAre("store.sqlite-wal", "books.sqlite-wal", "store.sqlite-wal"));
    EXPECT_FALSE(orders.isUnderWay());
}

}  // namespace
