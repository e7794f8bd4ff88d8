/*
 * Lets the player toggle a consumable on the brief and uses it up when the surgery begins. Each
 * toggle goes to the scene controller, so Init() has to come first. SetConsumableInUse() settles
 * the choice and locks the offer, after which UpdateConsumablesAmount() changes nothing.
 */
#include "game/surgery/brief/hypothermy_offer.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/boosts/consumable_manager.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<HypothermyOffer> registered;

}  // namespace

void HypothermyOffer::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_consumableHypothermyToggle, _consumableHypothermyText,
                                    _consumableHypothermyFeedbackObj, _HypotermyConsumableVFX, _storeButton));
    fields.method("ToggleHypothermy", this, &HypothermyOffer::ToggleHypothermy);
}

bool HypothermyOffer::hypothermyOn() const { return _consumableHypothermyToggle->isOn(); }

void HypothermyOffer::ToggleHypothermy(bool isOn) {
    if (isOn) AnalyticsManager::UIElementClicked("BRIE_006");
    _sceneController->ManageHypotermy(isOn);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    _HypotermyConsumableVFX->setActive(isOn);
}

void HypothermyOffer::UpdateConsumablesAmount() {
    // After the lock the text may read "-1", and a refresh would replace that and could make the
    // toggle usable again.
    if (_isLocked) return;
    const int amount = ConsumableManager::Instance()->GetHypothermyItemAmount();
    _consumableHypothermyText->setText(std::to_string(amount));
    // At 0 the toggle can't be used, but it isn't switched off, so SetConsumableInUse() checks the
    // amount again.
    _consumableHypothermyToggle->setInteractable(amount > 0);
}

bool HypothermyOffer::SetConsumableInUse() {
    const auto consumables = ConsumableManager::Instance();
    if (!hypothermyOn() || consumables->GetHypothermyItemAmount() <= 0) return false;
    consumables->SetConsumableUse(ConsumableType::Hypothermy);
    _consumableHypothermyFeedbackObj->setActive(true);
    _consumableHypothermyText->setText("-1");
    LockHypothermyState();
    return true;
}

// The toggle keeps its value, so hypothermyOn() still answers what was chosen.
void HypothermyOffer::LockHypothermyState() {
    _isLocked = true;
    _storeButton->setActive(false);
    _consumableHypothermyToggle->setInteractable(false);
}

}  // namespace game
