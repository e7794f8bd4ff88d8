#pragma once

#include "game/data/types/department_type.h"
#include "game/hospital/screen/panel_controller.h"

namespace game {

class DepartmentExtendedDescriptionHandler;

/// What the panel tells that explains a room of the store.
struct StoreRoomInformationSceneModel : SceneModel {
    StoreRoomInformationSceneModel() : SceneModel(SceneIndexEnum::StoreRoomInformation) {}

    DepartmentType departmentType = DepartmentType::RECEPTION;
};

/// Explains a room of the store.
class StoreRoomInformationController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;

private:
    Ref<DepartmentExtendedDescriptionHandler> _descriptionHandler;
};

}  // namespace game
