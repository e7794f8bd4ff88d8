/*
 * Builds two pop-ups for the end of a surgery: a question with two answers, and a message whose
 * close action leads to the hospital. Both get their texts and actions first and are then handed
 * to the PopUpManager.
 */
#include "game/surgery/flow/exit_question.h"

#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

void closeWithSound(AudioEventsType sound) {
    AudioManager::Instance()->PlaySFX(sound);
    PopUpManager::Instance()->CloseCurrentPopUp();
}

}  // namespace

void askToLeaveSurgery(const std::string& descriptionKey, std::function<void()> onLeave) {
    const auto question = makeWarning("SurgeryMenus/Menu_Pause_Exit_PopUp_Title", descriptionKey);
    question->buttonDeniedTextKey = "General/Message_Cancel";
    question->isGivingUp = true;
    // The action owns onLeave, because it is called after this function has returned. The question
    // is closed before onLeave runs, so that a pop-up opened by onLeave isn't the one that gets
    // closed.
    question->onAcceptAction = [onLeave = std::move(onLeave)] {
        closeWithSound(AudioEventsType::ButtonSelectSurgery);
        onLeave();
    };
    question->onDeclineAction = [] { closeWithSound(AudioEventsType::ButtonCancel); };
    PopUpManager::Instance()->ShowPopUp(question);
}

void tellSurgeryCannotGoOn() {
    const auto message = makeWarning("SurgeryMenus/No_Surgery_Title", "SurgeryMenus/No_Surgery_Desc");
    message->isError = true;
    message->onAcceptAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    message->onForceCloseAction = [] { HospitalMainViewController::GoToHospital(); };
    PopUpManager::Instance()->ShowPopUp(message);
}

}  // namespace game
