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
    /// Of what can be given.
    static int balanceOf(DonationTypes type);

    void ask(const OrderAnswer& answer) const;
    /// Gives it back when the mission is over.
    void fulfil() const;

private:
    void change(int by, const std::string& reason, const std::string& bookingId, const OrderAnswer& answer) const;
};

}  // namespace game
