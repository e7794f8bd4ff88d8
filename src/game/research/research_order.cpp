/*
 * Books what a question costs, in a fixed order: first the cash, then one supply after another,
 * and only then does the research begin. place copies staff and amounts into the order, ask works
 * through the bookings, and fulfil hands the question to ResearchNodeManager::begin. Refused cash
 * ends the order before supplies are touched, whereas a refused supply is kept as a debt in
 * dueSupplies and holds nothing up.
 */
#include "game/research/research_order.h"

#include "engine/text/localisation.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/data/naming.h"
#include "game/data/rows/research_tables.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_node_manager.h"

namespace game {
namespace {

KeptOrder<ResearchOrder> questions("researchOrder");

/// Supplies that research uses up. What the publisher refuses to book stays due.
struct UsedSupplies {
    std::string id;
    /// Names the booking, which is made once however often it is asked for.
    std::string booking;
    std::string supply, location;
    int amount = 0;
    DESCRIBE(id, booking, supply, location, amount)

    void ask(const OrderAnswer& answer) const {
        // Use is booked as a negative change: 3 supplies used go in as -3.
        GameData::Items()->get(supply)->Balance(-amount, Constants::QORV_ITEMUSE, location, Constants::REASON_RESEARCH,
                                                booking, answer.granted, answer.refused);
    }
};
KeptOrder<UsedSupplies> dueSupplies("researchSuppliesOrder");

}  // namespace

void ResearchOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, node, staff, money, supplies)); }

bool ResearchOrder::isUnderWay() { return questions.isUnderWay(); }

bool ResearchOrder::place(const ProfileResearchNodeData& node, std::function<void(bool isPaid)> onAnswer) {
    if (isUnderWay()) return false;
    const LeveledResearchNode level(node.id);
    ResearchOrder order;
    order.node = node.id;
    order.staff = node.staffIds;
    // Cost and supplies are fixed here, so every later step of the order works with the same
    // amounts.
    order.money = level.CurrencyCost();
    order.supplies = level.ResourceAmountRequired();
    return questions.place(std::move(order), std::move(onAnswer));
}

std::string ResearchOrder::locationOf(const ResearchNodeStatus& node) {
    return fmt::format("{} - {} ", localised(node.topic->researchTopicData->Title),
                       localised(node.researchNodeData->Title));
}

void ResearchOrder::ask(const OrderAnswer& answer) const {
    const auto question = ResearchNodeManager::Instance()->ResearchNodeStatus.get(node);
    // Checked before anything is booked, as locationOf needs the topic for its title.
    if (!question || !question->topic) return answer.refused();
    // A free question has no cash to book and goes straight to its supplies.
    if (money == 0) return takeSupplies(0, answer);
    GameData::Currencies()
        ->get(CurrencyTypes::SoftCurrency)
        ->Balance(
            -money, Constants::REASON_RESEARCH, locationOf(*question), "", id,
            [order = *this, answer](const auto&) { order.takeSupplies(0, answer); }, answer.refused);
}

// Books the first supply due at or after `from` and calls itself for the rest. With amounts {0, 2,
// 0, 1} it books index 1, then index 3, and grants the order at 4.
void ResearchOrder::takeSupplies(std::size_t from, const OrderAnswer& answer) const {
    while (from < supplies.size() && supplies[from] <= 0) ++from;
    if (from >= supplies.size()) return answer.granted();
    const auto question = ResearchNodeManager::Instance()->ResearchNodeStatus.get(node);
    // The index is the resource type, so the amounts must stay in the order of the enum.
    const std::string supply = Naming::Conventions::ResearchItemId(static_cast<ResearchResourceType>(from));
    // Order id and supply together keep the bookings of one order apart.
    const UsedSupplies used{"", id + "-" + supply, supply, locationOf(*question), supplies[from]};
    // Takes a copy of the order, which may be gone when the booking is answered.
    const auto goOn = [order = *this, from, answer] { order.takeSupplies(from + 1, answer); };
    // The cash is paid, so the research begins whatever becomes of the supplies.
    const auto oweAndGoOn = [used, goOn] {
        dueSupplies.payOut(used, [] {});
        goOn();
    };
    used.ask({.granted = {goOn}, .refused = {oweAndGoOn}});
}

void ResearchOrder::fulfil() const { ResearchNodeManager::Instance()->begin(node, staff); }

}  // namespace game
