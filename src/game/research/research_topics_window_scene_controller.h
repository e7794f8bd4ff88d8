#pragma once

#include "engine/scene/event.h"
#include "game/data/index.h"
#include "game/research/research_panel_controller.h"

#include <string>
#include <vector>

namespace game {

class ResearchTopicListItem;
struct ResearchTopicDataEntriesData;

/// All topics of research in columns of two; those that the player can study come first.
class ResearchTopicsWindowSceneController : public ResearchPanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;
    void OnFocus() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
    /// Back to the hospital, past a tree that lies below.
    void OnBackTransition() override;

    /// The window is on top, and no other panel covers it.
    static inline bool HasFocus = false;
    /// The player has come back to it.
    static inline Event<> OnResearchTopicWindowFocus;

private:
    const char* nameInLog() const override { return "ResearchTopicWindow"; }
    RowList<ResearchTopicDataEntriesData> sortedTopics() const;
    /// Fills all cards anew, whichever topic has changed.
    void ReInitializeDataSource();

    Ref<SceneObject> _topics;
    /// The template of a column.
    std::string _cellPrefab;
    std::vector<Ref<ResearchTopicListItem>> _cards;
};

}  // namespace game
