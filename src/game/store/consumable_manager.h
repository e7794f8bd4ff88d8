#pragma once

#include "game/core/singleton.h"
#include "game/store/consumable_type.h"

#include <functional>

namespace engine {
class Text;
}

namespace game {

struct PlayerItemData;

/// Runs what the player's goods do once they are used. So far those that give energy.
class ConsumableManager : public Singleton<ConsumableManager> {
public:
    void Init() {}
    /// The labels in which the remaining times show, each with what to do at its end.
    void RegisterUILabels(Ref<Text> /*insurance*/, std::function<void()> /*onInsuranceEnd*/, Ref<Text> /*campaign*/,
                          std::function<void()> /*onCampaignEnd*/, Ref<Text> /*builder*/,
                          std::function<void()> /*onBuilderEnd*/) {}
    void UnregisterUILabels() {}

    /// More builders are at work: the player can build more at a time, and faster.
    bool IsBuilderEffectActive() const { return false; }
    /// How many constructions and upgrades they add now, and how many they would.
    int GetActiveBuilderEffectAmount() const { return 0; }
    int GetRawBuilderEffectAmount() const { return 0; }
    /// The share of the time that they save.
    float GetBuilderTimeSaving() const { return 0; }

    /// What is used up needs no note of its own.
    void OnConsumableRewardReceived(int /*amount*/, ConsumableType /*type*/) {}
    int GetEnergyItemAmount(ConsumableType type) const;
    int GetEnergyItemAmountRecovered(ConsumableType type) const;
    /// `onUsed` runs when the publisher has agreed; nothing happens when there is none left.
    void SetConsumableUse(ConsumableType type, std::function<void(const PlayerItemData&)> onUsed = {});
};

}  // namespace game
