#pragma once

#include "game/backend/sdk/tarvo_records.h"

namespace game {

/// The daily bonus as a screen of the game, and the buttons on it.
class DailyBonusHelper : public Component {
public:
    void describe(Fields& fields) override;

    /// As the newest notice of a bonus found it. Its `url` names the template of the screen.
    static inline TarvoDailyBonus DailyBonus;

    /// Whether the game has a screen for it; the publisher's services can show it, too.
    static bool HasScreen();
    static void ShowDailyBonus();
    static bool IsShown() { return static_cast<bool>(_shown); }

    // The screen's buttons
    void CloseDailyBonus();
    void CollectDailyBonusReward();

private:
    static inline Ref<SceneObject> _shown;
};

}  // namespace game
