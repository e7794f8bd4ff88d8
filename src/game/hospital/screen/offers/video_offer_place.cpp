/*
 * Waits until the hospital is the current scene, ties the button to its skin modes, then hands
 * control to the derived class's UpdateTimer. The skin handlers share one switch, which makes the
 * button interactable or not.
 */
#include "game/hospital/screen/offers/video_offer_place.h"

#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/core/widgets/single_touch_button.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_notifiers.h"

namespace game {

void VideoOfferPlace::describe(Fields& fields) { fields("_button", _button); }

Routine VideoOfferPlace::live() {
    const auto hospital = [] { return SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>(); };
    co_await until([hospital] { return bool(hospital()); });
    // The enabled() hook starts this routine each time, so the flag outlives a single run and
    // keeps the handlers from being added twice.
    if (!std::exchange(_followsSkinModes, true)) followSkinModes(*hospital());
    co_await UpdateTimer();
}

void VideoOfferPlace::followSkinModes(HospitalMainViewController& hospital) {
    hospital.Skins()->OnToggleHospitalPreviewMode.add(this, &VideoOfferPlace::OnPreviewMode);
    SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic.add(this, &VideoOfferPlace::OnDepartmentSkinChooseMechanic);
    SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic.add(
        this, &VideoOfferPlace::OnCancelDepartmentSkinChooseMechanic);
}

void VideoOfferPlace::EnableInteractiveItems(bool shouldEnable) {
    if (_button) _button->setInteractable(shouldEnable);
}

}  // namespace game
