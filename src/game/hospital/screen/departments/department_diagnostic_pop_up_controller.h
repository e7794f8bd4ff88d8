#pragma once

#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/ui/pop_up_controller.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

/// Tells why a department has to wait, and leads to the store, where the way out can be built.
class DepartmentDiagnosticPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    std::string GetDiagnosticDescriptionForDepartment() const;
    void OnActionButton();

    Ref<Image> _diagnosticIcon;
    std::shared_ptr<DepartmentDiagnosticPopUpModel> _popUpModel;
};

}  // namespace game
