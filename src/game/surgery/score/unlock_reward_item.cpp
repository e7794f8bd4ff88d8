/*
 * Shows one reward of a surgery as a picture, a title and a description. `Init` fills it in and
 * leaves it hidden while the given loader is asked for the picture; `PlayIntroAnimation` makes it
 * visible later. The kind of reward is a string, and it alone decides which of the two pictures
 * and titles is used.
 */
#include "game/surgery/score/unlock_reward_item.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"

namespace game {
namespace {

const Registered<UnlockRewardItem> registered;

constexpr const char* c_unlockRewardTypeDept = "Department";
constexpr const char* c_unlockRewardTypeOp = "Operation";
constexpr const char* c_unlockRewardTypeDeptTitle = "SurgeryMenus/Menu_Unlock_Reward_Dept_Title";
constexpr const char* c_unlockRewardTypeOpTitle = "SurgeryMenus/Menu_Unlock_Reward_Op_Title";

}  // namespace

void UnlockRewardItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(unlockedContentAnimator, unlockedDepartmentImg, unlockedOperationImg,
                                    unlockedContentTypeTitle, unlockedContentDescription));
}

void UnlockRewardItem::Init(AssetLoaderAsyncOperation& screenLoader, const std::string& rewardImgPath,
                            const std::string& rewardImgBundleName, const std::string& rewardLocKey,
                            const std::string& unlockedContentType) {
    const bool isDepartment = unlockedContentType == c_unlockRewardTypeDept;
    const bool isOperation = unlockedContentType == c_unlockRewardTypeOp;
    unlockedDepartmentImg->object().setActive(isDepartment);
    unlockedOperationImg->object().setActive(isOperation);
    unlockedContentDescription->setKey(rewardLocKey);
    object().setActive(false);
    // A kind that is neither of the two leaves only the description: both pictures are off, the
    // title is emptied and nothing is loaded.
    if (!isDepartment && !isOperation) return unlockedContentTypeTitle->setText("");
    unlockedContentTypeTitle->setKey(isDepartment ? c_unlockRewardTypeDeptTitle : c_unlockRewardTypeOpTitle);
    screenLoader.LoadAssetIntoImage(isDepartment ? unlockedDepartmentImg : unlockedOperationImg, rewardImgPath,
                                    rewardImgBundleName);
}

void UnlockRewardItem::PlayIntroAnimation() {
    // The animator is switched on before the object, so the item doesn't become visible here
    // without its animation.
    unlockedContentAnimator->setEnabled(true);
    object().setActive(true);
}

}  // namespace game
