/*
 * Keeps what everything pressed or pulled in a complication shares: its block, the number of its
 * part and its scale at rest. init has to come before pointOut, which multiplies the scale kept
 * there, and startQte hides the sign of right or wrong again for the next round.
 */
#include "game/surgery/emergencies/qte_element_base.h"

#include "engine/scene/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "game/data/data_manager.h"
#include "game/surgery/emergencies/qte_block.h"

#include <array>

namespace game {

void QteElementBase::describe(Fields& fields) { describeMembers(fields, MEMBERS(myAnimator, buttonAnimator)); }

void QteElementBase::init(QteBlock& qteB, int /*difficulty*/) {
    _qteBlock = &qteB;
    _scale = object().localScale();
    if (myAnimator) myAnimator->object().setActive(false);
    if (buttonAnimator) buttonAnimator->setTrigger("Idle");
}

void QteElementBase::startQte(int qteNumber) {
    _qteNumber = qteNumber;
    if (myAnimator) myAnimator->object().setActive(false);
}

void QteElementBase::pointOut() {
    constexpr float height = 1.3f;
    constexpr double secondsOfHop = 0.5;
    // A hop still under way is stopped first, so that two never write the scale at once.
    Tweens::get().cancelAllOf(object());
    Tweens::get().start(object(), height, 1, secondsOfHop,
                        [this](float size) { object().setLocalScale(size * _scale); }, {.easing = Easing::bounceOut});
}

float QteElementBase::tunableFor(const std::string& name, int difficulty) {
    static constexpr std::array levels{"Easy", "Medium", "Hard"};
    // Medium is 1, so "QteSliderTime" becomes "QteSliderTimeMedium"; outside 0 to 2, at throws.
    return tunable(name + levels.at(static_cast<std::size_t>(difficulty)));
}

float QteElementBase::tunable(const std::string& name) {
    const auto found = DataManager::Instance()->QteConfigMap.find(name);
    if (found == DataManager::Instance()->QteConfigMap.end()) throw std::out_of_range("there is no " + name);
    return found->second;
}

}  // namespace game
