#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/core/scenes/attractor_type.h"
#include "game/data/index.h"
#include "game/data/types/department_type.h"
#include "game/store/store_price.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class DepartmentPrerequisiteValidationLogic;
class StoreScrollViewLogic;
struct DepartmentDataEntriesData;
struct StoreOfferDepartmentsEntriesData;
struct StoreOfferRow;

/// Whether the player can have an offer of the store, and why not.
NAMED_ENUM(StoreOfferState, Buyable, NotCashEnough, NotReputationEnough, StockCapReached, NotAvailable, Max)

/// An offer of the store: a room with its picture, its price, and how many of it there are. A tap asks whether the
/// player wants it, or tells what is missing. Other kinds of goods derive their own.
class StoreOfferLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<StoreOfferDepartmentsEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic);
    /// Closes the question.
    void ResetOfferInformation();
    /// Marks what the player comes for.
    void HighlightOffer(bool shouldHighlight);

    StoreOfferState OfferState() const { return _offerState; }
    const StorePrice& Price() const { return _price; }
    int Cost() const { return _price.toPay; }
    DepartmentType DepartmentToBuild() const;

protected:
    /// Texts, picture, colours, stickers, and whether the story wants the offer to be seen.
    void showGoods(const StoreOfferRow& row, const NamedAsset& picture, const std::string& description);
    void showStickers(const std::vector<std::string>& stickers);
    void showHighlight(const std::vector<int>& storySteps, const std::vector<std::string>& missions);
    void showPrice(const StorePrice& price);
    void showState();
    /// What has been bought flies to the player's counter.
    void flyToCounter(AttractorType type);
    /// What the player is asked, and what the answers are called in reports: "STDP" for rooms.
    virtual const char* question() const { return "Store/Departments_Purchase_Confirmation"; }
    virtual std::string reportPrefix() const { return "STDP"; }
    /// The player wants it and can pay.
    virtual void accept();
    virtual void OnOfferClick();
    virtual void OnInfoButtonPressed();
    /// For goods without a screen of their own: the question tells what they are.
    void openQuestion();

private:
    void showNextDepartment();
    void ConfigureConfirmationGroup();

    void OnAcceptOfferClick();
    void noteForReports() const;
    void OnDeclineOfferClick();
    void OnPrerequisitesButtonPressed();

protected:
    Ref<Text> _offerNameText, _offerDescriptionText, _offerPriceText, _offerAcceptPriceText, _offerOwnedText;
    /// Crossed out beside a lower one.
    Ref<Text> _offerIsSaleOldPriceText;
    Ref<Text> _offerActionTitleText;
    Ref<Image> _offerImage, _offerBackgroundImg;
    std::vector<Ref<Image>> _currencyImages;
    Ref<Button> _offerSelectionButton;
    /// The question that a tap opens, with one button or the other.
    Ref<SceneObject> _offerConfirmationObj, _offerConfirmationCanBuy, _offerConfirmationCannotBuy;
    /// One of them shows in the place of the price.
    Ref<SceneObject> _offerUnlockedObj, _offerLockedMaxInstanceContainer, _offerPrerequisiteLockedContainer;
    Ref<Text> _offerLockedMaxInstanceText;
    Ref<SceneObject> _offerHighlightObj;
    Ref<Image> _borderStickerImage;
    /// One sticker at a time: a promotion, extra value, or what a sale saves.
    Ref<SceneObject> _promoStickerContainer;
    Ref<Image> _promoStickerImage;
    Ref<Text> _promoStickerLabel;
    /// Tints the picture of what can't be built.
    Color _offerLockedColor = Color::white();
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
    std::vector<Ref<ButtonHighlightController>> _guides;

    Ref<StoreScrollViewLogic> _storeViewLogic;
    StoreOfferState _offerState = StoreOfferState::Buyable;

private:
    RowPtr<StoreOfferDepartmentsEntriesData> _row;
    RowPtr<DepartmentDataEntriesData> _currentDepartmentData;
    StorePrice _price;
    int _ownedAmount = 0;
};

}  // namespace game
