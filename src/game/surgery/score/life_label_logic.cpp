/*
 * Keeps the life points and mistakes of a surgery, writes the life to its labels and tells its
 * owner through three callbacks. Init() has to come first, since damageLife() counts nothing
 * before it or after Finish(). Each change of life ends in showLife(), which also runs the update
 * callback.
 */
#include "game/surgery/score/life_label_logic.h"

#include "engine/scene/component_types.h"
#include "engine/ui/text.h"
#include "game/core/conventions/constants.h"
#include "game/surgery/flow/brief_scene_controller.h"

#include <string>
#include <utility>

namespace game {
namespace {

const Registered<LifeLabelLogic> registered;

}  // namespace

void LifeLabelLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_textLabel, _textLabelShadow, _lifeToReachWarningState));
}

void LifeLabelLogic::Init(BriefSceneController& controller, std::function<void()> updateAction,
                          std::function<void()> endLifeAction, std::function<void()> lowLifeAction) {
    _errors = 0;
    _updatLifeAction = std::move(updateAction);
    _endLifeAction = std::move(endLifeAction);
    _lowLifeAction = std::move(lowLifeAction);
    // The bonus is added once, whether here or in RefreshLifePoints(). If it has been added
    // already and the blanket is active, the current life is left as it stands.
    if (!controller.IsHypothermicActive()) {
        _currentLife = controller.SurgeryLifePoints();
    } else if (!std::exchange(_hypotermicBonusApplied, true)) {
        _currentLife = controller.SurgeryLifePoints() + Constants::ADDITIONAL_LIFES_PER_HYPOTERMY;
    }
    _isInitialized = true;
    showLife();
}

void LifeLabelLogic::RefreshLifePoints(BriefSceneController& controller) {
    if (!controller.IsHypothermicActive() || std::exchange(_hypotermicBonusApplied, true)) return;
    _currentLife += Constants::ADDITIONAL_LIFES_PER_HYPOTERMY;
    showLife();
}

// With 2 points and a warning at 1, the first mistake warns and answers false, the second ends the
// surgery and answers true.
bool LifeLabelLogic::damageLife() {
    if (!_isInitialized) return true;
    ++_errors;
    --_currentLife;
    if (_currentLife > 0) {
        CheckForLowife();
        showLife();
        return false;
    }
    _currentLife = 0;
    showLife();
    Finish();
    return true;
}

void LifeLabelLogic::forceCurrentLife(int life) {
    _currentLife = life;
    // Forcing 0 only shows it: neither the warning nor the end callback runs.
    if (life > 0) CheckForLowife();
    showLife();
}

void LifeLabelLogic::CheckForLowife() {
    if (_currentLife > _lifeToReachWarningState) return;
    // Emptied before it is called, so it can't run again until Init() sets a new one.
    if (const auto action = std::exchange(_lowLifeAction, {})) action();
}

void LifeLabelLogic::Finish() {
    _isInitialized = false;
    // Runs a copy, as the callback may call Init() and replace the member.
    if (const auto action = _endLifeAction) action();
}

void LifeLabelLogic::showLife() {
    const std::string life = std::to_string(_currentLife);
    _textLabel->setText(life);
    if (_textLabelShadow) _textLabelShadow->setText(life);
    if (_updatLifeAction) _updatLifeAction();
}

}  // namespace game
