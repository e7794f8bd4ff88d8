#pragma once

#include "game/core/singleton.h"

#include <string>

namespace game {

/// Opens the topics of research. There are none yet.
class ResearchTopicManager : public Singleton<ResearchTopicManager> {
public:
    void StartResearchData() {}
    void OnPostInitialization() {}
    void UpdateStatusForAllResearchTreeNodes() {}
    bool IsResearchTopicActive(const std::string& /*topicId*/) const { return false; }
    bool IsAnyTopicAvailable() const { return false; }
};

}  // namespace game
