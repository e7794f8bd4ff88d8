/*
 * Fills the mission board from four mission managers, two for the season tab and two for the task
 * tab, and decides which mission is described. Init brings the managers up to date, picks a tab,
 * draws it through showTab and then starts the routine that selects a mission. The entries come
 * from the scene and are reused: drawing a tab switches them on or off, and later lookups go by
 * that active flag. Two endless routines then look once a second for new missions and for a chance
 * to guide the player. The season toggle holds which tab is open.
 */
#include "game/missions/board/mission_main_canvas_logic.h"

#include "engine/assets/asset.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/core/extensions.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/mission_season_pictures.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_entry_button_logic.h"
#include "game/missions/board/mission_staff_controller.h"
#include "game/missions/care/passive_mission_entry_button_logic.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/daily/grind_mission_entry_button_logic.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_entry_button_logic.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/mission_main_scene_model.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<MissionMainCanvasLogic> registered;

/// More of them would reach down to the season's picture.
constexpr int missionsAbovePicture = 3;

/// The first entries show the missions of a list, one each; the others hide.
template <class Entries, class Missions, class Show>
void showList(const Entries& entries, const Missions& missions, const Show& show) {
    // Entries pair with missions by index. With five entries and three missions, entries 0 to 2
    // are shown and filled while 3 and 4 hide; missions beyond the last entry get no button.
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const bool isUsed = i < missions.size();
        entries[i]->object().setActive(isUsed);
        if (isUsed) show(*entries[i], missions[i], static_cast<int>(i));
    }
}

// Looks in the managers' current lists, not at the entries, so it works whichever tab is open. An
// id found in neither list counts as a season mission for the callers.
bool isTask(const std::string& id) {
    const auto isWanted = [&id](const auto& mission) { return mission->id == id; };
    return std::ranges::any_of(SecondaryMissionManager::Instance()->InListMissions(), isWanted) ||
           std::ranges::any_of(GrindMissionManager::Instance()->InListAllMissions(), isWanted);
}

template <class Entries>
void hideAll(const Entries& entries) {
    for (const auto& entry : entries) entry->object().setActive(false);
}

}  // namespace

void MissionMainCanvasLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_missionMainCanvasScroll, _buttonLogicList, _buttonPassiveLogicList, _buttonSecondaryLogicList,
                        _buttonGrindLogicList, _missionLockedImage, _missionDescriptionLogic,
                        _waitTimeForShowingMission, _waitTimeForMenuIntro, _seasonDataContainer,
                        _comingSoonDataContainer, _chooseOneContainer, _greenOnesLabel));
    describeMembers(fields,
                    MEMBERS(_seasonTabTitle, _seasonTitle, _episodeTitle, _seasonBanner, _seasonBackground,
                            _seasonProgressBar, _seasonProgressBarFillTime, _episodeCompletedParticles,
                            _seasonMissionsNumberContainer, _tasksMissionsNumberContainer, _seasonMissionsNumberText,
                            _tasksMissionsNumberText, _seasonRewardMark, _tasksRewardMark, _seasonToggle, _tasksToggle,
                            _rushPassiveTitle, _rushPassiveDesc, _rushPassiveDecline));
}

Ref<HospitalMainViewController> MissionMainCanvasLogic::getHospitalController() {
    // The result is null when the current scene is not the hospital, so callers test it before
    // use.
    return SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
}

// How many wait for the player

int MissionMainCanvasLogic::getCurrentAmountMissionOnSeasonList() {
    return static_cast<int>(MissionManager::Instance()->InListMissions().size() +
                            PassiveMissionManager::Instance()->InListMissions().size());
}

int MissionMainCanvasLogic::getCurrentAmountMissionsOnTaskList() {
    return static_cast<int>(SecondaryMissionManager::Instance()->InListMissions().size() +
                            GrindMissionManager::Instance()->InListAllMissions().size());
}

int MissionMainCanvasLogic::missionsToCollect(bool isSeasonTab) {
    // The season tab sums story and care missions, the task tab the other two managers, the same
    // split as in the two counts above.
    return isSeasonTab ? MissionManager::Instance()->missionsReadyToClaim() +
                             PassiveMissionManager::Instance()->missionsReadyToClaim()
                       : SecondaryMissionManager::Instance()->missionsReadyToClaim() +
                             GrindMissionManager::Instance()->missionsReadyToClaim();
}

int MissionMainCanvasLogic::getTotalMissionsReadyToClaim() {
    return missionsToCollect(true) + missionsToCollect(false);
}

// Opening

void MissionMainCanvasLogic::Init(const MissionMainSceneModel& missionModel) {
    const auto missions = MissionManager::Instance();
    const auto careMissions = PassiveMissionManager::Instance();
    // The ids are gathered before the checks below, which may bring in further missions. Whatever
    // is not in this set later gets marked as new, so taking it after the checks would lose those
    // marks. Grind missions are left out because their entries take no such flag.
    for (const auto& mission : missions->InListMissions()) _oldMissionsInList.insert(mission->id);
    for (const auto& mission : careMissions->InListMissions()) _oldMissionsInList.insert(mission->id);
    for (const auto& mission : SecondaryMissionManager::Instance()->InListMissions())
        _oldMissionsInList.insert(mission->id);
    // These checks come before the tab is chosen and drawn, because both the choice and the
    // drawing read the managers' lists.
    missions->checkNewMissionsActivation(true);
    missions->checkMissionsCompletion(false);
    careMissions->checkForActivation();
    DisasterManager::Instance()->RefreshDisasterState();
    SecondaryMissionManager::Instance()->checkNewMissionsActivation();
    SecondaryMissionManager::Instance()->checkMissionsCompletion();
    GrindMissionManager::Instance()->checkMissionsCompletion();

    // Passing true keeps a finished episode's bar where it was; the effect for it waits until the
    // screen has come in.
    updateSeasonEpisodeConfiguration(true);
    // The season tab opens if it has a mission and the caller asked neither for the task tab nor
    // for the id of a task. With an empty season list the task tab opens, even if that is empty
    // too.
    const bool isSeason = getCurrentAmountMissionOnSeasonList() > 0 && !missionModel.startWithTaskTabSelected &&
                          !isTask(missionModel.selectedId);
    (isSeason ? _seasonToggle : _tasksToggle)->setIsOn(true);
    // The toggle is set before this listener is added, so the first drawing comes from the direct
    // call below. It also has to be set before that call, since showTab counts missions by the
    // toggle's state.
    const auto open = [this](bool isSeasonTab) {
        showTab(isSeasonTab);
        _missionMainCanvasScroll->setContentPosition({0, 0});
    };
    _seasonToggle->onChange.add(this, open);
    open(isSeason);

    // One branch decides what is described. A forced selection happens at once and wins over the
    // model; after it an id goes before a mission object, and with none of these a default is
    // picked. The other branches run as routines that wait a moment first.
    if (isSeason && checkForForcedMissionSelection()) {
        // The guide has something to show.
    } else if (!missionModel.selectedId.empty()) {
        start(selectMission(missionModel.selectedId));
    } else if (missionModel.selectedMission) {
        start(selectMission(missionModel.selectedMission->id));
    } else if (missionModel.selectedPassiveMission) {
        start(selectMission(missionModel.selectedPassiveMission->id));
    } else if (missionModel.selectedGrindMission) {
        start(selectMission(missionModel.selectedGrindMission->id));
    } else {
        start(selectFirstMission());
    }
    start(newListMissionsUpdate());
    start(guideToEntries());
}

void MissionMainCanvasLogic::showMission(const std::string& id) {
    (isTask(id) ? _tasksToggle : _seasonToggle)->setIsOn(true);
    // The toggle is switched first because entryOf finds nothing but entries that are showing. An
    // id that has no entry on that tab leaves the tab open and selects nothing.
    const auto entry = entryOf(id);
    if (!entry) return;
    _missionMainCanvasScroll->show(Place::of(entry->object()));
    entry->OnClick();
}

void MissionMainCanvasLogic::onMissionSceneFocus() {
    _missionDescriptionLogic->missionStaffController->setStaffStatsBonuses();
    refreshLockedStateForAllMissions();
}

// The lists

bool MissionMainCanvasLogic::isOnSeasonTab() const { return _seasonToggle->isOn(); }

void MissionMainCanvasLogic::showTab(bool isSeason) {
    // Drawing a tab clears the description, so a caller that wants a mission described has to
    // select it afterwards.
    _missionDescriptionLogic->removeDescription();
    _seasonDataContainer->setActive(isSeason);
    if (isSeason) {
        updateListMissions();
        updateListPassiveMissions();
        // The other tab's entries must be switched off too, because shownEntries goes through all
        // four lists and trusts the flag.
        hideAll(_buttonSecondaryLogicList);
        hideAll(_buttonGrindLogicList);
    } else {
        hideAll(_buttonLogicList);
        hideAll(_buttonPassiveLogicList);
        updateListSecondaryMissions();
        updateListGrindMissions();
    }
    // Remembered so that newListMissionsUpdate can tell when the tab has gained missions.
    _currentMissionsInList = missionsOnTab();
    // With three missions on the season tab the picture shows; with four it hides.
    _seasonBackground->object().setActive(isSeason && _currentMissionsInList <= missionsAbovePicture);
    updateMissionsNumberNotification();
    // Comes after the lists are filled, since it asks the showing entries about the missions they
    // now hold.
    reorderMissionsAccordingToConfiguration();
}

void MissionMainCanvasLogic::updateListMissions() {
    const auto manager = MissionManager::Instance();
    showList(_buttonLogicList, manager->InListMissions(), [&](auto& entry, const auto& mission, int place) {
        // The lambda is called before showList returns, so capturing locals by reference is fine
        // here.
        entry.Init(this, manager->statusOf(mission), place, mission, _missionDescriptionLogic, isNew(mission->id));
    });
}

void MissionMainCanvasLogic::updateListPassiveMissions() {
    const auto manager = PassiveMissionManager::Instance();
    showList(_buttonPassiveLogicList, manager->InListMissions(), [&](auto& entry, const auto& mission, int place) {
        entry.Init(this, manager->statusOf(mission), place, mission, _missionDescriptionLogic, isNew(mission->id));
    });
}

void MissionMainCanvasLogic::updateListSecondaryMissions() {
    showList(_buttonSecondaryLogicList, SecondaryMissionManager::Instance()->InListMissions(),
             [&](auto& entry, const auto& mission, int place) {
                 entry.Init(this, place, mission, _missionDescriptionLogic, isNew(mission->id));
             });
}

void MissionMainCanvasLogic::updateListGrindMissions() {
    showList(_buttonGrindLogicList, GrindMissionManager::Instance()->InListAllMissions(),
             [&](auto& entry, const auto& mission, int place) {
                 entry.Init(this, place, mission, _missionDescriptionLogic);
             });
}

int MissionMainCanvasLogic::missionsOnTab() const {
    return isOnSeasonTab() ? getCurrentAmountMissionOnSeasonList() : getCurrentAmountMissionsOnTaskList();
}

// Counts and reward marks appear for the tab that is closed. With the season tab open and two
// tasks, one of them ready to claim, the task tab shows "2" and its mark, while the season's own
// number and mark stay hidden.
void MissionMainCanvasLogic::updateMissionsNumberNotification() const {
    const int season = getCurrentAmountMissionOnSeasonList(), tasks = getCurrentAmountMissionsOnTaskList();
    _seasonMissionsNumberText->setText(std::to_string(season));
    _tasksMissionsNumberText->setText(std::to_string(tasks));
    _seasonMissionsNumberContainer->setActive(!isOnSeasonTab() && season > 0);
    _tasksMissionsNumberContainer->setActive(isOnSeasonTab() && tasks > 0);
    _seasonRewardMark->setActive(!isOnSeasonTab() && missionsToCollect(true) > 0);
    _tasksRewardMark->setActive(isOnSeasonTab() && missionsToCollect(false) > 0);
    _comingSoonDataContainer->setActive(missionsOnTab() == 0);
    _chooseOneContainer->setActive(missionsOnTab() > 0);
    // Unlike the marks, this label is about the open tab.
    setShown(_greenOnesLabel, missionsToCollect(isOnSeasonTab()) > 0);
}

// Returns a fresh vector, so callers may move or reselect entries while going through it. Its
// order, story before care and secondary before grind, settles ties in selectFirstMission.
std::vector<Ref<MissionEntryButtonBase>> MissionMainCanvasLogic::shownEntries() const {
    std::vector<Ref<MissionEntryButtonBase>> shown;
    const auto add = [&](const auto& entries) {
        for (const auto& entry : entries)
            if (entry->object().isSelfActive()) shown.push_back(entry);
    };
    add(_buttonLogicList);
    add(_buttonPassiveLogicList);
    add(_buttonSecondaryLogicList);
    add(_buttonGrindLogicList);
    return shown;
}

void MissionMainCanvasLogic::reorderMissionsAccordingToConfiguration() const {
    for (const auto& entry : shownEntries()) {
        SceneObject& object = entry->object();
        // Each such entry moves to the last index, for example 7 among eight children. Several of
        // them under one parent keep their order: from A, B, C with A and C forced, moving A gives
        // B, C, A, and moving C gives B, A, C.
        if (entry->mustForceToLastPosInList())
            object.setSiblingIndex(static_cast<int>(object.parent()->children().size()) - 1);
    }
}

void MissionMainCanvasLogic::refreshLockedStateForAllMissions() const {
    for (const auto& entry : shownEntries()) {
        entry->checkForLockedState();
        entry->UpdateMissionRequirementStatus();
    }
}

Routine MissionMainCanvasLogic::newListMissionsUpdate() {
    constexpr double pause = 1;
    // The wait stands in the loop's step, so each continue below still passes through it. Without
    // that, the loop would spin without giving control back. The first look happens right away.
    for (;; co_await seconds(pause)) {
        if (IsAnimatingRewards()) continue;
        updateMissionsNumberNotification();
        // The tab is redrawn when it has grown. If three missions were drawn, a count of two or
        // three refreshes just the numbers above, and four leads to a redraw.
        if (missionsOnTab() <= _currentMissionsInList) continue;
        // Read before showTab, which removes the description. If the mission no longer has an
        // entry afterwards, nothing is selected again.
        const std::string selected = _missionDescriptionLogic->getSelectedMissionId();
        GameLog::Log("Force update mission list, reactive description for this mission: {}", selected);
        showTab(isOnSeasonTab());
        if (const auto entry = entryOf(selected)) entry->OnSelect();
    }
}

// The season's header

void MissionMainCanvasLogic::updateSeasonEpisodeConfiguration(bool isInitialization) {
    const auto missions = MissionManager::Instance();
    const auto season = missions->CurrentSeasonData();
    // Without a season the header keeps what it showed before.
    if (!season) return;
    if (const auto below = getHospitalController()) {
        const auto pictures = below->SeasonPictures();
        if (const auto& banner = pictures->MissionSeasonBanner()) banner->showOn(*_seasonBanner);
        if (const auto& background = pictures->MissionSeasonBackground()) background->showOn(*_seasonBackground);
    }
    _seasonTabTitle->setText(localised(season->Title));
    _seasonTitle->setText(localised(season->Title));
    const int episode = ProfileManager::Instance()->LocalProfileData->CurrentMissionContainerEpisode;
    // Both ends count: episodes 5 to 8 make 8 - 5 + 1 = 4.
    const int episodes = season->Maximumepisodenumber - season->Minimumepisodenumber + 1;
    // The episode is padded to two digits in the text's key, so episode 3 ends in "03". The
    // localised name is followed by the number of episodes, as in "name / 4".
    _episodeTitle->setText(
        fmt::format("{} / {}", localised(fmt::format("{}{:02}", season->Episodetitlelocbase, episode)), episodes));

    // The effect drives the bar itself, so this leaves before the value is set below. During
    // initialization the bar gets the last episode's progress instead, which is where the effect
    // later starts.
    if (!isInitialization && missions->HasSeasonEpisodeChanged) return showOnEpisodeCompleteEffect();
    _seasonProgressBar->setValue(missions->HasSeasonEpisodeChanged ? missions->LastSeasonEpisodeProgress()
                                                                   : missions->CurrentSeasonEpisodeProgress());
}

void MissionMainCanvasLogic::showOnEpisodeCompleteEffect() {
    // Reads and clears the flag in one step, so a change of episode plays once although two
    // callers can get here. Without a change this does nothing.
    if (!std::exchange(MissionManager::Instance()->HasSeasonEpisodeChanged, false)) return;
    setShown(_episodeCompletedParticles, true);
    // Fills from the bar's present value to 1 and then drops to empty: from 0.8 it climbs towards
    // 1, and at 1 it is set to 0. The bar is captured by value because the tween outlives this
    // call.
    Tweens::get().start(object(), _seasonProgressBar->value(), 1, _seasonProgressBarFillTime,
                        [bar = _seasonProgressBar](float value) {
                            // The next episode begins.
                            bar->setValue(value < 1 ? value : 0);
                        });
}

Routine MissionMainCanvasLogic::waitForIntroAnimation() {
    co_await seconds(_waitTimeForMenuIntro);
    showOnEpisodeCompleteEffect();
}

// Which mission is described

void MissionMainCanvasLogic::showAndSelect(MissionEntryButtonBase& entry) const {
    _missionMainCanvasScroll->show(Place::of(entry.object()));
    entry.OnSelect();
}

bool MissionMainCanvasLogic::checkForForcedMissionSelection() const {
    // When the guide may not run, Init goes on to its other ways of selecting.
    if (!GodBoxManager::CanExecuteGodBox(GodBoxID::SnippetMissionButton)) return false;
    for (const auto& entry : _buttonLogicList) {
        if (!entry->mustForceToLastPosInList()) continue;
        showAndSelect(*entry);
        return true;
    }
    return false;
}

Ref<MissionEntryButtonBase> MissionMainCanvasLogic::entryOf(const std::string& id) const {
    // Searches the open tab alone, because entries of the other one are switched off. Callers have
    // to test the result for null.
    const auto entries = shownEntries();
    const auto wanted = std::ranges::find_if(entries, [&](const auto& entry) { return entry->MissionId() == id; });
    return wanted == entries.end() ? nullptr : *wanted;
}

// The id is taken by value since the routine goes on after its caller has returned. The entry is
// looked up after the wait, as the list may have been redrawn meanwhile.
Routine MissionMainCanvasLogic::selectMission(std::string id) {
    co_await seconds(_waitTimeForShowingMission);
    if (const auto entry = entryOf(id)) showAndSelect(*entry);
}

Routine MissionMainCanvasLogic::selectFirstMission() {
    co_await seconds(_waitTimeForShowingMission);
    // Tasks wait until the player chooses one.
    if (!isOnSeasonTab()) co_return;
    const auto entries = shownEntries();
    // Keys compare with false before true, so a care mission (false, false) beats a story mission
    // (false, true), and forced ones (true, ...) come last. For stories A and B and care mission
    // C, C wins; without C it is A, the first of equals. An empty list gives the end iterator,
    // tested below.
    const auto first = std::ranges::min_element(entries, {}, [](const Ref<MissionEntryButtonBase>& entry) {
        const bool isCare = dynamic_cast<const PassiveMissionEntryButtonLogic*>(entry.get()) != nullptr;
        return std::pair(entry->mustForceToLastPosInList(), !isCare);
    });
    if (first != entries.end()) (*first)->OnSelect();
}

Routine MissionMainCanvasLogic::guideToEntries() {
    constexpr double pauseSeconds = 1;
    for (;;) {
        // Waiting at the top means that the continue below cannot loop without a pause.
        co_await seconds(pauseSeconds);
        // No hints while a button press is being worked on or rewards are moving; the next try
        // comes a second later.
        if (_ignoreDescriptionButton.isHeld() || IsAnimatingRewards()) continue;
        for (const auto& entry : shownEntries()) entry->guideToEntry();
    }
}

}  // namespace game
