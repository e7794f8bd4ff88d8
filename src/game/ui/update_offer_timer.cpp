/*
 * Rewrites a text in each frame with the time that the profile gives as left for the offer, and
 * leaves the text alone until `init` has been called.
 */
#include "game/ui/update_offer_timer.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<UpdateOfferTimer> registered;

}  // namespace

void UpdateOfferTimer::describe(Fields& fields) { fields("timeText", timeText); }

void UpdateOfferTimer::frameStep() {
    if (!_isInitialized) return;
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    Constants::formatTimeAndSetText(timeText, profile->getRemainingOfferTime(), true);
}

}  // namespace game
