/*
 * Lets two devices share one account through a folder that plays the outside world. The phone
 * enters and hands in first; the tablet then enters the same account with play of its own, so each
 * test begins with a conflict on the tablet. Tests settle it with keepLocal, keepRemote or drop,
 * or disturb the files and books, and then compare what each device holds. Handing in sends a
 * device's hospital to the account, and catching up also takes over what is newer there.
 */
#include "platform/publisher/account.h"

#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/storage/damaged_files.h"
#include "engine/storage/files.h"
#include "platform/outside.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>

using namespace platform;
using engine::Json;
using testing::ElementsAre;

namespace {

const Catalogue smallCatalogue{
    .currencies = {{"Coins", 500}}, .items = {"Tea"}, .bundles = {}, .boxes = {}, .packages = {}};
// Currencies and items are numbered separately, each from one, so both ids can be 1.
constexpr int cashId = 1, teaId = 1;

// One device with its own books. Both devices start with 500 coins and no tea.
struct Device {
    explicit Device(const std::filesystem::path& folder) : ledger(folder, smallCatalogue), account(ledger, folder) {}

    void play(const std::string& game, int coinsSpent, int teaBought) {
        ledger.changeCurrency(cashId, -coinsSpent);
        ledger.changeItem(teaId, teaBought);
        ledger.books().setText("private", game);
        account.noteChange();
    }
    // Puts all that the tests compare into one text: after play("phone", 100, 1) it is "phone 400
    // 1".
    std::string state() const {
        const Books& books = ledger.books();
        return books.text("private") + " " + std::to_string(books.amountOf("Coins")) + " " +
               std::to_string(books.amountOf("Tea"));
    }

    // Must stay above the account, which is built from it: members are made in the order of their
    // declaration.
    Ledger ledger;
    Account account;
};

class AccountTest : public testing::Test {
protected:
    AccountTest() {
        // This setting belongs to the whole process. It is set before the first hand-in and points
        // into the test's own folder, so no account outlives its test.
        Outside::folder = folder.path() / "shared";
        phone.play("phone", 100, 1);
        phone.account.enter("anna", "network");
        EXPECT_TRUE(phone.account.handIn());
        tablet.play("tablet", 200, 2);
        // Is only in the tablet's books, and so shows later whose books a device holds.
        tablet.ledger.books().setText("receipt 1", "{}");
        tablet.account.enter("anna", "network");
    }

    static std::filesystem::path accountFile() {
        // Copies and damaged files end in something else than .json, so only the account itself
        // matches. Without one the path is empty.
        for (const auto& each : std::filesystem::directory_iterator(Outside::folder / "accounts"))
            if (each.path().extension() == ".json") return each;
        return {};
    }

    // Declared first and so destroyed last: the devices are closed before their folder is removed.
    const TemporaryFolder folder;
    const engine::Application application{"1.0", folder.path()};
    Device phone{folder.path() / "phone"}, tablet{folder.path() / "tablet"};
};

TEST_F(AccountTest, NobodyLosesAHospitalWithoutHavingChosen) {
    // While the choice is open, neither call changes the tablet or the account, and the phone goes
    // on undisturbed.
    EXPECT_FALSE(tablet.account.handIn());
    EXPECT_FALSE(tablet.account.catchUp());
    const Json conflict = tablet.account.conflict();
    EXPECT_EQ(tablet.state(), "tablet 300 2");
    EXPECT_TRUE(phone.account.catchUp());
    EXPECT_EQ(phone.state(), "phone 400 1");

    tablet.account.keepRemote(conflict["remoteData"]);
    EXPECT_EQ(tablet.state(), phone.state());
    // Taking the remote hospital replaces the receipts as well, not just the amounts.
    EXPECT_EQ(tablet.ledger.books().text("receipt 1"), "");
    EXPECT_TRUE(tablet.account.handIn());
}

TEST_F(AccountTest, TheNewerHospitalIsTheOneThatWasPlayedLast) {
    engine::device_clock::pass(engine::TimeSpan::fromHours(20));
    phone.play("phone, a day later", 1, 0);
    EXPECT_TRUE(phone.account.handIn());
    // The tablet played at hour 0, the phone at hour 20, and the question comes at hour 40. If the
    // local side bore the time of the question, it would wrongly look newer.
    engine::device_clock::pass(engine::TimeSpan::fromHours(20));
    const Json conflict = tablet.account.conflict();
    const auto playedAt = [&](const char* side) {
        return conflict[side]["metaData"]["clientTime"].get<std::int64_t>();
    };
    EXPECT_LT(playedAt("localData"), playedAt("remoteData"));
}

TEST_F(AccountTest, WhatIsHandedInDuringTheChoiceIsNotLost) {
    const Json conflict = tablet.account.conflict();
    phone.play("phone, later", 1, 0);
    EXPECT_TRUE(phone.account.handIn());
    // The conflict was read before the phone's later play, so the tablet gets 400 coins although
    // the account has 399 by now. It then counts as behind: it may not hand in, but can catch up.
    tablet.account.keepRemote(conflict["remoteData"]);
    EXPECT_EQ(tablet.state(), "phone 400 1");
    EXPECT_FALSE(tablet.account.handIn());
    EXPECT_TRUE(tablet.account.catchUp());
    EXPECT_EQ(tablet.state(), "phone, later 399 1");
}

TEST_F(AccountTest, TheOtherDeviceFollowsUnlessItWasPlayed) {
    tablet.account.keepLocal();
    // The phone has handed in all its play, so it can take over the tablet's hospital, receipt
    // included, without losing anything.
    EXPECT_TRUE(phone.account.catchUp());
    EXPECT_EQ(phone.state(), "tablet 300 2");
    EXPECT_EQ(phone.ledger.books().text("receipt 1"), "{}");

    tablet.play("tablet again", 10, 0);
    EXPECT_TRUE(tablet.account.handIn());
    phone.play("phone again", 20, 0);
    // Now both have played since they last agreed. The phone keeps its own 300 - 20 = 280 coins
    // until somebody chooses.
    EXPECT_FALSE(phone.account.catchUp());
    EXPECT_EQ(phone.state(), "phone again 280 2");
}

TEST_F(AccountTest, WhatCantBeHandedInNowIsHandedInLater) {
    std::filesystem::remove_all(Outside::folder);
    // A file where the folder should be makes every write of an account fail.
    engine::writeFile(Outside::folder, "no folder");
    phone.play("phone, later", 1, 0);
    // True means that no choice is needed, not that the account was written: the play waits in the
    // books. Only keepLocal, an explicit choice, throws when it can't be carried out.
    EXPECT_TRUE(phone.account.handIn());
    EXPECT_TRUE(phone.account.catchUp());
    EXPECT_ANY_THROW(phone.account.keepLocal());

    std::filesystem::remove(Outside::folder);
    // Catching up also hands in what has waited, which the tablet finds by dropping its own
    // hospital.
    EXPECT_TRUE(phone.account.catchUp());
    tablet.account.drop();
    EXPECT_EQ(tablet.state(), "phone, later 399 1");
}

TEST_F(AccountTest, AKillWhileHandingInMakesNoSecondHospital) {
    const std::string before = phone.ledger.books().text("account");
    phone.play("phone, later", 1, 0);
    EXPECT_TRUE(phone.account.handIn());
    // Puts the books back to before the hand-in while the account's file keeps the new state, as
    // if the game had been killed between the two writes. The device must know its own hand-in
    // again and not see a rival in it.
    phone.ledger.books().setText("account", before);
    EXPECT_TRUE(phone.account.catchUp());
    EXPECT_EQ(phone.state(), "phone, later 399 1");
}

TEST_F(AccountTest, ADamagedAccountIsPutAsideAndComesBackFromItsCopy) {
    // A second hand-in, so that a copy of the account exists to come back from.
    EXPECT_TRUE(phone.account.handIn());
    const auto file = accountFile();
    const std::string whole = engine::readFile(file);
    const auto with = [&](const std::string& before, const std::string& after) {
        // Changes the first match only. If the text isn't found, replace throws, so a changed file
        // format can't pass unnoticed.
        return std::string(whole).replace(whole.find(before), before.size(), after);
    };
    // Half a file, wrong contents, a wrong type, nothing at all, and a balance too large for an
    // int: 4294967696 is 2^32 + 400 and would look like the right 400 if it were cut to 32 bits.
    const std::string damages[] = {whole.substr(0, whole.size() / 2), R"({"stamp":"x","hospital":"x"})", "[]", "",
                                   with(R"("currentBalance":400)", R"("currentBalance":4294967696)")};
    int count = 0;
    for (const std::string& damage : damages) {
        SCOPED_TRACE(damage);
        engine::writeFile(file, damage);
        EXPECT_FALSE(tablet.account.handIn());
        EXPECT_THAT(tablet.account.conflict()["remoteData"].dump(), testing::HasSubstr("phone"));
        // Each damaged file is kept under a name of its own: .damaged, then .damaged2, .damaged3
        // and so on.
        EXPECT_EQ(engine::readFile(file.string() + ".damaged" + (++count > 1 ? std::to_string(count) : "")), damage);
        // Empties the list as it reads it, so that each round sees only its own replacement.
        EXPECT_THAT(std::exchange(engine::replacedFiles(), {}),
                    ElementsAre(testing::Field(&engine::ReplacedFile::hasCopy, true)));
    }
}

TEST_F(AccountTest, WhoseBooksForgetTheirAccountIsAskedAgain) {
    phone.ledger.books().setText("account", R"({"name": "netw)");
    // Opens the same books anew, as after a restart. Their note about the account is cut off and
    // can't be read, so the device may not assume that the account's state is its own.
    Device restarted(folder.path() / "phone");
    EXPECT_FALSE(restarted.account.catchUp());
    restarted.play("phone, later", 1, 0);
    restarted.account.keepLocal();
    EXPECT_TRUE(restarted.account.handIn());
    EXPECT_THAT(tablet.account.conflict()["remoteData"].dump(), testing::HasSubstr("phone, later"));
}

TEST_F(AccountTest, NoDeviceFollowsAnAccountThatHadToBeginAnew) {
    engine::writeFile(accountFile(), "damaged, and there is no copy yet");
    // The account was handed in only once and has no copy, so it begins again with the tablet's
    // hospital. The phone can't find its own past in it and must be asked.
    EXPECT_TRUE(tablet.account.handIn());
    EXPECT_TRUE(tablet.account.handIn());
    EXPECT_FALSE(phone.account.catchUp());
    EXPECT_EQ(phone.state(), "phone 400 1");
}

TEST_F(AccountTest, BooksFromAnOldCopyTakeWhatTheyHaveHandedInSince) {
    phone.play("phone, at the last start", 1, 0);
    // To open books makes their copy.
    Books(folder.path() / "phone").text("private");
    phone.play("phone, later", 9, 0);
    EXPECT_TRUE(phone.account.handIn());

    // Only the copy is put into the new folder, so opening the books there has to restore them
    // from it. It holds 399 coins, while the account already has 390.
    engine::writeFile(folder.path() / "old" / "books.sqlite.copy",
                      engine::readFile(folder.path() / "phone" / "books.sqlite.copy"));
    Device old(folder.path() / "old");
    ASSERT_EQ(old.state(), "phone, at the last start 399 1");
    EXPECT_TRUE(old.account.catchUp());
    EXPECT_EQ(old.state(), "phone, later 390 1");
    EXPECT_THAT(engine::replacedFiles(), ElementsAre(testing::Field(&engine::ReplacedFile::hasCaughtUp, true)));
}

TEST_F(AccountTest, OldReceiptsLeaveTheAccountsFileAndAreStillKnownOnEveryDevice) {
    const auto buyTea = [](Device& device, int number) {
        // The number is the receipt: a second purchase under the same one changes nothing.
        device.ledger.once(std::to_string(number), [&] { return device.ledger.changeItem(teaId, 1); });
    };
    constexpr int receipts = 320;
    for (int i = 0; i < receipts; ++i) {
        buyTea(phone, i);
        if (i % 50 == 49 || i == receipts - 1) EXPECT_TRUE(phone.account.handIn());
    }
    // With 320 receipts this leaves less than 16 bytes for each, even if the file held nothing
    // else.
    EXPECT_LT(std::filesystem::file_size(accountFile()), 5000u);
    tablet.account.keepRemote(tablet.account.conflict()["remoteData"]);
    for (Device* device : {&phone, &tablet}) {
        for (int i = 0; i < receipts; ++i) buyTea(*device, i);
        // One tea from the start and 320 bought make 321. The repeated purchases add none, even on
        // the tablet, which never made them itself.
        EXPECT_EQ(device->state(), "phone 400 321");
    }
}

TEST_F(AccountTest, WhoComesBackToAnAccountFindsWhatIsThere) {
    phone.account.enter("", "");
    phone.account.enter("ben", "network");
    // This account is new, so it takes the phone's hospital without a question.
    EXPECT_TRUE(phone.account.handIn());
    phone.play("ben's", 50, 0);
    EXPECT_TRUE(phone.account.handIn());
    phone.account.enter("anna", "network");
    // The phone now holds the other account's 350 coins, which may not overwrite the 400 that wait
    // here.
    EXPECT_FALSE(phone.account.handIn());
    phone.account.drop();
    EXPECT_EQ(phone.state(), "phone 400 1");
}

}  // namespace
