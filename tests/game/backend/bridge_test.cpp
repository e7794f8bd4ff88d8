/*
 * Checks that the game's amounts of money, goods and boxes stay the same as those in the
 * publisher's books. A played game sends its requests to a publisher server inside the test, whose
 * mood and delay the tests set; answers come during later frames, so amounts are compared after
 * settling or a relaunch. Relaunches keep the data folder, which stands for a game that was ended
 * and started again. Further tests cover how the profile is brought in line with the books, and
 * the search for goods.
 */
#include "engine/base/random.h"
#include "game/backend/bridge/fuzzy_matcher.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/profile_data.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/boxes/parser.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/played_game.h"
#include "tests/same_run.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <map>
#include <memory>
#include <set>

using namespace game;
using platform::Publisher;
using platform::PublisherServer;
using platform::ServerMood;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const std::string why = "why", here = "test";

class BridgedGame : public PlayedGame {
public:
    using PlayedGame::PlayedGame;

    using LaunchedGame::store;
    // Makes the fixture's frame reachable from tests that hold the game as an object.
    void frame() { uiFrame(); }

    /// Wherever the game believes something else than the publisher's books say.
    static std::vector<std::string> disagreements() {
        // Reads the global game data, so a game has to be running. Empty collections are a failure
        // of their own, as they would agree with any books.
        std::vector<std::string> wrong;
        const auto compare = [&](const auto& collection) {
            EXPECT_FALSE(collection.Data().empty());
            for (const auto& [id, entry] : collection.Data())
                if (entry->CurrentAmount() != inBooks(entry->Data.name)) wrong.push_back(entry->Data.name);
        };
        compare(*GameData::Currencies());
        compare(*GameData::Items());
        compare(*GameData::Gachas());
        return wrong;
    }
};

class BridgeTest : public testing::Test {
protected:
    void relaunch() {
        // The old game has to end before the new one starts. Assigning alone would build the new
        // one first, and two would run at once.
        play.reset();
        play = std::make_unique<BridgedGame>(data.path());
    }
    static Ref<GameCurrency> money() { return GameData::Currencies()->get(CurrencyTypes::SoftCurrency); }

    const TemporaryFolder data;
    // Declared after the folder, so the game is gone before the folder is.
    std::unique_ptr<BridgedGame> play = std::make_unique<BridgedGame>(data.path());
};

/// Purchases, with a publisher that numbers its answers and with one that doesn't.
class PurchaseTest : public BridgeTest, public testing::WithParamInterface<bool> {
protected:
    PurchaseTest() {
        PublisherServer::numbersRequests = GetParam();
        // The base class has launched a game before this body runs, so for a publisher without
        // numbers another is started under the changed setting.
        if (!GetParam()) relaunch();
    }
};
INSTANTIATE_TEST_SUITE_P(Bridge, PurchaseTest, testing::Bool(),
                         [](const auto& numbers) { return numbers.param ? "Numbered" : "ByContent"; });

/// What the answers to the game's requests add up to. It agrees with the books only if everything that was granted is
/// confirmed, exactly once, and nothing else is.
class Confirmed {
public:
    // Begins with what the books hold and takes off one box for each content that is reported,
    // since the prize's answer tells what came out and not that the box is used up. The listeners
    // keep this, so the object has to live as long as the boxes may still report.
    Confirmed() {
        for (const auto& [name, amount] : Publisher::get().ledger().books().holdings()) amounts_[name] = amount;
        for (const auto& [id, box] : GameData::Gachas()->Data())
            box->OnGachaContent.add([this, name = box->Data.name](const GameGachaContent&) { --amounts_[name]; });
    }

    // Generic, because currencies and items answer with different types that both have a name and
    // a delta.
    auto change() {
        return [this](const auto& change) { amounts_[change.name] += change.delta; };
    }
    auto purchase() {
        return [this](const PlayerDataUpdatedData& update) {
            for (const auto& each : update.currencies) amounts_[each.name] += each.delta;
            for (const auto& each : update.items) amounts_[each.name] += each.delta;
        };
    }
    // What a box gives is added up like a purchase; the box itself is taken off by the
    // constructor's listener.
    auto prize() {
        return [add = purchase()](const PlayerDataUpdatedData& update, const GameGachaContent&) { add(update); };
    }

    /// In the form of the books.
    std::map<std::string, int> amounts() const {
        auto held = amounts_;
        // Something spent down to nothing would otherwise stay as a zero, which the books don't
        // list.
        std::erase_if(held, [](const auto& each) { return each.second == 0; });
        return held;
    }

private:
    std::map<std::string, int> amounts_;
};

/// Plays at random through refusals, late answers and kills: game and books always end up with the same amounts, each
/// request hears of its own change, and the staff are those that the books know. WHISKERFIELD_OPERATIONS makes it
/// longer.
TEST_P(PurchaseTest, GameAndBooksAgreeWhateverHappens) {
    const char* wanted = std::getenv("WHISKERFIELD_OPERATIONS");
    const int operations = wanted ? std::atoi(wanted) : 400;
    Random random;
    random.seed(seedOfTests());
    const auto pick = [&](const auto& collection) {
        const auto& all = collection->Data();
        // The upper bound is included, hence the size less one. The collection must not be empty.
        return (all.begin() + random.between(0, static_cast<int>(all.size()) - 1))->second;
    };
    auto confirmed = std::make_unique<Confirmed>();
    for (int i = 0; i < operations; ++i) {
        // One request in ten is refused, and one in four is answered 0.1 seconds late.
        PublisherServer::mood = random.between(0, 9) ? ServerMood::Answers : ServerMood::Refuses;
        PublisherServer::seconds = random.between(0, 3) ? 0 : 0.1;
        const auto change = confirmed->change();
        const auto purchase = confirmed->purchase();
        switch (random.between(0, 4)) {
            // The range goes below zero and may ask for more than there is, so refusals for lack
            // of money come up as well.
            case 0: pick(GameData::Currencies())->Balance(random.between(-500, 2000), why, here, "", "", change); break;
            case 1: pick(GameData::Items())->Balance(random.between(-1, 3), why, here, "", "", change); break;
            case 2: pick(GameData::Bundles())->Buy(why, here, "", "", purchase); break;
            case 3: pick(GameData::Bundles())->BuyAndOpenGacha(why, here, "", "", purchase, confirmed->prize()); break;
            default: pick(GameData::Gachas())->Open(why, here, "", confirmed->prize());
        }
        // Gifts come unasked, and answer nothing.
        if (random.between(0, 9) == 0) Publisher::get().send("PlayerDataUpdated", R"({"reason": "Gift"})");
        // In one round of three no frame passes, so that requests pile up before the first is
        // answered.
        if (random.between(0, 2)) play->frame();
        // Without settling first, so that requests may still be under way when the game ends.
        if (random.between(0, 49) == 0) {
            relaunch();
            // Has to follow the relaunch: it listens to the boxes of the new game and starts from
            // what the books hold now. Requests of the old game can't be confirmed any more.
            confirmed = std::make_unique<Confirmed>();
            // A multiset, so that somebody who was hired twice shows up as a difference.
            std::multiset<std::string> staff, held;
            for (const auto& member : ProfileManager::Instance()->LocalProfileData->StaffOwned)
                staff.insert(member->StaffTypeID);
            for (const auto& [type, row] : DataManager::Instance()->StaffConfigurationDataMap)
                if (inBooks(type) > 0) held.insert(type);
            ASSERT_EQ(staff, held) << "after operation " << i;
            // Boxes that were bought but not opened when the game ended have to be opened by the
            // time it is running again.
            for (const auto& [id, box] : GameData::Gachas()->Data())
                ASSERT_EQ(box->CurrentAmount(), 0) << box->Data.name;
        } else if (random.between(0, 9) == 0) {
            play->settle();
        } else {
            // With requests still open, game and books may rightly differ, so nothing is compared.
            continue;
        }
        ASSERT_THAT(BridgedGame::disagreements(), IsEmpty()) << "after operation " << i;
        std::map<std::string, int> books;
        for (const auto& [name, amount] : Publisher::get().ledger().books().holdings()) books[name] = amount;
        ASSERT_EQ(confirmed->amounts(), books) << "after operation " << i;
    }
}

/// The store delivers a purchase again when the game ended before it could say thanks.
TEST_P(PurchaseTest, APaymentBringsEachOfItsGoodsOnce) {
    const int before = money()->CurrentAmount();
    const auto tea = GameData::Items()->get("EnergyNormal");
    std::vector<int> told;
    for (int delivery = 0; delivery < 2; ++delivery) {
        // Both goods carry the same payment, yet each is granted. The second delivery is confirmed
        // with a change of 0 instead of being refused, so the caller can finish the purchase.
        money()->Balance(50, why, here, "", "payment", [&](const auto& change) { told.push_back(change.delta); });
        tea->Balance(2, why, here, "", "payment", [&](const auto& change) { told.push_back(change.delta); });
        play->settle();
    }
    EXPECT_THAT(told, ElementsAre(50, 2, 0, 0));
    EXPECT_EQ(money()->CurrentAmount(), before + 50);
    EXPECT_EQ(tea->CurrentAmount(), 2);
}

TEST_P(PurchaseTest, ARefusedChangeIsNeverConfirmedAndListenersStay) {
    std::vector<std::string> heard;
    money()->OnBalanceChanged.add(
        [&](const PlayerCurrencyData& change) { heard.push_back("changed by " + std::to_string(change.delta)); });
    const auto confirm = [&](std::string what) {
        return [&heard, what](const PlayerCurrencyData&) { heard.push_back(what); };
    };
    // A change of nothing isn't confirmed either, just like the one that is refused.
    money()->Balance(0, why, here, "", "", confirm("nothing"));
    money()->Balance(-1'000'000, why, here, "", "", confirm("refused"));
    play->settle();
    EXPECT_THAT(heard, IsEmpty());

    const int before = money()->CurrentAmount();
    money()->Balance(7, why, here, "", "", [&](const PlayerCurrencyData& change) {
        // The new amount shows once everybody has been told.
        EXPECT_EQ(money()->CurrentAmount(), before);
        EXPECT_EQ(change.currentBalance, before + 7);
        // A request from within an answer has to work. The listener added above hears both
        // changes, each before the request's own answer.
        money()->Balance(-5, why, here, "", "", confirm("spent"));
    });
    play->settle();
    EXPECT_THAT(heard, ElementsAre("changed by 7", "changed by -5", "spent"));
    EXPECT_EQ(money()->CurrentAmount(), before + 2);
    const auto statistics = ProfileManager::Instance()->LocalProfileData->SoftCurrencyData;
    // What was refused leaves no trace in the statistics: 7 came in and 5 went out.
    EXPECT_EQ(statistics->currency_collected, 7);
    EXPECT_EQ(statistics->currency_spent, 5);
    // Sets the amount itself instead of adding to it, so 60 is the result whatever was there.
    money()->ForceBalance(60, why, here);
    play->settle();
    EXPECT_EQ(money()->CurrentAmount(), 60);
}

/// Boxes that are opened at the same time, while other changes come in.
TEST_P(PurchaseTest, EveryBoxReportsItsOwnPrize) {
    std::vector<std::string> opened, expected;
    for (int round = 0; round < 3; ++round)
        for (const auto& [id, box] : GameData::Gachas()->Data()) {
            // The round makes the names unique, so that a wrong order shows even between openings
            // of the same box.
            const std::string name = box->Data.name + std::to_string(round);
            expected.push_back(name);
            box->Balance(1, why, here);
            box->Open(why, here, "", [&opened, name](const PlayerDataUpdatedData& update, const GameGachaContent&) {
                opened.push_back(name);
                const auto reward = Parser::ToGachaModel(update)->rewardInstanceData;
                EXPECT_EQ(reward.Itemidarray.size(), 1) << name;
                EXPECT_THAT(reward.Itemtypeenumarray, testing::Not(testing::Contains("Max"))) << reward.Itemidarray[0];
            });
            // A change of money between two openings, whose answer must not be taken for a prize.
            money()->Balance(1, why, here);
        }
    // Nothing has settled until here, so all openings are under way together. Five frames for each
    // have to be enough.
    for (int i = 0; i < 5 * static_cast<int>(expected.size()); ++i) play->frame();
    EXPECT_EQ(opened, expected);
    EXPECT_THAT(BridgedGame::disagreements(), IsEmpty());
}

/// Neither a gift nor somebody else's error is the answer, and an error without a reason refuses in the end.
TEST_P(PurchaseTest, ARequestWaitsForItsOwnAnswer) {
    std::vector<std::string> heard;
    const auto ask = [&](int id, int amount, const std::string& what) {
        // Requests go out under this id. It belongs to the shared currency, so it has to be put
        // back after asking for an unknown one.
        money()->Data.id = id;
        money()->Balance(
            amount, why, here, "", "", [&heard, what](const auto&) { heard.push_back(what); },
            [&heard, what] { heard.push_back("no " + what); });
    };
    const int cash = money()->Data.id;
    Publisher::get().send("PlayerDataUpdated", Json{{"currencies", {{{"id", cash}, {"delta", 3}}}}}.dump());
    Publisher::get().send("UserDataError", R"({"id": 1})");
    // Hears of the next change and then no more: the gift of 3 is reported, the two changes of 5
    // aren't. The gift was sent before, but arrives only while the game settles.
    money()->Task([&](const PlayerCurrencyData& change) { heard.push_back("task " + std::to_string(change.delta)); });
    ask(cash, -1'000'000, "fortune");
    ask(cash, 5, "first");
    // The same content as the request before. Each still has to hear once, in the order of asking.
    ask(cash, 5, "second");
    play->settle();
    EXPECT_THAT(heard, ElementsAre("task 3", "no fortune", "first", "second"));

    heard.clear();
    ask(999, 5, "unknown money");
    money()->Data.id = cash;
    play->settle();
    EXPECT_THAT(heard, ElementsAre("no unknown money"));
}

/// Two lines of a box with the same goods and amount would never be paid out.
TEST_F(BridgeTest, EveryPrizeIsKnownByItsContent) {
    for (const auto& [id, box] : GameData::Gachas()->Data())
        for (const TarvoGachaContent& content : box->Data.content) {
            PlayerDataUpdatedData update;
            // Builds the answer that this line of the box would bring, with nothing else in it.
            content.type == "CURRENCY" ? update.addCurrency(content.id, content.amount)
                                       : update.addItem(content.id, content.amount, false);
            EXPECT_TRUE(box->findPrize(update)) << box->Data.name << " line " << content.position;
            // An item now comes twice and no longer counts as one prize. Money gets an empty item
            // beside it and is still recognised.
            update.items.push_back(update.items.empty() ? PlayerItemData() : update.items.front());
            EXPECT_EQ(box->findPrize(update) != nullptr, content.type == "CURRENCY") << "two prizes are none";
        }
}

TEST_F(BridgeTest, DevelopersFindGoodsByTheirMembers) {
    std::vector<std::string> names;
    // Blanks within a value don't matter, and a member that doesn't exist rules nothing out.
    for (const auto& item : GameData::Items()->Search("name: Ener gy; isGacha:false; unknown:1"))
        names.push_back(item->Data.name);
    EXPECT_THAT(names, testing::UnorderedElementsAre("EnergyNormal", "EnergySilver", "EnergyGold"));
}

TEST_F(BridgeTest, TheGameCanGiveAllThatIsSoldForMoney) {
    for (const Json& package : Publisher::get().ledger().catalogue().packages())
        for (const Json& line : package["items"])
            EXPECT_NE(Parser::ToMissionRewardType(valueFromForeignJson<PackageItemData>(line)), MissionRewardType::None)
                << package["packageId"] << line;
}

/// The members without an item in the books go, and everybody else keeps their
/// places under a new number.
TEST_F(BridgeTest, StaffWhoAreGoneLeaveNoTraces) {
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    profile.StaffOwned.clear();
    std::vector<std::string> types;
    for (const auto& [type, row] : DataManager::Instance()->StaffConfigurationDataMap) {
        if (types.size() == 5) break;
        types.push_back(type);
        // The size is already counted up here, so the amounts are 1, 0, 1, 0, 1: numbers 1, 3 and
        // 5 stay, 2 and 4 have to go.
        GameData::Items()->get(type)->ForceBalance(types.size() % 2, why, here);
        profile.AddNewStaff(type, 0, 0, 0);
    }
    play->settle();
    // A type without a row in the configuration. Missing from the books is no reason to remove
    // such a member, who moves from number 6 to 4.
    const auto unknown = std::make_shared<ProfileStaffData>();
    unknown->StaffID = 6;
    unknown->StaffTypeID = "from another version";
    profile.StaffOwned.push_back(unknown);
    const auto department = std::make_shared<ProfileDepartmentData>(0, 101, DepartmentType::WARD);
    // 3 becomes 2, and 4 is dropped from the list.
    department->StaffData = {3, 4};
    profile.DepartmentsOwned.push_back(department);
    const auto mission = std::make_shared<ProfileActiveMissionData>();
    // A mission keeps its places: 2 is gone and leaves -1, 5 becomes 3, the empty place stays and
    // 6 becomes 4.
    mission->staffIds = {2, 5, -1, 6};
    profile.ListMissions.push_back(mission);

    ProfileData::HandleInconsistencies();
    std::vector<std::pair<int, std::string>> staff;
    for (const auto& member : profile.StaffOwned) staff.emplace_back(member->StaffID, member->StaffTypeID);
    EXPECT_THAT(staff, ElementsAre(std::pair(1, types[0]), std::pair(2, types[2]), std::pair(3, types[4]),
                                   std::pair(4, unknown->StaffTypeID)));
    EXPECT_THAT(department->StaffData, ElementsAre(2));
    EXPECT_THAT(mission->staffIds, ElementsAre(-1, 3, -1, 4));
    // The index by number has to be built again as well, or it would still lead from the old
    // numbers.
    EXPECT_EQ(ProfileManager::Instance()->StaffUsedByDepartments.get(2), department);
}

/// The books came from a copy of before somebody was hired.
TEST_F(BridgeTest, StaffWhomAnOldCopyOfTheBooksDoesntKnowStay) {
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    profile.StaffOwned.clear();
    const std::string known = "Nurse_Lindle", hiredLater = "Nurse_Hallorin";
    for (const std::string& type : {known, hiredLater}) profile.AddNewStaff(type, 0, 0, 0);
    GameData::Items()->get(known)->ForceBalance(1, why, here);
    // Without the mark set below, an amount of 0 would remove this member.
    GameData::Items()->get(hiredLater)->ForceBalance(0, why, here);
    play->settle();
    KeyValueStore::get().setInteger(ProfileData::outdatedBooksKey, 1);

    // The first round gives the books the missing member and takes the mark away. The second has
    // to leave everything as it is, with one item and not two.
    for (int i = 0; i < 2; ++i) {
        ProfileData::HandleInconsistencies();
        play->settle();
    }
    EXPECT_EQ(inBooks(hiredLater), 1);
    EXPECT_EQ(profile.StaffOwned.size(), 2);
    EXPECT_FALSE(KeyValueStore::get().has(ProfileData::outdatedBooksKey));
}

TEST_F(BridgeTest, OldTrainingCardsBecomePointsOnce) {
    auto& cards = ProfileManager::Instance()->LocalProfileData->TrainingItemMap;
    const auto& [card, row] = *DataManager::Instance()->TrainingConfigData.begin();
    cards.set(card, 2);
    cards.set("from another version", 1);
    // While the publisher refuses, the cards have to stay, or they would be lost without any
    // points.
    PublisherServer::mood = ServerMood::Refuses;
    ProfileData::HandleInconsistencies();
    play->settle();
    EXPECT_EQ(cards.size(), 2);
    PublisherServer::mood = ServerMood::Answers;
    // Twice without settling in between: the second call must not ask for the same points again
    // while the first request is still open.
    for (int i = 0; i < 2; ++i) ProfileData::HandleInconsistencies();
    play->settle();
    EXPECT_EQ(inBooks(enumName(row->TRAININGITEMTYPES)), 2 * row->Amount);
    // The card of an unknown type is left alone, since no row tells what it is worth.
    EXPECT_EQ(cards.size(), 1);
}

/// The device's own data is gone, as after a new installation.
TEST_F(BridgeTest, TheProgressComesBackFromThePublisher) {
    // Quotation marks, a backslash and an apostrophe, which have to survive being written as text
    // and read again.
    const std::string name = R"(Dr. "Paws" \ O'Neill)";
    ProfileManager::Instance()->LocalProfileData->PlayerName = name;
    ProfileManager::Instance()->SaveProfile();
    // The game ends first, so that it can't write to the device's folder after this is deleted.
    // The rest of the data folder stays.
    play.reset();
    std::filesystem::remove_all(data.path() / "device");
    relaunch();
    EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->PlayerName, name);
}

TEST(FuzzyMatcher, LettersAtTheStartOfWordsCountMost) {
    const auto score = [](std::string_view text, std::string_view pattern) {
        int points = 0;
        const bool isComplete = FuzzyMatcher::FuzzyMatch(text, pattern, points);
        return std::pair(isComplete, points);
    };
    EXPECT_EQ(score("ab", "ab"), std::pair(true, 15));
    // Points alone don't tell a match: this one has -4, less than the -3 of the miss in the next
    // line. The returned flag does.
    EXPECT_EQ(score("ab", "b"), std::pair(true, -4));
    EXPECT_EQ(score("abc", "x"), std::pair(false, -3));
    EXPECT_TRUE(FuzzyMatcher::FuzzyMatch("AxBxC", "abc"));
    // Letters may have others between them, but have to come in the order of the pattern.
    EXPECT_FALSE(FuzzyMatcher::FuzzyMatch("abc", "acb"));
    EXPECT_FALSE(FuzzyMatcher::FuzzyMatch("abc", ""));
}

}  // namespace
