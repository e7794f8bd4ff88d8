/*
 * Builds the pages of one department's perk, one for each entry in the perk's values, and keeps
 * the title, the step toggles and the arrows in line with the page in view. `InitSequence` finds
 * the data, makes the pages and then subscribes to the scroll view, which from there on drives the
 * screen through `OnPageChange`. Pages are counted from 0 and shown levels from 1.
 */
#include "game/hospital/simulation/perks/perk_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/widgets/snapping_scroll_view.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/simulation/perks/perk_common_item_handler.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"

namespace game {
namespace {

const Registered<PerkSceneController> registered;

}  // namespace

void PerkSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_progressStepsParent, _perkScreenTitleLabel, _buttonNext, _buttonPrevious,
                                    _perkParent, _perkDisplayTemplate, _perkScroll));
    fields.method("onButtonPressed", this, &PerkSceneController::onButtonPressed);
}

// A missing department or perk row ends the sequence early, before any page is made or
// `_isInitialized` is set.
Routine PerkSceneController::InitSequence(SceneModelPtr perkModel) {
    _sceneModel = perkModel;
    const auto model = std::dynamic_pointer_cast<PerkSceneModel>(perkModel);
    if (!model || !model->DepartmentLogic) {
        GameLog::LogError("The perk scene needs a department");
        co_return;
    }
    _department = model->DepartmentLogic;
    const auto tables = DataManager::Instance();
    _perksData = tables->PerkEntriesDataMap.get(tables->GetPerkIDforDepartmentType(_department->DepartmentType()));
    if (!_perksData) co_return;
    if (const auto row = tables->DepartmentDescriptionsDataMap.get(_perksData->DEPARTMENTTYPE))
        _departmentName = localised(row->Departmentname);
    _progressSteps = _progressStepsParent->componentsBelow<Toggle>();
    DisplayCurrentPerkLevel(1);
    makePages();
    _perkScroll->OnPageChange.add(this, &PerkSceneController::OnPageChange);
    // Must follow `makePages`, because the steps and arrows are set by the number of pages that
    // exist.
    resetProgressSteps();
    // The guide gets the list of pages as its custom data, so it is asked for only once the list
    // is filled.
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::PerkScreen, GodBoxWishes{.customData = _instancedPerkViews});
    _isInitialized = true;
}

void PerkSceneController::makePages() {
    const float width = Place::of(_perkScroll->object()).width();
    for (int level = 0; level < static_cast<int>(_perksData->Perkvalues.size()); ++level) {
        SceneObject& page = World::get().instantiate(_perkDisplayTemplate, _perkParent.get());
        // Each page is as wide as the scroll view itself, so that one page fills the view.
        Place::of(page).setWidth(width);
        _instancedPerkViews.push_back(&page.require<PerkCommonItemHandler>());
        _instancedPerkViews.back()->Initialize(this, _department, _perksData, level);
    }
}

void PerkSceneController::OnFocus() {
    PanelController::OnFocus();
    // The room is gone when the player leaves the hospital below.
    if (!hospital()) return;
    // The player may come back from the store with more money.
    for (const auto& page : _instancedPerkViews) page->RefreshButtons();
}

void PerkSceneController::OnBackTransition() {
    // With a pop-up open the click sound is left out, but the transition still goes on.
    if (!PopUpManager::Instance()->IsAnyActivePopUp())
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
}

void PerkSceneController::onButtonPressed() { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_G); }

// Pages

void PerkSceneController::DisplayCurrentPerkLevel(int level) {
    _perkScreenTitleLabel->setText(_departmentName + " | " +
                                   formatText(localised("General/Perk_Level_Title"), {level}));
}

void PerkSceneController::OnPageChange(int page) {
    // Page 0 is level 1, so the title of page 2 reads level 3.
    DisplayCurrentPerkLevel(page + 1);
    // A perk may have more pages than the scene has toggles. The title and the arrows still follow
    // then, and only the step stays as it was.
    if (page < static_cast<int>(_progressSteps.size()))
        _progressSteps[static_cast<std::size_t>(page)]->setIsOn(true);
    else
        GameLog::Log("You have :{} steps in the UI, and are trying to access: {}!", _progressSteps.size(), page);
    refreshFinalButton(page);
}

void PerkSceneController::resetProgressSteps() {
    // With 5 toggles and 3 pages, toggles 0 to 2 stay active and 3 and 4 are hidden.
    for (std::size_t i = 0; i < _progressSteps.size(); ++i)
        _progressSteps[i]->object().setActive(i < _instancedPerkViews.size());
    refreshFinalButton(0);
}

void PerkSceneController::refreshFinalButton(int page) {
    _buttonPrevious->setActive(page > 0);
    // With 3 pages the next button shows on pages 0 and 1; on page 2 the test 3 < 3 fails and
    // hides it.
    _buttonNext->setActive(page + 1 < static_cast<int>(_instancedPerkViews.size()));
}

}  // namespace game
