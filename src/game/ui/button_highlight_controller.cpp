/*
 * Shows or hides a control's mark as HighlightManager announces the current step, and reports
 * presses of a marked control back to it. created() subscribes and asks for a refresh;
 * RefreshHighlight() then compares the step with the control's ID, and show() applies the result.
 * The automatic controller works apart from this and remembers in the local profile which marks
 * are done.
 */
#include "game/ui/button_highlight_controller.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/core/extensions.h"
#include "game/profile/profile_manager.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ButtonHighlightController> registered;
const Registered<ButtonHighlightAutomaticController> registeredAutomatic;

}  // namespace

void ButtonHighlightController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_highlightID, _button, _highlightObject, _toggleHighlight));
}

void ButtonHighlightController::created() {
    // Initialize() may have run already and extended `_highlightID`, so an original that is
    // already stored must stay.
    if (!_originalHighlightID) _originalHighlightID = _highlightID;
    if (!_button) _button = object().componentAbove<Button>();
    // Its ring lies under words and badges of the control.
    object().setSiblingIndex(0);
    if (_button) _button->onClick.add(this, &ButtonHighlightController::RequestHighlightInteraction);
    HighlightManager::onHighlightStatusRefresh.add(this, &ButtonHighlightController::RefreshHighlight);
    // The handler ignores the flag because show() asks the manager itself. Passing the stored
    // state again brings back a mark that was only hidden for a while.
    HighlightManager::onMarksHidden.add(this, [this](bool) { show(_highlightEnabled); });
    // Steps announced before the subscription were missed, so the control asks for the current
    // one.
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

// RequestHighlightInteraction() compares this for equality with the time of the press, so both
// must read the same clock.
void ButtonHighlightController::disabled() { _hiddenAt = Clock::get().gameTime(); }

void ButtonHighlightController::Initialize(const std::string& specialTargetID) {
    // Lists set their entries up before they first show.
    if (!_originalHighlightID) _originalHighlightID = _highlightID;
    // Starting from the original ID keeps repeated calls from piling up: "Desk" with "3" and later
    // with "4" gives "Desk4", not "Desk34".
    _highlightID = *_originalHighlightID + specialTargetID;
}

void ButtonHighlightController::InitializeBelow(const SceneObject& object, const std::string& specialTargetID) {
    for (auto* control : object.componentsBelow<ButtonHighlightController>()) control->Initialize(specialTargetID);
    // One refresh after the loop is enough, and by then all the controls have their new IDs.
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void ButtonHighlightController::RefreshHighlight(const std::vector<std::string>& highlightSequence,
                                                 int currentHighlightIndex, bool preconditionsMet) {
    // A negative index turns into a huge number here, so the check against the size below also
    // rejects -1, and no mark shows.
    const auto step = static_cast<std::size_t>(currentHighlightIndex);
    // The step need only be a part of the ID: "Desk" marks both "Desk3" and "Desk4", while "Desk3"
    // leaves "Desk4" unmarked.
    show(_toggleHighlight && preconditionsMet && step < highlightSequence.size() &&
         _highlightID.find(highlightSequence[step]) != std::string::npos);
}

void ButtonHighlightController::RequestHighlightInteraction() {
    if (_highlightID.empty()) return GameLog::LogError("Highlight Element: {} requires a highlight ID!", object().name);
    // What the press itself has hidden was still there for the player.
    const bool wasSeen = isRunning() || _hiddenAt == Clock::get().gameTime();
    if (_highlightEnabled && _toggleHighlight && wasSeen)
        HighlightManager::Instance()->RequestHighlightInteraction(_highlightID);
}

void ButtonHighlightController::RequestHighlightNoStep() { show(true); }

void ButtonHighlightController::DisableHighlightNoStep() {
    if (_highlightEnabled && _toggleHighlight) show(false);
}

std::vector<const ButtonHighlightController*> ButtonHighlightController::all() {
    return World::get().findAll<const ButtonHighlightController>();
}

bool ButtonHighlightController::isAnyShown(const ButtonHighlightController* except) {
    return std::ranges::any_of(all(), [except](const ButtonHighlightController* highlight) {
        return highlight != except && highlight->_highlightEnabled && highlight->isRunning();
    });
}

std::vector<const ButtonHighlightController*> ButtonHighlightController::allOnScreen() {
    std::vector<const ButtonHighlightController*> found = all();
    // Drops controls that are switched off, not running, without a canvas, or at a position for
    // which the canvas gives no pixel. A button above must be pressable, but a control with no
    // button above it stays in the list.
    std::erase_if(found, [](const ButtonHighlightController* highlight) {
        if (!highlight->_toggleHighlight || !highlight->isRunning()) return true;
        const auto* canvas = highlight->object().componentAbove<Canvas>();
        const auto* marked = highlight->object().componentAbove<Button>();
        return !canvas || !canvas->pixelOf(highlight->object().position()) || (marked && !marked->canBePressed());
    });
    return found;
}

void ButtonHighlightController::show(bool isShown) {
    // Stores what was asked for even while the manager hides all marks; the handler of
    // onMarksHidden needs it to restore them.
    _highlightEnabled = isShown;
    const auto highlights = HighlightManager::Instance();
    setShown(_highlightObject, isShown && !(highlights && highlights->areMarksHidden()));
}

// Once only

void ButtonHighlightAutomaticController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_highlightObject, _highlightID));
    fields.method("ExecuteInteraction", this, &ButtonHighlightAutomaticController::ExecuteInteraction);
}

void ButtonHighlightAutomaticController::started() {
    setShown(_highlightObject, !ProfileManager::Instance()->LocalProfileData->HasShownCustomHighlight(_highlightID));
}

void ButtonHighlightAutomaticController::ExecuteInteraction() {
    // An inactive mark has been dealt with, so further presses add nothing to the profile.
    if (!_highlightObject || !_highlightObject->isActive()) return;
    _highlightObject->setActive(false);
    ProfileManager::Instance()->LocalProfileData->AddShownHighlight(_highlightID);
}

}  // namespace game
