#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/backend/bridge/game_currency.h"
#include "game/data/index.h"
#include "game/data/types/department_type.h"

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

    StoreOfferState OfferState() const { return _offerState; }
    int Cost() const { return _cost; }
    DepartmentType DepartmentToBuild() const;

protected:
    void showStickers(const std::vector<std::string>& stickers);
    void showPrice(int cost, CurrencyTypes type);
    void showState();
    /// What the player is asked, and what the answers are called in reports: "STDP" for rooms.
    virtual const char* question() const { return "Store/Departments_Purchase_Confirmation"; }
    virtual std::string reportPrefix() const { return "STDP"; }
    /// The player wants it and can pay.
    virtual void accept();

private:
    void showNextDepartment();
    void ConfigureConfirmationGroup();

    void OnOfferClick();
    void OnAcceptOfferClick();
    void OnDeclineOfferClick();
    void OnPrerequisitesButtonPressed();
    void OnInfoButtonPressed();

protected:
    Ref<Text> _offerNameText, _offerDescriptionText, _offerPriceText, _offerAcceptPriceText, _offerOwnedText;
    Ref<Text> _offerActionTitleText;
    Ref<Image> _offerImage, _offerBackgroundImg;
    std::vector<Ref<Image>> _currencyImages;
    Ref<Button> _offerSelectionButton;
    /// The question that a tap opens, with one button or the other.
    Ref<SceneObject> _offerConfirmationObj, _offerConfirmationCanBuy, _offerConfirmationCannotBuy;
    /// One of them shows in the place of the price.
    Ref<SceneObject> _offerUnlockedObj, _offerLockedMaxInstanceContainer, _offerPrerequisiteLockedContainer;
    Ref<SceneObject> _promoStickerContainer;
    Ref<Image> _promoStickerImage;
    Ref<Text> _promoStickerLabel;
    /// Tints the picture of what can't be built.
    Color _offerLockedColor = Color::white();
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
    std::vector<Ref<ButtonHighlightController>> _guides;

    Ref<StoreScrollViewLogic> _storeViewLogic;

private:
    RowPtr<StoreOfferDepartmentsEntriesData> _row;
    RowPtr<DepartmentDataEntriesData> _currentDepartmentData;
    StoreOfferState _offerState = StoreOfferState::Buyable;
    CurrencyTypes _costType = CurrencyTypes::SoftCurrency;
    int _cost = 0, _ownedAmount = 0;
};

}  // namespace game
