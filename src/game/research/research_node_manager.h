#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/profile/research_status.h"

#include <memory>
#include <string>

namespace game {

class HospitalMainViewController;
struct ProfileResearchNodeData;

/// Carries out the single steps of research. There are none yet.
class ResearchNodeManager : public Singleton<ResearchNodeManager> {
public:
    void StartResearchData() {}
    void OnPostInitialization() {}
    void AssignHospitalController(Ref<HospitalMainViewController> /*controller*/) {}

    /// Every step by its id.
    Index<std::string, std::shared_ptr<game::ResearchNodeStatus>> ResearchNodeStatus;
    /// None while nothing is being researched and no prize waits.
    std::shared_ptr<ProfileResearchNodeData> GetFirstRunningOrWaitingForClaimResearchNode() const { return nullptr; }
};

}  // namespace game
