/*
 * Fills the pop-up that closes a season: it checks the model, gives it texts and actions, hands it
 * to the base class, and then puts the seasons' names and pictures into the scene. Without a next
 * season, the title and banner meant for it are left untouched, and the animator gets another
 * trigger.
 */
#include "game/missions/story/mission_season_end_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/missions/story/mission_season_end_pop_up_model.h"
#include "game/profile/names_in_texts.h"
#include "game/ui/audio_manager.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<MissionSeasonEndController> registered;

}  // namespace

void MissionSeasonEndController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_animator, _titleSeasonNew, _bannedSeasonFinished, _bannerSeasonNew, _dedication));
}

void MissionSeasonEndController::Init(std::shared_ptr<PopUpModel> model) {
    // A model of another type makes the cast give null, and is refused just like one without its
    // finished season. A missing NewSeason is allowed.
    const auto seasons = std::dynamic_pointer_cast<MissionSeasonEndPopUpModel>(model);
    if (!seasons || !seasons->FinishedSeason) throw std::invalid_argument("the end of a season needs that season");
    seasons->titleTextKey = "MissionSeasons/Title_Season_Completed";
    seasons->buttonAcceptTextKey = "General/Message_Next";
    seasons->onAcceptAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    // The button and the back key both come this way.
    seasons->onForceCloseAction = [] { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital); };
    PopUpController::Init(seasons);

    // The text already in the title is the pattern that takes the season's name, so the base
    // class's Init has to come first.
    _titleText->setText(formatText(_titleText->text(), {localised(seasons->FinishedSeason->Title)}));
    showPicture(*_bannedSeasonFinished, {seasons->FinishedSeason->Imgpathseasoncompletebanner});
    if (const auto& next = seasons->NewSeason) {
        _titleSeasonNew->setKey(next->Title);
        showPicture(*_bannerSeasonNew, {next->Imgpathseasoncompletebanner});
    }
    _dedication->setText(Constants::ParsePlayerHospitalAndPatientName(localised("MissionSeasons/Everybody"), ""));
    _animator->setTrigger(seasons->NewSeason ? "HasNewSeason" : "NoMoreSeasons");
}

}  // namespace game
