/*
 * Keeps a record of the prizes on a recruitment screen until the player has seen them, and can
 * rebuild the screen from it. `keep` turns the scene model into a `KeptBox` and pays it out
 * through `unseenBoxes`. `ask` then either hands the confirmation to the open screen by way of
 * `seen`, or starts `showAgain`, which waits for the hospital and opens a scene with the model
 * from `toModel`.
 */
#include "game/store/boxes/unseen_box.h"

#include "engine/scene/fields.h"
#include "game/core/coroutine_runner.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/kept_order.h"
#include "game/ui/models/store_recruitment_scene_model.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace game {
namespace {

struct KeptBox {
    std::string id;
    /// What the player bought; empty for a box that came from elsewhere.
    std::string boxId;
    GachaRank rank = GachaRank::NORMAL;
    std::vector<std::string> prizes, kinds;
    std::vector<int> amounts;
    bool isDuplicatedReward = false;
    /// The staff member whom the player had already; empty for none.
    std::string duplicatedStaff;
    // `seen` stays out of this list, so a box that is read back has none, which `ask` takes as the
    // sign to show it again.
    DESCRIBE(id, boxId, rank, prizes, kinds, amounts, isDuplicatedReward, duplicatedStaff)

    /// Of the screen that shows it now; none for a box left by an earlier run of the game.
    std::shared_ptr<std::function<void()>> seen;

    void ask(const OrderAnswer& answer) const;
    std::shared_ptr<StoreRecruitmentSceneModel> toModel() const;
};
KeptOrder<KeptBox> unseenBoxes("unseenBox");

// Takes both parameters by value: the coroutine goes on after `ask` has returned, when references
// to them could dangle.
Routine showAgain(KeptBox box, OrderAnswer answer) {
    co_await until([] {
        const auto flow = SceneTransitionManager::Instance();
        return flow && flow->IsAvailableForTransition() && isHospital(flow->GetLastSceneIndexOnScreen());
    });
    // The screen keeps it anew.
    answer.granted();
    // The model is built only after the wait, because `toModel` looks for the hospital as the
    // current scene.
    SceneTransitionManager::Instance()->AddSceneAsync(box.toModel(), Closes::Nothing, WhileLoading::Wait);
}

void KeptBox::ask(const OrderAnswer& answer) const {
    if (seen)
        *seen = answer.granted.run;
    else
        CoroutineUtils::Start(showAgain(*this, answer));
}

std::shared_ptr<StoreRecruitmentSceneModel> KeptBox::toModel() const {
    const auto model = std::make_shared<StoreRecruitmentSceneModel>();
    model->hospitalController = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    model->rewardInstanceData = {"GachaReward", prizes, kinds, amounts};
    model->box = DataManager::Instance()->GachaBoxesData.get(boxId);
    model->gachaBoxRank = rank;
    model->isDuplicatedReward = isDuplicatedReward;
    model->duplicatedStaff = DataManager::Instance()->StaffConfigurationDataMap.get(duplicatedStaff);
    model->FromScoreScreen = true;
    return model;
}

}  // namespace

std::function<void()> UnseenBox::keep(const StoreRecruitmentSceneModel& prizes) {
    const RewardInstancesData& reward = prizes.rewardInstanceData;
    // Starts as a function that does nothing, so the caller gets something it can call even if
    // `ask` hasn't filled it by the time `payOut` returns.
    const auto seen = std::make_shared<std::function<void()>>([] {});
    unseenBoxes.payOut({.id = "",
                        .boxId = prizes.box ? prizes.box->Gachaboxid : "",
                        .rank = prizes.gachaBoxRank,
                        .prizes = reward.Itemidarray,
                        .kinds = reward.Itemtypeenumarray,
                        .amounts = reward.Amountarray,
                        .isDuplicatedReward = prizes.isDuplicatedReward,
                        .duplicatedStaff = prizes.duplicatedStaff ? prizes.duplicatedStaff->Stafftypeid : "",
                        .seen = seen},
                       [] {});
    // Moves the confirmation out to the caller, so that the kept box doesn't hold on to it as
    // well.
    return std::exchange(*seen, nullptr);
}

}  // namespace game
