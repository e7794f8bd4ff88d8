#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/data/index.h"
#include "game/hospital/screen/departments/prerequisites_scene_models.h"
#include "game/hospital/screen/departments/price_view.h"
#include "game/hospital/screen/panel_controller.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class DepartmentPrerequisiteDataLogic;
struct DepartmentPrerequisitesEntriesData;

/// Lists the prerequisites: what the player needs before the next department of a type can be built.
class DepartmentPrerequisitesController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    void OnBackTransition() override;

protected:
    virtual void InitializeGeneralData();
    GameBundle::Price price() const;

    std::shared_ptr<DepartmentPrerequisitesSceneModel> _prerequisitesModel;

private:
    void InitializePrerequisitesData();
    void addStaff(const DepartmentPrerequisitesEntriesData& row);
    void addDepartments(const DepartmentPrerequisitesEntriesData& row);
    DepartmentPrerequisiteDataLogic& InstantiatePrerequisite();

    Ref<Text> _departmentTitleText, _departmentInstanceText;
    PriceView _departmentCost;
    Ref<SceneObject> _prerequisitesAnchor;
    Ref<DepartmentPrerequisiteDataLogic> _prerequisiteReputation;
    std::string _prerequisiteTemplate;
    Ref<SceneObject> _backButtonObj;
    /// Pictures by `StaffCategory`.
    std::vector<std::string> _iconPerStaffCategory;
};

/// Lists what the player needs for the next floor, which can be built from here.
class HospitalFloorPrerequisitesController : public DepartmentPrerequisitesController {
public:
    void describe(Fields& fields) override;
    void OnBackTransition() override;

private:
    void InitializeGeneralData() override;
    std::shared_ptr<HospitalFloorPrerequisitesSceneModel> floorModel() const;
    void OnAccept();
    void OnBackButtonPressed();
    void OnGoToShop();

    Ref<Button> _acceptButton;
    Ref<SceneObject> _getMoreButton;
    Ref<Text> _buildingTimeText;
};

}  // namespace game
