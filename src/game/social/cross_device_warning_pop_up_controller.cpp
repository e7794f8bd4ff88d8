/*
 * Fills a pop-up that sets two conflicting saves, the local and the remote one, side by side. Init
 * takes both from SocialUserManager, boils each down to a Numbers value and hands it, with the
 * save's metadata, to the Side that draws it. The wallet gives the currencies, the inventory the
 * staff and the saved game the reputation. The save with the later client time gets the highlight
 * and its own colours. Nothing here makes the choice or changes a save.
 */
#include "game/social/cross_device_warning_pop_up_controller.h"

#include "engine/base/foreign_json.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_currency.h"
#include "game/social/social_user_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<CrossDeviceWarningPopUpController> registered;

// Wallet entries are matched by the enum's name as text, so the names in CurrencyTypes have to
// equal those in the wallet. An entry with a balance of 0 gives 0, a missing one -1.
int ExtractCurrency(CurrencyTypes type, const WalletData& wallet) {
    const auto found = std::ranges::find(wallet.currencies, enumName(type), &PlayerCurrencyData::name);
    return found == wallet.currencies.end() ? -1 : found->currentBalance;
}

/// The saved game keeps count of the reputation; the wallet has none of it.
int reputationOf(const MergeConflictData& hospital) {
    const auto& states = hospital.gameState.gameStates;
    const auto saved = std::ranges::find(states, "private", &ConflictedGameStateObject::access);
    const Json game = saved == states.end() ? Json() : foreignJsonOrNull(saved->data);
    // Without a `private` state, or when its data isn't an object with `ReputationData`, the
    // wallet is asked after all. `ReputationData` without a count gives 0.
    if (!game.is_object() || !game.contains("ReputationData"))
        return ExtractCurrency(CurrencyTypes::Reputation, hospital.playerData.wallet);
    return game["ReputationData"].value("currency_collected", 0);
}

}  // namespace

CrossDeviceWarningPopUpController::Numbers CrossDeviceWarningPopUpController::Numbers::of(
    const MergeConflictData& hospital, const std::vector<std::string>& staffCategories) {
    const ConflictedPlayerData& player = hospital.playerData;
    // An item counts once however many categories fit, and a category may stand anywhere in the
    // name: for `Nurse_`, both `Nurse_A` and `Head_Nurse_B` count, which makes 2.
    const auto isStaff = [&](const PlayerItemData& item) {
        return std::ranges::any_of(staffCategories,
                                   [&](const std::string& each) { return item.name.find(each) != std::string::npos; });
    };
    return {.hardCurrency = ExtractCurrency(CurrencyTypes::HardCurrency, player.wallet),
            .softCurrency = ExtractCurrency(CurrencyTypes::SoftCurrency, player.wallet),
            .staff = static_cast<int>(std::ranges::count_if(player.inventory.items, isStaff)),
            .reputation = reputationOf(hospital)};
}

void CrossDeviceWarningPopUpController::Side::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(titleBackground, background, gameInfo, dateText, dateHighlight, deviceText,
                                    hardCurrencyText, softCurrencyText, staffText, reputationText));
}

void CrossDeviceWarningPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_lastestSaveTitleColor, _latestSaveBackgroundColor, _local, _remote, _staffCategories));
}

void CrossDeviceWarningPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    NotClosing::Init(std::move(model));
    const auto social = SocialUserManager::Instance();
    if (!social->MergeActive || !social->LocalMergeData() || !social->RemoteMergeData()) return;
    const MergeConflictData &local = *social->LocalMergeData(), &remote = *social->RemoteMergeData();

    // The zeros are spelled out because a default Numbers has -1 for its currencies. A -1 differs
    // from `nothing` too, so the figures are hidden only if both saves have zeros throughout, and
    // then on both sides.
    const Numbers here = Numbers::of(local, _staffCategories), there = Numbers::of(remote, _staffCategories),
                  nothing{0, 0, 0, 0};
    const bool saysSomething = here != nothing || there != nothing;
    for (const Side* side : {&_local, &_remote}) side->gameInfo->setActive(saysSomething);
    _local.show(here);
    _remote.show(there);

    _local.showSave(local.metaData);
    _remote.showSave(remote.metaData);
    // With equal times the remote save passes for the newer one, so exactly one side is
    // highlighted.
    const bool isLocalNewer = local.metaData.clientTime > remote.metaData.clientTime;
    _local.dateHighlight->setActive(isLocalNewer);
    _remote.dateHighlight->setActive(!isLocalNewer);
    const Side& newer = isLocalNewer ? _local : _remote;
    newer.titleBackground->setColor(_lastestSaveTitleColor);
    newer.background->setColor(_latestSaveBackgroundColor);
}

void CrossDeviceWarningPopUpController::Side::show(const Numbers& numbers) const {
    const Culture culture = Culture::named(localised("General/CurrencyLocalizationFormatString"));
    hardCurrencyText->setText(culture.formatAmount(numbers.hardCurrency));
    softCurrencyText->setText(culture.formatAmount(numbers.softCurrency));
    staffText->setText(std::to_string(numbers.staff));
    reputationText->setText(std::to_string(numbers.reputation));
}

void CrossDeviceWarningPopUpController::Side::showSave(const MetaData& save) const {
    dateText->setText(GetFormattedDate(save.clientTime));
    deviceText->setText(save.deviceModel);
}

std::string CrossDeviceWarningPopUpController::GetFormattedDate(std::int64_t clientTime) {
    return DateTime::fromUnixMilliseconds(clientTime).toLocal().format("yyyy-MM-dd hh:mm");
}

}  // namespace game
