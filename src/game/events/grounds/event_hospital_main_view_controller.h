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

/// Drives the hospital of a live event. The player can do there what needs no house: it has no floors and no rooms, and
/// its patients wait in the event's own departments.
class EventHospitalMainViewController : public HospitalMainViewController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;
    void PlayHospitalMusic(bool isAfterNarrative) override;
    /// An open shelf of gifts closes like a menu.
    void OnBackTransition() override;
    /// The way home and the shelf with the gifts. Panels need their place; they come back with the focus.
    void ToggleEventSigns(bool isShown) const;

private:
    void prepareScreen();

    Ref<AutoFadeInAudioSource> _introSfx;
    std::vector<Ref<CanvasGroup>> _eventSigns;
};

/// Puts up the place of the current event, and tells its departments which ones they are.
class EventGrounds : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    /// From left to right.
    std::vector<Ref<EventDepartmentLogic>> _departments;
};

}  // namespace game
