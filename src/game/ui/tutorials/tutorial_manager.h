#pragma once

#include "engine/base/hold.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_model.h"
#include "game/core/singleton.h"
#include "game/data/types/guidance_types.h"

namespace game {

struct TutorialSceneModel : SceneModel {
    TutorialSceneModel() : SceneModel(SceneIndexEnum::TutorialScene) {}

    TutorialId ScreenID = TutorialId::None;
    /// Covers the screen until the pages are there.
    Hold overlay;
};

/// Shows the pages that explain a new screen: once by itself, and again whenever the player asks.
class TutorialManager : public Singleton<TutorialManager> {
public:
    /// Off for an edition of the game that has no tutorials, and no buttons for them.
    static inline bool EnableDisplayTutorial = true;

    /// A screen offers its tutorial. Answers whether the tutorial opens now.
    static bool RequestTutorialOnScreenLoad(TutorialId screenEnum);
    /// Shows a tutorial, even one that has been seen. Answers whether it opens.
    bool DisplayTutorial(TutorialId viewEnum);
    void RequestLatestRequestedTutorial();
    bool hasLatestTutorial() const { return _latestTutorialRequestedID != TutorialId::None; }
    /// Asks whether tutorials shall come by themselves.
    void displayTutorialConfirmationPopUp();
    /// The player has answered that.
    Event<> OnTutorialsChosen;
    /// Notes that the player has seen and closed the tutorial.
    void FinishTutorial(TutorialId viewEnum);

    // Raised for a tutorial over the hospital, so that the player's bar can make room
    Event<> OnTutorialDisplayed, OnTutorialFinished;

private:
    static bool hasTutorialDataConfigured(TutorialId screenEnum);
    bool offer(TutorialId screen);
    void onTutorialConfirmationAccept();
    void onTutorialConfirmationDecline();

    TutorialId _latestTutorialRequestedID = TutorialId::None;
    DateTime _startViewTime;
};

}  // namespace game
