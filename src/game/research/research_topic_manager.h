#pragma once

#include "game/core/singleton.h"

namespace game {

/// Opens the topics of research. There are none yet.
class ResearchTopicManager : public Singleton<ResearchTopicManager> {
public:
    void StartResearchData() {}
    void OnPostInitialization() {}
    void UpdateStatusForAllResearchTreeNodes() {}
    bool IsAnyTopicAvailable() const { return false; }
};

}  // namespace game
