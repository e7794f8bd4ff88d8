#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/data/index.h"
#include "game/hospital/screen/departments/price_view.h"

#include <string>

namespace engine {
class Button;
}

namespace game {

class SkinSceneController;
struct SkinDataEntriesData;

/// A skin (a look) in the skin store: its picture, and whether the player has it, wears it, or can buy it. A tap asks
/// what to do with it. This class is for skins of the whole hospital.
class SkinItemController : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<SkinDataEntriesData>& skinData, Ref<SkinSceneController> parentController);

    /// Brings the card in line with the profile and the wallet; a question that is open stays.
    virtual void RefreshDisplay();
    void setIsSelected(bool isSelected);
    /// Says that the skin can't be had, until the next refresh.
    void ResetOfferInformation();

protected:
    /// What the player has of a skin, and what is still to be had.
    struct State {
        bool isOwned = false;
        /// The skin is in use, so there is nothing more to do with it.
        bool isWorn = false;
        /// The hospital looks like this now.
        bool isCurrent = false;
        /// The player has the skin, but no department that could wear it.
        bool hasNoPlace = false;
        /// The skin is on offer: its price shows while the player doesn't have it.
        bool isAvailable = false;
        std::string amount;
    };
    void showRow(const std::string& skinId, const std::string& titleKey, const std::string& descKey,
                 const NamedAsset& picture);
    void InternalUIRefresh(const State& state);
    virtual bool canBeBought() const { return isPriced(); }
    virtual bool canBePreviewed() const { return true; }
    virtual void OnPreviewSkinTap();
    virtual void OnApplySkinTap();

    Ref<SkinSceneController> _parentController;

private:
    void OnSkinSelected();
    void OnCancelSkinSelected();
    void OnConfirmBuyTap();
    void OnNotEnoughCurrencyTap();
    Ref<GameBundle> bundle() const;
    bool isPriced() const { return _state.isAvailable && bundle(); }
    bool canBeSelected() const;
    void showPrice() const;
    void showQuestion() const;

    Ref<Text> _skinNameText, _skinDescriptionText, _skinOwnedText, _notEnoughCurrencyText;
    /// How many copies the price buys: on the card, and in the question.
    Ref<Text> _quantityValue, _amountToBuy;
    Ref<Image> _skinImage;
    Color _skinImageCurrentColor{0.5f, 0.5f, 0.5f, 1}, _skinImageNormalColor = Color::white();
    Ref<Button> _skinSelectionButton, _previewButton;
    /// One of them shows in the card's lower edge.
    Ref<SceneObject> _alreadyOwnedContainer, _currentlyActive, _noMoreSlots, _notOwnedContainer, _notAvailableContainer;
    PriceView _price;
    /// The question that a tap opens, and what can be answered.
    Ref<SceneObject> _skinConfirmationObj, _confirmationApplyObj, _skinConfirmationCanBuy, _skinConfirmationCannotBuy;

    RowPtr<SkinDataEntriesData> _skinData;
    /// The bundle that sells the skin has the same name.
    std::string _skinId;
    State _state;
    bool _isSelected = false;
};

}  // namespace game
