/*
 * Brings up the hospital of an event and lays out its grounds. The controller's start sequence
 * makes sure that the event world is active, waits for the profile, prepares the parts of the
 * screen, shows it and then begins play, telling the features before and after the showing.
 * EventGrounds separately builds the place that belongs to the event and hands out the department
 * ids, which the departments need before their first Init.
 */
#include "game/events/grounds/event_hospital_main_view_controller.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/feature.h"
#include "game/events/grounds/event_department_logic.h"
#include "game/events/grounds/event_place.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_info_logic.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/auto_fade_in_audio_source.h"

namespace game {
namespace {

const Registered<EventHospitalMainViewController> registeredController;
const Registered<EventGrounds> registeredGrounds;

}  // namespace

void EventHospitalMainViewController::describe(Fields& fields) {
    HospitalMainViewController::describe(fields);
    describeMembers(fields, MEMBERS(_introSfx, _eventSigns));
}

Routine EventHospitalMainViewController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    // Taken before the wait for the profile, so the time logged at the end includes it.
    const double startedAt = Clock::get().realTime();
    if (!model) {
        // Without a model from the caller, a plain one for this scene stands in.
        model = std::make_shared<HospitalMainViewModel>();
        model->sceneIndex = SceneIndexEnum::EventHospital;
    }
    _sceneModel = std::move(model);
    const auto events = MissionEventManager::Instance();
    // Switches worlds only when needed, and before the screen is prepared.
    if (!events->IsInEventWorld()) events->ChangeGameWorld(false);
    const auto profiles = ProfileManager::Instance();
    co_await until([profiles] { return profiles->IsInitialized(); });

    prepareScreen();
    Features::tell(&Feature::eventHospitalOpens);
    co_await showScreen();
    // Without rules the sequence ends here: the features aren't told that the hospital shows, and
    // play doesn't begin.
    if (!hasRules()) co_return;
    Features::tell(&Feature::eventHospitalShows);
    beginPlay();
    _inputCameraLogic->ZoomOutToWholeHospital(0);
    GameLog::Log("HospitalMainViewController ready! Time elapsed: {}", Clock::get().realTime() - startedAt);
}

void EventHospitalMainViewController::prepareScreen() {
    _inputCameraLogic->Init();
    _hudLogic->Init(this);
    _constructionLimits->Init(this);
    _skinModes->Init(this);
    _hospitalInfoMenuLogic->Init(this);
    // The voice is the one part here that a scene may leave out.
    if (_godVoiceControlerLogic) _godVoiceControlerLogic->Init(this);
    _staffEnergyRegenerator->init();
    _playerHudLogic->Init(this);
    _playerHudLogic->ToggleHospitalInfo(false);
    _staffTrayManager->init(this);
}

void EventHospitalMainViewController::OnFocus() {
    _hudLogic->ToggleStoreButton(false);
    ToggleEventSigns(true);
    HospitalMainViewController::OnFocus();
}

void EventHospitalMainViewController::ToggleEventSigns(bool isShown) const {
    for (const auto& sign : _eventSigns) {
        // Alpha only makes a sign invisible, so its response to taps is switched along with it.
        sign->setAlpha(isShown ? 1 : 0);
        sign->setInteractable(isShown);
    }
}

void EventHospitalMainViewController::PlayHospitalMusic(bool isAfterNarrative) {
    HospitalMainViewController::PlayHospitalMusic(isAfterNarrative);
    // The check keeps the intro from starting over when music is asked for again while it still
    // plays.
    if (!_introSfx->IsPlaying()) _introSfx->PlayFadeIn();
}

// ---- The place ----

void EventGrounds::describe(Fields& fields) { fields("_departments", _departments); }

void EventGrounds::created() {
    const auto events = MissionEventManager::Instance();
    // Whoever comes back from a surgery after the end still comes to the same place.
    const auto event = events ? events->CurrentOrPreviousEvent() : nullptr;
    const EventPlace* place = event ? EventPlace::of(*event) : nullptr;
    // Covers both a missing event and an event that has no place. Nothing is built then, and the
    // departments keep the ids they have.
    if (!place) return GameLog::LogError("There is no place for an event's hospital");
    World::get().instantiate(place->grounds, &object());
    // Ids go out by position, up to the shorter of the two lists. With four departments and three
    // ids, the fourth keeps the id it came with.
    for (std::size_t i = 0; i < std::min(_departments.size(), place->departments.size()); ++i)
        _departments[i]->setDepartmentId(place->departments[i]);
}

}  // namespace game
