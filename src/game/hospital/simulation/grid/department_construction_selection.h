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
    /// The plus, to which the guide points. It makes room for the two buttons once the place is chosen.
    Ref<SceneObject> _offerMark;
    Ref<DepartmentContainerLogic> _container;
};

}  // namespace game
