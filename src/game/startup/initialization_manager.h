#pragma once

#include "engine/base/date_time.h"
#include "engine/base/hold.h"
#include "game/backend/sdk/tarvo_game_config.h"
#include "game/core/connection/server_environment_url.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/core/singleton.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct SmallPopUpModel;

/// Brings the game up behind the loading screen, and says when everything is ready to play.
class InitializationManager : public Singleton<InitializationManager> {
public:
    void describe(Fields& fields) override;
    void started() override;

    /// The game may have no managers yet.
    static Wait untilReady() {
        return until([] { return Instance() && Instance()->IsInitializationReady(); });
    }
    bool IsInitializationReady() const { return _isInitializationReady; }
    bool LoadingScreenIsReady() const { return _loadingScreenIsReady; }
    /// None until it is ready.
    Ref<game::LoadingScreenLogic> LoadingScreenLogic() const { return _loadingScreenLogic; }

    ServerEnvironments CurrentEnvironment() const { return _currentEnvironment; }
    const TarvoGameConfig& TarvoConfig() const { return _tarvoConfig; }
    /// The version of the asset bundles; "-1" until it is known.
    const std::string& AbVersion() const { return _abVersion; }

    /// Covers the screen while the server is asked, for as long as the answer is kept.
    [[nodiscard]] Hold ShowServerLoadingOverlay();
    bool IsServerLoadingOverlayShowing() const;

    /// Tells the player that the connection is lost, with a button to try again. With `closeOnAccept` a try closes the
    /// message; else it stays until the server answers, and isn't shown at all while it does.
    void ShowRetryConnectionErrorPopUp(bool closeOnAccept);
    /// Tells the player that a part of the game can't be fetched; all that is left is to quit.
    void ShowABErrorPopUp();

private:
    /// A message that mustn't stand there twice. It counts as open until it is gone, whoever takes it away.
    class Message {
    public:
        bool isOpen() const { return !model_.expired(); }
        void show(std::shared_ptr<SmallPopUpModel> model);
        void close();

    private:
        std::weak_ptr<SmallPopUpModel> model_;
    };

    Routine initialise();
    void showLoadingScreen();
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

    /// The address of the bundles; empty when no server is set for the environment.
    std::string assetBundleUrl() const;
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
    double _startedAt = 0;
    bool _loadingScreenIsReady = false;
    bool _isInitializationReady = false;
    Message _abError, _appVersionError, _retryConnection;
};

}  // namespace game
