#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/data/types/staff_rank.h"
#include "game/events/screens/event_rewards_pop_up_model.h"

#include <string>

namespace game {

class GachaBaseCardLogic;
class MissionCompleteScreenLogic;
struct Prize;
struct StaffDataEntriesData;

/// Shows the gifts of a festival that the player has just got, one after the other.
class EventRewardsPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void OnOutsideTap() override {}
    /// Every gift is seen before it closes.
    bool OnForcedClose() override;

private:
    void SetNextReward();
    void showStaff(const Prize& prize, const RuntimeEventReward& reward, const StaffDataEntriesData& row);
    /// Shows the training notes that came instead of a staff member whom the player had already.
    Routine TrainingFlip(Ref<SceneObject> holder, StaffRank rank);

    Ref<MissionCompleteScreenLogic> _missionCompleteScreenLogic;
    /// Templates: a card that turns over, who can be on it, and what they may bring.
    std::string _cardTemplate, _staffCardTemplate, _duplicatedPrizeTemplate;

    std::shared_ptr<EventRewardsPopUpModel> _popUpModel;
    std::size_t _rewardIdx = 0;
};

}  // namespace game
