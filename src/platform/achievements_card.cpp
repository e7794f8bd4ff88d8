/*
 * Builds a card from what the games service holds at that moment. The static `show` creates the
 * card, puts a row for each achievement below its list and then writes the count. Nothing here
 * listens to the service, so an open card keeps its content until `Close` destroys it.
 */
#include "platform/achievements_card.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "platform/games_service.h"

#include <algorithm>

namespace platform {
namespace {

const engine::Registered<AchievementsCard> registered;
const engine::Registered<AchievementRow> registeredRow;

}  // namespace

void AchievementsCard::describe(engine::Fields& fields) {
    fields("_list", _list);
    fields("_count", _count);
    fields.method("Close", this, &AchievementsCard::Close);
}

void AchievementsCard::show(const GamesService& service) {
    auto& world = engine::World::get();
    const auto& card = world.instantiate("AchievementsCard").require<AchievementsCard>();
    // Serves both the order of the rows and the count, so the two agree. Two passes over the
    // achievements keep the service's own order within each group.
    const auto isReached = [&](const auto& each) { return service.hasReached(each.id); };
    // What is reached comes first.
    for (const bool wanted : {true, false})
        for (const auto& each : service.achievements())
            if (isReached(each) == wanted)
                world.instantiate("AchievementRow", card._list.get())
                    .require<AchievementRow>()
                    .show(each.name, each.description, wanted);
    // With 3 of 12 reached this reads "3 / 12".
    card._count->setText(fmt::format("{} / {}", std::ranges::count_if(service.achievements(), isReached),
                                     service.achievements().size()));
}

void AchievementsCard::Close() { object().destroy(); }

void AchievementRow::describe(engine::Fields& fields) {
    fields("_name", _name);
    fields("_description", _description);
    fields("_medal", _medal);
    fields("_lock", _lock);
}

void AchievementRow::show(const std::string& name, const std::string& description, bool isReached) const {
    _name->setText(name);
    _description->setText(description);
    // Both are set, so exactly one of them is active whatever state the row was created in.
    _medal->setActive(isReached);
    _lock->setActive(!isReached);
}

}  // namespace platform
