#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

namespace game {

/// Says why a department stands still, and what the player could build against it.
class DepartmentDiagnosticPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    std::string GetDiagnosticDescriptionForDepartment() const;
    static void OnActionButton();

    Ref<Image> _diagnosticIcon;
};

}  // namespace game
