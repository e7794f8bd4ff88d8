#pragma once

#include "game/data/types/department_type.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/ui/models/skin_scene_model.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Toggle;
}

namespace game {

class SkinItemController;
class SkinStoreScrollViewLogic;

/// Drives the skin store. Skins are looks for the whole hospital, and for its departments (rooms).
///
/// To try one, or to choose a department for it, the player goes to the hospital while the store waits out of sight.
class SkinSceneController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    /// Leads from the hospital back to the store, or else out of the store.
    void OnBackTransition() override;
    void OnFocus() override;

    /// The skin store; none while it isn't open.
    static Ref<SkinSceneController> onScreen();

    void UnselectOtherSkins(const SkinItemController* theSelectedItem);
    void ActivatePreviewModeOnHospital();
    void ComeBackFromPreviewMode();
    void ActivateChooseDepartmentSkinMechanicOnHospital();
    void ComeBackFromChooseDepartmentSkinMechanicOnHospital();
    /// Leaves the player in the hospital, whatever goes on there.
    void close();

private:
    void SetStoreTab(int tabType);
    void SetContentAsActive(int tabTypeInt);
    Routine CheckNetworkConnectionRoutine();
    void showOfflineMessage();
    /// Makes room in the player's bar.
    void ExecuteOnLoadAction() const;

    /// The tabs and their contents, both by `SkinStoreTabsType`.
    std::vector<Ref<Toggle>> _storeTabsToggleList;
    std::vector<Ref<SkinStoreScrollViewLogic>> _storeTabsContentList;

    int _lastTabType = -1;
    RoutineHandle _connectionCheck;
    bool _isClosing = false;
};

}  // namespace game
