#pragma once

#include "game/core/singleton.h"
#include "game/data/types/department_type.h"

#include <string>

namespace game {

class HospitalMainViewController;
class SingleTouchButton;

/// Something at the hospital that the player taps to see a video for a reward. It is off while the player tries out
/// skins.
class VideoOfferPlace : public Manager {
public:
    void describe(Fields& fields) override;
    void enabled() override { start(live()); }

protected:
    /// Follows the profile for as long as the place is there.
    virtual Routine UpdateTimer() = 0;

    void EnableInteractiveItems(bool shouldEnable);
    void OnPreviewMode(bool active) { EnableInteractiveItems(!active); }
    void OnDepartmentSkinChooseMechanic(DepartmentType /*type*/, const std::string& /*skinId*/) {
        EnableInteractiveItems(false);
    }
    void OnCancelDepartmentSkinChooseMechanic() { EnableInteractiveItems(true); }

private:
    Routine live();
    void followSkinModes(HospitalMainViewController& hospital);

    Ref<SingleTouchButton> _button;
    bool _followsSkinModes = false;
};

}  // namespace game
