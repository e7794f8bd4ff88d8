#pragma once

#include "game/hospital/screen/hospital_main_view_controller.h"

#include <string>
#include <vector>

namespace engine {
class CanvasGroup;
}

namespace game {

class AutoFadeInAudioSource;
class EventDepartmentLogic;

/// The `EventHospital` is a festival's grounds. The player can do there what needs no house: it has no floors and no
/// rooms, and its patients wait in the festival's own departments.
class EventHospitalMainViewController : public HospitalMainViewController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;
    void PlayHospitalMusic(bool isAfterNarrative) override;
    /// Shows or hides the way home and the shelf of gifts. Panels need their place; they come back with the focus.
    void ToggleEventSigns(bool isShown) const;

private:
    void prepareScreen();

    Ref<AutoFadeInAudioSource> _introSfx;
    std::vector<Ref<CanvasGroup>> _eventSigns;
};

/// Puts up the grounds of the current festival, and gives each of its departments its id.
class EventGrounds : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    /// From left to right.
    std::vector<Ref<EventDepartmentLogic>> _departments;
};

}  // namespace game
