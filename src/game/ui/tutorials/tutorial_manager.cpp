/*
 * Decides whether a tutorial opens and notes when it has been seen. A screen's request passes
 * through `offer`, which checks the player's choice and the seen mark first, while the list and
 * the buttons call `DisplayTutorial` without these checks. `DisplayTutorial` starts the clock that
 * `FinishTutorial` reads, so the two belong together in this order. The answer to the confirmation
 * pop-up goes into the profile and is announced through `OnTutorialsChosen`.
 */
#include "game/ui/tutorials/tutorial_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <string>

namespace game {
namespace {

const Registered<TutorialManager> registered;

// `FinishTutorial` saves the mark under the same text. If that text changes for an id, a tutorial
// already seen counts as new.
bool isSeen(TutorialId id) { return profile().HasTutorialBeenSeen(std::string(enumName(id))); }

void comeByThemselves(bool isWanted) {
    // The profile has to change before the event is raised, because a listener such as the
    // tutorial list reads `CanDisplayTutorials` again when it is called.
    profile().CanDisplayTutorials = isWanted;
    ProfileManager::Instance()->SaveAfterFrame();
    TutorialManager::Instance()->OnTutorialsChosen.raise();
}

void checkForTutorialStepEvent(TutorialId id, TimeSpan viewTime) {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo() || isSeen(id)) return;
    if (id == TutorialId::Surgery)
        AnalyticsManager::GeneralTutorialStepTarvo("004", "SurgeryTutorial", "003", "NameSelect", viewTime);
    else if (id == TutorialId::MissionReel)
        AnalyticsManager::GeneralTutorialStepTarvo("009", "MissionTutorial", "008", "LogoSelect", viewTime);
}

}  // namespace

bool TutorialManager::RequestTutorialOnScreenLoad(TutorialId screenEnum) {
    return Instance() && Instance()->offer(screenEnum);
}

bool TutorialManager::offer(TutorialId screen) {
    if (!profile().CanDisplayTutorials || isSeen(screen)) return false;
    // Noted before the remaining checks, so the id stays the latest one even if the tutorial
    // doesn't open now. The early return above leaves the former id in place.
    _latestTutorialRequestedID = screen;
    // `DisplayTutorial` stands last because it acts: it logs, covers the screen and adds a scene,
    // which must not happen when a check fails.
    return EnableDisplayTutorial && hasTutorialDataConfigured(screen) && DisplayTutorial(screen);
}

bool TutorialManager::hasTutorialDataConfigured(TutorialId screenEnum) {
    return DataManager::Instance()->TutorialDataMap.contains(screenEnum);
}

bool TutorialManager::DisplayTutorial(TutorialId viewEnum) {
    GameLog::Log("Displaying Tutorial for: {}", enumName(viewEnum));
    const auto model = std::make_shared<TutorialSceneModel>();
    model->ScreenID = viewEnum;
    // The hold travels with the model, and the tutorial's controller empties it once its pages are
    // loaded.
    model->overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    _startViewTime = TimeManager::Instance()->CurrentTime();
    return SceneTransitionManager::Instance()->AddSceneAsync(model).isRunning();
}

void TutorialManager::RequestLatestRequestedTutorial() {
    if (_latestTutorialRequestedID == TutorialId::None) return GameLog::Log("There is no tutorial to display");
    DisplayTutorial(_latestTutorialRequestedID);
}

void TutorialManager::FinishTutorial(TutorialId viewEnum) {
    // Has to come before the mark is saved: the step is reported only for an unseen tutorial, so
    // in the other order it would never be sent.
    checkForTutorialStepEvent(viewEnum, TimeManager::Instance()->CurrentTime() - _startViewTime);
    profile().SaveTutorialSeenData(std::string(enumName(viewEnum)));
}

// By themselves, or only from the list

void TutorialManager::displayTutorialConfirmationPopUp() {
    const auto question = std::make_shared<PopUpModel>();
    question->popUpIndex = PopUpSceneIndex::TutorialConfirmationPopUp;
    question->titleTextKey = "Tutorial/Tutorial_Confirmation_PopUp_Title";
    question->descriptionTextKey = "Tutorial/Tutorial_Confirmation_PopUp_Desc";
    question->buttonAcceptTextKey = "General/Message_Confirm";
    question->buttonDeniedTextKey = "General/Message_Skip";
    question->onAcceptAction = [this] { onTutorialConfirmationAccept(); };
    question->onDeclineAction = [this] { onTutorialConfirmationDecline(); };
    PopUpManager::Instance()->ShowPopUp(question);
}

void TutorialManager::onTutorialConfirmationAccept() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    comeByThemselves(true);
    RequestLatestRequestedTutorial();
    AnalyticsManager::UIElementClicked("TUPU_001");
}

void TutorialManager::onTutorialConfirmationDecline() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    comeByThemselves(false);
    AnalyticsManager::UIElementClicked("TUPU_002");
    PopUpManager::Instance()->CloseCurrentPopUp();
}

}  // namespace game
