/*
 * Fills and opens the screen that celebrates a prize. Each ShowPrize first clears what the last
 * prize left, then sets a sprite, a given object or a copy of a template in the icon's place, and
 * finally starts describePrize. That routine writes the texts at once but activates the screen
 * only when scene loading has finished. The continue button runs the action stored with the prize,
 * or hides the screen if there is none.
 */
#include "game/missions/rewards/mission_complete_screen_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/assets/pictures.h"
#include "game/core/coroutine_runner.h"
#include "game/core/extensions.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/missions/rewards/reward_display_controller.h"

#include <utility>

namespace game {
namespace {

const Registered<MissionCompleteScreenLogic> registered;

}  // namespace

void MissionCompleteScreenLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_rewardIconImage, _pictureRim, _rewardTitleText, _rewardAmountText,
                                    _rewardMissionNameText, _rewardMissionDescText, _rewardAmountContainer,
                                    _perkGradient, _sunburstObj, _sunburstSpinLoopTime));
    fields.method("OnContinueClick", this, &MissionCompleteScreenLogic::OnContinueClick);
}

void MissionCompleteScreenLogic::Init() { object().setActive(false); }

// ---- What it looks like ----

void MissionCompleteScreenLogic::ShowPrize(const Prize& prize, const MissionRewardConfig::Sprite& rewardIcon) {
    // Comes first because it destroys the icon's children; in the overloads that show an object, a
    // later call would destroy the new display.
    begin(prize);
    if (rewardIcon) {
        // Stops a picture still loading for the icon from replacing this sprite when it arrives.
        // Without a sprite this is skipped, so a load begun by LoadImage carries on.
        AssetLoaderAsyncOperation::of(_rewardIconImage->object()).cancel();
        _rewardIconImage->setEnabled(true);
        _rewardIconImage->setAmount(prize.amount);
        rewardIcon->showOn(*_rewardIconImage);
    }
    CoroutineUtils::Start(describePrize(prize));
}

void MissionCompleteScreenLogic::ShowPrize(const Prize& prize, SceneObject& rewardObject) {
    // The object must not already hang below the icon, as begin destroys whatever does.
    begin(prize);
    rewardObject.setParent(&_rewardIconImage->object());
    place(rewardObject);
    CoroutineUtils::Start(describePrize(prize));
}

void MissionCompleteScreenLogic::ShowPrize(const Prize& prize, const TemplateAsset& rewardObject,
                                           const StoreRewardEntry* rewardData) {
    begin(prize);
    SceneObject& display = World::get().instantiate(rewardObject.name, &_rewardIconImage->object());
    place(display);
    if (auto* const texts = display.component<RewardDisplayController>(); texts && rewardData) texts->Init(*rewardData);
    CoroutineUtils::Start(describePrize(prize));
}

void MissionCompleteScreenLogic::begin(const Prize& prize) {
    _buttonAction = prize.buttonAction;
    spinSunburst();
    _rewardIconImage->object().destroyAllChildren();
    setShown(_pictureRim, true);
}

void MissionCompleteScreenLogic::spinSunburst() {
    // The exchange returns the old flag, so the first prize starts the tween and later ones leave
    // it turning.
    if (std::exchange(_sunburstIsAnimated, true)) return;
    // The angle runs to 180 and begins again at 0, which looks seamless only for a picture that is
    // the same after half a turn.
    Tweens::get().start(*_sunburstObj, 0.f, 180.f, _sunburstSpinLoopTime,
                        [sunburst = _sunburstObj](float angle) { sunburst->setLocalAngles({0, 0, angle}); },
                        {.loop = LoopMode::loop});
}

void MissionCompleteScreenLogic::place(SceneObject& display) {
    AssetLoaderAsyncOperation::of(_rewardIconImage->object()).cancel();
    _rewardIconImage->setEnabled(false);
    setShown(_pictureRim, false);
    display.setLocalPosition({0, 0, 0});
    display.setLocalScale({1, 1, 1});
}

void MissionCompleteScreenLogic::LoadImage(const std::string& imagePath, const std::string& imageBundle) {
    showPictureOrNothing(*_rewardIconImage, {imagePath, imageBundle});
}

// ---- What is said of it ----

Routine MissionCompleteScreenLogic::describePrize(Prize prize) {
    _rewardTitleText->setKey(prize.title);
    _rewardMissionNameText->setKey(prize.subtitle);
    _rewardMissionDescText->setKey(prize.description);
    // Formatting replaces the plain text that setKey has just put there.
    if (!prize.descParams.empty())
        _rewardMissionDescText->setText(formatText(localised(prize.description), prize.descParams));
    _rewardAmountText->setText(formatAmount(prize.amount));
    setShown(_rewardAmountContainer, prize.showAmount);
    if (_perkGradient) _perkGradient->setEnabled(prize.hasPerkBonus);
    // The player may have left it meanwhile.
    const Ref<SceneObject> screen = &object();
    // From here on use only the local Ref and no members, as the component may be gone once the
    // waits are over.
    co_await until([] { return !SceneTransitionManager::WaitingForAbLoad(); });
    co_await endOfFrame();
    if (screen) screen->setActive(true);
}

void MissionCompleteScreenLogic::OnContinueClick() {
    // Works on a copy, since the action may call ShowPrize, which assigns _buttonAction while the
    // action is still running.
    if (const auto action = _buttonAction)
        action();
    else
        object().setActive(false);
}

}  // namespace game
