#pragma once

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
    void OnFocus() override;
    /// Back to the hospital, past a tree that lies below.
    void OnBackTransition() override;

private:
    RowList<ResearchTopicDataEntriesData> sortedTopics() const;
    void showTopics();

    Ref<SceneObject> _topics;
    /// The template of a column.
    std::string _cellPrefab;
    std::vector<Ref<ResearchTopicListItem>> _cards;
};

}  // namespace game
