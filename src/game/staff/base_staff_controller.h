#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/data/types/staff_category.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/records/records.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

class StaffSlotController;
struct ProfileStaffData;

/// What a task's table row asks of its team, place by place. Lists may be shorter than the team.
struct TeamRequirements {
    std::vector<int> energy;
    /// Names of `TrainingItemTypes`, or "NONE".
    std::vector<std::string> stats;
    std::vector<int> statLevels;
};

/// The team of a mission or of research: nine places, of which a task uses the first few. The panel of each kind of
/// task derives its own.
class BaseStaffController : public Component {
public:
    void describe(Fields& fields) override;
    /// Makes the places; a panel that is set up earlier may call it itself.
    void created() override;
    void frameStep() override;

    virtual void onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData);
    /// Sends everybody away, also those beyond the places in use.
    virtual void clearAllStaff();

    void slotsUpdate() const;
    /// Shows at each place what it lacks, or that all is well.
    void RefreshStaffRequirements(bool missionInProgress, bool missionFinished, const TeamRequirements& wanted) const;
    Ref<StaffSlotController> GetStaffSlotIndex(int index) const;
    /// The empty places hop; the whole team when nobody is missing, as then somebody doesn't fit.
    void pointOutWhatIsMissing() const;
    /// Locks the team: nobody comes or goes any more.
    void deactiveCollisions() const;
    /// Whether the tray leaves this member out, for being in the team already.
    bool filterSpecificStaff(int staffId) const;

    std::function<void()> onStaffStatsChange;

protected:
    /// The task uses the first few places.
    void usePlaces(int count);

    std::vector<Ref<StaffSlotController>> _staffCardsCreated;
    /// What each place in use wants.
    std::vector<StaffCategory> _staffCategoryNeeded;
    std::vector<TrainingItemTypes> _staffStatNeeded;
    int _activeSlots = 0;
    /// The member at each place, -1 for nobody: the task's own list in the profile.
    std::shared_ptr<std::vector<int>> _staffIds;

private:
    std::string _staffSlotTemplate;
    std::vector<Ref<SceneObject>> _places;
    Ref<SceneObject> _grid;
    Interval _nextUpdate{1};
    bool _awakened = false;
};

}  // namespace game
