#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

/// The diagnostic tells why a department (a room) has to wait, and leads to what helps: the store, which sells another
/// room, or the staff of a ward that stands still.
class DepartmentDiagnosticPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    /// The ward whose patients stay because nobody there can look after them, while no bed is free. No new room would
    /// help then.
    Ref<DepartmentObjectLogic> wardWithoutCare() const;
    void offerToAssign(Ref<DepartmentObjectLogic> ward);
    void offerToCancel();
    std::string nameInItsColor() const;
    std::string GetDiagnosticDescriptionForDepartment() const;
    /// The store opens at this offer.
    void OnActionButton(const std::string& offerOfRoom) const;

    Ref<Image> _diagnosticIcon;
};

}  // namespace game
