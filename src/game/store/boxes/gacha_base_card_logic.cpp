/*
 * Drives a prize card through its animator, from lying still to showing its front. `created`
 * switches the animator off; `SetCardFlip` and `forceShowCardFront` switch it on and head for the
 * "Flip" state. Entering that state counts as the flip: `onStateEntered` then plays the sound and
 * raises `onFlip`, once per card. `isDuplicate` picks the sound, so it has to be set before that.
 */
#include "game/store/boxes/gacha_base_card_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<GachaBaseCardLogic> registered;

}  // namespace

void GachaBaseCardLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_currencyAnimator, _front, _rareBack));
    fields.method("SetCardFlip", this, &GachaBaseCardLogic::SetCardFlip);
}

void GachaBaseCardLogic::created() {
    ToggleAnimation(false);
    _currencyAnimator->stateEntered.add(this, &GachaBaseCardLogic::onStateEntered);
}

void GachaBaseCardLogic::ToggleAnimation(bool enable) { _currencyAnimator->setEnabled(enable); }

StaffInfoCard& GachaBaseCardLogic::showStaff(const std::string& staffCardTemplate, const StaffDataEntriesData& row) {
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(row.Stafftypeid);
    auto& card = World::get().instantiate(staffCardTemplate, _front.get()).require<StaffInfoCard>();
    // The ID is -1 when the profile has no staff member of this type.
    card.SetStaffInfo(staff ? staff->StaffID : -1,
                      DataManager::Instance()->StaffConfigurationDataMap.get(row.Stafftypeid));
    // The back shines already while it is still hidden who comes.
    if (row.STAFFRANK == StaffRank::GOLD || row.STAFFRANK == StaffRank::DIAMOND) _rareBack->setActive(true);
    card.SetEnergyInfo(true);
    card.showHappy(true);
    return card;
}

void GachaBaseCardLogic::SetCardFlip() {
    ToggleAnimation(true);
    // A card that has flipped gets no new trigger, so a further call doesn't turn it again.
    if (!_hasFlippedCard) _currencyAnimator->setTrigger("cardSelected");
}

void GachaBaseCardLogic::forceShowCardFront() {
    ToggleAnimation(true);
    // Starting at the clip's full length goes straight to its end, so no turning is seen.
    _currencyAnimator->play("Flip", _currencyAnimator->lengthOf("Flip"));
}

void GachaBaseCardLogic::onStateEntered(const std::string& state) {
    // The exchange runs only for "Flip", so other states leave the flag alone. It is set before
    // `onFlip`, whose listeners therefore see `hasFlipped()` as true.
    if (state != "Flip" || std::exchange(_hasFlippedCard, true)) return;
    AudioManager::Instance()->PlaySFX(isDuplicate ? AudioEventsType::GachaCardDuplicate
                                                  : AudioEventsType::GachaCardReveal);
    onFlip.raise();
}

}  // namespace game
