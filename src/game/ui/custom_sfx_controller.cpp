/*
 * Plays one configured sound through AudioManager, either on request or whenever the component is
 * enabled.
 */
#include "game/ui/custom_sfx_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<CustomSFXController> registered;

}  // namespace

void CustomSFXController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_audioEventsType, oneShot, autoPlayOnEnable));
}

void CustomSFXController::enabled() {
    if (autoPlayOnEnable) PlaySFX();
}

void CustomSFXController::PlaySFX() {
    const auto audio = AudioManager::Instance();
    if (!audio)
        return log::warning(
            "Unable to play SFX because we are not in playmode [true], or audiomanager is not present [false]");
    // `playCount` isn't reset on enabling, so a one-shot sound stays silent when its object is
    // shown again.
    if (oneShot && playCount > 0)
        return log::info("Unable to play SFX because oneShot option is active and playCount is greater than one");
    audio->PlaySFX(_audioEventsType);
    // Counted only after the sound was requested, so a call that finds no AudioManager doesn't use
    // up the one shot.
    ++playCount;
}

}  // namespace game
