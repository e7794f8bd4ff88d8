#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/profile/profile_manager.h"
#include "game/social/social_user_manager.h"
#include "platform/publisher/publisher.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::NetworkMood;
using platform::SocialNetwork;

namespace {

/// One player with two accounts, each with a hospital of its own.
class AccountsTest : TemporaryFolder, public LaunchedGame {
protected:
    AccountsTest() : LaunchedGame(TemporaryFolder::path()) {
        SocialNetwork::mood = NetworkMood::Agrees;
        wayToHospital();
        ProfileManager::Instance()->SetProfileForFTUE();
    }
    ~AccountsTest() override { SocialNetwork::mood = NetworkMood::Asks; }

    static LocalProfileData& profile() { return *ProfileManager::Instance()->LocalProfileData; }
    void playUntil(const std::function<bool()>& holds) {
        for (int i = 0; i < 1000 && !holds(); ++i) uiFrame();
        ASSERT_TRUE(holds());
    }
    /// Leaves the account, if any, and enters another one.
    void logIn(const std::string& player) {
        const auto social = SocialUserManager::Instance();
        if (SocialUserManager::IsLoggedIn()) {
            SocialUserManager::Logout();
            playUntil([] { return !SocialUserManager::IsLoggedIn(); });
        }
        SocialNetwork::player = player;
        SocialUserManager::Login({});
        playUntil([=] { return SocialUserManager::IsLoggedIn() && !social->InLoginProcess; });
        for (int i = 0; i < 3; ++i) uiFrame();
    }
    void keep(const char* side) {
        playUntil([] {
            const auto popUps = PopUpManager::Instance();
            const auto question = popUps ? popUps->CurrentPopUpController() : nullptr;
            return question && question->popUpIndex == PopUpSceneIndex::CrossDeviceSyncPopUp;
        });
        for (int i = 0; i < 30; ++i) uiFrame();
        auto& question = PopUpManager::Instance()->CurrentPopUpController()->object();
        for (Button* button : question.componentsBelow<Button>())
            if (button->object().path().ends_with(std::string(side) + "/Keep")) button->onPointerClick(0);
        wayToHospital();
        playUntil([] { return !SocialUserManager::Instance()->OnReload; });
    }
    static int money() { return platform::Publisher::get().ledger().books().amountOf("SoftCurrency"); }
};

TEST_F(AccountsTest, TenChangesOfAccountsMixNothing) {
    struct Hospital {
        std::string player;
        int money = 0;
        std::string save = {};
    };
    std::vector<Hospital> hospitals{{"Anna"}, {"Ben"}};
    for (Hospital& each : hospitals) {
        logIn(each.player);
        profile().HospitalName = "Hospital of " + each.player;
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->Balance(each.player == "Anna" ? 7 : 50, "", "");
        for (int i = 0; i < 5; ++i) uiFrame();
        ProfileManager::Instance()->SaveProfile();
        each.money = money();
    }
    for (int turn = 0; turn < 10; ++turn) {
        Hospital& next = hospitals[static_cast<std::size_t>(turn % 2)];
        const Hospital& other = hospitals[static_cast<std::size_t>(1 - turn % 2)];
        logIn(next.player);
        keep("Remote");
        ASSERT_EQ(profile().HospitalName, "Hospital of " + next.player) << turn;
        EXPECT_EQ(money(), next.money) << turn;
        EXPECT_EQ(GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->CurrentAmount(), next.money) << turn;
        ProfileManager::Instance()->SaveProfile();
        for (const std::string& key : store.keys())
            EXPECT_EQ(store.text(key).find(other.player), std::string::npos) << turn << " " << key;
    }
}

}  // namespace
