#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"
#include "game/ui/tutorials/tutorial_manager.h"

#include <memory>
#include <vector>

namespace engine {
class Text;
class Toggle;
}  // namespace engine

namespace game {

class SnappingScrollView;
class TutorialAnimationsHandler;

/// Lets the player leaf through one tutorial, which lies over the screen that it explains.
class TutorialSceneController : public SceneController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnBackTransition() override;

    void onButtonPressed();
    /// To the next page, or out behind the last one.
    void GoOn();
    void NextPage();
    void PreviousPage();

private:
    Routine loadPages();
    void showPages(SceneObject& pages);
    void resetProgressSteps();
    void OnPageChange(int page);
    void refreshButtons(int page);
    static bool isOverHospital();

    /// A dot for each page.
    std::vector<Ref<Toggle>> progressSteps;
    Ref<Text> _tutorialTitleLabel;
    Ref<SceneObject> _buttonNext, _buttonPrevious, _buttonClose;
    Ref<SceneObject> _tutorialParent;

    std::shared_ptr<TutorialSceneModel> _tutorialSceneModel;
    Ref<SnappingScrollView> _tutorialScroll;
    Ref<TutorialAnimationsHandler> _tutorialAnimationsHandler;
    int _initialPages = 0;
    DateTime _tutorialStepStartTime;
    Hold _gestureBlock, _silence;
    bool _isClosing = false;
};

}  // namespace game
