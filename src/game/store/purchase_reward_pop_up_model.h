#pragma once

#include "game/data/index.h"
#include "game/ui/pop_up_model.h"

#include <string>

namespace game {

struct PackageItemData;

/// What came with a pack that was paid with money.
struct PurchaseRewardPopUpModel : PopUpModel {
    PurchaseRewardPopUpModel() { popUpIndex = PopUpSceneIndex::PurchaseRewardPopUp; }

    std::string titleLocKey;
    RowList<PackageItemData> packageItems;
};

}  // namespace game
