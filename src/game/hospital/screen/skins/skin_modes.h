#pragma once

#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

class HospitalMainViewController;

/// The hospital while the player previews a skin (a look), or chooses the room that gets one. All else is hidden.
class SkinModes : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalMainViewController> controller);

    bool IsInPreviewMode() const { return _isInPreviewMode; }
    bool TogglePreviewMode();
    void ClosePreviewMode();
    Event<bool> OnToggleHospitalPreviewMode;

    bool IsInChooseDepartmentSkinMechanic() const { return _isInChooseDepartmentSkinMechanic; }
    bool ToggleChooseDepartmentSkinMechanic();
    void CloseDepartmentSkinChooseMechanic();

private:
    void hideScreen(bool isHidden) const;
    /// In a tall house, the rooms that may get the skin could all be out of sight.
    Routine showRoomFor(DepartmentType type, std::string departmentSkinId);
    void nameHospitalSkin(const std::string& skinId);
    void nameDepartmentSkin(bool isPreviewed, const std::string& departmentSkinId);

    Ref<SceneObject> _hudSkinPreviewMode, _hudDepartmentSkinChooseMechanic, _topBar, _eventHud;
    Ref<Text> _previewedSkinName;

    Ref<HospitalMainViewController> _sceneController;
    bool _isInPreviewMode = false, _isInChooseDepartmentSkinMechanic = false;
};

}  // namespace game
