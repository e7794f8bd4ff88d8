#pragma once

#include "engine/scene/component.h"
#include "game/events/grounds/event_time_and_progress_controller.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;

/// The button that leads to the festival's grounds and home again. It also greets the player on each day of the
/// festival, leads to the first patient, and closes the festival when its time is over.
class EventIconIndicatorController : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;
    void destroyed() override;

    // Its buttons
    /// Leads to the festival's grounds, or home. Before the first journey the player hears the festival's story.
    void Interact();
    void ShowEventStartPopUp();
    void ShowEventHud();

private:
    Routine followEvent();
    Routine greet();
    Routine leadToFirstPatient();
    void listen();
    void showWhereItLeads() const;
    /// While the player chooses where to build or puts staff to work, there is no room for the button.
    void HideEventButton(bool editingMode);
    void CheckNotificationIcon() const;

    EventTimeAndProgressController _eventProgressController;
    Ref<HospitalMainViewController> _hospitalMainView;
    Ref<Text> _eventTitle;
    /// The festival's picture; the button that leads home has none.
    Ref<Image> _eventPicture;

    bool _eventsReady = false;
    bool _changingWorld = false;
    bool _isLeading = false;
    /// One of these buttons has the guide (`GodBox`) lead the player to the first patient.
    static inline bool _onGodBoxStep = false;
};

}  // namespace game
