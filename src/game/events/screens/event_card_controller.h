#pragma once

#include "game/events/screens/event_panel_controller.h"

#include <map>
#include <string>

namespace engine {
class Text;
}

namespace game {

class CustomSFXController;
class RuntimeEventData;

/// A card that tells of a festival (`Event`).
class EventCardController : public EventPanelController {
public:
    void describe(Fields& fields) override;
    void OnFocus() override;

protected:
    void setLocalization(const RuntimeEventData& event) const;
    void close();

private:
    Ref<Text> _eventTitleText, _eventSubtitleText, _eventHistoryText;
    Ref<SceneObject> _pictureContainer;
    /// Templates, by the variant of the festival.
    std::map<std::string, std::string> _pictures;
    Ref<CustomSFXController> _closeSfx;
};

}  // namespace game
