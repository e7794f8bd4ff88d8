#pragma once

#include "engine/base/color.h"
#include "engine/base/date_time.h"
#include "engine/scene/event.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/mission_reward_type.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>

namespace engine {
class Text;
}

namespace game {

class HospitalMainViewController;
struct ConsumableDescriptor;
struct StoreOfferConsumableEntriesData;

/// Receives and uses consumables: cooling blankets (`Hypothermy`) and energy drinks go one by one, while insurance,
/// campaigns and builders work for a time. How many there are only the publisher's books know.
class ConsumableManager : public Singleton<ConsumableManager> {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Takes up the effects that still run. `isStillToCome` tells whether an order or a purchase that is taken up later
    /// brings what it paid for.
    void Init(const std::function<bool(ConsumableType)>& isStillToCome);

    // Receiving: after the publisher has given the goods. The caller saves the profile.
    /// Takes in goods of the store. With `fromStore` the player is shown what has come.
    void OnStoreOfferAccepted(const RowPtr<StoreOfferConsumableEntriesData>& offer, int amount, bool fromStore,
                              Ref<HospitalMainViewController> hospital = {}, bool hasPerkBonus = false);
    /// Takes in goods won as a reward. For those that work for a time, `amount` is in minutes.
    void OnConsumableRewardReceived(int amount, ConsumableType type);

    /// Uses up a cooling blanket or a drink. `onUsed` runs when the publisher has agreed; nothing happens when there is
    /// none left.
    void SetConsumableUse(ConsumableType type, std::function<void(const PlayerItemData&)> onUsed = {});
    /// The same under a transaction's id: only one is used up, however often that id is sent.
    void SetConsumableUse(ConsumableType type, const std::string& transactionId,
                          std::function<void(const PlayerItemData&)> onUsed, std::function<void()> onRefuse);

    // What works for a time
    bool IsInsuranceEffectActive() const { return effect(ConsumableType::Insurance).isActive(); }
    /// While a campaign runs, the reputation that the hospital earns is multiplied by `GetCampaignEffectAmount`.
    bool IsCampaignEffectActive() const { return effect(ConsumableType::Campaign).isActive(); }
    float GetCampaignEffectAmount() const;
    /// The reputation that a mission or research brings now, rounded up. An operation's score cuts the rest off.
    static int reputationWithCampaign(float reputation);
    /// More builders are at work: the player can build more at a time, and faster.
    bool IsBuilderEffectActive() const { return effect(ConsumableType::BuilderConsumable).isActive(); }
    /// How many more constructions and upgrades the extra builders allow at once: now, and whenever they work.
    int GetActiveBuilderEffectAmount() const { return IsBuilderEffectActive() ? _builderEffectAmount : 0; }
    int GetRawBuilderEffectAmount() const { return _builderEffectAmount; }
    /// The share of the building time that extra builders save, from 0 to 1.
    float GetBuilderTimeSaving() const;
    /// The profile's record of builders, after its effect is set to that of the builders' offer at `index`.
    std::shared_ptr<ConsumableDescriptor> GetBuilderConsumableDescriptor(int index) const;

    // How many there are, and what one does
    int GetHypothermyItemAmount() const;
    int GetEnergyItemAmount(ConsumableType type) const;
    int GetEnergyItemAmount(MissionRewardType type) const;
    int GetEnergyItemAmountRecovered(ConsumableType type) const;

    // The store's offers; what a reward does is in the first of its type
    RowList<StoreOfferConsumableEntriesData> GetConsumablesByType(ConsumableType type) const;
    int getConsumableRewardDuration(ConsumableType type) const;
    float getConsumableRewardEffectAmount(ConsumableType type) const;

    // The top bar
    /// The labels in which the remaining times show, each with what to do at its end.
    void RegisterUILabels(Ref<Text> insurance, std::function<void()> onInsuranceEnd, Ref<Text> campaign,
                          std::function<void()> onCampaignEnd, Ref<Text> builder, std::function<void()> onBuilderEnd);
    void UnregisterUILabels();
    /// A campaign has ended. For whatever shows its effect outside the top bar.
    Event<> campaignEndAction;
    /// The colour of reputation that a campaign has raised.
    Color ReputationBoostTextColor() const { return _reputationBoostTextColor; }

private:
    struct TimedEffect {
        ConsumableType type;
        /// A file time; above 0 while the effect lasts.
        std::int64_t end = 0;
        Ref<Text> label = {};
        std::function<void()> endAction = {};

        bool isActive() const { return end > 0; }
        /// What appears and goes with the label.
        SceneObject* container() const;
    };

    /// `type` must be one that works for a time: insurance, campaign or builder. This isn't checked.
    const TimedEffect& effect(ConsumableType type) const;
    TimedEffect& effect(ConsumableType type) { return const_cast<TimedEffect&>(std::as_const(*this).effect(type)); }
    /// Takes over the end that the profile has, if the player still has the goods.
    void CheckConsumableState(ConsumableType type);
    /// Whether an effect that ends at the file time `end` still lasts. When it is over, the goods are used up.
    bool CheckConsumableCycle(ConsumableType type, std::int64_t end);
    void recoverUnrecorded(ConsumableType type);
    void InitializeEffectAmount(ConsumableType type);
    void end(TimedEffect& over);
    void showTimeLeft(const TimedEffect& running);
    void CheckSpecialBuilderConsumableAnimation() const;

    Color _reputationBoostTextColor{1, 0.93f, 0.05f};
    int _builderEffectAmount = 1;
    std::array<TimedEffect, 3> _effects{
        {{ConsumableType::Insurance}, {ConsumableType::Campaign}, {ConsumableType::BuilderConsumable}}};
};

/// Lets the builders' time in the top bar come in beside that of the campaign.
class BuilderConsumableTopBarController : public Component {
public:
    void enabled() override { play(object()); }

    /// Nothing happens without builders at work.
    static void play(const SceneObject& container);
};

}  // namespace game
