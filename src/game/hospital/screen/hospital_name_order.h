#pragma once

#include "game/core/game.h"

#include <functional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// A new name or sign for the hospital, for which the player pays. It counts once the publisher has booked the price.
///
/// The device keeps the order until both the profile and the publisher's books have it: neither a closed pop-up nor a
/// kill loses what is paid. There is one at a time.
class HospitalNameOrder {
public:
    static constexpr const char* c_QORVHospitalNameChange = "ChangeHospitalNameLogo";

    static bool isUnderWay();
    /// `onAnswer` hears whether it was paid. Nothing happens, and the answer is false, when the money is missing.
    static bool place(const std::string& name, const std::string& logo, std::function<void(bool isPaid)> onAnswer);
    /// Asks again for what was under way when the game ended.
    static void takeUp();

    /// Gives the hospital its name and its sign.
    static void rename(const std::string& name, const std::string& logo);

    void describe(Fields& fields);

private:
    void ask(const std::function<void(bool isPaid)>& onAnswer) const;

    /// Names the payment, which is booked only once however often it is asked for.
    std::string id;
    std::string name, logo;
};

}  // namespace game
