#pragma once

#include "game/core/game_restart.h"
#include "game/core/scenes/scene_index.h"

#include <string>

namespace game {

/// Leads from the publisher's start-up to the game's first scene, and back there when the game restarts.
class GameInitializer : public Singleton<GameInitializer, GameRestart> {
public:
    void describe(Fields& fields) override;
    void started() override;

    RoutineHandle RestartGame(bool deleteLocalSave) override;
    Routine leaveGame() override;
    void DestroySingletonManager() override;

    bool LoadedGameDependencies() const { return _loadedGameDependencies; }
    const std::string& IntroScene() const { return introScene; }

protected:
    void OnAwake() override;

private:
    Routine startGame();
    Routine restart(bool deleteLocalSave);
    Routine parkInIdleScene();
    /// Destroys all managers, and makes those of the start-up anew.
    Routine replaceManagers();
    Routine loadDependencies();

    std::string introScene = "Intro";
    SceneIndexEnum idleLoadScene = SceneIndexEnum::InitializationIdle;
    bool _loadedGameDependencies = false;
    bool _onRestart = false;
};

}  // namespace game
