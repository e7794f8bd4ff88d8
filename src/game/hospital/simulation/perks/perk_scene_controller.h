/*
 * Declares the perk screen and the model that opens it. The model carries the department, from
 * which the controller derives the perk row and the name in the title. The toggles and the pages
 * are two parallel lists that share the page number as their index.
 */
#pragma once

#include "game/data/index.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"

#include <string>
#include <vector>

namespace engine {
class Toggle;
}

namespace game {

class PerkCommonItemHandler;
class SnappingScrollView;
struct PerkEntriesData;

struct PerkSceneModel : SceneModel {
    PerkSceneModel() : SceneModel(SceneIndexEnum::PerkScene) {}

    Ref<DepartmentObjectLogic> DepartmentLogic;
};

/// Shows a department's perk, which helps the whole hospital: a page for each level, and starts the next one.
class PerkSceneController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr perkModel) override;
    void OnFocus() override;
    void OnBackTransition() override;
    void onButtonPressed();

private:
    void makePages();
    void DisplayCurrentPerkLevel(int level);
    void OnPageChange(int page);
    void resetProgressSteps();
    void refreshFinalButton(int page);

    Ref<SceneObject> _progressStepsParent;
    Ref<Text> _perkScreenTitleLabel;
    Ref<SceneObject> _buttonNext, _buttonPrevious;
    Ref<SceneObject> _perkParent;
    std::string _perkDisplayTemplate;
    Ref<SnappingScrollView> _perkScroll;

    // In page order: the toggle at index 0 belongs to level 1. The list may be shorter or longer
    // than that of the pages.
    std::vector<Toggle*> _progressSteps;
    std::vector<Ref<PerkCommonItemHandler>> _instancedPerkViews;
    Ref<DepartmentObjectLogic> _department;
    // Stays null when the department has no perk; no pages exist in that case.
    RowPtr<PerkEntriesData> _perksData;
    std::string _departmentName;
};

}  // namespace game
