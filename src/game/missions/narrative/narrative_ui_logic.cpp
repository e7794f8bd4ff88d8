/*
 * Runs the dialogue box of a narrative: it types a line out, marks who speaks and switches the
 * buttons that lead on. Each line is also kept as finished text, so that a tap can complete the
 * typing at once; a tap after that makes a button hop instead. Callers choose which button leads
 * on, while the skip confirmation runs by itself as a timed routine.
 */
#include "game/missions/narrative/narrative_ui_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/game_log.h"
#include "game/missions/board/mission_call_to_action_sprite_config.h"
#include "game/profile/names_in_texts.h"
#include "game/ui/custom_tweener_manager.h"
#include "game/ui/hop.h"

namespace game {
namespace {

const Registered<NarrativeUiLogic> registered;

}  // namespace

void NarrativeUiLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_dialogLabelText, _characterNames, _characterNameTexts, _nextDialogButton, _callToActionButton,
                        _skipButton, _confirmButton, _callToActionImage, _animatedTextDuration, _confirmationTime));
    fields.method("OnRequestTextSkip", this, &NarrativeUiLogic::OnRequestTextSkip);
    fields.method("TriggerSkipConfirmation", this, &NarrativeUiLogic::TriggerSkipConfirmation);
}

void NarrativeUiLogic::ChangeDialogText(const std::string& key, const std::string& characterNameKey,
                                        NarrativeSceneDirection side) {
    // Without a key the box stays as it was: the text, the names and the stored line are left
    // alone.
    if (key.empty()) return GameLog::LogError("Invalid key for narrative!!");
    // The names are filled in before the text is stored, because skipTyping hands this same string
    // to the tweener as the finished line.
    _latestLabelContent = Constants::ParsePlayerHospitalAndPatientName(localised(key), "");
    CustomTweenerManager::Instance()->ExecuteTextAnimation(*_dialogLabelText, _latestLabelContent,
                                                           _animatedTextDuration);
    for (std::size_t i = 0; i < _characterNames.size(); ++i) {
        // A label is shown only if its index equals the side, and an empty name key hides them
        // all.
        _characterNames[i]->setActive(i == static_cast<std::size_t>(side) && !characterNameKey.empty());
        _characterNameTexts.at(i)->setKey(characterNameKey);
    }
}

bool NarrativeUiLogic::skipTyping() {
    const auto typing = CustomTweenerManager::Instance();
    if (!typing->HasAnimationInExecution(*_dialogLabelText)) return false;
    typing->ExecuteTextSkip(*_dialogLabelText, _latestLabelContent);
    return true;
}

void NarrativeUiLogic::OnRequestTextSkip() {
    // All is said: the way on is a button.
    if (!skipTyping()) hop(_nextDialogButton->isActive() ? *_nextDialogButton : *_callToActionButton);
}

void NarrativeUiLogic::SetNextDialogActivation(bool isActive) const { _nextDialogButton->setActive(isActive); }

// Leaves the next button alone. While both are active, OnRequestTextSkip picks the next button, so
// that one has to be hidden for this one to hop.
void NarrativeUiLogic::SetCallToActionButtonActivation(CallToActionType type) const {
    _callToActionButton->setActive(true);
    _callToActionImage->setPicture(MissionCallToActionSpriteConfig::GetSprite(type));
}

void NarrativeUiLogic::TriggerSkipConfirmation() { start(askWhetherToSkip()); }

Routine NarrativeUiLogic::askWhetherToSkip() {
    _skipButton->setActive(false);
    _confirmButton->setActive(true);
    co_await seconds(_confirmationTime);
    _confirmButton->setActive(false);
    _skipButton->setActive(true);
}

}  // namespace game
