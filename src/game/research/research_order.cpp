#include "game/research/research_order.h"

#include "engine/text/localisation.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/data/naming.h"
#include "game/data/research_tables.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_node_manager.h"

namespace game {
namespace {

KeptOrder<ResearchOrder> questions("researchOrder");

}  // namespace

void ResearchOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, node, staff, money, supplies)); }

bool ResearchOrder::isUnderWay() { return questions.isUnderWay(); }

bool ResearchOrder::place(const ProfileResearchNodeData& node, std::function<void(bool isPaid)> onAnswer) {
    if (isUnderWay()) return false;
    const LeveledResearchNode level(node.id);
    ResearchOrder order;
    order.node = node.id;
    order.staff = node.staffIds;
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
    if (!question || !question->topic) return answer.refused();
    if (money == 0) return takeSupplies(0, answer);
    GameData::Currencies()
        ->get(CurrencyTypes::SoftCurrency)
        ->Balance(
            -money, Constants::REASON_RESEARCH, locationOf(*question), "", id,
            [order = *this, answer](const auto&) { order.takeSupplies(0, answer); }, answer.refused);
}

void ResearchOrder::takeSupplies(std::size_t from, const OrderAnswer& answer) const {
    while (from < supplies.size() && supplies[from] <= 0) ++from;
    if (from >= supplies.size()) return answer.granted();
    const auto question = ResearchNodeManager::Instance()->ResearchNodeStatus.get(node);
    const std::string supply = Naming::Conventions::ResearchItemId(static_cast<ResearchResourceType>(from));
    // The money is paid: whoever has lost some supplies meanwhile gets the answer all the same.
    const OrderAnswer::Action next{[order = *this, from, answer] { order.takeSupplies(from + 1, answer); }};
    GameData::Items()->get(supply)->Balance(-supplies[from], Constants::QORV_ITEMUSE, locationOf(*question),
                                            Constants::REASON_RESEARCH, id + "-" + supply, next, next);
}

void ResearchOrder::fulfil() const { ResearchNodeManager::Instance()->begin(node, staff); }

}  // namespace game
