#pragma once

#include "game/core/pop_ups/pop_up_model.h"
#include "game/hospital/simulation/department/department_object_logic.h"

namespace game {

/// What the pop-ups about a department are opened with.
struct DepartmentPopUpModel : PopUpModel {
    DepartmentPopUpModel(PopUpSceneIndex scene, Ref<DepartmentObjectLogic> department)
        : CurrentDepartmentObjectLogic(department) {
        popUpIndex = scene;
    }
    Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
};

/// Opens the pop-up that tells how a department does.
struct DepartmentInfoPopUpModel : DepartmentPopUpModel {
    explicit DepartmentInfoPopUpModel(Ref<DepartmentObjectLogic> department)
        : DepartmentPopUpModel(department->GetDepartmentLogicType() == DepartmentLogicType::EnergyRegenerator
                                   ? PopUpSceneIndex::RoomInfoRegenerator
                                   : PopUpSceneIndex::RoomInfo,
                               department) {}
};

/// Opens the pop-up about a ward's beds.
struct DepartmentBedsPopUpModel : DepartmentPopUpModel {
    explicit DepartmentBedsPopUpModel(Ref<DepartmentObjectLogic> ward)
        : DepartmentPopUpModel(PopUpSceneIndex::RoomBeds, ward) {}
};

/// Opens the pop-up that says why a department stands still.
struct DepartmentDiagnosticPopUpModel : DepartmentPopUpModel {
    explicit DepartmentDiagnosticPopUpModel(Ref<DepartmentObjectLogic> department)
        : DepartmentPopUpModel(PopUpSceneIndex::DiagnosticWindow, department) {}
};

/// Opens the pop-up that asks whether to upgrade a department.
struct UpgradeConfirmationPopUpModel : DepartmentPopUpModel {
    explicit UpgradeConfirmationPopUpModel(Ref<DepartmentObjectLogic> department)
        : DepartmentPopUpModel(PopUpSceneIndex::UpgradeConfirmationPopUp, department) {}
};

/// Opens the pop-up that asks whether to rush a construction or upgrade: to pay for its end.
struct RushConfirmationPopUpModel : DepartmentPopUpModel {
    explicit RushConfirmationPopUpModel(Ref<DepartmentObjectLogic> department)
        : DepartmentPopUpModel(PopUpSceneIndex::RushConfirmationPopUp, department) {}
};

}  // namespace game
