#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"
#include "game/data/index.h"
#include "game/data/types/guidance_types.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct TutorialDataData;

/// One tutorial of the list.
class TutorialListElement : public Component {
public:
    void describe(Fields& fields) override;
    void Initialize(RowPtr<TutorialDataData> data);
    void OnTutorialRequest();

private:
    RowPtr<TutorialDataData> _data;
    Ref<Text> _tutorialTitleText;
    Ref<Image> _picture;
    /// By `TutorialId`.
    std::vector<std::string> _pictures;
};

/// Lists all tutorials, so that the player can see any of them again.
class TutorialListSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnBackTransition() override;

private:
    /// Says whether tutorials come by themselves.
    void showChoice();

    Ref<SceneObject> _tutorialElementParent;
    std::string _tutorialListElement;
    Ref<Text> _choice;
    Hold _gestureBlock;
};

/// Opens a tutorial from the screen that it explains.
class TutorialButton : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void OnTutorialRequest();
    void OnLatestTutorialRequest();
    /// Asks whether tutorials shall come by themselves.
    void OnConfirmationRequest();

private:
    TutorialId TutorialID = TutorialId::None;
};

}  // namespace game
