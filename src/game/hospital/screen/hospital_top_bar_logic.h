#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/core/scenes/scene_index.h"

#include <vector>

namespace game {

class HospitalMainViewController;
class HospitalTopBarLogic;

NAMED_ENUM(HospitalTopBarButtons, DEPARTMENTS, NARRATIVE, OPERATIONS, SOCIAL, MISSIONS, SHOP, CANCEL, INFO,
           STAFFCOLLECTION, EPISODECOLLECTION, EDITMODE, SPECIALOFFERIAP, RESEARCH, POPUPOFFER, SKINS, DISASTER,
           DAILYBONUS, MAX)

/// One of the round buttons over the hospital.
class HospitalTopBarButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalTopBarLogic> controller) { _controller = controller; }
    void OnButtonClick();

    HospitalTopBarButtons buttonType = HospitalTopBarButtons::MAX;

private:
    Ref<HospitalTopBarLogic> _controller;
};

/// The round buttons over the hospital: each opens the screen that it stands for.
class HospitalTopBarLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalMainViewController> controller);
    void OnButtonClick(HospitalTopBarButtons button);

private:
    void openPanel(SceneIndexEnum panel);
    void openStore();
    void cancelBuilding();
    void OnToggleEditMode(bool isEditing);
    void OnToggleSelectionMode(bool isChoosingPlace);

    std::vector<Ref<HospitalTopBarButtonLogic>> buttons;
    std::vector<Ref<SceneObject>> _shownInEditMode, _hiddenInEditMode;
    /// While the player chooses where to build.
    Ref<SceneObject> _shownWhileBuilding;
    Ref<HospitalMainViewController> _sceneController;
};

}  // namespace game
