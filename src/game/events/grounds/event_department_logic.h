#pragma once

#include "engine/scene/component.h"
#include "game/core/widgets/canvas_group_config.h"
#include "game/events/grounds/event_department_status.h"

#include <glm/vec3.hpp>

#include <string>
#include <vector>

namespace engine {
class Text;
}

namespace game {

class EventDepartmentAssetLogic;
class TimeLabelLogic;

/// An `EventDepartment` is a building on a festival's grounds, with signs that tell what goes on there. A tap leads to
/// the patient who waits.
class EventDepartmentLogic : public Component {
public:
    using State = EventDepartmentState;

    void describe(Fields& fields) override;
    void started() override;

    /// The grounds differ from festival to festival, and so do their departments.
    void setDepartmentId(const std::string& id) { _departmentId = id; }
    /// Shows the department's present state. Is called whenever something may have changed.
    void Init();
    void OnClick();
    /// Lights up when it is the chosen one.
    void OnSelect(bool state) const;
    void showSigns(bool isShown) const;
    /// Lets the guide frame this one.
    void PointOut() const { _guide->setActive(true); }
    /// Whether a patient waits here for whom nothing has to be bought first.
    bool hasPatient() const;
    bool hasReward() const { return _outlook.state == EventDepartmentState::ReadyToClaim; }
    /// The point that the camera looks at when it comes to the department.
    glm::vec3 viewPoint() const;

private:
    Routine initOnceReady();
    void listen();
    void showProgress(const EventDepartmentRuntimeStatus& status,
                      const EventDepartmentRuntimeStatus::Missions& missions);
    void showCountdown();
    void showBuilders(bool wasBuilding) const;
    void UpdateVisualState();
    void SafeSetDepartmentEvo(int evoNumber) const;

    // From the scene
    std::string _departmentId;
    Ref<EventDepartmentAssetLogic> _departmentAssetController;
    Ref<CanvasGroup> _uiContainer, _highlightContainer;
    /// What stands there while the next stage is built, and the party once it is finished.
    Ref<SceneObject> _buildingSite, _finishEffect;
    Ref<SceneObject> _viewPoint, _guide;
    std::vector<Ref<SceneObject>> _signs;
    Ref<Text> _timerLabel;
    Ref<TimeLabelLogic> _timerController;
    Ref<Text> _missionsCompleted, _levelLabel;
    std::vector<CanvasGroupConfig> _lockedStateConfig, _availableStateConfig, _readyToClaimStateConfig, _upgrading,
        _ended;

    EventDepartmentRuntimeStatus::Outlook _outlook;
    bool _eventsReady = false;
};

}  // namespace game
