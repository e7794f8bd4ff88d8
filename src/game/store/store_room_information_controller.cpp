#include "game/store/store_room_information_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/departments/department_extended_description_handler.h"

namespace game {
namespace {

const Registered<StoreRoomInformationController> registered;

}  // namespace

void StoreRoomInformationController::describe(Fields& fields) {
    PanelController::describe(fields);
    fields("_descriptionHandler", _descriptionHandler);
}

Routine StoreRoomInformationController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _sceneModel = model;
    const auto room = std::dynamic_pointer_cast<StoreRoomInformationSceneModel>(model);
    _descriptionHandler->Init(room ? room->departmentType : StoreRoomInformationSceneModel().departmentType);
    _isInitialized = true;
}

}  // namespace game
