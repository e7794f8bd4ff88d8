/*
 * Fills one card of the topic list from the live status that the topic manager holds. `Initialize`
 * has to find that status first, because the wall, the lock hint and the finished look all read it
 * without a test. `Show` then chooses between the locked, open and finished looks. A tap, or the
 * god box of one particular topic, opens the topic's tree through the manager, and a topic that
 * has just begun anew plays its level-up animation once.
 */
#include "game/research/research_topic_list_item.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/data/data_manager.h"
#include "game/data/names.h"
#include "game/data/rows/research_tables.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_panel_controller.h"
#include "game/research/research_topic_manager.h"
#include "game/research/research_topic_validator.h"
#include "game/research/research_topics_window_scene_controller.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchTopicListItem> registered;

// Compared as text with the topic's id, so the leading zeros count.
constexpr const char* tutorialTopic = "008";

// Changes only the opacity: the layer's object stays active.
void show(const Ref<CanvasGroup>& layer, bool isShown) { layer->setAlpha(isShown ? 1 : 0); }

}  // namespace

void ResearchTopicListItem::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(title, level, completedPercent, levelContainer, wall, picture, wallColors, wallBottomColors,
                            lockedCanvasGroup, lockedHint, completedCanvasGroup, progressBar, button, animator));
    fields.method("OnClick", this, &ResearchTopicListItem::OnClick);
}

void ResearchTopicListItem::Initialize(const RowPtr<ResearchTopicDataEntriesData>& researchTopicData) {
    const auto topics = ResearchTopicManager::Instance();
    // A missing row and a row without a live status end the same way, with a hidden card.
    _researchLiveData = researchTopicData ? topics->ResearchTopicStatus.get(researchTopicData->Entryid) : nullptr;
    if (!_researchLiveData) return Show(false);
    const std::string& id = _researchLiveData->id;
    object().componentBelow<ButtonHighlightController>()->Initialize(id);
    title->setKey(researchTopicData->Title);
    level->setText(formatText(localised(RESEARCH_TOPIC_LEVEL_LOC_KEY), {_researchLiveData->treeLevel}));
    // With 3 of 12 questions answered the text reads "3/12", and the percentage of 25 becomes a
    // bar value of 0.25.
    const auto [done, all] = topics->GetTreeAbsoluteCompletion(id);
    completedPercent->setText(fmt::format("{:.0f}/{:.0f}", done, all));
    progressBar->setValue(static_cast<float>(topics->GetTreeAbsoluteCompletionPercentage(id)) * 0.01f);
    showWall();
    // Comes after the count and the bar are set, because for a finished topic `Show` replaces
    // both.
    Show(true);
    if (id == tutorialTopic)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::ResearchTree, [self = Ref(this)] {
            if (self) self->OnClick();
        });
    if (topics->HasTopicBeenRecentlyReset(id)) {
        // The mark goes before the animation starts. The routine may wait a while for focus, and
        // filling the card again meanwhile must not start a second one.
        topics->RemoveTopicAsRecentlyReset(id);
        start(LevelUpAnimation());
    }
}

void ResearchTopicListItem::showWall() const {
    const auto& rows = DataManager::Instance()->ResearchTopicDataMap;
    const auto place = static_cast<std::size_t>(rows.find(_researchLiveData->id) - rows.begin());
    // The remainder makes the colours repeat: with three colours, the topic at place 4 gets colour
    // 1. The two lists wrap separately, and each needs at least one entry, as a remainder by zero
    // is undefined.
    wall->setColor(wallColors.at(place % wallColors.size()));
    wall->setBottomColor(wallBottomColors.at(place % wallBottomColors.size()));
    ResearchPanelController::showPictureOf(*_researchLiveData->researchTopicData, *picture);
}

void ResearchTopicListItem::Show(bool visible) const {
    object().setActive(visible);
    if (!visible) return;
    const bool isOpen = _researchLiveData->state != ResearchTopicStates::Dormant;
    show(lockedCanvasGroup, !isOpen);
    if (!isOpen) lockedHint->setText(whatIsMissing());
    levelContainer->setActive(isOpen);
    show(completedCanvasGroup, isOver());
    animator->setBool("Completed", isOver());
    button->setInteractable(isOpen && !isOver());
    // From here on the topic is finished for good: the count disappears and the bar is full,
    // whatever `Initialize` put there.
    if (!isOver()) return;
    completedPercent->setText("");
    progressBar->setValue(1);
}

// Names one obstacle at a time: the player's level first, then a department, and a general message
// if neither explains the lock. `Show` asks only for `Dormant` topics.
std::string ResearchTopicListItem::whatIsMissing() const {
    const ResearchTopicValidator rules(*ProfileManager::Instance()->LocalProfileData);
    const auto& row = *_researchLiveData->researchTopicData;
    if (rules.IsLockedByLevel(row))
        return fmt::format("{} {}", localised("General/Reputation_Label"), row.Playerlevelunlock);
    const auto missing = rules.missingDepartment(row, false);
    if (!missing) return localised("General/Message_Locked");
    const std::string name = Constants::GetDepartmentLocalizedNameByCategory(missing->type);
    return fmt::format("{} {}", formatText(localised("Store/PopUp_Prerequisites_Label_Level"), {name}), missing->level);
}

bool ResearchTopicListItem::isOver() const {
    // While trees are replayable no topic counts as over, even one that has been reset before.
    return !ResearchTopicManager::Instance()->AreTreesReplayable() && _researchLiveData->HasBeenReset();
}

Routine ResearchTopicListItem::LevelUpAnimation() {
    // Waits until the topics window has focus, so the animation doesn't run while something else
    // is in front.
    co_await until([] { return ResearchTopicsWindowSceneController::HasFocus; });
    // `block` lives until the routine ends, which keeps input off through the second of waiting
    // below.
    const Hold block = InputManager::Instance()->DeactivateInput(false);
    animator->setTrigger("LevelUp");
    co_await seconds(1);
}

void ResearchTopicListItem::OnClick() {
    if (!_researchLiveData || isOver()) return;
    const auto topics = ResearchTopicManager::Instance();
    // The routine is started on the manager, not on this card, so opening the tree doesn't depend
    // on the card staying alive.
    topics->start(topics->OpenResearchTreeSceneByTopicId(_researchLiveData->id));
}

}  // namespace game
