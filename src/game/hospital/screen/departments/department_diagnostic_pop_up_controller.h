#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

/// The diagnostic tells why a department (a room) has to wait, and leads to the store, which sells another room.
class DepartmentDiagnosticPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    std::string GetDiagnosticDescriptionForDepartment() const;
    /// The store opens at this offer.
    void OnActionButton(const std::string& offerOfRoom) const;

    Ref<Image> _diagnosticIcon;
};

}  // namespace game
