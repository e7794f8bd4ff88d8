#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

class DebugAnalyticOverlay;

/// One line for testers: a kind of report, or one report of the kind that is open.
class DebugAnalyticTag : public Component {
public:
    void describe(Fields& fields) override;

    /// An empty `timestamp` shows no time. Only a line with an overlay can be pressed.
    void Init(const std::string& tag, const std::string& content, const std::string& timestamp,
              Ref<DebugAnalyticOverlay> overlay = {});
    /// Opens the reports of this kind, or closes them.
    void ShowTagLog();

private:
    Ref<Text> _analyticTag, _analyticTagContent, _timestamp;
    std::string _completeTag;
    Ref<DebugAnalyticOverlay> _overlay;
};

/// Lists what the game reports to the publisher. It records from the first time on that it shows.
class DebugAnalyticOverlay : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;

    void toggle(const std::string& tag);

private:
    void listKinds();

    Ref<SceneObject> _kinds, _log;
    std::string _currentOpenTag;
};

}  // namespace game
