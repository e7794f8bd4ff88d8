#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

/// Tells why a department has to wait, and leads to the store, where the way out can be built.
class DepartmentDiagnosticPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    std::string GetDiagnosticDescriptionForDepartment() const;
    void OnActionButton() const;

    Ref<Image> _diagnosticIcon;
};

}  // namespace game
