/*
 * Fills the texts and pictures of an object that stands for one reward. The short `Init` only
 * unpacks a store entry into the long one, which does all the work and passes over components that
 * aren't set. Calling it again replaces what was shown before.
 */
#include "game/missions/rewards/reward_display_controller.h"

#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/assets/pictures.h"
#include "game/store/purchases/store_reward_entry.h"

namespace game {
namespace {

const Registered<RewardDisplayController> registered;

// An empty path switches off the whole object that carries the image, and a path given later
// switches it on again, so the same object can serve one reward with an icon and the next without.
void show(const Ref<Image>& image, const std::string& path, const std::string& bundle) {
    if (!image) return;
    image->object().setActive(!path.empty());
    showPicture(*image, {path, bundle});
}

}  // namespace

void RewardDisplayController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_title, _description, _image, _icon));
}

void RewardDisplayController::Init(const StoreRewardEntry& rewardData) {
    Init(rewardData.itemName, rewardData.itemDesc, rewardData.imagePath, rewardData.imageBundle,
         rewardData.iconImagePath, rewardData.iconImageBundle);
}

void RewardDisplayController::Init(const std::string& titleKey, const std::string& descriptionKey,
                                   const std::string& imagePath, const std::string& imageBundle,
                                   const std::string& iconPath, const std::string& iconBundle) {
    if (_title) _title->setKey(titleKey);
    if (_description) _description->setKey(descriptionKey);
    show(_image, imagePath, imageBundle);
    show(_icon, iconPath, iconBundle);
}

}  // namespace game
