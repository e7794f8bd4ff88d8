/*
 * Runs the loading sequence behind a loading screen until the game is ready. One routine calls the
 * steps in order: game state, remote configuration, connection, profile, version check, asset
 * bundles, data tables and features. Where the connection or the configuration fails, a message
 * appears and the step is tried again; a missing server address or a failed manifest ends the
 * sequence. Each lasting message has a holder that knows whether it is open, so that repeated
 * calls do not stack it.
 */
#include "game/startup/initialization_manager.h"

#include "engine/app/application.h"
#include "engine/assets/content.h"
#include "engine/base/foreign_json.h"
#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "game/backend/sdk/packages_helper.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/backend/web_request_manager.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/coroutine_runner.h"
#include "game/core/device/device_utility.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/version_number.h"
#include "game/data/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/startup/features.h"
#include "game/store/purchases/error_handling.h"
#include "platform/app_store/app_store.h"

namespace game {
namespace {

const Registered<InitializationManager> registered;

std::string configurationKey(ServerEnvironments environment) {
    switch (environment) {
        case ServerEnvironments::DEV: return "dev";
        case ServerEnvironments::STAGING: return "staging";
        // Any value other than the two above reads the production configuration.
        default: return "prod";
    }
}

DataManager::PackageContents packageContents() {
    DataManager::PackageContents contents;
    const auto packages = Tarvo::Instance()->GetPackages();
    if (!packages) return contents;
    for (const PackageData& package : packages->Packages) {
        // The first entry of an id wins: with packages A, B, A the second A is skipped, and its
        // items are not added to the first. The items are copied, so the result does not point
        // into the SDK's list.
        const auto [known, isFirst] = contents.try_emplace(package.packageId);
        if (!isFirst) continue;
        for (const PackageItemData& item : package.items)
            known->second.push_back(std::make_shared<PackageItemData>(item));
    }
    return contents;
}

/// Shows above the loading screen.
std::shared_ptr<SmallPopUpModel> connectionMessage(std::function<void()> onRetry) {
    const auto message = makeConnectionMessage(std::move(onRetry));
    message->isError = true;
    return message;
}

}  // namespace

void InitializationManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_assetsServerUrlList, _appPackageId, _splashLoader, _loadingCanvasContainer,
                                    _loadingCanvasTemplate));
}

void InitializationManager::started() {
    _crashReporter = std::make_unique<platform::CrashReporter>(Application::get().dataFolder / "crash");
    DeviceUtility::chooseQuality();
    start(initialise());
}

// The sequence

Routine InitializationManager::initialise() {
    _startedAt = Clock::get().realTime();
    Tarvo::Instance()->OnUserDataError.add(
        this, [](const TarvoErrorMessage& error) { CoroutineUtils::Start(ErrorHandling::HandleUserDataError(error)); });
    // Sleep and the regular connection check stay off until `finish` turns them on again. In
    // between, `waitForConnection` does the testing.
    Application::get().allowSleep(false);
    TimeManager::Instance()->CanCheckConnection = false;
    _splashLoader->setActive(true);
    showLoadingScreen();
    // Started but not awaited: it runs beside the sequence, which goes on to the game state at
    // once.
    start(prepareFirstPicture());
    co_await waitForGameState();

    _loadingScreenLogic->changeToInitializingText();
    // Has to come before the steps below: the version check reads the lowest version from the
    // configuration, and the bundle address contains `_abVersion`.
    co_await readConfiguration();
    const std::string serverUrl = assetServerUrl();
    if (serverUrl.empty()) {
        log::error("CRITICAL: cannot find the right URL for environment {}", enumName(_currentEnvironment));
        ShowABErrorPopUp();
        // `finish` is not reached from here, so the ready mark stays unset, and the message leads
        // only to quitting.
        co_return;
    }
    co_await waitForConnection();
    ProfileManager::Instance()->InitializeProfile();
    co_await waitForConnection();
    co_await checkForForceUpdate();

    // Both addresses must be set before `Initialize` begins the work that is awaited below.
    AssetBundleManager::Instance()->AssetServerUrl = serverUrl;
    AssetBundleManager::Instance()->SetSourceAssetBundleURL(
        fmt::format("{}/AssetBundles/{}/{}/", serverUrl, AssetBundleManager::GetPlatformName(), _abVersion));
    const auto manifest = AssetBundleManager::Instance()->Initialize();
    co_await until([manifest] { return manifest->IsDone(); });
    // The player has been told.
    if (manifest->HasErrors()) {
        log::error("Initalization cannot start AssetBundleManager! Check the Error Log.");
        co_return;
    }
    AnalyticsManager::GeneralLoadDownloadSteps("Finished Download Initialization", elapsed());
    // This listener and the package source are in place before `Init`, so that they are there from
    // the first load step on.
    DataManager::Instance()->OnLoadStep.add(this, AnalyticsManager::GeneralLoadDownloadSteps);
    DataManager::Instance()->packageContents = packageContents;
    DataManager::Instance()->Init();
    co_await until([] { return DataManager::Instance()->IsDataReady(); });
    _loadingScreenLogic->ActivateLoadingLoop(false);
    // The profile was set going before the bundles and may still be busy when the tables are
    // ready. `startManagers` needs both.
    co_await until([] { return ProfileManager::Instance()->IsInitialized(); });
    startManagers();
    co_await nextFrame();
    finish();
}

void InitializationManager::showLoadingScreen() {
    SceneObject& canvas = World::get().instantiate(_loadingCanvasTemplate, &*_loadingCanvasContainer);
    _loadingScreenLogic = canvas.componentBelow<game::LoadingScreenLogic>();
    _loadingScreenLogic->InitializeDownloadingScreen();
    // Set last, so that whoever waits for the loading screen, as a restart does before it changes
    // scenes, finds it set up.
    _loadingScreenIsReady = true;
}

Routine InitializationManager::prepareFirstPicture() {
    co_await nextFrame();  // the loading screen covers it from now on
    SceneObject& picture = World::get().instantiate("FirstPicture", &object());
    // The picture stays active until the end of one more frame, so that it is drawn once under the
    // loading screen before it is hidden.
    co_await nextFrame();
    co_await endOfFrame();
    picture.setActive(false);  // what it has loaded stays until the hospital uses it
}

void InitializationManager::startManagers() {
    // The profile is served before the features, and these join before they are told anything.
    // `finish` sends them their last call, `gameIsReady`.
    ProfileManager::Instance()->OnPostDataManagerReady();
    Features::joinAll(allFeatures());
    Features::tell(&Feature::tablesAreRead);
    Features::tell(&Feature::gameStarts);
}

// In one go: whoever waits for the ready mark goes on when all of it is done.
void InitializationManager::finish() {
    AnalyticsManager::GeneralLoadMainMenu(elapsed());
    setGameCulture(Culture::named(localised("General/CurrencyLocalizationFormatString")));
    Constants::localizeTimeSymbols();
    Application::get().allowSleep(true);
    TimeManager::Instance()->CanCheckConnection = true;
    TimeManager::Instance()->startUpdate();
    LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    profile.SaveGameVersion();
    // The texts were brought up to date before the game started.
    if (const auto version = DataManager::Instance()->GeneralDataMap.get(GeneralDataEntriesId::LocalizationVersion))
        profile.SaveLocalizationVersion(version->Intvalue);
    _splashLoader->setActive(false);
    // Set before the features are told, so that one of them that asks for this mark finds it true.
    _isInitializationReady = true;

    Features::tell(&Feature::gameIsReady);
}

std::string InitializationManager::HospitalName() const {
    const auto profile = ProfileManager::Instance();
    return profile && profile->IsInitialized() ? profile->LocalProfileData->HospitalName : "";
}

TimeSpan InitializationManager::elapsed() const { return TimeSpan::fromSeconds(Clock::get().realTime() - _startedAt); }

// The player's data and the configuration

Routine InitializationManager::waitForGameState() {
    const auto sdk = TarvoSDKInitializer::Instance();
    // With a maximum of 3, data is requested at attempts 0, 1, 2 and 3, so four times. After that
    // the count stays at 4, and new requests come from the button of the message, through
    // `reconnect`.
    for (int attempts = 0; !TarvoEventsListener::GameStateReadyCondition(); co_await nextFrame()) {
        if (attempts <= sdk->MaxGameStateRetryAttemps()) {
            start(testReconnection());
            co_await waitForAnswer();
            if (TarvoEventsListener::GameStateReadyCondition()) break;
            ++attempts;
            co_await sdk->ShowRetryingCanvas(localised("Message_RetryingConnection"));
        } else {
            sdk->start(sdk->HideRetryingCanvas());
            // Reached in each frame once the attempts are used up. An open message is left alone,
            // and one that was closed without success comes back.
            ShowRetryConnectionErrorPopUp(true);
        }
    }
    GameLog::Log("[LOADPROFILE] GameState successfully loaded");
    _retryConnection.close();
    co_await sdk->HideRetryingCanvas();
}

Routine InitializationManager::waitForAnswer() {
    // The limit lets the caller go on when no answer comes. The caller has to test again which of
    // the two ended the wait.
    const double longest = Clock::get().realTime() + WebRequestManager::Instance()->PingErrorTime();
    co_await until(
        [longest] { return TarvoEventsListener::GameStateReadyCondition() || Clock::get().realTime() > longest; });
}

Routine InitializationManager::readConfiguration() {
    // The value is fetched anew on each turn. The loop ends only with a configuration that could
    // be read, so later steps need no test of their own.
    while (!readConfiguration(Tarvo::Instance()->GetConfigValue(configurationKey(_currentEnvironment)))) {
        log::error("[InitializationManager] There was an error in the initialization of the TarvoConfig.");
        co_await waitForRetry();
    }
    GetAbVersion();
}

bool InitializationManager::readConfiguration(const std::string& text) {
    if (text.empty()) return false;
    try {
        std::vector<std::string> problems;
        _tarvoConfig = valueFromSavedJson<TarvoGameConfig>(parseForeignJson(text), problems);
        // Faulty parts are logged and the rest is used, so the result is still true. Only an empty
        // text or an exception gives false and leads to the retry message.
        for (const std::string& problem : problems)
            log::error("A part of the remote configuration makes no sense: {}", problem);
        return true;
    } catch (const std::exception& error) {
        log::error("The remote configuration makes no sense: {}", error.what());
        return false;
    }
}

Routine InitializationManager::checkForForceUpdate() {
    const auto minimum = VersionNumber::parse(_tarvoConfig.minGameVersion);
    const auto own = VersionNumber::parse(Application::get().version);
    // Without two readable versions there is nothing to compare, and the game goes on.
    if (!minimum || !own) {
        GameLog::Log("[InitializationManager] CheckForForceUpdate(): Check failed. Gameversion data is null or empty");
        co_return;
    }
    // An outdated game goes no further, and the player is told why for as long as it runs.
    for (; *minimum > *own; co_await nextFrame()) {
        // Once closed, the message is made again. Neither version changes in this loop, so with a
        // minimum of 1.5 and an own version of 1.4 it does not end.
        if (_appVersionError.isOpen()) continue;
        const auto model = makeWarning("General/AppVersion_Error_Subtitle", "General/AppVersion_Error_Desc");
        model->popUpIndex = PopUpSceneIndex::GameVersionErrorPopUp;
        model->buttonAcceptTextKey = "General/AppVersion_Error_Button";
        model->onAcceptAction = [this] { platform::AppStore::showPage("market://details?id=" + _appPackageId); };
        model->isError = true;
        _appVersionError.show(model);
    }
}

std::string InitializationManager::assetServerUrl() const {
    const auto server =
        std::ranges::find(_assetsServerUrlList, _currentEnvironment, &ServerEnvironmentUrl::environment);
    // Empty means that no server is listed for the environment, and `initialise` stops on it.
    if (server == _assetsServerUrlList.end()) return "";
    // A server without a protocol is a folder that was made with the game.
    const bool isRemote = server->url.find("://") != std::string::npos;
    const std::string base = isRemote ? server->url : fileUrl(Content::get().folder(server->url));
    // Remote servers and local folders both get the suffix, `_staging` for STAGING. `initialise`
    // adds the bundle folder, the platform and the version.
    return fmt::format("{}_{}", base, lowerCase(enumName(_currentEnvironment)));
}

// The connection

Routine InitializationManager::waitForConnection() {
    constexpr double timeBeforeMessage = 3;
    co_await WebRequestManager::Instance()->connectionTest();
    // If tests answer at once, failures at 0, 1 and 2 seconds pass quietly, and the one at 3 shows
    // the message.
    double offlineSince = Clock::get().realTime();
    while (WebRequestManager::Instance()->ServerIsOffline()) {
        if (Clock::get().realTime() - offlineSince >= timeBeforeMessage) {
            // Taken before the message opens, so the time it stays open counts as well. If the
            // player leaves it for 5 seconds, the next failed test shows it again.
            offlineSince = Clock::get().realTime();
            co_await waitForRetry();
        }
        co_await realSeconds(1);
        co_await WebRequestManager::Instance()->connectionTest();
    }
}

Routine InitializationManager::waitForRetry() {
    Message message;
    // The button only closes the message. The new attempt is up to the caller, once this wait is
    // over.
    message.show(connectionMessage([] { PopUpManager::Instance()->CloseCurrentPopUp(); }));
    co_await until([&message] { return !message.isOpen(); });
}

void InitializationManager::ShowRetryConnectionErrorPopUp(bool closeOnAccept) {
    if (_retryConnection.isOpen()) return;
    // The player's data may fail to come although the server answers.
    if (!closeOnAccept && !WebRequestManager::Instance()->ServerIsOffline()) return;
    // With `closeOnAccept` a press closes the message whatever the test says; otherwise it stays
    // until the server answers.
    _retryConnection.show(connectionMessage([this, closeOnAccept] { start(reconnect(closeOnAccept)); }));
}

Routine InitializationManager::reconnect(bool closeAlways) {
    const Hold overlay = ShowServerLoadingOverlay();
    co_await testReconnection();
    if (closeAlways || !WebRequestManager::Instance()->ServerIsOffline()) _retryConnection.close();
}

Routine InitializationManager::testReconnection() {
    // Data is requested only while it is missing or after an error. Otherwise the connection alone
    // is tested, and nothing is loaded twice.
    if (!TarvoEventsListener::GameStateReadyCondition() || TarvoEventsListener::Instance()->GameStateErrorOcurred()) {
        GameLog::Log("[LOADPROFILE] Requesting GameState...");
        Tarvo::Instance()->RequestUserData();
        Tarvo::Instance()->UpdatePlayerData();
    }
    co_await WebRequestManager::Instance()->connectionTest();
}

void InitializationManager::ShowABErrorPopUp() {
    if (_abError.isOpen()) return;
    const auto model = std::make_shared<SmallPopUpModel>();
    model->titleTextKey = "General/AssetBundle_Error_Title";
    model->descriptionTextKey = "General/AssetBundle_Error_Desc";
    model->buttonAcceptTextKey = "General/Message_Confirm";
    // Accepting and forced closing both quit. `HideABErrorPopUp` therefore withdraws the message,
    // which removes that action first.
    model->onAcceptAction = model->onForceCloseAction = [] { Application::get().quit(); };
    model->isError = true;
    _abError.show(model);
}

void InitializationManager::HideABErrorPopUp() { _abError.withdraw(); }

void InitializationManager::showABVersionRetrievalError() {
    // Gives way to any open pop-up, not just its own, and is not kept for later.
    if (_abVersionError.isOpen() || PopUpManager::Instance()->IsAnyActivePopUp()) return;
    _abVersionError.show(connectionMessage([this] { hideABVersionRetrievalError(); }));
}

void InitializationManager::Message::show(std::shared_ptr<SmallPopUpModel> model) {
    // Has to come before the move below, which empties `model`. The holder does not keep the model
    // alive.
    _model = model;
    PopUpManager::Instance()->ShowPopUp(std::move(model));
}

void InitializationManager::Message::close() { PopUpManager::Instance()->ClosePopUp(_model); }

void InitializationManager::Message::withdraw() {
    // Cleared before closing, so that taking a message back cannot set off what its forced closing
    // would do. A model that is gone needs nothing.
    if (const auto model = _model.lock()) model->onForceCloseAction = {};
    close();
}

// The overlay

Hold InitializationManager::ShowServerLoadingOverlay() {
    return TarvoSDKInitializer::Instance()->ShowServerLoadingOverlay();
}
bool InitializationManager::IsServerLoadingOverlayShowing() const {
    const auto sdk = TarvoSDKInitializer::Instance();
    // Without the SDK object there is no overlay, so the answer is false.
    return sdk && sdk->IsServerLoadingOverlayShowing();
}

}  // namespace game
