#pragma once

#include "engine/base/date_time.h"
#include "engine/base/hold.h"
#include "game/core/connection/server_environment_url.h"
#include "game/core/connection/tarvo_game_config.h"
#include "game/core/initialization.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "platform/crash_reporter.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct SmallPopUpModel;

/// Brings the game up behind the loading screen, and says when everything is ready to play.
class InitializationManager : public Singleton<InitializationManager, Initialization> {
public:
    void describe(Fields& fields) override;
    void started() override;

    bool IsInitializationReady() const override { return _isInitializationReady; }
    std::string HospitalName() const override;
    bool LoadingScreenIsReady() const { return _loadingScreenIsReady; }
    Ref<game::LoadingScreenLogic> LoadingScreenLogic() const override { return _loadingScreenLogic; }
    const TarvoGameConfig& TarvoConfig() const override { return _tarvoConfig; }
    const std::string& AbVersion() const override { return _abVersion; }
    /// Takes the version of the asset bundles from what the publisher has sent.
    void GetAbVersion() { _abVersion = _tarvoConfig.abVersion; }
    ServerEnvironments CurrentEnvironment() const { return _currentEnvironment; }

    Hold ShowServerLoadingOverlay() override;
    bool IsServerLoadingOverlayShowing() const override;
    void ShowRetryConnectionErrorPopUp(bool closeOnAccept) override;
    void ShowABErrorPopUp() override;
    /// Takes away the message that asset bundles (`AB`) failed to load, and lets the game go on.
    void HideABErrorPopUp();
    /// Tells the player that the version of the asset bundles didn't come, unless another message is open.
    void showABVersionRetrievalError();
    void hideABVersionRetrievalError() { _abVersionError.close(); }

private:
    /// A message that mustn't stand there twice. It counts as open until it is gone, whoever takes it away.
    class Message {
    public:
        bool isOpen() const { return !_model.expired(); }
        void show(std::shared_ptr<SmallPopUpModel> model);
        void close();
        /// Closes the message without running its `onForceCloseAction`.
        void withdraw();

    private:
        std::weak_ptr<SmallPopUpModel> _model;
    };

    Routine initialise();
    void showLoadingScreen();
    /// Does what makes the first picture of the hospital slow while the server is asked.
    Routine prepareFirstPicture();
    void startManagers();
    void finish();

    // The player's data and the configuration
    Routine waitForGameState();
    Routine waitForAnswer();
    Routine readConfiguration();
    bool readConfiguration(const std::string& text);
    Routine checkForForceUpdate();

    // The connection
    Routine waitForConnection();
    Routine waitForRetry();
    Routine reconnect(bool closeAlways);
    Routine testReconnection();

    /// The address of everything that the game fetches; empty when no server is set for the environment.
    std::string assetServerUrl() const;
    TimeSpan elapsed() const;

    std::vector<ServerEnvironmentUrl> _assetsServerUrlList;
    ServerEnvironments _currentEnvironment = ServerEnvironments::PROD1;
    std::string _appPackageId;
    Ref<SceneObject> _splashLoader;
    Ref<SceneObject> _loadingCanvasContainer;
    std::string _loadingCanvasTemplate = "LoadingCanvas";
    Ref<game::LoadingScreenLogic> _loadingScreenLogic;

    TarvoGameConfig _tarvoConfig;
    std::string _abVersion = "-1";
    /// The clock's real time at the start, in seconds.
    double _startedAt = 0;
    bool _loadingScreenIsReady = false;
    bool _isInitializationReady = false;
    std::unique_ptr<platform::CrashReporter> _crashReporter;
    Message _abError, _abVersionError, _appVersionError, _retryConnection;
};

}  // namespace game
