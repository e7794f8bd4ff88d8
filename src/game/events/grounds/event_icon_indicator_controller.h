#pragma once

#include "engine/scene/component.h"
#include "game/events/grounds/event_time_and_progress_controller.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;

/// The way to the live event and home again, in both hospitals. It also greets the player on each day of the event,
/// leads to the first patient, and closes the event when its time is over.
class EventIconIndicatorController : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;
    void destroyed() override;

    // Its buttons
    /// To the other hospital. Before the first journey the player hears what it is about.
    void Interact();
    void ShowEventStartPopUp();
    void ShowEventHud();

private:
    Routine followEvent();
    Routine greet();
    Routine leadToFirstPatient();
    void listen();
    void showWhereItLeads() const;
    /// While the player chooses where to build or puts staff to work, there is no room for it.
    void HideEventButton(bool editingMode);
    void CheckNotificationIcon() const;

    EventTimeAndProgressController _eventProgressController;
    Ref<HospitalMainViewController> _hospitalMainView;
    Ref<Text> _eventTitle;
    /// Shows the event. Not on the way home.
    Ref<Image> _eventPicture;

    bool _eventsReady = false;
    bool _changingWorld = false;
    bool _isLeading = false;
    /// Some indicator leads the player to the first patient.
    static inline bool _onGodBoxStep = false;
};

}  // namespace game
