#pragma once

#include <functional>
#include <string>

namespace game {

/// Asks whether the player wants to give up the patient. `onLeave` runs once the question has gone.
void askToLeaveSurgery(const std::string& descriptionKey, std::function<void()> onLeave);

/// Says that there is nothing to operate on, and returns to the hospital, whichever way the player closes it.
void tellSurgeryCannotGoOn();

}  // namespace game
