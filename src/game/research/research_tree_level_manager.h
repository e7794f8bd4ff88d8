#pragma once

#include "game/core/singleton.h"

namespace game {

/// Lets a finished topic be studied again on a higher level. There are none yet.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
public:
    void StartResearchData() {}
};

}  // namespace game
