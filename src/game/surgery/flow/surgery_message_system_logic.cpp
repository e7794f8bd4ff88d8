/*
 * Every method defined here has an empty body, so a call to it changes nothing.
 */
#include "game/surgery/flow/surgery_message_system_logic.h"

namespace game {

void SurgeryMessageSystemLogic::describe(Fields&) {}
void SurgeryMessageSystemLogic::QueueMessage(const std::string&) {}
void SurgeryMessageSystemLogic::ForceCloseMessage() {}
void SurgeryMessageSystemLogic::changeCamera(bool) {}

}  // namespace game
