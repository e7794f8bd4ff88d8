#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"

namespace game {

/// The base of the pop-ups about a department (a room). They close when the department goes.
class DepartmentPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void frameStep() override;

protected:
    /// Fills the pop-up; the base has taken over what its opener asked for.
    virtual void showDepartment() = 0;

    void offer(PopUpButtonIndexes button, const std::string& key, std::function<void()> action);
    void setShown(PopUpButtonIndexes button, bool isShown) const;
    /// Marks a text up with the colour of the department's kind of work, dark enough for the card.
    std::string inItsColor(const std::string& text) const;
    /// An action that opens this pop-up anew, for a player who comes back from the store.
    std::function<void()> openAgain() const;

    Ref<DepartmentObjectLogic> _department;

private:
    void showRoom() const;

    /// Shows the room as the store does.
    Ref<Image> _roomPicture;
};

}  // namespace game
