#pragma once

#include "game/core/singleton.h"

#include <functional>

namespace engine {
class Text;
}

namespace game {

/// Runs what the player's goods do once they are used. There are none yet.
class ConsumableManager : public Singleton<ConsumableManager> {
public:
    void Init() {}
    /// The labels in which the remaining times show, each with what to do at its end.
    void RegisterUILabels(Ref<Text> /*insurance*/, std::function<void()> /*onInsuranceEnd*/, Ref<Text> /*campaign*/,
                          std::function<void()> /*onCampaignEnd*/, Ref<Text> /*builder*/,
                          std::function<void()> /*onBuilderEnd*/) {}
    void UnregisterUILabels() {}
};

}  // namespace game
