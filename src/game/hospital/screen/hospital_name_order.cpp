/*
 * Sells a new name and sign for the hospital as one order. Placing it checks that no other order
 * runs and that the bundle can be bought, asking sends the purchase with the order's id, and
 * renaming writes the result to the profile and the sign in the scene.
 */
#include "game/hospital/screen/hospital_name_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/hospital/screen/hospital_logo_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

namespace game {
namespace {

KeptOrder<HospitalNameOrder> renamings("hospitalNameOrder");

/// Tells the publisher what the player pays for.
std::string changesOf(const std::string& name, const std::string& logo) {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    // With "Mercy" and sign A in the profile, an order for "Hope" and sign A gives "Name change";
    // an order that alters neither gives an empty text.
    const bool hasNewName = name != profile->HospitalName, hasNewLogo = logo != profile->HospitalLogo;
    if (hasNewName && hasNewLogo) return "Logo and name change";
    return hasNewName ? "Name change" : hasNewLogo ? "Logo change" : "";
}

}  // namespace

void HospitalNameOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, name, logo)); }

bool HospitalNameOrder::isUnderWay() { return renamings.isUnderWay(); }

bool HospitalNameOrder::place(const std::string& name, const std::string& logo,
                              std::function<void(bool isPaid)> onAnswer) {
    const auto bundle = GameData::Bundles()->get(c_QORVHospitalNameChange);
    // On false, `onAnswer` has not been handed on, so the caller has to end its own waiting.
    if (isUnderWay() || !bundle || !bundle->Buyable()) return false;
    return renamings.place({.id = "", .name = name, .logo = logo}, std::move(onAnswer));
}

void HospitalNameOrder::ask(const OrderAnswer& answer) const {
    const auto bundle = GameData::Bundles()->get(c_QORVHospitalNameChange);
    if (!bundle) return answer.refused();
    bundle->Buy(Constants::REASON_HOSPITAL_LOGO_UPDATE, Constants::QORV_INFOSCREEN, changesOf(name, logo), id,
                answer.granted, answer.refused);
}

void HospitalNameOrder::rename(const std::string& name, const std::string& logo) {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    // Compared before the profile is overwritten below; afterwards nothing would differ.
    if (name != profile->HospitalName || logo != profile->HospitalLogo)
        AnalyticsManager::HospitalNameOrLogoUpdate(name, logo);
    profile->LatestHospitalName = profile->HospitalName = name;
    profile->HospitalLogo = logo;
    if (const auto sign = HospitalLogoController::Instance()) sign->RefreshLogo();
}

}  // namespace game
