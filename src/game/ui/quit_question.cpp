/*
 * Fills a small pop-up with the texts and passes it to PopUpManager; accepting quits the
 * application, and declining closes the pop-up on top.
 */
#include "game/ui/quit_question.h"

#include "engine/app/application.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"

namespace game {

void QuitQuestion::show() const {
    const auto question = std::make_shared<SmallPopUpModel>();
    question->titleTextKey = title;
    question->secondaryTitleKey = secondaryTitle;
    question->descriptionTextKey = description;
    question->buttonAcceptTextKey = confirm;
    question->buttonDeniedTextKey = deny;
    question->isGivingUp = true;
    // Both answers capture nothing, so they don't need this object to live as long as the pop-up.
    question->onAcceptAction = [] { Application::get().quit(); };
    question->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    PopUpManager::Instance()->ShowPopUp(question);
}

}  // namespace game
