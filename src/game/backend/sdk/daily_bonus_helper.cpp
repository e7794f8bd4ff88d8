#include "game/backend/sdk/daily_bonus_helper.h"

#include "engine/assets/content.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/sdk/tarvo.h"

#include <fmt/format.h>

namespace game {
namespace {

const Registered<DailyBonusHelper> registered;

void fillDay(SceneObject& entry, const TarvoDayConfig& day) {
    const bool isToday = day.status == "collectible";
    const char* picture = isToday                     ? "DayImageCurrent"
                          : day.status == "inactive"  ? "DayImageNotCollected"
                          : day.status == "collected" ? "DayImageCollected"
                                                      : nullptr;
    if (!picture) return;
    for (Text* label : entry.componentsBelow<Text>()) {
        if (!label->object().isActive()) continue;
        label->setText(isToday ? "Today" : fmt::format("Day {}", day.day));
        break;
    }
    if (SceneObject* amount = entry.find("Amount")) {
        int all = 0;
        for (const auto& each : day.collectibles) all += each.amount;
        amount->require<Text>().setText(formatAmount(all));
    }
    for (const Image* image : entry.componentsBelow<Image>())
        if (image->object().name == picture) image->object().setActive(true);
}

}  // namespace

void DailyBonusHelper::describe(Fields& fields) {
    fields.method("CloseDailyBonus", this, &DailyBonusHelper::CloseDailyBonus);
    fields.method("CollectDailyBonusReward", this, &DailyBonusHelper::CollectDailyBonusReward);
}

bool DailyBonusHelper::HasScreen() {
    return DailyBonus.type == "assetBundle" && Content::get().has("templates/" + DailyBonus.url + ".json");
}

void DailyBonusHelper::ShowDailyBonus() {
    _shown = &World::get().instantiate(DailyBonus.url);
    for (std::size_t i = 0; i < DailyBonus.days.size(); ++i)
        if (SceneObject* entry = _shown->findDescendant(fmt::format("DayEntry{}", i)))
            fillDay(*entry, DailyBonus.days[i]);
    Tarvo::Instance()->fire("DailyBonusOpen");
}

void DailyBonusHelper::CloseDailyBonus() {
    Tarvo::Instance()->fire("DailyBonusClosed");
    _shown->destroy();
}

void DailyBonusHelper::CollectDailyBonusReward() {
    TarvoLogging::Log("Collect");
    Tarvo::Instance()->CollectDailyBonus();
    _shown->destroy();
}

}  // namespace game
