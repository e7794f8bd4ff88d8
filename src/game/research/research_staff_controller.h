#pragma once

#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/research_status.h"
#include "game/staff/base_staff_controller.h"

#include <functional>
#include <memory>

namespace game {

/// The team that looks into a question: up to three places, which the player fills as long as it isn't asked.
class ResearchStaffController : public BaseStaffController {
public:
    void Init(const std::shared_ptr<ResearchNodeStatus>& status, const RecordPtr<ProfileResearchNodeData>& researchData,
              std::function<void()> onStaffUpdate);
    void onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) override;
    void refreshRequirements() const;
    /// Makes the places glow for new players, until they tap one.
    void pointToPlaces(std::function<void()> onTap) const;

private:
    void sendAwayWhoIsBusy() const;
    void showPlace(int place);

    std::shared_ptr<ResearchNodeStatus> _status;
};

}  // namespace game
