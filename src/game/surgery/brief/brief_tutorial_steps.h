#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Tells the publisher how long new players read the brief of the story's first surgeries.
class BriefTutorialSteps {
public:
    /// The brief shows, perhaps below the pictures that explain it.
    void begin(const std::string& missionId, bool isCovered);
    /// The pictures have gone.
    void goOn(const std::string& missionId);
    /// The player chose an operation.
    void end(const std::string& missionId) const;

private:
    DateTime _tutorialStepStartTime;
};

}  // namespace game
