#pragma once

#include "game/profile/kept_order.h"

#include <string>

namespace game {

/// A new name or sign for the hospital, for which the player pays. There is one such order at a time.
struct HospitalNameOrder {
    static constexpr const char* c_QORVHospitalNameChange = "ChangeHospitalNameLogo";

    std::string id, name, logo;
    void describe(Fields& fields);

    static bool isUnderWay();
    /// `onAnswer` hears whether it was paid. Nothing happens, and the answer is false, when the money is missing.
    static bool place(const std::string& name, const std::string& logo, std::function<void(bool isPaid)> onAnswer);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const { rename(name, logo); }

    /// Gives the hospital its name and its sign.
    static void rename(const std::string& name, const std::string& logo);
};

}  // namespace game
