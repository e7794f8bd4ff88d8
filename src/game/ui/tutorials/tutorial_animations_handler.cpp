/*
 * Keeps a list of animators, one for each page, and plays the one of the current page while it
 * stops the rest. The common item is created from a template by show(), which belongs before
 * init(), as init() adds an animator only if there is one already.
 */
#include "game/ui/tutorials/tutorial_animations_handler.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"

namespace game {
namespace {

const Registered<TutorialCommonItemHandler> registeredCommonItem;
const Registered<TutorialAnimationsHandler> registered;

}  // namespace

void TutorialCommonItemHandler::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_tutorialSlotsContainer, _tutorialCommonObject));
}

void TutorialCommonItemHandler::show() {
    _tutorialAnimator =
        World::get().instantiate(_tutorialCommonObject, _tutorialSlotsContainer.get()).component<Animator>();
}

void TutorialAnimationsHandler::describe(Fields& fields) { fields("_tutorialAnimators", _tutorialAnimators); }

// The common animator goes to the end of the list: after two others it has index 2 and plays on
// page 2, counted from 0.
void TutorialAnimationsHandler::init(Ref<TutorialCommonItemHandler> common) {
    if (common && common->animator()) _tutorialAnimators.push_back(common->animator());
}

// A page without an animator, such as -1, stops them all.
void TutorialAnimationsHandler::play(int page) {
    for (std::size_t i = 0; i < _tutorialAnimators.size(); ++i) {
        const bool isOnPage = static_cast<int>(i) == page;
        // One that stands still already would keep the stop for its next play.
        _tutorialAnimators[i]->resetTrigger(isOnPage ? "Stop" : "Play");
        _tutorialAnimators[i]->setTrigger(isOnPage ? "Play" : "Stop");
    }
}

}  // namespace game
