/*
 * Hangs a copy of the sign chosen in the profile on this object, in place of the one before. An id
 * that isn't in HospitalLogos leaves the hospital without a sign.
 */
#include "game/hospital/screen/hospital_logo_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<HospitalLogoController> registered;

}  // namespace

void HospitalLogoController::Logo::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(ID, HospitalLogoTemplate));
}

void HospitalLogoController::describe(Fields& fields) { fields("HospitalLogos", HospitalLogos); }

void HospitalLogoController::RefreshLogo() {
    if (_currentLogo) _currentLogo->destroy();
    // Cleared at once, because the search below may end without a new sign.
    _currentLogo = nullptr;
    const std::string& chosen = ProfileManager::Instance()->LocalProfileData->HospitalLogo;
    const auto logo = std::ranges::find(HospitalLogos, chosen, &Logo::ID);
    if (logo == HospitalLogos.end()) return;
    _currentLogo = &World::get().copy(*logo->HospitalLogoTemplate, &object());
    // The template's own placement is overwritten, so the sign sits exactly on this object.
    _currentLogo->setLocalPosition({0, 0, 0});
    _currentLogo->setLocalAngles({0, 0, 0});
    _currentLogo->setLocalScale({1, 1, 1});
    _currentLogo->setActive(true);
}

}  // namespace game
