#pragma once

#include "engine/scene/component.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/data/index.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct PackageItemData;

/// What came with a pack that was paid with real money, or as a present.
struct PurchaseRewardPopUpModel : PopUpModel {
    PurchaseRewardPopUpModel() {
        popUpIndex = PopUpSceneIndex::PurchaseRewardPopUp;
        buttonAcceptTextKey = "General/Message_Claim";
    }

    std::string titleLocKey;
    RowList<PackageItemData> packageItems;
};

/// One thing out of the pack.
class PurchaseRewardPopUpItem : public Component {
public:
    void describe(Fields& fields) override;
    /// `amount` is what a toy shows of the value; see `setAmount` of Image.
    void init(const std::string& rewardIconImage, const std::string& value, int amount);
    /// Shows one line of a pack that is still on offer.
    void init(const PackageItemData& line);

private:
    Ref<Image> rewardIcon;
    Ref<Text> rewardText;
    std::string _builderIcon;
    /// Supplies show as their toys, even where money and notes are small emoji; see `toySize` of Image.
    float _supplySize = 0;
};

/// Shows the player what they have just bought. Somebody new for the staff comes with their own card.
class PurchaseRewardPopUpController : public PopUpController {
public:
    /// Shows what has come with a pack. Nothing happens for a pack that the publisher doesn't know.
    static void ShowPackage(const std::string& productId);

    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    void initRewardItem(const PackageItemData& line);
    void initStaffItem(const std::string& staffId);
    void initItem(const std::string& picture, const PackageItemData& line);

    Ref<SceneObject> _gift, _staffRewardAnchor, _rewardItemAnchor;
    /// Templates
    std::string _rewardItemObject, _staffCard;
    /// Pictures, by `MissionRewardType` and by `TrainingItemTypes`.
    std::vector<std::string> purchaseRewardImageGroup, _purchaseRewardTrainingImageGroup;
    std::string _builderImage;
};

}  // namespace game
