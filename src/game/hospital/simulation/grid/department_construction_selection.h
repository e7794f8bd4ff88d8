#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DepartmentContainerLogic;

/// The two buttons on a free place: build here, or not. Before a room is chosen, the place tells where rooms are.
class DepartmentConstructionSelection : public Component {
public:
    void describe(Fields& fields) override;

    void Init(Ref<DepartmentContainerLogic> container);
    void ToggleConfirmationButtons(bool enable);
    void tellOfStore();
    void OnAccept();
    void OnCancel();
    /// Does what the cross does, if that shows.
    bool decline();

private:
    Routine showStoreTip();

    Ref<SceneObject> ConstructionConfirmation, _storeTip;
    /// The plus, to which the guide points. It makes room for the two buttons once the place is chosen.
    Ref<SceneObject> _offerMark;
    RoutineHandle _tip;
    Ref<DepartmentContainerLogic> _container;
};

}  // namespace game
