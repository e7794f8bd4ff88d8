#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"

#include <map>
#include <string>

namespace engine {
class Text;
}

namespace game {

class CustomSFXController;
class RuntimeEventData;

/// A card that tells of a live event. The hospital stays in sight behind it, out of reach.
class EventCardController : public SceneController {
public:
    void describe(Fields& fields) override;

    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;

protected:
    void setLocalization(const RuntimeEventData& event) const;
    void close();

private:
    void cover();

    Ref<Text> _eventTitleText, _eventSubtitleText, _eventHistoryText;
    Ref<SceneObject> _pictureContainer;
    /// Templates, by the variant of the event.
    std::map<std::string, std::string> _pictures;
    Ref<CustomSFXController> _closeSfx;
    Hold _gestureBlock;
};

}  // namespace game
