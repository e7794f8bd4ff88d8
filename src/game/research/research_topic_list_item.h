#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/profile/records/research_status.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Button;
class CanvasGroup;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

/// A topic of research in the list: how far it is studied, and whether it can be.
class ResearchTopicListItem : public Component {
public:
    static constexpr const char* RESEARCH_TOPIC_LEVEL_LOC_KEY = "Research/Topic_Level_Title";

    void describe(Fields& fields) override;
    /// Without a topic, the card is hidden.
    void Initialize(const RowPtr<ResearchTopicDataEntriesData>& researchTopicData);
    /// Opens the tree of the topic's questions.
    void OnClick();

private:
    void showWall() const;
    void Show(bool visible) const;
    /// What the player lacks to open the topic.
    std::string whatIsMissing() const;
    Routine LevelUpAnimation();
    /// The topic is done, and can't be taken up again.
    bool isOver() const;

    Ref<Text> title, level, completedPercent, lockedHint;
    Ref<SceneObject> levelContainer;
    Ref<Image> wall, picture;
    /// Walls go round in these colours, by the topics' order in the table.
    std::vector<Color> wallColors, wallBottomColors;
    Ref<CanvasGroup> lockedCanvasGroup, completedCanvasGroup;
    Ref<Slider> progressBar;
    Ref<Button> button;
    Ref<Animator> animator;

    std::shared_ptr<ResearchTopicStatus> _researchLiveData;
};

}  // namespace game
