#pragma once

#include "game/hospital/screen/panel_controller.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

struct ResearchTopicDataEntriesData;

/// Base of the panels of research: the player's bar shows the supplies above them.
class ResearchPanelController : public PanelController {
public:
    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;

    /// Shows the toy of a topic, which stands for it on every screen.
    static void showPictureOf(const ResearchTopicDataEntriesData& topic, Image& image);

protected:
    /// How the log calls this screen.
    virtual const char* nameInLog() const = 0;

private:
    void HandleTopBarState() const;
};

}  // namespace game
