#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/core/game.h"
#include "game/hospital/screen/departments/price_view.h"
#include "game/profile/records/profile_purchase_data.h"

#include <memory>
#include <string>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class ConsumableDescription;
class StaffInfoCard;
struct StaffDataEntriesData;

/// One half of "Two offers for you" (`PopupOffer`): its price, what it saves, and a button that works once.
class PopupOfferItem : public Component {
public:
    void describe(Fields& fields) override;

    void init(const std::string& offerId, const std::shared_ptr<ProfilePopupOfferData>& offer);
    void onOfferClick();
    /// For who has asked for the offers: their buttons needn't wait until the stall was seen.
    void sellAtOnce();

protected:
    /// Shows the offer, and answers the bundle that it is sold as; none for an unknown offer.
    virtual Ref<GameBundle> configureOfferData(const std::string& offerId) = 0;
    virtual bool isStaff() const = 0;
    virtual void setBoughtState(bool bought);
    bool isBought() const { return isStaff() ? _offer->boughtStaff : _offer->boughtConsumable; }

    /// What the offer saves, in percent; 0 for no badge.
    void configureSale(int saleValue);
    /// The key of a text; empty for no ribbon.
    void configureRibbon(const std::string& text);

    Ref<GameBundle> _bundle;

private:
    void showOffer();

    Ref<SceneObject> _offerContainer, _saleContainer, _ribbonContainer, _boughtContainer, _priceTagContainer;
    Ref<Text> _offerPriceText, _saleText, _ribbonText;
    Ref<Image> _offerPriceIcon;
    Ref<Button> _offerPurchaseButton;
    /// Shows the price until the button does.
    PriceView _priceTag;

    std::string _offerId;
    std::shared_ptr<ProfilePopupOfferData> _offer;
    bool _hasSale = false, _hasRibbon = false;
};

/// The half that offers a staff member.
class PopupOfferItemStaff : public PopupOfferItem {
public:
    void describe(Fields& fields) override;

protected:
    Ref<GameBundle> configureOfferData(const std::string& offerId) override;
    bool isStaff() const override { return true; }
    void setBoughtState(bool bought) override;

private:
    /// Tells what a colleague brings who is here already.
    void showKnown(const StaffDataEntriesData& person);

    Ref<StaffInfoCard> _staffCard;
    /// What the person's training is worth, in percent.
    Ref<Text> SkillBoostValue, EmpathyBoostValue;
    Ref<SceneObject> _duplicatedContainer;
    Ref<Text> _duplicatedText;
};

/// The half that offers goods: a consumable, a currency, or a box of prizes.
class PopupOfferItemConsumable : public PopupOfferItem {
public:
    void describe(Fields& fields) override;

protected:
    Ref<GameBundle> configureOfferData(const std::string& offerId) override;
    bool isStaff() const override { return false; }

private:
    Ref<Text> _offerNameText, _offerDescriptionText, _quantityValue;
    Ref<Image> _offerImage;
    Ref<ConsumableDescription> _effect;
};

}  // namespace game
