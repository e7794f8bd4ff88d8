/*
 * Buys products from a simulated app store and checks that what was paid reaches the publisher's
 * books and the profile once, and that the waiting overlay goes away. The store's mood decides how
 * a payment ends, the publisher's mood whether the books take it. The data folder belongs to the
 * fixture, so a test can destroy one game and start another on the same purchases. A purchase
 * stays open in the store until the game has handed it out and saved it, which is what lets a
 * later start finish it.
 */
#include "engine/base/random.h"
#include "engine/storage/damaged_files.h"
#include "engine/storage/files.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/catalogue.h"
#include "game/data/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/purchases/iap_manager.h"
#include "platform/app_store/app_store.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/played_game.h"

#include <gmock/gmock.h>

#include <map>
#include <memory>

using namespace game;
using platform::AppStore;
using platform::PaymentMood;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

// Just starts the purchase and returns. Payment, booking and profile follow in later frames, so
// the tests let the game play before they look.
void buy(const std::string& product) {
    IAPManager::Instance()->PurchaseProductByID(product, "test", [] {});
}

bool isCovered() { return Initialization::Instance()->IsServerLoadingOverlayShowing(); }

class Purchases : public testing::Test {
protected:
    /// What a package brings.
    static std::map<std::string, int> contentsOf(const std::string& product) {
        // Adds up lines of the same name, so a package that lists something twice is counted in
        // full. An unknown product gives an empty map.
        std::map<std::string, int> contents;
        for (const auto& package : makeCatalogue().packages)
            if (package.id == product)
                for (const auto& line : package.contents) contents[line.name] += line.amount;
        return contents;
    }

    // Outlives the games built inside a test, so a second game finds the first one's purchases.
    TemporaryFolder data;
};

const std::string gems = "whiskerfield.gems.handful", pack = "whiskerfield.pack.starter";

TEST_F(Purchases, AreHandedOutOnceOrRefused) {
    // The second field tells how often the contents must arrive; a payment reported twice still
    // counts as one.
    struct Case {
        PaymentMood mood;
        int timesPaid;
    };
    const std::vector<Case> cases{{PaymentMood::Pays, 1},     {PaymentMood::PaysTwice, 1}, {PaymentMood::Cancels, 0},
                                  {PaymentMood::Declines, 0}, {PaymentMood::Forges, 0},    {PaymentMood::Reuses, 0},
                                  {PaymentMood::Fails, 0}};
    PlayedGame game(data.path());
    const int amount = contentsOf(gems).at("HardCurrency");
    for (const Case& each : cases) {
        SCOPED_TRACE(enumName(each.mood));
        AppStore::mood = each.mood;
        const int before = inBooks("HardCurrency");
        buy(gems);
        game.settle();
        EXPECT_EQ(inBooks("HardCurrency"), before + each.timesPaid * amount);
        EXPECT_FALSE(isCovered());
        // Nothing keeps the player from trying again.
        AppStore::mood = PaymentMood::Pays;
        buy(gems);
        game.settle();
        // One more than the case itself gave: the repeated purchase must arrive in full whatever
        // happened before it.
        EXPECT_EQ(inBooks("HardCurrency"), before + (each.timesPaid + 1) * amount);
    }
}

TEST_F(Purchases, TheReceiptOfAnotherProductEndsTheWait) {
    PlayedGame game(data.path());
    AppStore::mood = PaymentMood::Pays;
    // This purchase leaves a genuine receipt for the gems, which the store then presents for the
    // pack.
    buy(gems);
    game.settle();
    const int before = inBooks("HardCurrency");
    AppStore::mood = PaymentMood::Reuses;
    buy(pack);
    game.settle();
    EXPECT_FALSE(isCovered());
    // Neither the pack nor a second helping of gems is booked.
    EXPECT_EQ(inBooks("HardCurrency"), before);
}

TEST_F(Purchases, WithoutAnAnswerThePlayerGoesOnAndALateOneCountsOnce) {
    PlayedGame game(data.path());
    const int before = inBooks("HardCurrency");
    AppStore::mood = PaymentMood::PaysSilently;
    buy(gems);
    game.settle();
    // The payment went through without a word, so the game is still waiting under the overlay.
    EXPECT_TRUE(isCovered());
    game.play(200);
    // After a long enough wait the player gets the game back, along with a message.
    EXPECT_FALSE(isCovered());
    EXPECT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp());
    // Coming back from a pause makes the game look for open purchases. Doing it twice must still
    // hand the gems out once.
    for (int i = 0; i < 2; ++i) {
        Application::get().setPaused(true);
        Application::get().setPaused(false);
    }
    game.settle();
    EXPECT_EQ(inBooks("HardCurrency"), before + contentsOf(gems).at("HardCurrency"));
}

TEST_F(Purchases, OnlyLinesThatGiveSomethingAreWaitedFor) {
    PlayedGame game(data.path());
    AppStore::mood = PaymentMood::Pays;
    const auto line = [](const char* id, const char* type, const char* value) {
        return std::make_shared<PackageItemData>(id, type, value);
    };
    // Four lines that give nothing: an unknown type, an amount of 0, an id that isn't a number,
    // and an id that no item has.
    const RowList<PackageItemData> odd{line("2", "COUPON", "5"), line("2", "CURRENCY", "0"), line("x", "ITEM", "1"),
                                       line("99999", "ITEM", "1")};
    // The empty package and the odd one must both end the wait, as no booking would ever come to
    // end it.
    for (const auto& package : {RowList<PackageItemData>(), odd}) {
        DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.set(gems, package);
        buy(gems);
        game.settle();
        EXPECT_FALSE(isCovered());
        // The purchase is closed as well, or it would come up again at each start.
        EXPECT_THAT(AppStore::get().openProducts(), testing::IsEmpty());
    }
}

TEST_F(Purchases, NothingIsPaidThatTheStoreCantKeep) {
    PlayedGame game(data.path());
    const int before = inBooks("HardCurrency");
    // A folder sits where the store wants to write its unfinished file, so saving the purchase
    // fails.
    std::filesystem::create_directory(data.path() / "appstore" / "purchases.json.unfinished");
    AppStore::mood = PaymentMood::Pays;
    buy(gems);
    game.settle();
    // What can't be saved isn't paid either: no entry in the history, nothing in the books, and no
    // overlay left behind.
    EXPECT_THAT(AppStore::get().history(), testing::IsEmpty());
    EXPECT_EQ(inBooks("HardCurrency"), before);
    EXPECT_FALSE(isCovered());
}

TEST_F(Purchases, StayOpenUntilTheProfileHasThem) {
    PlayedGame game(data.path());
    AppStore::mood = PaymentMood::Pays;
    const auto open = [&] {
        game.settle();
        return AppStore::get().openProducts();
    };
    const auto comeBack = [] {
        Application::get().setPaused(true);
        Application::get().setPaused(false);
    };
    // As long as this hold lives, the profile isn't saved, though the contents may already be in
    // it.
    Hold unsaved = ProfileManager::Instance()->SaveTogether();
    buy(pack);
    EXPECT_THAT(open(), testing::ElementsAre(pack));
    comeBack();
    // Looking again doesn't close the purchase, because a kill at this point would lose it from
    // the profile.
    EXPECT_THAT(open(), testing::ElementsAre(pack));
    // Lets go of the hold, so the profile can be saved and the purchase closed on the next return.
    unsaved = {};
    comeBack();
    EXPECT_THAT(open(), testing::IsEmpty());
}

TEST_F(Purchases, AnOpenOneOutlastsAWrongLetterInTheStoresKey) {
    const Clock clock;
    const auto file = data.path() / "appstore" / AppStore::fileName;
    for (const bool isStillANumber : {false, true}) {
        std::filesystem::remove_all(file.parent_path());
        // A store that exists for this one statement pays for the gems and leaves them open in its
        // file.
        AppStore(file.parent_path(), "app").answerPayment(gems, true);
        Json saved = Json::parse(readFile(file));
        char& letter = saved["key"].get_ref<std::string&>()[3];
        // The letter changes in both rounds: to 'q', which is no hex digit, or to another digit,
        // '1' for a '0' and '0' for anything else. So the key is once unreadable and once readable
        // but wrong.
        letter = !isStillANumber ? 'q' : letter == '0' ? '1' : '0';
        writeFile(file, saved.dump());

        const AppStore store(file.parent_path(), "app");
        EXPECT_THAT(store.openProducts(), testing::ElementsAre(gems));
        EXPECT_EQ(store.publicKey(), saved["publicKey"].get<std::string>());
        // The file as it was found is kept beside the new one, letter for letter.
        EXPECT_EQ(readFile(file.string() + ".damaged"), saved.dump());
        // Takes the list and leaves it empty, so the next round counts its own single replacement.
        EXPECT_EQ(std::exchange(replacedFiles(), {}).size(), 1u);
    }
}

TEST_F(Purchases, AKillBetweenBooksAndProfileGivesTheTimeOfAPackOnce) {
    const std::string withCampaign = "whiskerfield.pack.surgeon";
    AppStore::mood = PaymentMood::Pays;
    {
        PlayedGame game(data.path());
        ProfileManager::Instance()->SaveProfile();
        buy(withCampaign);
        // Plays in small steps and stops as soon as the books have the campaign, to end the game
        // before the profile has it.
        for (int i = 0; i < 20 && inBooks("Campaign") == 0; ++i) game.play(1);
        // Makes sure the moment was hit: if the profile already had the campaign, the kill would
        // prove nothing.
        ASSERT_EQ(profile().GetConsumableDescriptor(ConsumableType::Campaign)->collected, 0);
    }
    PlayedGame game(data.path());
    const auto campaign = profile().GetConsumableDescriptor(ConsumableType::Campaign);
    // The effect lasts as long as one pack gives; handing it out twice would make the span longer.
    EXPECT_EQ(DateTime::fromFileTime(campaign->effectEndFileTime) - DateTime::fromFileTime(campaign->lastUsedFileTime),
              TimeSpan::fromMinutes(contentsOf(withCampaign).at("Campaign")));
}

TEST_F(Purchases, OfAThousandNoneIsLostAndNoneDoubled) {
    // 12 games with 85 purchases each make 1020.
    constexpr int games = 12, purchases = 85;
    Random& random = Random::ofThisThread();
    std::map<std::string, int> before;
    for (int i = 0; i < games; ++i) {
        // Each start gets a willing store and publisher, whatever mood the last purchase of the
        // previous game left behind.
        AppStore::mood = PaymentMood::Pays;
        PublisherServer::mood = ServerMood::Answers;
        PlayedGame game(data.path());
        // The opening balance is read once, in the first game, before anything is bought.
        if (i == 0)
            for (const std::string& product : {gems, pack})
                for (const auto& [name, amount] : contentsOf(product)) before[name] = inBooks(name);
        for (int j = 0; j < purchases; ++j) {
            AppStore::mood = static_cast<PaymentMood>(random.between(1, 8));
            // About one purchase in ten meets a publisher that refuses, so the booking has to be
            // made up for later.
            PublisherServer::mood = random.between(0, 9) == 0 ? ServerMood::Refuses : ServerMood::Answers;
            buy(random.between(0, 1) == 0 ? gems : pack);
            // Sometimes no time passes at all, so purchases overlap, and a game can end with some
            // still under way.
            game.play(random.between(0, 4));
        }
    }
    AppStore::mood = PaymentMood::Pays;
    PublisherServer::mood = ServerMood::Answers;
    // One last game with everybody willing hands out whatever is still open.
    PlayedGame game(data.path());
    game.settle();
    std::map<std::string, int> expected = before;
    std::map<std::string, int> timesPaid;
    // The store's own history says what was paid. The random moods can't tell, as a late or
    // repeated answer may change the outcome.
    for (const std::string& product : AppStore::get().history()) {
        ++timesPaid[product];
        for (const auto& [name, amount] : contentsOf(product)) expected[name] += amount;
    }
    // Guards against an empty success: with hardly anything paid, the sums below would agree
    // without proving much.
    EXPECT_GT(timesPaid[gems] + timesPaid[pack], games);
    for (const auto& [name, amount] : expected) EXPECT_EQ(inBooks(name), amount) << name;
    // The profile counts purchases by itself, so it must agree with the history just as the books
    // do.
    for (const auto& [product, times] : timesPaid)
        EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->getIapPurchasedDataByBundleID(product)->TimesPurchased,
                  times)
            << product;
}

}  // namespace
