#pragma once

#include "game/data/types/department_type.h"
#include "game/hospital/screen/panel_controller.h"

namespace game {

class DepartmentExtendedDescriptionHandler;

/// Which room of the store is to be explained.
struct StoreRoomInformationSceneModel : SceneModel {
    StoreRoomInformationSceneModel() : SceneModel(SceneIndexEnum::StoreRoomInformation) {}

    DepartmentType departmentType = DepartmentType::RECEPTION;
};

/// Explains a room of the store.
class StoreRoomInformationController : public PanelController {
public:
    void describe(Fields& fields) override;
    void created() override;
    Routine InitSequence(SceneModelPtr model) override;
    void OnBackTransition() override;

private:
    Ref<DepartmentExtendedDescriptionHandler> _descriptionHandler;
    /// While it is hidden, the back key does nothing either.
    Ref<SceneObject> _backButtonObj;
    /// The scene file lacks the description or the back button: the panel stays empty, and can be left.
    bool _missingRef = false;
};

}  // namespace game
