/*
 * Turns the name of a scene or pop-up into a model to open it with. The name is matched to an
 * index regardless of case, `modelFor` picks the model class that claims this index, and what some
 * classes need besides is taken from the running game, such as the player's rank or a season. The
 * data and the profile must therefore be loaded before a pop-up that uses them is asked for.
 */
#include "tests/driver/screens.h"

#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/data/data_manager.h"
#include "game/hospital/screen/debug_menu_controller.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_name_pop_up_controller.h"
#include "game/hospital/screen/player/player_name_pop_up_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/perks/perk_scene_controller.h"
#include "game/missions/films/episode_reward_pop_up_controller.h"
#include "game/missions/story/mission_season_end_pop_up_model.h"
#include "game/profile/profile_manager.h"
#include "game/staff/not_enough_stamina_pop_up.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"
#include "game/ui/models/rank_pop_up_model.h"
#include "game/ui/models/store_recruitment_scene_model.h"
#include "game/ui/models/store_scene_model.h"

using namespace engine;
using namespace game;

namespace {

/// The first of these models that is made for the screen; the plain one fits all others.
template <class Base, class Index, class... Models>
std::shared_ptr<Base> modelFor(Index screen, Index Base::* index) {
    // A candidate claims a screen by the index it has when newly made. All of them are made, in
    // the listed order, and the first match is kept, even if a later one has the same index.
    std::shared_ptr<Base> found;
    const auto tryOne = [&](std::shared_ptr<Base> model) {
        if (!found && (*model).*index == screen) found = std::move(model);
    };
    (tryOne(std::make_shared<Models>()), ...);
    if (found) return found;
    // No class claims the index, so the plain model has to be given it, or it would keep its
    // default one.
    found = std::make_shared<Base>();
    (*found).*index = screen;
    return found;
}

}  // namespace

SceneModelPtr defaultSceneModel(const std::string& name) {
    const auto scene = enumValueIgnoringCase<SceneIndexEnum>(name);
    // `Max` is in the enum too, so its name can be found; it is refused like an unknown one.
    if (!scene || scene == SceneIndexEnum::Max) return nullptr;
    const auto model = modelFor<SceneModel, SceneIndexEnum, DebugMenuModel, HospitalMainViewModel, StoreSceneModel,
                                StoreRecruitmentSceneModel, PerkSceneModel>(*scene, &SceneModel::sceneIndex);
    // Without a grid in the world, or a reception in the grid, the department stays as the model
    // was made with.
    if (const auto perk = std::dynamic_pointer_cast<PerkSceneModel>(model))
        if (const auto grid = World::get().find<DepartmentGridLogic>())
            if (const auto place = grid->GetFirstDepartmentOfType(DepartmentType::RECEPTION))
                perk->DepartmentLogic = place->CurrentDepartment();
    return model;
}

std::shared_ptr<PopUpModel> defaultPopUpModel(const std::string& name) {
    const auto popUp = enumValueIgnoringCase<PopUpSceneIndex>(name);
    if (!popUp || popUp == PopUpSceneIndex::Max) return nullptr;
    auto model =
        modelFor<PopUpModel, PopUpSceneIndex, SmallPopUpModel, SmallPopUpNotCloseModel, InternetNotConnectedPopUpModel,
                 RankPopUpModel, NextRankPopUpModel, PlayerNamePopUpModel, HospitalNamePopUpModel,
                 NotEnoughStaminaPopUpModel, EpisodeRewardPopUpModel, MissionSeasonEndPopUpModel>(
            *popUp, &PopUpModel::popUpIndex);
    if (const auto rank = std::dynamic_pointer_cast<RankPopUpModel>(model))
        rank->CurrentPlayerRankAndLevel = ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel;
    if (const auto reel = std::dynamic_pointer_cast<EpisodeRewardPopUpModel>(model))
        reel->EpisodePartId = DataManager::Instance()->MovieEpisodesDataMap.begin()->first;
    if (const auto end = std::dynamic_pointer_cast<MissionSeasonEndPopUpModel>(model)) {
        const auto& seasons = DataManager::Instance()->MissionSeasonsDataMap;
        end->FinishedSeason = seasons.get("S1");
        end->NewSeason = seasons.get("S2");
    }
    // Only empty keys are filled, so a model that brings its own texts keeps them.
    if (model->titleTextKey.empty()) model->titleTextKey = "Store/Message_NotEnoughSCTitle";
    if (model->descriptionTextKey.empty()) model->descriptionTextKey = "Store/Message_NotEnoughSCDesc";
    // Both actions replace what the model came with. Accepting does nothing here; only declining
    // closes the pop-up.
    model->onAcceptAction = [] {};
    model->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    return model;
}

// A scene that isn't listed counts as a panel, so a new one that fills the window has to be added
// here.
bool isFullScene(SceneIndexEnum scene) {
    switch (scene) {
        case SceneIndexEnum::IntroVideo:
        case SceneIndexEnum::HospitalMainView:
        case SceneIndexEnum::OperationScene:
        case SceneIndexEnum::VideoScene:
        case SceneIndexEnum::EventHospital: return true;
        default: return false;
    }
}
