#include "game/hospital/screen/hospital_name_order.h"

#include "engine/base/guarded.h"
#include "engine/base/hold.h"
#include "engine/scene/fields.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/constants.h"
#include "game/hospital/screen/hospital_logo_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

#include <optional>

namespace game {
namespace {

constexpr const char* orderKey = "hospitalNameOrder";

/// Until the publisher has answered.
Held underWay;

void forget() { KeyValueStore::get().setText(orderKey, ""); }

/// Tells the publisher what the player pays for.
std::string changesOf(const std::string& name, const std::string& logo) {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    const bool hasNewName = name != profile->HospitalName, hasNewLogo = logo != profile->HospitalLogo;
    if (hasNewName && hasNewLogo) return "Logo and name change";
    return hasNewName ? "Name change" : hasNewLogo ? "Logo change" : "";
}

}  // namespace

void HospitalNameOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, name, logo)); }

bool HospitalNameOrder::isUnderWay() { return underWay.isHeld(); }

bool HospitalNameOrder::place(const std::string& name, const std::string& logo,
                              std::function<void(bool isPaid)> onAnswer) {
    const auto bundle = GameData::Bundles()->get(c_QORVHospitalNameChange);
    if (isUnderWay() || !bundle || !bundle->Buyable()) return false;
    HospitalNameOrder order;
    order.id = fmt::format("hospital-name-{}", TimeManager::Instance()->CurrentTime().toFileTime());
    order.name = name;
    order.logo = logo;
    KeyValueStore::get().setText(orderKey, valueToText(order));
    order.ask(onAnswer);
    return true;
}

void HospitalNameOrder::takeUp() {
    const std::string text = KeyValueStore::get().text(orderKey);
    if (text.empty() || isUnderWay()) return;
    std::optional<HospitalNameOrder> order;
    guarded(orderKey, [&] { order = valueFromForeignJson<HospitalNameOrder>(Json::parse(text)); });
    if (order)
        order->ask({});
    else
        forget();
}

void HospitalNameOrder::ask(const std::function<void(bool isPaid)>& onAnswer) const {
    const auto bundle = GameData::Bundles()->get(c_QORVHospitalNameChange);
    if (!bundle) return forget();
    const auto end = [onAnswer](bool isPaid) {
        forget();
        if (onAnswer) onAnswer(isPaid);
    };
    bundle->Buy(
        Constants::REASON_HOSPITAL_LOGO_UPDATE, Constants::QORV_INFOSCREEN, changesOf(name, logo), id,
        [order = *this, end, hold = underWay.hold()](const auto&) {
            rename(order.name, order.logo);
            ProfileManager::Instance()->SaveProfile();
            end(true);
        },
        [end] { end(false); });
}

void HospitalNameOrder::rename(const std::string& name, const std::string& logo) {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    if (name != profile->HospitalName || logo != profile->HospitalLogo)
        AnalyticsManager::HospitalNameOrLogoUpdate(name, logo);
    profile->LatestHospitalName = profile->HospitalName = name;
    profile->HospitalLogo = logo;
    if (const auto sign = HospitalLogoController::Instance()) sign->RefreshLogo();
}

}  // namespace game
