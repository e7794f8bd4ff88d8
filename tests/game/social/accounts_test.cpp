/*
 * Plays a launched game frame by frame through logins, logouts and the question which of two saves
 * to keep, then checks that hospital name and soft currency belong to the same account. One helper
 * class turns a player's steps into calls that wait for their result. The fixture owns such a game
 * in a temporary folder, can destroy it and start another in the same folder, and can rewrite the
 * account's file as if another device had saved. The moods of the simulated network and publisher
 * live outside the game object, so they stay as set when the game is replaced.
 */
#include "engine/storage/files.h"
#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/profile/profile_manager.h"
#include "game/social/social_user_manager.h"
#include "platform/outside.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::NetworkMood;
using platform::PublisherServer;
using platform::ServerMood;
using platform::SocialNetwork;

namespace {

LocalProfileData& profile() { return *ProfileManager::Instance()->LocalProfileData; }
// Reads the publisher's books, not the game's own wallet, so a test can tell when the two
// disagree.
int money() { return platform::Publisher::get().ledger().books().amountOf("SoftCurrency"); }

class PlayedGame : public LaunchedGame {
public:
    explicit PlayedGame(const std::filesystem::path& data) : LaunchedGame(data) {}
    using LaunchedGame::uiFrame;
    using LaunchedGame::wayToHospital;
    // The base is a gtest fixture with a pure virtual test body; this empty one lets a test create
    // and destroy the game like any other object.
    void TestBody() override {}

    // Checks the condition before each frame, so nothing is played if it holds already, and gives
    // up after 1000 frames. The assertion leaves just this function: the caller goes on with its
    // next line even after a failure.
    void playUntil(const std::function<bool()>& holds) {
        for (int i = 0; i < 1000 && !holds(); ++i) uiFrame();
        ASSERT_TRUE(holds());
    }
    /// Leaves the account, if any, and enters another one.
    void logIn(const std::string& player) {
        const auto social = SocialUserManager::Instance();
        if (SocialUserManager::IsLoggedIn()) {
            SocialUserManager::Logout();
            // Logging out takes frames to finish. The next player is set after that, so the old
            // session can't pick up the new name.
            playUntil([] { return !SocialUserManager::IsLoggedIn(); });
        }
        SocialNetwork::player = player;
        SocialUserManager::Login({});
        // Being logged in isn't enough: the login process goes on for a while after it, and the
        // caller needs both to be settled.
        playUntil([=] { return SocialUserManager::IsLoggedIn() && !social->InLoginProcess; });
        for (int i = 0; i < 3; ++i) uiFrame();
    }
    void waitForQuestion() {
        // Right after a start there may be no manager yet, or no pop-up on show, so both are
        // checked before the index is read.
        playUntil([] {
            const auto popUps = PopUpManager::Instance();
            const auto question = popUps ? popUps->CurrentPopUpController() : nullptr;
            return question && question->popUpIndex == PopUpSceneIndex::CrossDeviceSyncPopUp;
        });
        for (int i = 0; i < 30; ++i) uiFrame();
    }
    void choose(const char* side) {
        waitForQuestion();
        auto& question = PopUpManager::Instance()->CurrentPopUpController()->object();
        // The two saves have buttons of the same name, so the end of the path tells them apart:
        // "Remote" clicks the one whose path ends with "Remote/Keep".
        for (Button* button : question.componentsBelow<Button>())
            if (button->object().path().ends_with(std::string(side) + "/Keep")) button->onPointerClick(0);
    }
    // Makes the choice and follows the game through its loading back to the hospital. The reload
    // flag has to fall as well before the profile can be compared.
    void keep(const char* side) {
        choose(side);
        wayToHospital();
        playUntil([] { return !SocialUserManager::Instance()->OnReload; });
    }
};

/// A player with accounts, each of which holds a hospital.
class AccountsTest : public testing::Test {
protected:
    // The game object exists by now, as members are built before this body runs, but it plays its
    // first frames in wayToHospital. The shared folder and the mood must therefore be set before
    // that call.
    AccountsTest() {
        platform::Outside::folder = data.path() / "shared";
        SocialNetwork::mood = NetworkMood::Agrees;
        game->wayToHospital();
        ProfileManager::Instance()->SetProfileForFTUE();
    }

    void killAndStart() {
        // The old game must be gone before the new one is built. Assigning alone would build the
        // second while the first still lives, and both would use the same folder and singletons.
        game.reset();
        game = std::make_unique<PlayedGame>(data.path());
    }
    /// Another device goes on with the hospital that the account holds.
    void playElsewhere(const std::string& hospitalName, int money) const {
        std::filesystem::path file = *std::filesystem::directory_iterator(platform::Outside::folder / "accounts");
        // The folder's order is unspecified, so the first entry may be the copy kept beside the
        // file; dropping ".copy" leads to the file itself. This relies on a single account in the
        // folder.
        if (file.extension() == ".copy") file.replace_extension();
        Json account = Json::parse(readFile(file));
        account["stamp"] = "tablet.1";
        for (Json& each : account["hospital"]["playerData"]["wallet"]["currencies"])
            if (each["name"] == "SoftCurrency") each["currentBalance"] = money;
        for (Json& each : account["hospital"]["gameState"]["gameStates"]) {
            if (each["access"] != "private") continue;
            // The save is JSON text inside a JSON string, so it is parsed, changed and dumped back
            // into its place. Changing the outer document alone would not reach the name.
            Json save = Json::parse(each["data"].get<std::string>());
            save["HospitalName"] = hospitalName;
            each["data"] = save.dump();
        }
        writeFile(file, account.dump());
    }

    // Declared before the game, so the folder is there when the game starts and is removed after
    // the game has been destroyed.
    const TemporaryFolder data;
    std::unique_ptr<PlayedGame> game = std::make_unique<PlayedGame>(data.path());
};

TEST_F(AccountsTest, TenChangesOfAccountsMixNothing) {
    struct Hospital {
        std::string player;
        int money = 0;
        std::string save = {};
    };
    std::vector<Hospital> hospitals{{"Anna"}, {"Ben"}};
    for (Hospital& each : hospitals) {
        game->logIn(each.player);
        profile().HospitalName = "Hospital of " + each.player;
        // Anna and Ben get different amounts, so a balance carried over from the wrong account
        // shows up.
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->Balance(each.player == "Anna" ? 7 : 50, "", "");
        for (int i = 0; i < 5; ++i) game->uiFrame();
        ProfileManager::Instance()->SaveProfile();
        // Takes the sum from the books instead of assuming 7 or 50, so whatever else the hospital
        // owns is counted too.
        each.money = money();
    }
    for (int turn = 0; turn < 10; ++turn) {
        // Ben was the last to log in above, so turn 0 goes to Anna, turn 1 to Ben, and every turn
        // is a real change of account.
        Hospital& next = hospitals[static_cast<std::size_t>(turn % 2)];
        const Hospital& other = hospitals[static_cast<std::size_t>(1 - turn % 2)];
        game->logIn(next.player);
        game->keep("Remote");
        ASSERT_EQ(profile().HospitalName, "Hospital of " + next.player) << turn;
        EXPECT_EQ(money(), next.money) << turn;
        EXPECT_EQ(GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->CurrentAmount(), next.money) << turn;
        ProfileManager::Instance()->SaveProfile();
        // The hospital's name contains its player's name, so one leftover of the other save in any
        // stored text is found here.
        for (const std::string& key : KeyValueStore::get().keys())
            EXPECT_EQ(KeyValueStore::get().text(key).find(other.player), std::string::npos) << turn << " " << key;
    }
}

TEST_F(AccountsTest, ALoginThatThePublisherHasNotTakenEndsAndIsAskedForAgain) {
    const auto social = SocialUserManager::Instance();
    const auto pass = [&](int seconds) {
        // Two frames of half a second make a second: pass(15) plays 30 frames.
        for (int i = 0; i < 2 * seconds; ++i) game->uiFrame(0.5);
    };
    for (const ServerMood mood : {ServerMood::Fails, ServerMood::Silent}) {
        SCOPED_TRACE(enumName(mood));
        PublisherServer::mood = mood;
        SocialUserManager::Login({});
        pass(15);
        EXPECT_FALSE(social->InLoginProcess);
        EXPECT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp());
        PopUpManager::Instance()->CloseCurrentPopUp();
        // Another 35 seconds without the publisher must neither bring the message back nor log the
        // player in.
        pass(35);
        EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
        EXPECT_FALSE(Tarvo::Instance()->IsLoggedIn());

        PublisherServer::mood = ServerMood::Answers;
        // No new Login call is made here: the game has to ask again by itself once the publisher
        // answers.
        pass(35);
        EXPECT_TRUE(Tarvo::Instance()->IsLoggedIn());
        SocialUserManager::Logout();
        pass(35);
        EXPECT_FALSE(Tarvo::Instance()->IsLoggedIn());
    }
}

TEST_F(AccountsTest, AChoiceWithoutAnAnswerCanBeMadeAgain) {
    game->logIn("Anna");
    playElsewhere("On the tablet", 70);
    ProfileManager::Instance()->SaveProfile();
    game->waitForQuestion();
    PublisherServer::mood = ServerMood::Silent;
    game->choose("Remote");
    // 60 frames of half a second give the choice 30 seconds without an answer.
    for (int i = 0; i < 60; ++i) game->uiFrame(0.5);
    PublisherServer::mood = ServerMood::Answers;
    PopUpManager::Instance()->CloseCurrentPopUp();
    // keep waits for the question first, so this also proves that the question returns after the
    // unanswered attempt was closed.
    game->keep("Remote");
    EXPECT_EQ(profile().HospitalName, "On the tablet");
}

TEST_F(AccountsTest, AKillWhileChoosingMixesNothing) {
    game->logIn("Anna");
    enum class Killed { Asked, HasChosen };
    for (const Killed moment : {Killed::Asked, Killed::HasChosen}) {
        // The second round uses another name and 80 instead of 70, so what the first round left
        // behind can't pass for its result.
        const std::string elsewhere = moment == Killed::Asked ? "On the tablet" : "On the tablet again";
        const int moneyElsewhere = moment == Killed::Asked ? 70 : 80;
        playElsewhere(elsewhere, moneyElsewhere);
        // The phone's save changes too, so the two sides differ and the game has something to ask.
        profile().HospitalName = "On the phone";
        ProfileManager::Instance()->SaveProfile();
        game->waitForQuestion();
        if (moment == Killed::Asked) {
            killAndStart();
            game->keep("Remote");
        } else {
            game->choose("Remote");
            // Stops at the first frame in which the books hold the chosen sum. The next start must
            // bring the matching hospital without anybody answering the question again.
            game->playUntil([=] { return money() == moneyElsewhere; });
            killAndStart();
            game->wayToHospital();
        }
        EXPECT_EQ(profile().HospitalName, elsewhere);
        EXPECT_EQ(money(), moneyElsewhere);
    }
}

}  // namespace
