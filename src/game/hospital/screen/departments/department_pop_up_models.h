#pragma once

#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/ui/pop_up_model.h"

namespace game {

/// What the pop-up about a ward's beds tells.
struct DepartmentBedsPopUpModel : PopUpModel {
    explicit DepartmentBedsPopUpModel(Ref<DepartmentObjectLogic> ward) : CurrentDepartmentObjectLogic(ward) {
        popUpIndex = PopUpSceneIndex::RoomBeds;
    }
    Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
};

/// What the pop-up tells that says why a department stands still.
struct DepartmentDiagnosticPopUpModel : PopUpModel {
    explicit DepartmentDiagnosticPopUpModel(Ref<DepartmentObjectLogic> department)
        : CurrentDepartmentObjectLogic(department) {
        popUpIndex = PopUpSceneIndex::DiagnosticWindow;
    }
    Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
};

/// The question whether to pay for the end of a construction or upgrade.
struct RushConfirmationPopUpModel : PopUpModel {
    explicit RushConfirmationPopUpModel(Ref<DepartmentObjectLogic> department) : DepartmentObject(department) {
        popUpIndex = PopUpSceneIndex::RushConfirmationPopUp;
    }
    Ref<DepartmentObjectLogic> DepartmentObject;
    /// Once it is paid.
    std::function<void()> onRushAction;
};

}  // namespace game
