#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/profile/records/records.h"

#include <vector>

namespace game {

class ProportionalCostLogic;
struct ProfileProcessingPassiveMissionData;

struct RushPassiveMissionPopUpModel : PopUpModel {
    RushPassiveMissionPopUpModel() { popUpIndex = PopUpSceneIndex::RushPassiveMissionPopUp; }

    GameBundle::Price pricePerHour;
    TimeSpan ProcessRemainingTime;
    RecordPtr<ProfileProcessingPassiveMissionData> passiveMission;
};

/// Asks whether to rush a care mission (`Passive`), that is to end it at once, for a price that falls while the player
/// thinks.
class RushPassiveMissionPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    void UpdateButtons() const;
    void OnDoRush();

    Ref<SceneObject> _notEnoughCurrencyButton;
    Ref<Text> _countDownTimer;
    Ref<ProportionalCostLogic> _rushProcessCostCalculator;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;

    std::shared_ptr<RushPassiveMissionPopUpModel> _popUpModel;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
