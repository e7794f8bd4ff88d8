#pragma once

#include "game/data/types/donation_types.h"
#include "game/profile/kept_order.h"

namespace game {

/// What the player gives away for a mission, which is done once the publisher has booked it.
struct DonationOrder {
    std::string id, missionId;
    DonationTypes type{};
    int amount = 0;
    void describe(Fields& fields);

    /// Nothing happens, and the answer is false, while this mission's donation is on its way.
    static bool place(const std::string& missionId, DonationTypes type, int amount);
    /// How much the player has of the cash, gems or research supply that is asked for.
    static int balanceOf(DonationTypes type);

    void ask(const OrderAnswer& answer) const;
    /// Completes the mission, or gives the donation back if the mission is over by now.
    void fulfil() const;

private:
    void change(int by, const std::string& reason, const std::string& bookingId, const OrderAnswer& answer) const;
};

}  // namespace game
