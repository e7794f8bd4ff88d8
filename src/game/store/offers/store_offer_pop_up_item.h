#pragma once

#include "engine/scene/component.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/assets/named_asset.h"
#include "game/data/index.h"
#include "game/data/types/consumable_type.h"

#include <string>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class ConsumableDescription;
class StoreOfferPopUpController;
struct StoreOfferConsumableEntriesData;

/// One of the offers of a pop-up, which a tap buys at once. Each kind of goods derives its own.
class StoreOfferPopUpItem : public Component {
public:
    void describe(Fields& fields) override;
    void init(const std::string& offerId, Ref<StoreOfferPopUpController> popUpController);
    void onOfferClick();

protected:
    /// Finds the offer, and what the publisher sells it as; false hides it.
    virtual bool configureOfferData() = 0;
    /// Buys the offer; is called only when the player can pay.
    virtual void processOfferPurchase() = 0;

    std::string _offerId, _titleKey;
    NamedAsset _picture;
    Ref<GameBundle> _bundle;
    Ref<StoreOfferPopUpController> _popUpController;
    /// The story wants the offer to be seen.
    bool _isHighlighted = false;
    /// What the goods do: each layout has the one or the other.
    Ref<ConsumableDescription> _effect;
    Ref<Text> _descriptionText;

private:
    void showOffer();

    Ref<Text> _offerNameText, _offerPriceText, _quantityValue;
    Ref<Image> _offerImage;
    Ref<SceneObject> _offerHighlightObj;
};

/// Something to eat, or another consumable.
class StoreOfferPopUpItemConsumable : public StoreOfferPopUpItem {
protected:
    bool configureOfferData() override;
    void processOfferPurchase() override;

private:
    Routine UpdateCurrentAmount();

    RowPtr<StoreOfferConsumableEntriesData> _offer;
};

}  // namespace game
