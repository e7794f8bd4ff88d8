#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DepartmentContainerLogic;

/// The two buttons on a free place: build here, or not.
class DepartmentConstructionSelection : public Component {
public:
    void describe(Fields& fields) override;

    void Init(Ref<DepartmentContainerLogic> container);
    void ToggleConfirmationButtons(bool enable);
    void OnAccept();
    void OnCancel();

private:
    Ref<SceneObject> ConstructionConfirmation;
    Ref<DepartmentContainerLogic> _container;
};

}  // namespace game
