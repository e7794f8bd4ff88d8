/*
 * Fills the details screen of one research node and keeps its start button and requirement marks
 * up to date. `Init` binds the node and its profile record, writes the texts that stay, and makes
 * the first check; `frameStep` repeats that check at intervals. A refused tap on the start button
 * makes whatever is missing draw attention. For a new player, a routine points first to the staff
 * places and then to the start button, and keeps its progress in the profile.
 */
#include "game/research/research_details_main_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/profile/profile_manager.h"
#include "game/research/glow_until_tapped.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_boost_view.h"
#include "game/research/research_details_scene_controller.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_node_start_button_logic.h"
#include "game/research/research_resource_controller.h"
#include "game/research/research_staff_controller.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/hop.h"
#include "game/ui/models/research_window_models.h"

namespace game {
namespace {

const Registered<ResearchDetailsMainCanvasLogic> registered;

/// How far a new player has been led, as the profile keeps it.
enum HighlightStep { None, StaffShown, StaffTapped, StartTapped };

// A reference into the profile's data: assigning to the result changes the profile at once.
int& highlightStep() { return ProfileManager::Instance()->LocalProfileData->SeenResearchDetailsHighlightSequence; }

}  // namespace

void ResearchDetailsMainCanvasLogic::RequirementMark::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(success, failed));
}
void ResearchDetailsMainCanvasLogic::RequirementMark::show(bool isFulfilled) const {
    success->setActive(isFulfilled);
    failed->setActive(!isFulfilled);
}

void ResearchDetailsMainCanvasLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_researchTitle, _researchDescription, _topicPicture, _startButton, _boostFact, _boostTitle,
                        _boostDescription, _boostPercentage, _boostTime, _boost, _rewardAmount, _reputationBoostIcon,
                        _reputationBoostTextEffect, _staff, _resources, _researchStaffController, _resourceController,
                        _staffRequirement, _resourcesRequirement));
}

void ResearchDetailsMainCanvasLogic::created() {
    if (!Ui::exists()) return;
    Ui::get().onRefusedTap.add(this, [this](const Control& control) {
        // The event tells of refused taps on other controls too, so the start button is picked
        // out. Before `Init` has found a node there is nothing to point out.
        if (_researchNodeStatus && _startButton->isButton(control)) pointOutWhatIsMissing();
    });
}

void ResearchDetailsMainCanvasLogic::Init(Ref<ResearchDetailsSceneController> controller,
                                          const ResearchDetailSceneModel& researchModel) {
    const auto research = ResearchNodeManager::Instance();
    const auto node = research->ResearchNodeStatus.get(researchModel.nodeId);
    // The return comes before `_researchNodeStatus` is set. It stays null after a failure, and the
    // checks by frame and on focus then do nothing.
    if (!node || !node->topic) return GameLog::LogError("Research node with id: {} not found.", researchModel.nodeId);
    _researchNodeStatus = node;
    // The plain colour must be taken before `UpdateStaticDescription`, which may paint the amount
    // in the campaign's colour.
    _rewardColor = _rewardAmount->color();
    // This adds a record to the profile if the node has none yet. The staff checks below
    // dereference it.
    _activeResearchData = ResearchNodeManager::openRecord(*node);
    ResearchTopicManager::openRecord(*node->topic);
    research->CheckResearchCompletion();

    _startButton->Init(_activeResearchData, node, controller);
    UpdateStaticDescription();
    UpdateResearchNodeRequirementStatus();
    // The end of a campaign changes the amount, its colour and its icon, none of which the regular
    // check touches.
    ConsumableManager::Instance()->campaignEndAction.add(this, [this] { SetRewardWithBonuses(); });
    const int step = highlightStep();
    // A sequence that was begun and not finished resumes by itself. At `None` or `StartTapped` it
    // runs only if the opener of the screen asks for it.
    if (step == StaffShown || step == StaffTapped || researchModel.RequestTutorialHighlightSequence)
        start(pointToWhatIsNext());
}

void ResearchDetailsMainCanvasLogic::frameStep() {
    if (_researchNodeStatus && !_isUpdateStopped && _nextLook.isDue()) UpdateResearchNodeRequirementStatus();
}

// ---- What doesn't change ----

void ResearchDetailsMainCanvasLogic::UpdateStaticDescription() const {
    const auto& row = *_researchNodeStatus->researchNodeData;
    _researchTitle->setKey(row.Title);
    _researchDescription->setKey(row.Description);
    // The topic can be used without a check because `Init` refuses a node that has none.
    ResearchPanelController::showPictureOf(*_researchNodeStatus->topic->researchTopicData, *_topicPicture);
    SetRewardWithBonuses();
    showBoost();

    _staff->setActive(!_researchNodeStatus->staffNeeded.empty());
    // Through the callback, the staff controller can have the button and marks refreshed at once,
    // without waiting for the next regular look.
    _researchStaffController->Init(_researchNodeStatus, _activeResearchData,
                                   [self = Ref(this)] { self->UpdateResearchNodeRequirementStatus(); });
    // The controller's answer decides whether the supplies section is shown at all.
    const bool needsSupplies = _resourceController->Init(_researchNodeStatus);
    _resources->setActive(needsSupplies);
}

void ResearchDetailsMainCanvasLogic::showBoost() const {
    const auto boost = DataManager::Instance()->BoostsDataMap.get(_researchNodeStatus->researchNodeData->Boostid);
    // Without a row, the boost's labels keep what they had, and the rest of the screen is still
    // filled in.
    if (!boost) return GameLog::LogError("Given ResearchNodeStatus boost id is null or invalid, cannot continue.");
    // The texts come from the boost's row, but its strength and length depend on the topic's
    // level.
    const LeveledResearchNode level(_researchNodeStatus->id);
    _boostFact->setKey(boost->Boosttypedesc);
    _boostTitle->setKey(boost->Name);
    _boostDescription->setKey(boost->Desc);
    // The share becomes a whole percentage: 0.126 is shown as 13%.
    _boostPercentage->setText(fmt::format("{:.0f}%", level.GameBoostPercent() * 100));
    _boostTime->setText(formatText(localised("Research/Boost_Time"),
                                   {Constants::formatTime(TimeSpan::fromMinutes(level.GameBoostTime()), false)}));
    _boost->show(boost->GAMEBOOSTTYPE);
}

void ResearchDetailsMainCanvasLogic::SetRewardWithBonuses() const {
    const bool isCampaignOn = ConsumableManager::Instance()->IsCampaignEffectActive();
    _reputationBoostIcon->setActive(isCampaignOn);
    _reputationBoostTextEffect->setEnabled(isCampaignOn);
    _rewardAmount->setColor(isCampaignOn ? ConsumableManager::Instance()->ReputationBoostTextColor() : _rewardColor);
    // The manager is asked for the amount each time, so the number is worked out together with the
    // look that belongs to it.
    _rewardAmount->setText(formatAmount(
        ResearchNodeManager::Instance()->GetReputationRewardForNode(*_researchNodeStatus->researchNodeData)));
}

// ---- What does ----

void ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus() const {
    // The scene calls this on focus even if `Init` found no node.
    if (!_researchNodeStatus) return;
    const auto research = ResearchNodeManager::Instance();
    const auto& row = *_researchNodeStatus->researchNodeData;
    // This comes first so that the button and the marks are set from the node's state after the
    // check.
    research->CheckResearchCompletion();
    // It is paid at the start.
    _rewardAmount->object().parent()->setActive(!_researchNodeStatus->hasBegun());
    const bool hasStaff = research->HasStaffAndEnergy(*_activeResearchData);
    const bool hasSupplies = research->HasEnoughResources(row);
    // The button follows the manager's whole answer, while the two marks cover only staff and
    // supplies. Too little money therefore shows on neither mark.
    _startButton->UpdateButtonState(research->CanStartResearch(row));
    // Whatever runs has got all that it needs.
    const bool hasBegun = _researchNodeStatus->hasBegun();
    _staffRequirement.show(hasStaff || hasBegun);
    _resourcesRequirement.show(hasSupplies || hasBegun);
    // The places of the staff are refreshed after the summary mark, in the same pass, so that both
    // tell of the same moment.
    _researchStaffController->refreshRequirements();
}

void ResearchDetailsMainCanvasLogic::pointOutWhatIsMissing() const {
    const auto research = ResearchNodeManager::Instance();
    const auto& row = *_researchNodeStatus->researchNodeData;
    // The shortages are looked at separately, so a player who lacks both staff and money sees both
    // pointed out by one tap.
    const bool hasStaff = research->HasStaffAndEnergy(*_activeResearchData);
    const bool hasSupplies = research->HasEnoughResources(row), hasMoney = research->HasEnoughCurrency(row);
    if (!hasStaff) _researchStaffController->pointOutWhatIsMissing();
    if (!hasSupplies) _resourceController->pointOutWhatIsMissing();
    if (!hasMoney) _startButton->pointOutPrice();
    // The same boost runs already.
    if (hasStaff && hasSupplies && hasMoney) hop(_boost->object());
}

Routine ResearchDetailsMainCanvasLogic::pointToWhatIsNext() {
    // `StaffShown` is included, so a player who left without tapping a place is pointed to the
    // places again. From `StaffTapped` on, this part is skipped.
    if (highlightStep() <= StaffShown) {
        highlightStep() = StaffShown;
        _researchStaffController->pointToPlaces([] { highlightStep() = StaffTapped; });
    }
    // Only the ability to start counts here, not the tap on a place. The wait lasts as long as
    // staff, supplies or anything else that the manager asks for is missing.
    co_await until(
        [this] { return ResearchNodeManager::Instance()->CanStartResearch(*_researchNodeStatus->researchNodeData); });
    // The step moves on with the tap and not with the glow, so leaving the screen before it lets
    // `Init` resume the sequence next time.
    glowUntilTapped(_startButton->object().componentBelow<ButtonHighlightController>(),
                    [] { highlightStep() = StartTapped; });
}

}  // namespace game
