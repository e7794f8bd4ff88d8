#pragma once

#include "engine/base/color.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/records.h"
#include "game/profile/records/research_status.h"

#include <memory>
#include <string>

namespace engine {
class Image;
class Text;
class TextOutline;
}  // namespace engine

namespace game {

class ResearchBoostView;
class ResearchDetailsSceneController;
class ResearchNodeStartButtonLogic;
class ResearchResourceController;
class ResearchStaffController;
struct ResearchDetailSceneModel;

/// What the screen of a question (`ResearchNode`) shows. It looks twice a second whether the question can be asked, or
/// is answered.
class ResearchDetailsMainCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    void Init(Ref<ResearchDetailsSceneController> controller, const ResearchDetailSceneModel& researchModel);
    void UpdateResearchNodeRequirementStatus() const;
    /// Stops the checks that run twice a second, or takes them up again.
    void ContinueDynamicUpdate(bool stop) { _isUpdateStopped = stop; }
    const std::shared_ptr<ResearchNodeStatus>& NodeStatus() const { return _researchNodeStatus; }

private:
    /// Tells beside a heading whether there is enough.
    struct RequirementMark {
        Ref<SceneObject> success, failed;
        void describe(Fields& fields);
        void show(bool isFulfilled) const;
    };

    void UpdateStaticDescription() const;
    void showBoost() const;
    /// Shows the reputation that the question brings, which is more while a campaign runs.
    void SetRewardWithBonuses() const;
    Routine pointToWhatIsNext();
    void pointOutWhatIsMissing() const;

    Ref<Text> _researchTitle, _researchDescription;
    Ref<Image> _topicPicture;
    Ref<ResearchNodeStartButtonLogic> _startButton;
    Ref<Text> _boostFact, _boostTitle, _boostDescription, _boostPercentage, _boostTime;
    Ref<ResearchBoostView> _boost;
    Ref<Text> _rewardAmount;
    /// The colour of the reward's amount while no campaign runs.
    Color _rewardColor;
    /// Keeps the bright colour of a campaign legible.
    Ref<TextOutline> _reputationBoostTextEffect;
    Ref<SceneObject> _reputationBoostIcon;
    Ref<SceneObject> _staff, _resources;
    Ref<ResearchStaffController> _researchStaffController;
    Ref<ResearchResourceController> _resourceController;
    RequirementMark _staffRequirement, _resourcesRequirement;

    std::shared_ptr<ResearchNodeStatus> _researchNodeStatus;
    RecordPtr<ProfileResearchNodeData> _activeResearchData;
    Interval _nextLook{0.5};
    bool _isUpdateStopped = false;
};

}  // namespace game
