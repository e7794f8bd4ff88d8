#pragma once

#include "game/core/singleton.h"

namespace game {

/// Carries out the single steps of research. There are none yet.
class ResearchNodeManager : public Singleton<ResearchNodeManager> {
public:
    void StartResearchData() {}
    void OnPostInitialization() {}
};

}  // namespace game
