#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

#include <string_view>

namespace game {

/// Tells the publisher how players get on. For now it only notes it in the developers' log.
class AnalyticsManager : public Singleton<AnalyticsManager> {
public:
    /// The main screen is reached, `elapsed` after the start.
    void GeneralLoadMainMenu(TimeSpan elapsed);
    void GeneralLoadDownloadSteps(std::string_view downloadStepName, TimeSpan elapsed);
    static void PlayerLevelUp(int newLevel);
    static void UIElementClicked(std::string_view element);
    static void PlayerNewUserName(std::string_view name);
    /// Only the first steps of the story count as a tutorial.
    static bool canCheckForTutorialStepTarvo();
    /// A step of the tutorial is reached, `elapsed` after the step before it.
    void GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName, std::string_view startStepIdx,
                                  std::string_view startStepName, TimeSpan elapsed);
};

}  // namespace game
