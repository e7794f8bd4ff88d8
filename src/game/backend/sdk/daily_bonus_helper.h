#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <string>

namespace game {

/// The daily bonus as a screen that the game downloads and shows, and the buttons on it.
class DailyBonusHelper : public Component {
public:
    /// The type of a bonus that has such a screen; the publisher's services show all others themselves.
    static constexpr const char* inGameType = "assetBundle";
    /// The bonus as it stood when the publisher last announced one.
    static inline TarvoDailyBonus DailyBonus;

    void describe(Fields& fields) override;

    /// Begins the screen's download, unless one is under way.
    void fetchScreen();
    /// Shows the screen once its download is over. If that has brought none, the publisher's services show theirs.
    void ShowDailyBonus();
    static bool IsShown() { return static_cast<bool>(TempTarvoDailyBonus); }

    // The screen's buttons
    void CloseDailyBonus();
    void CollectDailyBonusReward();

private:
    Routine DownloadDailyBonusAssets();
    Routine showOnceFetched();

    /// The template of the screen; empty until one has come.
    std::string _screen;
    RoutineHandle _download, _showing;
    static inline Ref<SceneObject> TempTarvoDailyBonus;
};

}  // namespace game
