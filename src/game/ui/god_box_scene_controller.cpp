/*
 * Puts one explanation over the screen and keeps it there until the explained control is touched.
 * The model carries the table row: its prefab is loaded first, then the dialog is placed at one of
 * the scene's pivots, and both happen before the base class's own start sequence. `leaveRoomFor`
 * can move the dialog afterwards, when the control's position is given. Closing goes through
 * `RequestGodboxClose`, which hands over to `GodBoxManager` once and ignores later requests. A
 * scene left without content asks to close after loading.
 */
#include "game/ui/god_box_scene_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/extensions.h"
#include "game/core/input/input_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_element.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<GodBoxSceneController> registered;
const Registered<GodBoxDialog> registeredDialog;

// The layout is brought up to date first, as the corners could otherwise belong to an older one.
// Corners 0 and 2 lie opposite each other, so their differences give width and height.
Rect inWorld(Place& place) {
    place.layOutNow();
    const auto corners = place.corners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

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
    describeMembers(fields, MEMBERS(_content, _dialogObjectPrefab, _narrowDialogPrefab, _pivotPoints,
                                    _backgroundCollider, _godboxSceneCanvas, _overlaySortOrder));
    fields.method("insist", this, &GodBoxSceneController::insist);
}

Routine GodBoxSceneController::InitSequence(SceneModelPtr model) {
    // A model of another type gives null here, and loading is skipped. The cast has to come before
    // the move below, which empties `model`.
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
    // The early returns above leave this false, which makes `OnPostLoading` close the scene. The
    // open action doesn't run in that case either.
    _hasContent = true;
    showDialog();
    if (_godboxModel->OnOpenAction) _godboxModel->OnOpenAction();
}

void GodBoxSceneController::showDialog() {
    const auto& row = *_godboxModel->GodBoxData;
    // Such a row has content but no dialog, so `_dialog` stays null and later users have to test
    // it.
    if (row.Godboxtextkey == "NONE") return;
    // A negative location becomes a huge unsigned number, so the one comparison below covers both
    // ends of the list.
    const auto place = static_cast<std::size_t>(row.Godboxlocation);
    if (place >= _pivotPoints.size())
        return GameLog::LogError("Trying to use pivot position: {}, but it hasn't been set up!", row.Godboxlocation);
    if (_backgroundCollider) _backgroundCollider->setColor(parseColor(row.Backgroundcolor).value_or(Color::clear()));
    if (row.Isoverlay) _godboxSceneCanvas->setSortOrder(_overlaySortOrder);
    _dialog = &World::get().instantiate(_dialogObjectPrefab, _pivotPoints[place].get());
    _dialog->require<GodBoxDialog>().say(row.Godboxtextkey, row.Isflipped);
}

void GodBoxSceneController::leaveRoomFor(Place& control) {
    // Once she stands beside the control, the dialog's parent is this scene's object and no longer
    // a pivot, so the test below would have no meaning.
    if (!_dialog || _isBeside) return;
    const Rect explained = inWorld(control);
    const auto covers = [&explained](const Ref<SceneObject>& pivot) {
        const Rect common = intersection(inWorld(Place::of(*pivot)), explained);
        // Both sides must be positive: rectangles that merely touch at an edge don't count as
        // covering.
        return common.width > 0 && common.height > 0;
    };
    if (!covers(_dialog->parent())) return;
    const auto free = std::ranges::find_if_not(_pivotPoints, covers);
    // Above something high, she would hide the title and the way back.
    const bool isHigh = explained.height > inWorld(_godboxSceneCanvas->place()).height / 2;
    _isBeside = (isHigh || free == _pivotPoints.end()) && standBeside(explained);
    // With no room beside a high control, a free pivot is still better than covering it. If there
    // is neither, the dialog stays where it was.
    if (!_isBeside && free != _pivotPoints.end()) _dialog->setParent(free->get());
}

bool GodBoxSceneController::standBeside(const Rect& explained) {
    constexpr float narrowest = 270, widest = 340, margin = 20;
    const auto& row = *_godboxModel->GodBoxData;
    const float unit = _godboxSceneCanvas->pixelsPerUnit(), window = _godboxSceneCanvas->place().width();
    const float left = explained.x / unit, right = window - explained.right() / unit;
    // With a window of 1000 units and a control from 300 to 600, the left has 300 and the right
    // 400. An unflipped row takes the left, with width 260 at x 20; a flipped one takes the right,
    // with width 340 at x 640.
    const bool isAtRight = right >= narrowest && (left < narrowest || row.Isflipped);
    const float room = isAtRight ? right : left;
    if (room < narrowest) return false;
    // The old dialog goes only after the room has been checked, so a refusal leaves it intact for
    // the caller to move.
    _dialog->destroy();
    _dialog = &World::get().instantiate(_narrowDialogPrefab, &object());
    _dialog->require<GodBoxDialog>().say(row.Godboxtextkey, row.Isflipped);
    Place& place = Place::of(*_dialog);
    const float width = std::min(room - 2 * margin, widest);
    place.setWidth(width);
    place.setPosition({isAtRight ? window - margin - width : margin, 0});
    return true;
}

Routine GodBoxSceneController::OnPostLoading() {
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    // Nothing to touch would mean no way out, and a surgery may wait for the end.
    if (!_hasContent) RequestGodboxClose();
    co_return;
}

Routine GodBoxSceneController::OnDispose() {
    // Dropping the hold gives input back, before the base class disposes of the rest.
    _gestureBlock = {};
    co_await SceneController::OnDispose();
}

void GodBoxSceneController::insist() {
    if (_isClosing) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    if (_dialog) _dialog->require<Animator>().play("Nods");
}

void GodBoxSceneController::RequestGodboxClose(Ref<Control> control) {
    // The exchange comes last, so a request that is refused for the other reasons doesn't mark the
    // scene as closing and a later one can still succeed.
    if (!_isInitialized || !_godboxModel || std::exchange(_isClosing, true)) return;
    GodBoxManager::Instance()->finish(this, _godboxModel, control);
}

}  // namespace game
