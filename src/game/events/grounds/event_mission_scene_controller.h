#pragma once

#include "game/events/screens/event_panel_controller.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

class EventMissionEntryButtonLogic;
class EventHospitalMainViewController;
class MissionDescriptionLogic;

/// Which mission of a festival is to be shown.
struct EventMissionSceneModel : SceneModel {
    EventMissionSceneModel(std::string event, std::string department, std::string mission)
        : SceneModel(SceneIndexEnum::EventMissionScene),
          eventId(std::move(event)),
          departmentId(std::move(department)),
          missionId(std::move(mission)) {}

    std::string eventId, departmentId, missionId;
};

/// Shows a patient of a festival beside the department that looks after them.
class EventMissionSceneController : public EventPanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;
    /// Does nothing while the player takes the rewards. An open tray closes first.
    void OnBackTransition() override;

private:
    using Mission = RecordPtr<MissionEvent::MissionStatus>;

    static Mission GetMissionStatus(const std::string& departmentId, const std::string& missionId);
    /// The first mission of the current festival, for when the panel is opened without a model.
    static std::shared_ptr<EventMissionSceneModel> firstMission();
    void showMission(const Mission& mission);
    /// For a mission that asks for a donation of research supplies, the top bar shows how many the player has.
    void HandleTopBarIcons(const MissionEvent::MissionStatus& mission) const;

    /// Players never see what a designer has put in to try missions out.
    void HandleDebugLog() const;

    Ref<SceneObject> _debugPanelContainer;
    Ref<EventMissionEntryButtonLogic> _missionEntryButtonLogic;
    Ref<MissionDescriptionLogic> _missionDescriptionLogic;

    Ref<EventHospitalMainViewController> _hospitalMainViewController;
    Mission _mission;
};

}  // namespace game
