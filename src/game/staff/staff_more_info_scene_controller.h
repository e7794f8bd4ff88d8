#pragma once

#include "engine/base/interval.h"
#include "game/data/types/training_item_types.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/profile/records/records.h"
#include "game/staff/staff_more_info_scene_model.h"
#include "game/ui/models/store_scene_model.h"

#include <memory>
#include <vector>

namespace engine {
class Text;
}

namespace game {

class TrainingCanvasLogic;
struct ProfileStaffData;

/// Somebody's own screen, where the player trains them, feeds them or sends them to rest.
class StaffMoreInfoSceneController : public PanelController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnBackTransition() override;
    void OnFocus() override;

    Ref<TrainingCanvasLogic> CanvasLogic() const { return _canvasLogic; }
    static Ref<HospitalMainViewController> hospitalBelow() { return hospital(); }
    void loadStoreScene(const std::shared_ptr<StoreSceneModel>& store);
    /// Hides what a new player (`FTUE`) doesn't need yet.
    void OverrideButtonsConfigurationForFTUE() const;
    /// The counter in the top bar tells what was spent.
    void refreshTrainingPointsAfterTrainingStatChange(TrainingItemTypes trainingType, int spentPoints);

    // What follows in the hospital, also when this screen is closed already
    /// The room (`Department`) where the member works gets better.
    static void checkDepartmentStateAfterTrainingStatChange(int staffId);
    static void checkStaffStateAfterTrainingStatChange(const RecordPtr<ProfileStaffData>& staffData,
                                                       TrainingItemTypes trainingStat);
    static void checkStaffStateAfterEnergyRecovery(const RecordPtr<ProfileStaffData>& staffData);

private:
    void checkForEnergyInfoUpdate();

    Ref<TrainingCanvasLogic> _canvasLogic;
    Ref<Text> _title;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    Interval _nextLookAtEnergy{3};
};

}  // namespace game
