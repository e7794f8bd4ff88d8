#include "game/ui/god_box_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/extensions.h"
#include "game/core/input/input_manager.h"
#include "game/data/narrative_tables.h"
#include "game/ui/god_box_element.h"

#include <utility>

namespace game {
namespace {

const Registered<GodBoxSceneController> registered;
const Registered<GodBoxDialog> registeredDialog;

}  // namespace

void GodBoxDialog::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_dialogText, _leftAvatar, _rightAvatar));
}

void GodBoxDialog::say(const std::string& textKey, bool isFlipped) {
    _dialogText->setKey(textKey);
    setShown(_leftAvatar, !isFlipped);
    setShown(_rightAvatar, isFlipped);
}

void GodBoxSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields, MEMBERS(_content, _dialogObjectPrefab, _pivotPoints, _backgroundCollider,
                                    _godboxSceneCanvas, _overlaySortOrder));
}

Routine GodBoxSceneController::InitSequence(SceneModelPtr model) {
    _godboxModel = std::dynamic_pointer_cast<GodBoxSceneModel>(model);
    if (_godboxModel && _godboxModel->GodBoxData) co_await loadContent();
    co_await SceneController::InitSequence(std::move(model));
}

Routine GodBoxSceneController::loadContent() {
    const auto& row = *_godboxModel->GodBoxData;
    bool isFound = false;
    co_await AssetLoaderAsyncOperation::of(object()).InstantiateAssetAsync(
        _content, row.Godboxpath, row.Assetbundlename, [&isFound](bool canBePlaced) { isFound = canBePlaced; });
    if (!isFound) {
        GameLog::LogError("The godbox prefab: {} Couldn't be loaded!", row.Godboxpath);
        co_return;
    }
    const auto elements = _content->componentsBelow<GodBoxElement>();
    if (elements.empty()) {
        GameLog::LogError("Godbox: {} doesn't have a GodBoxElement script or doesn't exist!", row.Godboxpath);
        co_return;
    }
    for (GodBoxElement* element : elements) element->Initialize(this);
    _hasContent = true;
    showDialog();
    if (_godboxModel->OnOpenAction) _godboxModel->OnOpenAction();
}

void GodBoxSceneController::showDialog() {
    const auto& row = *_godboxModel->GodBoxData;
    if (row.Godboxtextkey == "NONE") return;
    const auto place = static_cast<std::size_t>(row.Godboxlocation);
    if (place >= _pivotPoints.size())
        return GameLog::LogError("Trying to use pivot position: {}, but it hasn't been set up!", row.Godboxlocation);
    if (_backgroundCollider) _backgroundCollider->setColor(parseColor(row.Backgroundcolor).value_or(Color::clear()));
    if (row.Isoverlay) _godboxSceneCanvas->setSortOrder(_overlaySortOrder);
    World::get()
        .instantiate(_dialogObjectPrefab, _pivotPoints[place].get())
        .require<GodBoxDialog>()
        .say(row.Godboxtextkey, row.Isflipped);
}

Routine GodBoxSceneController::OnPostLoading() {
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    // Nothing to touch would mean no way out, and a surgery may wait for the end.
    if (!_hasContent) RequestGodboxClose();
    co_return;
}

Routine GodBoxSceneController::OnDispose() {
    _gestureBlock = {};
    co_await SceneController::OnDispose();
}

void GodBoxSceneController::RequestGodboxClose(Ref<Button> control) {
    if (!_isInitialized || !_godboxModel || std::exchange(_isClosing, true)) return;
    GodBoxManager::Instance()->finish(this, _godboxModel, control);
}

}  // namespace game
