#pragma once

#include "engine/base/hold.h"
#include "engine/base/rect.h"
#include "game/core/scenes/scene_controller.h"
#include "game/ui/god_box_manager.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Control;
class Canvas;
class Image;
class Place;
class Text;
}  // namespace engine

namespace game {

/// What the guide says in an explanation (`GodBox`), and on which side she stands.
class GodBoxDialog : public Component {
public:
    void describe(Fields& fields) override;
    void say(const std::string& textKey, bool isFlipped);

private:
    Ref<Text> _dialogText;
    Ref<SceneObject> _leftAvatar, _rightAvatar;
};

/// Shows one explanation (`GodBox`) over the screen that it is about, until the player touches what is explained.
class GodBoxSceneController : public SceneController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnBackTransition() override { insist(); }

    /// The only way on is through what is explained. Whoever tries another one hears a no, and the guide nods at it.
    void insist();
    /// Closes the explanation. `control` is the one that the player has touched, if any.
    void RequestGodboxClose(Ref<Control> control = nullptr);
    Ref<Image> Background() const { return _backgroundCollider; }
    /// The guide goes elsewhere when she stands before what she explains.
    void leaveRoomFor(Place& control);
    const std::shared_ptr<GodBoxSceneModel>& Model() const { return _godboxModel; }

private:
    Routine loadContent();
    void showDialog();
    /// She stands at the window's lower edge, with her words above her. False where it is too narrow for that.
    bool standBeside(const Rect& explained);

    Ref<SceneObject> _content;
    std::string _dialogObjectPrefab, _narrowDialogPrefab;
    Ref<SceneObject> _dialog;
    /// Where the guide may stand, by the row's `godboxlocation`.
    std::vector<Ref<SceneObject>> _pivotPoints;
    Ref<Image> _backgroundCollider;
    Ref<Canvas> _godboxSceneCanvas;
    /// The canvas's sort order for what is explained on a pop-up.
    int _overlaySortOrder = 0;

    std::shared_ptr<GodBoxSceneModel> _godboxModel;
    Hold _gestureBlock;
    bool _hasContent = false, _isClosing = false, _isBeside = false;
};

}  // namespace game
