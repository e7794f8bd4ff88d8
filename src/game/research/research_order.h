#pragma once

#include "game/profile/kept_order.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

struct ProfileResearchNodeData;
struct ResearchNodeStatus;

/// Takes the cash and the supplies for a question (`ResearchNode`). The research begins once they are booked.
///
/// There is one at a time: the next one may need the same staff.
struct ResearchOrder {
    std::string id;
    std::string node;
    std::vector<int> staff;
    int money = 0;
    /// The amounts, by `ResearchResourceType`.
    std::vector<int> supplies;
    void describe(Fields& fields);

    static bool isUnderWay();
    /// The caller has checked that the player can pay. Nothing happens, and the answer is false, while another order is
    /// under way.
    static bool place(const ProfileResearchNodeData& node, std::function<void(bool isPaid)> onAnswer);
    /// How the publisher's books name the question.
    static std::string locationOf(const ResearchNodeStatus& node);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;

private:
    void takeSupplies(std::size_t from, const OrderAnswer& answer) const;
};

}  // namespace game
