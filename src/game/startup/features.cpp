/*
 * Ties the game's managers to the turns of its start and run. Each function here builds a Feature,
 * which is a name and the hooks that this part of the game needs; the hooks do little themselves
 * and pass the call on to singletons. allFeatures() gathers them in a list whose order matters for
 * hooks of the same name. A manager's data is started in an earlier hook than the one that
 * activates its missions or hands it the hospital.
 */
#include "game/startup/features.h"

#include "engine/app/application.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/boosts/research_tree_level_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/mission_reward_config.h"
#include "game/disasters/disaster_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/kept_order.h"
#include "game/research/boost_indicator_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/social_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/social/social_user_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/startup/guide_lessons.h"
#include "game/store/boxes/gacha_rates.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/store_orders.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"
#include "platform/publisher/ledger.h"

#include <fmt/format.h>

#include <functional>
#include <utility>

namespace game {
namespace {

// Looks the scene up at each call instead of storing it, so that a hook gets the controller that
// is current when it runs.
Ref<HospitalMainViewController> openHospital() {
    return SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
}

/// A turn without which there is no game: when it fails, the player reads why, and the game ends.
std::function<void()> vital(std::function<void()> turn) {
    // The turn is moved into the returned function, which therefore owns it and can be kept after
    // this call ends.
    return [turn = std::move(turn)] {
        try {
            turn();
        } catch (const std::exception& error) {
            Application::get().fail(fmt::format("The hospital can't open: {}", error.what()));
            // Thrown on after the message, so that the caller doesn't go on as if the turn had
            // succeeded. Anything that isn't a std::exception passes through without a message.
            throw;
        }
    };
}

Feature staff() {
    return {.name = "staff", .tablesAreRead = [] {
                // The profile may be another player's than before a restart. Each task registers its own people again.
                UsedStaffManager::Instance() = UsedStaffManager();
                // Stores the handler for a later call; no prize is taken in at this moment.
                GameGacha::takeInLeftPrize() = RecruitmentRewardFlowHandler::takeInLeftPrize;
            }};
}

Feature story() {
    // Serves the ordinary and the event hospital alike: each opening replaces the controller of
    // the scene before, which the manager must not go on using.
    const auto meetPlayer = [] {
        MissionManager::Instance()->HospitalController = openHospital();
        MissionManager::Instance()->updateGodVoices();
    };
    // Of all the features only the story's tables are vital: an exception from startMissionData()
    // ends the game with a message, while the other hooks are left unwrapped.
    return {
        .name = "story",
        .tablesAreRead = vital([] { MissionManager::Instance()->startMissionData(); }),
        .gameStarts =
            [] {
                MissionManager::Instance()->updateSeasonEpisodeProgress();
                MissionManager::Instance()->checkNewMissionsActivation(false);
            },
        .workStarts = meetPlayer,
        .eventHospitalOpens = meetPlayer,
        .progressIsChecked = [] { MissionManager::Instance()->checkMissionsCompletion(false); },
        .levelIsReached =
            [](int level) {
                // The rewards of the level are given first, then the missions that it opens are
                // activated.
                MissionManager::Instance()->giveLevelUpRewards(level);
                MissionManager::Instance()->checkMissionActivationByPlayerLevel(level);
            },
        .profileIsReset = [] { MissionManager::Instance()->ResetMissions(); },
    };
}

// The missions are checked for activation at the game's start, before this feature has passed on
// any hospital controller; that follows when the hospital shows.
Feature care() {
    return {
        .name = "care",
        .tablesAreRead = [] { PassiveMissionManager::Instance()->startPassiveMissionData(); },
        .gameStarts = [] { PassiveMissionManager::Instance()->checkForActivation(); },
        .hospitalShows = [] { PassiveMissionManager::Instance()->onInitHospitalController(openHospital()); },
        .profileIsReset = [] { PassiveMissionManager::Instance()->ResetMissions(); },
    };
}

// Unlike story and care, this feature hands its manager no hospital controller, so it has no hook
// for an opening hospital.
Feature tasks() {
    return {
        .name = "tasks",
        .tablesAreRead = [] { SecondaryMissionManager::Instance()->startSecondaryMissionData(); },
        .gameStarts = [] { SecondaryMissionManager::Instance()->checkNewMissionsActivation(); },
        .progressIsChecked = [] { SecondaryMissionManager::Instance()->checkMissionsCompletion(); },
    };
}

Feature store() {
    const auto showResearch = [] {
        // The indicator may be absent when the focus comes back, and then there is nothing to
        // update.
        if (const auto indicator = BoostIndicatorManager::Instance()) indicator->UpdateShowResearchButton();
    };
    return {
        .name = "store",
        .tablesAreRead = [] { GameBoostsManager::Instance()->startBoostsData(); },
        .gameStarts =
            [] {
                ConsumableManager::Instance()->Init(isStillToCome);
                // The ledger belongs to the platform layer, so the game hands it this function
                // from outside.
                platform::Ledger::luck = GachaRates::luck;
            },
        .gameIsReady = [] { IAPManager::Instance()->onGameInitializationReady(); },
        .focusComesBack = showResearch,
    };
}

Feature research() {
    return {
        .name = "research",
        .tablesAreRead =
            [] {
                // All three parts of the research data are started in the same hook, so that none
                // is missing when OnPostInitialization() and the status updates run.
                ResearchTopicManager::Instance()->StartResearchData();
                ResearchNodeManager::Instance()->StartResearchData();
                ResearchTreeLevelManager::Instance()->StartResearchData();
            },
        .gameIsReady = [] { ResearchTopicManager::Instance()->OnPostInitialization(); },
        .levelIsReached = [](int) { ResearchTopicManager::Instance()->UpdateStatusForAllResearchTreeNodes(); },
    };
}

Feature liveEvents() {
    // The event missions have a manager of their own with its own controller, so setting the one
    // in story() doesn't reach it.
    const auto meetPlayer = [] { MissionEventMissionManager::Instance()->HospitalController = openHospital(); };
    return {
        .name = "festivals",
        .gameStarts =
            [] {
                MissionEventManager::Instance()->Initialize();
                MissionEventMissionManager::Instance()->Initialize();
                // Comes after both managers are initialised, because it looks for missions to
                // activate.
                MissionEventMissionManager::Instance()->CheckNewMissionsActivation();
            },
        .workStarts = meetPlayer,
        .eventHospitalOpens = meetPlayer,
        .progressIsChecked = [] { MissionEventMissionManager::Instance()->checkMissionsCompletion(); },
    };
}

// Starts its mission data when the game is ready, not with the tables as story, care and tasks do.
// Its completion check must therefore not be expected to find missions before that.
Feature dailySurgeries() {
    return {
        .name = "daily operations",
        .gameIsReady = [] { GrindMissionManager::Instance()->starGrindMissionData(); },
        .progressIsChecked = [] { GrindMissionManager::Instance()->checkMissionsCompletion(); },
    };
}

// Set up once the game is ready, then refreshed whenever the hospital shows, so that the state is
// brought up to date on each return.
Feature disasters() {
    return {
        .name = "town rescues",
        .gameIsReady = [] { DisasterManager::Instance()->Init(); },
        .hospitalShows = [] { DisasterManager::Instance()->RefreshDisasterState(); },
    };
}

// Orders are taken up in two rounds by what they need: those content with the running game first,
// and those that need a hospital only when work starts there.
Feature keptOrders() {
    return {
        .name = "orders under way",
        .gameIsReady = [] { KeptOrders::takeUpAll(KeptOrders::Needs::Game); },
        .workStarts = [] { KeptOrders::takeUpAll(KeptOrders::Needs::Hospital); },
    };
}

Feature online() {
    // Init() has to come before login(). Both run again each time either kind of hospital shows.
    const auto logIn = [] {
        SocialManager::Init();
        SocialManager::login();
    };
    return {
        .name = "online services",
        .hospitalShows = logIn,
        .eventHospitalShows = logIn,
        .levelIsReached = [](int level) { AnalyticsManager::PlayerLevelUp(level); },
    };
}

Feature friends() {
    // The profile is taken up before the hospital shows, where the repeated refreshing of the
    // friend list begins.
    return {
        .name = "friends",
        .gameIsReady = [] { SocialUserManager::Instance()->TakeUpProfile(); },
        .hospitalShows = [] { SocialUserManager::Instance()->StartRefreshingFriendListPerInterval(); },
    };
}

Feature guidance() {
    // Run for each hospital that shows, ordinary or event, because the controls to point at belong
    // to the scene.
    const auto lookForControls = [] { HighlightManager::Instance()->Init(); };
    return {.name = "guidance",
            .gameStarts =
                [] {
                    GodBoxManager::Instance()->teach(guideLessons(), missionsOfGuide());
                    // Assigns the function itself, so the highlights ask anew each time whether
                    // the player is needed.
                    HighlightManager::Instance()->isPlayerNeeded = MissionsButtonGuide::isPlayerNeeded;
                },
            .hospitalShows = lookForControls,
            .eventHospitalShows = lookForControls};
}

Feature pictures() {
    return {.name = "pictures", .gameStarts = [] {
                // Without a sprite configuration no bundles are loaded, and the start goes on.
                if (const auto rewards = DataManager::Instance()->MissionRewardSpriteConfig)
                    rewards->LoadAssetBundles();
            }};
}

}  // namespace

// A new feature belongs before keptOrders(). That one shares gameIsReady with store, research,
// dailySurgeries, disasters and friends, and workStarts with story and liveEvents, and an order
// taken up again may rely on what their hooks set up.
std::vector<Feature> allFeatures() {
    // What takes orders is ready before they are asked for again.
    return {staff(),    story(),          care(),      tasks(),  store(),   research(), liveEvents(),
            pictures(), dailySurgeries(), disasters(), online(), friends(), guidance(), keptOrders()};
}

}  // namespace game
