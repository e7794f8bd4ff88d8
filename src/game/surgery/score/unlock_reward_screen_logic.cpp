/*
 * Makes an item for each reward in advance, and shows them all together later. `Init` hides the
 * screen, checks the lists and makes the items; `ShowUnlockedRewardScreen` then turns on the
 * canvas and starts their intros. `_availableRewards` links the two: it stays empty if there is
 * nothing to show, and `HasUnlockedContent` reads just that. The continue button leaves for the
 * hospital.
 */
#include "game/surgery/score/unlock_reward_screen_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/game_log.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/surgery/score/unlock_reward_item.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<UnlockRewardScreenLogic> registered;

constexpr const char* nothing = "None";

}  // namespace

void UnlockRewardScreenLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_unlockRewardCanvas, _unlockRewardAnimator, _unlockedContentContainer, _itemTemplate));
    fields.method("OnContinueButton", this, &UnlockRewardScreenLogic::OnContinueButton);
}

void UnlockRewardScreenLogic::Init(const std::vector<std::string>& paths, const std::vector<std::string>& bundles,
                                   const std::vector<std::string>& keys, const std::vector<std::string>& types) {
    ToggleCanvasMenu(false);
    // Only the first kind is compared with "None". Further back it would still become an item,
    // with neither title nor picture.
    if (paths.empty() || types.empty() || types.front() == nothing) return;
    // The lists are read by one index, so a shorter one would be read past its end. With 2 paths
    // and 1 key, no item is made at all.
    if (bundles.size() != paths.size() || keys.size() != paths.size() || types.size() != paths.size())
        return GameLog::LogError("Unlocked content: {} pictures, {} bundles, {} descriptions, {} kinds", paths.size(),
                                 bundles.size(), keys.size(), types.size());
    for (std::size_t i = 0; i < paths.size(); ++i) InitializeContentToUnlock(paths[i], bundles[i], keys[i], types[i]);
}

void UnlockRewardScreenLogic::InitializeContentToUnlock(const std::string& path, const std::string& bundle,
                                                        const std::string& key, const std::string& type) {
    auto& item = World::get().instantiate(_itemTemplate, _unlockedContentContainer.get()).require<UnlockRewardItem>();
    // The loader sits on the item's own object, so each item has one to itself.
    item.Init(item.object().add<AssetLoaderAsyncOperation>(), path, bundle, key, type);
    _availableRewards.push_back(&item);
}

bool UnlockRewardScreenLogic::isShown() const { return _unlockRewardCanvas->isEnabled(); }

void UnlockRewardScreenLogic::ToggleCanvasMenu(bool value) {
    _unlockRewardCanvas->setEnabled(value);
    _unlockRewardAnimator->object().setActive(value);
}

void UnlockRewardScreenLogic::ShowUnlockedRewardScreen() {
    ToggleCanvasMenu(true);
    for (const auto& reward : _availableRewards) reward->PlayIntroAnimation();
}

void UnlockRewardScreenLogic::OnContinueButton() {
    AudioManager::Instance()->StopCurrentMusic(true);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    HospitalMainViewController::GoToHospital();
}

}  // namespace game
