#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/core/scenes/attractor_type.h"
#include "game/store/store_price.h"
#include "game/ui/models/store_scene_model.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Button;
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class StoreScrollViewLogic;
struct StoreOfferRow;

/// Whether the player can have an offer of the store, and why not.
NAMED_ENUM(StoreOfferState, Buyable, NotCashEnough, NotReputationEnough, StockCapReached, NotAvailable, Max)

/// An offer (`StoreOfferLogic`) is a card of the store, with a picture and a price. A tap asks whether the player wants
/// it, or tells what is missing; its "i" tells what it is. Each kind of goods derives its own.
class StoreOfferLogic : public Component {
public:
    void describe(Fields& fields) override;
    /// Fills the card. One whose goods or price nobody knows can't be tapped.
    void Init(StoreTabsType tabsType, const std::string& offerId, Ref<StoreScrollViewLogic> viewLogic);

    /// Whether the card asks if the player wants the offer.
    bool isAsking() const { return _offerConfirmationObj->isActive(); }
    /// Closes that question.
    void ResetOfferInformation();
    /// Closes the card's information panel at once.
    void HideInfoButton();
    /// Marks what the player comes for.
    void HighlightOffer(bool shouldHighlight);
    /// Orders the goods, which the player wants and can pay.
    virtual void buy() {}

    const std::string& OfferId() const { return _storeOfferId; }
    StoreOfferState OfferState() const { return _offerState; }
    const StorePrice& Price() const { return _price; }
    int Cost() const { return _price.toPay; }

protected:
    /// Looks the goods up and shows them; answers whether the player can have them.
    virtual StoreOfferState showOffer() { return StoreOfferState::NotAvailable; }
    virtual void OnOfferClick();
    /// Opens or closes the card's own panel, unless the goods have a screen that tells more.
    virtual void showInformation();

    // What the kinds of goods fill their cards with
    void showTexts(const std::string& title, const std::string& description);
    void showGoods(const NamedAsset& picture);
    /// Colours, stickers, and whether the story wants the offer to be seen.
    void showLook(const StoreOfferRow& row);
    void showHighlight(const std::vector<int>& storySteps, const std::vector<std::string>& missions);
    /// Shows how much is on offer. `sign` is the picture of its currency; empty for other goods.
    void showAmount(int amount, const std::string& sign = "");
    void showPrice(const StorePrice& price);
    /// For what isn't paid with cash or gems.
    void showPrice(const std::string& text, bool isSale);
    void showState(StoreOfferState state);

    /// What has been bought flies to the player's counter.
    void flyToCounter(AttractorType type);
    void playSelectSound() const;

    Ref<Text> _offerNameText, _quantityValue;
    Ref<Image> _offerBackgroundImg, _quantityBackgroundImg;
    /// Shows in the place of the price while no more can be had.
    Ref<Text> _offerLockedMaxInstanceText;
    std::vector<Ref<ButtonHighlightController>> _guides;
    Ref<StoreScrollViewLogic> _storeViewLogic;

private:
    struct Sticker {
        Ref<Image> image;
        Ref<Text> label;

        void describe(Fields& fields);
    };

    void setStoreOfferColors(const std::string& background, const std::string& border, const std::string& quantityBg);
    void checkOfferStickersDisplay(const std::vector<std::string>& stickersToDisplayIds);
    void DisplayStickersContainers(bool shouldDisplay);
    void ConfigureConfirmationGroup();

    void OnAcceptOfferClick();
    void OnDeclineOfferClick();
    void OnInfoButtonPressed();

    /// The description, in the information panel and in the question.
    std::vector<Ref<Text>> _offerDescriptionTexts;
    Ref<Text> _offerPriceText, _offerAcceptPriceText, _offerActionTitleText;
    /// Colours the price that a perk has lowered.
    Ref<TextGradient> _perkBonusGradient;
    Ref<Image> _offerImage, _offerBorderImg, _quantityIcon;
    std::vector<Ref<Image>> _currencyImages;
    Ref<Button> _offerSelectionButton;
    /// The question that a tap opens, with one button or the other.
    Ref<SceneObject> _offerConfirmationObj, _offerConfirmationCanBuy, _offerConfirmationCannotBuy;
    /// The price, or what shows in its place.
    Ref<SceneObject> _offerUnlockedObj, _offerLockedMaxInstanceContainer;
    Ref<SceneObject> _offerIsSaleObj, _offerHighlightObj;
    Ref<Text> _offerIsSalePercentageText;
    /// The usual price, crossed out beside a lower one.
    Ref<Text> _offerIsSaleOldPriceText;
    Sticker _promoSticker, _extraValueSticker;
    Ref<Image> _borderStickerImage;
    /// Has the triggers "Show", "Hide" and "Idle".
    Ref<Animator> _infoButtonAnimator;
    /// Tints the picture of what can't be had.
    Color _offerLockedColor = Color::white();

    StoreTabsType _storeTabsType = StoreTabsType::Max;
    std::string _storeOfferId;
    StoreOfferState _offerState = StoreOfferState::NotAvailable;
    StorePrice _price;
    bool _isInfoDisplayed = false;
};

}  // namespace game
