/*
 * Downloads a screen template, shows it filled with the days of the bonus, and handles its two
 * buttons. fetchScreen starts a routine that leaves the template's name in _screen; ShowDailyBonus
 * starts a second one that waits for the first and then builds the screen. If _screen is still
 * empty by then, the publisher's native screen is asked for instead. The bonus and the reference
 * to the open screen are static, so all instances share them.
 */
#include "game/backend/sdk/daily_bonus_helper.h"

#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/assets/asset_bundle_manager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace game {
namespace {

const Registered<DailyBonusHelper> registered;

/// A line for each currency.
std::string contentsOf(const TarvoDayConfig& day) {
    // A present gives a line only if its type is "CURRENCY" and its id is in the catalogue; others
    // are passed over, and with none the text is empty.
    std::vector<std::string> lines;
    for (const TarvoCollectible& present : day.collectibles)
        for (const TarvoCurrencyData& currency : Tarvo::GameData().Currencies())
            if (currency.id == present.id && present.type == "CURRENCY")
                lines.push_back(
                    formatText(localised("Splash/Present_" + currency.name), {formatAmount(present.amount)}));
    return fmt::format("{}", fmt::join(lines, "\n"));
}

void fillDay(SceneObject& entry, const TarvoDayConfig& day) {
    if (SceneObject* contents = entry.find("Contents")) contents->require<Text>().setText(contentsOf(day));
    // Maps the status to the name of a background: day 3 with "inactive" switches on
    // "DayImageNotCollected" and is labelled from "Splash/Day" with 3.
    const bool isToday = day.status == "collectible";
    const char* background = isToday                     ? "DayImageCurrent"
                             : day.status == "inactive"  ? "DayImageNotCollected"
                             : day.status == "collected" ? "DayImageCollected"
                                                         : nullptr;
    // With an unknown status the contents are already written, but background and label stay as
    // the template has them.
    if (!background) return;
    for (const Image* image : entry.componentsBelow<Image>())
        if (image->object().name == background) image->object().setActive(true);
    // Runs after the background is switched on, because inactive labels are skipped and only the
    // first active one gets the text.
    for (Text* label : entry.componentsBelow<Text>()) {
        if (!label->object().isActive()) continue;
        label->setText(isToday ? localised("Splash/Today") : formatText(localised("Splash/Day"), {day.day}));
        return;
    }
}

}  // namespace

void DailyBonusHelper::describe(Fields& fields) {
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
    // A missing bundle, a missing asset and an asset of another type all end as a null `screen`,
    // since the cast passes null on.
    const auto asset = download.bundle() ? download.bundle()->load("DailyBonus") : nullptr;
    const auto screen = std::dynamic_pointer_cast<const TemplateAsset>(asset);
    // Set only on success, so a failed later download leaves the name from an earlier one in use.
    if (screen) _screen = screen->name;
    TarvoLogging::Log(fmt::format("[DB] TarvoDailyBonus found: {}", screen ? "True" : "False"));
}

// ---- The screen ----

void DailyBonusHelper::ShowDailyBonus() {
    // Calls made while the first still waits for the download are dropped, so they don't open a
    // second screen.
    if (!_showing.isRunning()) _showing = start(showOnceFetched());
}

Routine DailyBonusHelper::showOnceFetched() {
    // _screen is settled only when the download ends; tested earlier, it could still be empty and
    // bring up the native screen.
    co_await _download;
    if (_screen.empty()) {
        Tarvo::Instance()->ShowDailyBonusNative();
        co_return;
    }
    TempTarvoDailyBonus = &World::get().instantiate(_screen);
    // Entries count from 0: days[0] fills "DayEntry0", and seven days reach up to "DayEntry6". A
    // day without an entry in the template is skipped.
    for (std::size_t i = 0; i < DailyBonus.days.size(); ++i)
        if (SceneObject* entry = TempTarvoDailyBonus->findDescendant(fmt::format("DayEntry{}", i)))
            fillDay(*entry, DailyBonus.days[i]);
    Tarvo::Instance()->fire("DailyBonusOpen");
}

// Needs a screen opened by showOnceFetched, as the reference is used without a test.
void DailyBonusHelper::CloseDailyBonus() {
    Tarvo::Instance()->fire("DailyBonusClosed");
    TempTarvoDailyBonus->destroy();
}

void DailyBonusHelper::CollectDailyBonusReward() {
    TarvoLogging::Log("Collect");
    Tarvo::Instance()->CollectDailyBonus();
    TempTarvoDailyBonus->destroy();
}

}  // namespace game
