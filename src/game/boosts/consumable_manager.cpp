/*
 * Books consumables that the player receives and uses, and runs those effects that last for a
 * time. Purchases, rewards and recovered goods all pass through `OnStoreOfferAccepted`, which
 * writes them to the profile's descriptor, while the item holds the publisher's balance.
 * `CheckConsumableState` copies the end of a timed effect from the descriptor to `_effects`;
 * `frameStep` follows it from there until `end` clears it and runs the action given to
 * `RegisterUILabels`. Effects run down without labels too.
 */
#include "game/boosts/consumable_manager.h"

#include "engine/base/guarded.h"
#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/boosts/perks_helper.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/models/store_reward_pop_up_model.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<ConsumableManager> registered;
const Registered<BuilderConsumableTopBarController> registeredController;

// Used ones are spent one by one, and timed ones run until an end time. The descriptor isn't
// touched for the others.
enum class Kind { Used, Timed, Other };

Kind kindOf(ConsumableType type) {
    if (worksForTime(type)) return Kind::Timed;
    switch (type) {
        case ConsumableType::Hypothermy:
        case ConsumableType::EnergyNormal:
        case ConsumableType::EnergySilver:
        case ConsumableType::EnergyGold: return Kind::Used;
        default: return Kind::Other;
    }
}

std::shared_ptr<ConsumableDescriptor> descriptorOf(ConsumableType type) {
    return ProfileManager::Instance()->LocalProfileData->GetConsumableDescriptor(type);
}

Ref<GameItem> itemOf(ConsumableType type) {
    const auto items = GameData::Items();
    return items ? items->get(type) : nullptr;
}

/// As the publisher's books will have it when all requests are answered.
int amountOf(ConsumableType type) {
    // A missing item and a negative balance both count as 0.
    const auto item = itemOf(type);
    return item ? std::max(0, item->FetchNewestBalance()) : 0;
}

/// What the player has without the profile knowing of it.
int unrecordedOf(ConsumableType type) {
    // With a balance of 3, 5 collected and 4 spent, the profile knows of 1, so 2 are unrecorded.
    // The result is negative if the profile knows of more than the balance has;
    // `recoverUnrecorded` treats that like 0.
    const auto descriptor = descriptorOf(type);
    return amountOf(type) - (descriptor->collected - descriptor->spent);
}

}  // namespace

void ConsumableManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_reputationBoostTextColor, _builderEffectAmount));
}

// The type must have an entry in `_effects`, because the search result is used without a check.
const ConsumableManager::TimedEffect& ConsumableManager::effect(ConsumableType type) const {
    return *std::ranges::find(_effects, type, &TimedEffect::type);
}

void ConsumableManager::Init(const std::function<bool(ConsumableType)>& isStillToCome) {
    for (const EnumMember& member : enumMembers<ConsumableType>()) {
        const auto type = static_cast<ConsumableType>(member.value);
        if (kindOf(type) == Kind::Timed) {
            // Goods that the caller still expects to be handed over are left alone. Recovering
            // them here would add them to `collected`, and their later receipt would add them
            // again.
            if (unrecordedOf(type) > 0 && isStillToCome(type)) continue;
            // Must come before the check: on an effect that has run out, the check sets the
            // balance to 0, and the unrecorded goods would be lost with it.
            recoverUnrecorded(type);
            CheckConsumableState(type);
        } else if (kindOf(type) == Kind::Used && type != ConsumableType::Hypothermy) {
            InitializeEffectAmount(type);
        }
    }
}

// Receiving

void ConsumableManager::OnStoreOfferAccepted(const RowPtr<StoreOfferConsumableEntriesData>& offer, int amount,
                                             bool fromStore, Ref<HospitalMainViewController> hospital,
                                             bool hasPerkBonus) {
    const ConsumableType type = offer->CONSUMABLETYPE;
    if (kindOf(type) != Kind::Other) {
        const auto descriptor = descriptorOf(type);
        descriptor->collected += amount;
        descriptor->effectAmountFloat = offer->Effectamount;
        if (kindOf(type) == Kind::Timed) {
            const DateTime runningEnd = DateTime::fromFileTime(descriptor->effectEndFileTime);
            const bool runs = now() <= runningEnd;
            // Only a new run gets a new start; a running effect that is prolonged keeps its own.
            if (!runs) descriptor->lastUsedFileTime = now().toFileTime();
            // New time is added to what is left: with 30 minutes to go, an offer of 60 ends in 90
            // minutes. After a lapsed effect it ends 60 minutes from now.
            const DateTime end = (runs ? runningEnd : now()) + TimeSpan::fromMinutes(offer->Duration);
            descriptor->effectEndFileTime = end.toFileTime();
            GameLog::Log("Setting consumable effect: {}, endTime: {}", enumName(type), end.toString());
            // Needs the new end in the descriptor, from which it is copied to `_effects`.
            CheckConsumableState(type);
        } else {
            GameLog::Log("Adding item amount: {}, {}", enumName(type), descriptor->ToString());
        }
    }
    // Rewards and recovered goods are booked by now and show no pop-up.
    if (!fromStore) return;
    const auto model = std::make_shared<StoreRewardPopUpModel>();
    model->itemData = offer;
    model->hospitalController = hospital;
    model->directRewardAmount = amount;
    model->hasPerkBonus = hasPerkBonus;
    PopUpManager::Instance()->ShowPopUp(model);
}

void ConsumableManager::OnConsumableRewardReceived(int amount, ConsumableType type) {
    const auto offer = std::make_shared<StoreOfferConsumableEntriesData>();
    offer->CONSUMABLETYPE = type;
    // For timed types the amount is itself the number of minutes: a reward of 30 runs for 30
    // minutes and also adds 30 to `collected`.
    if (kindOf(type) != Kind::Other)
        offer->Duration = kindOf(type) == Kind::Timed ? amount : getConsumableRewardDuration(type);
    offer->Effectamount = getConsumableRewardEffectAmount(type);
    OnStoreOfferAccepted(offer, amount, false);
}

/// The game may have ended between a purchase and the next save. Then the player has goods that the profile doesn't
/// know, and gets at least the shortest time that the store sells.
void ConsumableManager::recoverUnrecorded(ConsumableType type) {
    const int unrecorded = unrecordedOf(type);
    if (unrecorded <= 0) return;
    const auto offer = std::make_shared<StoreOfferConsumableEntriesData>();
    offer->CONSUMABLETYPE = type;
    // With 10 unrecorded and a first offer of 60 minutes, the effect runs for 60. `collected`
    // still grows by just the 10, after which nothing is unrecorded and the next start doesn't
    // grant them again.
    offer->Duration = std::max(unrecorded, getConsumableRewardDuration(type));
    offer->Effectamount = getConsumableRewardEffectAmount(type);
    OnStoreOfferAccepted(offer, unrecorded, false);
}

// Using

void ConsumableManager::SetConsumableUse(ConsumableType type, std::function<void(const PlayerItemData&)> onUsed) {
    const auto item = itemOf(type);
    // With nothing in stock neither callback is called, so a caller that must hear of a refusal
    // needs the other overload.
    if (item && item->CurrentAmount() > 0) SetConsumableUse(type, "", std::move(onUsed), nullptr);
}

void ConsumableManager::SetConsumableUse(ConsumableType type, const std::string& transactionId,
                                         std::function<void(const PlayerItemData&)> onUsed,
                                         std::function<void()> onRefuse) {
    const auto item = itemOf(type);
    if (kindOf(type) != Kind::Used || !item) {
        GameLog::LogError("Trying to use a non one shot consumable! Type: {}", enumName(type));
        if (onRefuse) onRefuse();
        return;
    }
    item->Balance(
        -1, Constants::QORV_CONSUMABLEUSE, Constants::QORV_ITEMUSE, Constants::REASON_CONSUMABLE, transactionId,
        [type, onUsed = std::move(onUsed)](const PlayerItemData& update) {
            // Guarded so that a failure in the caller's code doesn't keep the use from being
            // counted. `spent` goes up here, on the answer, and not when the request is made.
            if (onUsed) guarded("use of a consumable", [&] { onUsed(update); });
            ++descriptorOf(type)->spent;
        },
        std::move(onRefuse));
}

// What works for a time

void ConsumableManager::CheckConsumableState(ConsumableType type) {
    // Without goods the state in `_effects` stays as it is, and no balance is reset.
    if (amountOf(type) <= 0) return;
    const std::int64_t end = descriptorOf(type)->effectEndFileTime;
    // -1 marks an effect that isn't running, as in `end`.
    effect(type).end = CheckConsumableCycle(type, end) ? end : -1;
}

// More than a test: once the end has passed, it also asks for the balance to be set to 0. `spent`
// then becomes what was collected at the time of the request. If that was 60 and 30 more arrive
// before the answer, `collected` is 90 and `spent` 60, so 30 remain.
bool ConsumableManager::CheckConsumableCycle(ConsumableType type, std::int64_t end) {
    if (now() <= DateTime::fromFileTime(end)) return true;
    if (const auto item = itemOf(type)) {
        // Those that come before the answer are for the next effect.
        item->ForceBalance(
            0, Constants::QORV_CONSUMABLEUSE, Constants::QORV_ITEMUSE, Constants::REASON_CONSUMABLE, "",
            [type, used = descriptorOf(type)->collected](const PlayerItemData&) { descriptorOf(type)->spent = used; });
    }
    return false;
}

void ConsumableManager::frameStep() {
    for (TimedEffect& each : _effects) {
        if (!each.isActive()) continue;
        // The profile may have moved it after a clock that was set back.
        each.end = descriptorOf(each.type)->effectEndFileTime;
        // When this fails, `end` takes the effect out of the loop, so the balance is reset once
        // and not in each frame.
        if (CheckConsumableCycle(each.type, each.end))
            showTimeLeft(each);
        else
            end(each);
    }
}

// The end is cleared first, so that the animation and the listeners meet an effect that is already
// over. The action is copied before it runs, because `UnregisterUILabels` called from within it
// would replace the stored one during its own execution.
void ConsumableManager::end(TimedEffect& over) {
    over.end = -1;
    GameLog::Log("{} effect is over!", enumName(over.type));
    if (over.type == ConsumableType::Campaign) {
        CheckSpecialBuilderConsumableAnimation();
        campaignEndAction.raise();
    }
    // The action may take the labels away.
    if (const auto action = over.endAction) guarded("end of an effect", action);
}

float ConsumableManager::GetCampaignEffectAmount() const {
    return descriptorOf(ConsumableType::Campaign)->effectAmountFloat;
}

int ConsumableManager::reputationWithCampaign(float reputation) {
    const auto consumables = Instance();
    const bool isCampaignOn = consumables && consumables->IsCampaignEffectActive();
    // Rounds up with or without a campaign: 10 at a factor of 1.25 is 12.5 and gives 13. If there
    // is no manager, the plain reputation counts.
    return static_cast<int>(std::ceil(isCampaignOn ? reputation * consumables->GetCampaignEffectAmount() : reputation));
}

// Refreshes the descriptor from the first builder offer as a side effect; without offers it
// returns the amount stored there.
float ConsumableManager::GetBuilderTimeSaving() const { return GetBuilderConsumableDescriptor(0)->effectAmountFloat; }

std::shared_ptr<ConsumableDescriptor> ConsumableManager::GetBuilderConsumableDescriptor(int index) const {
    const auto descriptor = descriptorOf(ConsumableType::BuilderConsumable);
    const auto offers = GetConsumablesByType(ConsumableType::BuilderConsumable);
    // An index outside the offers leaves the stored amount alone. A valid one overwrites it in the
    // shared descriptor, although the method is const.
    if (index >= 0 && index < static_cast<int>(offers.size()))
        descriptor->effectAmountFloat = offers[static_cast<std::size_t>(index)]->Effectamount;
    return descriptor;
}

// Amounts

int ConsumableManager::GetHypothermyItemAmount() const {
    // With 3 now and a newest balance of 2, one is in use and 2 count. With 3 now and 4 to come, 3
    // count.
    const auto item = itemOf(ConsumableType::Hypothermy);
    // One that is being used counts no longer, and one that is on its way not yet.
    return item ? std::max(0, std::min(item->CurrentAmount(), item->FetchNewestBalance())) : 0;
}

int ConsumableManager::GetEnergyItemAmount(ConsumableType type) const { return amountOf(type); }

int ConsumableManager::GetEnergyItemAmount(MissionRewardType type) const {
    // Each type other than silver and gold gets the amount of normal energy, even if it has
    // nothing to do with energy.
    switch (type) {
        case MissionRewardType::ConsumableEnergySilver: return GetEnergyItemAmount(ConsumableType::EnergySilver);
        case MissionRewardType::ConsumableEnergyGold: return GetEnergyItemAmount(ConsumableType::EnergyGold);
        default: return GetEnergyItemAmount(ConsumableType::EnergyNormal);
    }
}

int ConsumableManager::GetEnergyItemAmountRecovered(ConsumableType type) const {
    const float bonus = PerksHelper::GetPerkBonus(DepartmentPerksIds::AdditionalEnergyOnSupplies);
    // `rint` takes halves to the even number in the default rounding mode: 10 + 2.5 gives 12, and
    // 11 + 2.5 gives 14.
    return saturated<int>(std::rint(descriptorOf(type)->effectAmountFloat + bonus));
}

// The store's offers

RowList<StoreOfferConsumableEntriesData> ConsumableManager::GetConsumablesByType(ConsumableType type) const {
    // Keeps the order of the data map, which matters: the first offer supplies the default
    // duration and effect of rewards.
    RowList<StoreOfferConsumableEntriesData> offers;
    for (const auto& [id, offer] : DataManager::Instance()->StoreOfferConsumableEntriesDataMap)
        if (offer->CONSUMABLETYPE == type) offers.push_back(offer);
    return offers;
}

int ConsumableManager::getConsumableRewardDuration(ConsumableType type) const {
    const auto offers = GetConsumablesByType(type);
    // Without an offer this is 0, and `recoverUnrecorded` then falls back on the number of
    // unrecorded goods.
    return offers.empty() ? 0 : offers.front()->Duration;
}

float ConsumableManager::getConsumableRewardEffectAmount(ConsumableType type) const {
    const auto offers = GetConsumablesByType(type);
    return offers.empty() ? 0 : offers.front()->Effectamount;
}

void ConsumableManager::InitializeEffectAmount(ConsumableType type) {
    // `Init` calls this for the energy types, so that `GetEnergyItemAmountRecovered` finds the
    // offer's value in the descriptor.
    descriptorOf(type)->effectAmountFloat = getConsumableRewardEffectAmount(type);
}

// The top bar

void ConsumableManager::RegisterUILabels(Ref<Text> insurance, std::function<void()> onInsuranceEnd, Ref<Text> campaign,
                                         std::function<void()> onCampaignEnd, Ref<Text> builder,
                                         std::function<void()> onBuilderEnd) {
    const auto keep = [this](ConsumableType type, const Ref<Text>& label, std::function<void()> endAction) {
        // Label and action are replaced together, even by empty ones, which is how
        // `UnregisterUILabels` clears them. The end time isn't touched, so a running effect goes
        // on.
        effect(type).label = label;
        effect(type).endAction = std::move(endAction);
    };
    keep(ConsumableType::Insurance, insurance, std::move(onInsuranceEnd));
    keep(ConsumableType::Campaign, campaign, std::move(onCampaignEnd));
    keep(ConsumableType::BuilderConsumable, builder, std::move(onBuilderEnd));
}

void ConsumableManager::UnregisterUILabels() { RegisterUILabels({}, {}, {}, {}, {}, {}); }

// Null as long as no label is registered or it has no parent, so callers have to check.
SceneObject* ConsumableManager::TimedEffect::container() const {
    SceneObject* parent = label ? label->object().parent() : nullptr;
    // The builders' label lies in an object of its own, which comes and goes with an animation.
    return parent && type == ConsumableType::BuilderConsumable ? parent->parent() : parent;
}

void ConsumableManager::showTimeLeft(const TimedEffect& running) {
    SceneObject* container = running.container();
    // Without labels there is nothing to draw, but `frameStep` still watches the end.
    if (!container) return;
    const auto flow = SceneTransitionManager::Instance();
    const bool isShown = !flow || flow->GetLastSceneIndexOnScreen() != SceneIndexEnum::MissionMainScene;
    if (container->isSelfActive() != isShown) {
        container->setActive(isShown);
        if (isShown && running.type == ConsumableType::Campaign) CheckSpecialBuilderConsumableAnimation();
    }
    running.label->object().parent()->setActive(true);
    Constants::formatTimeAndSetText(running.label, DateTime::fromFileTime(running.end) - now(), true);
}

void ConsumableManager::CheckSpecialBuilderConsumableAnimation() const {
    if (const SceneObject* container = effect(ConsumableType::BuilderConsumable).container())
        BuilderConsumableTopBarController::play(*container);
}

void BuilderConsumableTopBarController::play(const SceneObject& container) {
    const auto consumables = ConsumableManager::Instance();
    // Plays nothing unless the builders' effect is active; a campaign running beside it decides
    // which of the two animations is chosen. `end` and `showTimeLeft` ask for this again when the
    // campaign's display changes.
    if (consumables && consumables->IsBuilderEffectActive())
        PlayAnimation(container, consumables->IsCampaignEffectActive() ? "BuildConsumable_In" : "BuildConsumablePR");
}

}  // namespace game
