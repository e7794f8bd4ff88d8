/*
 * Fills a scene with one entry for each row of the tutorial table and opens the tutorial that the
 * player picks. `InitSequence` creates the entries and hands each its row; a request on an entry
 * then goes straight to the `TutorialManager`, with the id from that row. The label about
 * tutorials coming by themselves follows the profile, not a state of its own. `TutorialButton`
 * reaches the same manager from other screens and doesn't need the list.
 */
#include "game/ui/tutorials/tutorial_list_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/core/input/input_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<TutorialListElement> registeredElement;
const Registered<TutorialListSceneController> registered;
const Registered<TutorialButton> registeredButton;

}  // namespace

// The list

void TutorialListSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields, MEMBERS(_tutorialElementParent, _tutorialListElement, _choice));
    fields.method("OnBackTransition", this, &TutorialListSceneController::OnBackTransition);
}

Routine TutorialListSceneController::InitSequence(SceneModelPtr model) {
    for (const auto& [id, row] : DataManager::Instance()->TutorialDataMap)
        World::get()
            .instantiate(_tutorialListElement, _tutorialElementParent.get())
            .require<TutorialListElement>()
            .Initialize(row);
    // The first call shows the choice that the profile already holds. The event reports only later
    // answers, such as one given in the confirmation pop-up while the list is open.
    showChoice();
    TutorialManager::Instance()->OnTutorialsChosen.add(this, &TutorialListSceneController::showChoice);
    co_await SceneController::InitSequence(std::move(model));
}

void TutorialListSceneController::showChoice() {
    _choice->setKey(profile().CanDisplayTutorials ? "Tutorial/ByThemselves" : "Tutorial/OnlyFromHere");
}

Routine TutorialListSceneController::OnPostLoading() {
    // Kept in a member because a local hold would end with this routine. `OnDispose` gives it up.
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    co_return;
}

Routine TutorialListSceneController::OnDispose() {
    _gestureBlock = {};
    co_await SceneController::OnDispose();
}

void TutorialListSceneController::OnBackTransition() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    SceneController::OnBackTransition();
}

void TutorialListElement::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_tutorialTitleText, _picture, _pictures));
    fields.method("OnTutorialRequest", this, &TutorialListElement::OnTutorialRequest);
}

void TutorialListElement::Initialize(RowPtr<TutorialDataData> data) {
    // `data` is empty after the move, so the lines below have to read `_data`. The row stays here
    // because `OnTutorialRequest` needs its id later.
    _data = std::move(data);
    _tutorialTitleText->setKey(_data->Tutorialtitlekey);
    showPictureOf(_data->TUTORIALID, _pictures, *_picture);
}

void TutorialListElement::OnTutorialRequest() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    TutorialManager::Instance()->DisplayTutorial(_data->TUTORIALID);
}

// Buttons elsewhere

void TutorialButton::describe(Fields& fields) {
    fields("TutorialID", TutorialID);
    fields.method("OnTutorialRequest", this, &TutorialButton::OnTutorialRequest);
    fields.method("OnLatestTutorialRequest", this, &TutorialButton::OnLatestTutorialRequest);
    fields.method("OnConfirmationRequest", this, &TutorialButton::OnConfirmationRequest);
}

// The flag is read here and not watched: a later change neither shows nor hides a button that has
// already started.
void TutorialButton::started() { object().setActive(TutorialManager::EnableDisplayTutorial); }
void TutorialButton::OnTutorialRequest() { TutorialManager::Instance()->DisplayTutorial(TutorialID); }
void TutorialButton::OnLatestTutorialRequest() { TutorialManager::Instance()->RequestLatestRequestedTutorial(); }
void TutorialButton::OnConfirmationRequest() { TutorialManager::Instance()->displayTutorialConfirmationPopUp(); }

}  // namespace game
