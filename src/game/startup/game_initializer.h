#pragma once

#include "game/core/scenes/scene_index.h"
#include "game/core/singleton.h"

#include <string>

namespace game {

/// Leads from the publisher's start-up to the game's first scene, and back there when the game restarts.
class GameInitializer : public Singleton<GameInitializer> {
public:
    void describe(Fields& fields) override;
    void started() override;

    /// Starts the game anew without ending the program, with or without the save on this device.
    /// Ignored while a restart runs.
    RoutineHandle RestartGame(bool deleteLocalSave);
    /// Takes away every manager of the manager scene.
    static void DestroySingletonManager();

    bool LoadedGameDependencies() const { return _loadedGameDependencies; }
    const std::string& IntroScene() const { return introScene; }

protected:
    void OnAwake() override;

private:
    Routine startGame();
    Routine restart(bool deleteLocalSave);
    Routine parkInIdleScene();
    Routine loadDependencies();

    std::string introScene = "Intro";
    SceneIndexEnum idleLoadScene = SceneIndexEnum::InitializationIdle;
    bool _loadedGameDependencies = false;
    bool _onRestart = false;
};

}  // namespace game
