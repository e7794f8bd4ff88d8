#include "game/backend/sdk/daily_bonus_helper.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/extensions.h"

#include <fmt/format.h>

namespace game {
namespace {

const Registered<DailyBonusHelper> registered;

}  // namespace

void DailyBonusHelper::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_pictures, _otherPicture, _giftCover));
    fields.method("CloseDailyBonus", this, &DailyBonusHelper::CloseDailyBonus);
    fields.method("CollectDailyBonusReward", this, &DailyBonusHelper::CollectDailyBonusReward);
}

// ---- The download ----

void DailyBonusHelper::fetchScreen() {
    if (!_download.isRunning()) _download = start(DownloadDailyBonusAssets());
}

Routine DailyBonusHelper::DownloadDailyBonusAssets() {
    const auto bundles = AssetBundleManager::Instance();
    if (!bundles) co_return;
    TarvoLogging::Log("[DB] Asset bundle downloading started: " + DailyBonus.url);
    BundleDownload download = bundles->fetchDispensable(DailyBonus.url);
    while (!download.isDone()) co_await nextFrame();
    TarvoLogging::Log("[DB] Asset bundle downloading succeeded: " + download.error());
    const auto asset = download.bundle() ? download.bundle()->load("DailyBonus") : nullptr;
    const auto screen = std::dynamic_pointer_cast<const TemplateAsset>(asset);
    if (screen) _screen = screen->name;
    TarvoLogging::Log(fmt::format("[DB] TarvoDailyBonus found: {}", screen ? "True" : "False"));
}

// ---- The screen ----

void DailyBonusHelper::ShowDailyBonus() {
    if (!_showing.isRunning()) _showing = start(showOnceFetched());
}

Routine DailyBonusHelper::showOnceFetched() {
    co_await _download;
    if (_screen.empty()) {
        Tarvo::Instance()->ShowDailyBonusNative();
        co_return;
    }
    TempTarvoDailyBonus = &World::get().instantiate(_screen);
    const DailyBonusHelper* ofScreen = TempTarvoDailyBonus->component<DailyBonusHelper>();
    for (std::size_t i = 0; i < DailyBonus.days.size(); ++i)
        if (SceneObject* entry = TempTarvoDailyBonus->findDescendant(fmt::format("DayEntry{}", i)))
            (ofScreen ? ofScreen : this)->fillDay(*entry, DailyBonus.days[i]);
    Tarvo::Instance()->fire("DailyBonusOpen");
}

void DailyBonusHelper::fillDay(SceneObject& entry, const TarvoDayConfig& day) const {
    const bool isToday = day.status == "collectible";
    const char* background = isToday                     ? "DayImageCurrent"
                             : day.status == "inactive"  ? "DayImageNotCollected"
                             : day.status == "collected" ? "DayImageCollected"
                                                         : nullptr;
    if (!background) return;
    for (const Image* image : entry.componentsBelow<Image>())
        if (image->object().name == background) image->object().setActive(true);
    for (Text* label : entry.componentsBelow<Text>()) {
        if (!label->object().isActive()) continue;
        label->setText(isToday ? localised("Splash/Today") : formatText(localised("Splash/Day"), {day.day}));
        break;
    }

    std::string amounts;
    for (const TarvoCollectible& goods : day.collectibles)
        amounts += (amounts.empty() ? "" : "  ") + formatAmount(goods.amount);
    if (SceneObject* place = entry.find("Frame/Picture")) {
        const bool isOneThing = day.collectibles.size() == 1;
        auto& picture = place->require<Image>();
        picture.setPicture(isOneThing ? pictureOf(day.collectibles.front()) : _otherPicture);
        if (isOneThing) picture.setAmount(static_cast<int>(day.collectibles.front().amount));
    }
    if (SceneObject* label = entry.find("Amount")) label->require<Text>().setText(amounts);
}

std::string DailyBonusHelper::pictureOf(const TarvoCollectible& goods) const {
    const auto pictureFor = [this](const auto& record) {
        return record ? TryGetValueWithDefaultReturn(_pictures, record->name, _otherPicture) : _otherPicture;
    };
    return goods.type == "CURRENCY" ? pictureFor(Tarvo::GameData().GetCurrency(goods.id))
                                    : pictureFor(Tarvo::GameData().GetItem(goods.id));
}

void DailyBonusHelper::CloseDailyBonus() {
    // The publisher tells of a bonus that was collected.
    if (!_isCollecting) Tarvo::Instance()->fire("DailyBonusClosed");
    TempTarvoDailyBonus->destroy();
}

void DailyBonusHelper::CollectDailyBonusReward() {
    if (std::exchange(_isCollecting, true)) return;
    TarvoLogging::Log("Collect");
    auto& sdk = *Tarvo::Instance();
    sdk.OnDailyBonusReward.add(this, [this](const std::string&) { start(showGift()); });
    sdk.OnDailyBonusNotAvailable.add(this, &DailyBonusHelper::CloseDailyBonus);
    sdk.OnDailyBonusError.add(this, [this](const TarvoErrorMessage&) { CloseDailyBonus(); });
    sdk.CollectDailyBonus();
}

Routine DailyBonusHelper::showGift() {
    constexpr double lookAtGift = 1.6;
    // From now on, the next bonus isn't available.
    Tarvo::Instance()->OnDailyBonusNotAvailable.removeAllOf(this);
    for (std::size_t i = 0; i < DailyBonus.days.size(); ++i)
        if (SceneObject* entry = object().findDescendant(fmt::format("DayEntry{}", i));
            entry && DailyBonus.days[i].status == "collectible")
            entry->require<Animator>().setTrigger("Collect");
    _giftCover->setActive(true);
    co_await seconds(lookAtGift);
    CloseDailyBonus();
}

}  // namespace game
