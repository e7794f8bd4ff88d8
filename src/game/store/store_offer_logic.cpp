#include "game/store/store_offer_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/data/naming.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/screen/departments/prerequisites_scene_models.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_room_information_controller.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"

namespace game {
namespace {

const Registered<StoreOfferLogic> registered;

std::string priceText(int price) { return price > 0 ? formatAmount(price) : localised("General/Message_Free"); }

}  // namespace

void StoreOfferLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_offerNameText, _offerDescriptionText, _offerPriceText, _offerAcceptPriceText, _offerOwnedText,
                        _offerActionTitleText, _offerImage, _offerBackgroundImg, _currencyImages, _offerSelectionButton,
                        _offerConfirmationObj, _offerConfirmationCanBuy, _offerConfirmationCannotBuy, _offerUnlockedObj,
                        _offerLockedMaxInstanceContainer, _offerPrerequisiteLockedContainer, _promoStickerContainer,
                        _promoStickerImage, _promoStickerLabel, _offerLockedColor, _prerequisitesValidator, _guides));
    fields.method("OnOfferClick", this, &StoreOfferLogic::OnOfferClick);
    fields.method("OnAcceptOfferClick", this, &StoreOfferLogic::OnAcceptOfferClick);
    fields.method("OnDeclineOfferClick", this, &StoreOfferLogic::OnDeclineOfferClick);
    fields.method("OnPrerequisitesButtonPressed", this, &StoreOfferLogic::OnPrerequisitesButtonPressed);
    fields.method("OnInfoButtonPressed", this, &StoreOfferLogic::OnInfoButtonPressed);
}

DepartmentType StoreOfferLogic::DepartmentToBuild() const { return _row->DEPARTMENTTYPE; }

// What the player sees

void StoreOfferLogic::Init(const RowPtr<StoreOfferDepartmentsEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic) {
    _row = row;
    _storeViewLogic = viewLogic;
    _offerNameText->setText(localised(row->Titlekey));
    _offerDescriptionText->setText(localised(row->Desckey));
    _offerImage->setPicture("pictures/toys/" + row->Offerid + "-good.dds");
    if (const auto color = parseColor(row->Offercardcolorbackground)) _offerBackgroundImg->setColor(*color);
    if (const auto color = parseColor(row->Offercardcolorborder)) _offerBackgroundImg->setBottomColor(*color);
    showStickers(row->Stickerstodisplay);
    _currentDepartmentData = DataManager::Instance()->RoomsTypeDataMap.get(row->DEPARTMENTTYPE);
    if (_currentDepartmentData)
        showNextDepartment();
    else
        _offerState = StoreOfferState::NotAvailable;
    showState();
    for (const auto& guide : _guides) guide->Initialize(enumName(row->DEPARTMENTTYPE));
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void StoreOfferLogic::showNextDepartment() {
    const DepartmentType type = _row->DEPARTMENTTYPE;
    _ownedAmount = ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(type, onlyWing);
    const int most = static_cast<int>(_currentDepartmentData->Reputationlimits.size());
    _offerOwnedText->setText(fmt::format("{}/{}", std::min(_ownedAmount + 1, most), most));
    if (_ownedAmount >= most) {
        _offerState = StoreOfferState::StockCapReached;
        return;
    }
    const auto bundle = GameData::Bundles()->get(Naming::Conventions::DepartmentStoreId(type, _ownedAmount));
    showPrice(DepartmentGridLogic::GetDepartmentCost(type, _ownedAmount),
              bundle ? bundle->BundlePrice().currency : CurrencyTypes::SoftCurrency);
    _prerequisitesValidator->InitPrerequisitesData(*_currentDepartmentData, _ownedAmount + 1);
    if (!_prerequisitesValidator->AreAllPrerequisitesDone()) _offerState = StoreOfferState::NotReputationEnough;
}

void StoreOfferLogic::showPrice(int cost, CurrencyTypes type) {
    _cost = cost;
    _costType = type;
    _offerPriceText->setText(priceText(cost));
    _offerAcceptPriceText->setText(priceText(cost));
    for (const auto& icon : _currencyImages) {
        icon->setPicture(signOf(type));
        icon->object().setActive(cost > 0);
    }
}

void StoreOfferLogic::showState() {
    const bool isOpen = _offerState == StoreOfferState::Buyable;
    _offerSelectionButton->setInteractable(isOpen);
    _offerImage->setColor(isOpen ? Color::white() : _offerLockedColor);
    _offerLockedMaxInstanceContainer->setActive(_offerState == StoreOfferState::StockCapReached);
    _offerPrerequisiteLockedContainer->setActive(_offerState == StoreOfferState::NotReputationEnough);
    _offerUnlockedObj->setActive(isOpen);
    _offerConfirmationObj->setActive(false);
}

void StoreOfferLogic::showStickers(const std::vector<std::string>& stickers) {
    _promoStickerContainer->setActive(false);
    for (const std::string& id : stickers) {
        const auto sticker = DataManager::Instance()->StoreOfferStickerEntriesDataMap.get(id);
        if (!sticker || sticker->STOREOFFERSTICKERTYPE != StoreOfferStickerType::PROMOTION) continue;
        _promoStickerLabel->setText(localised(sticker->Labelkey));
        if (const auto color = parseColor(sticker->Stickerbgcolor)) _promoStickerImage->setColor(*color);
        _promoStickerContainer->setActive(true);
    }
}

void StoreOfferLogic::ConfigureConfirmationGroup() {
    const bool canBuy = _offerState == StoreOfferState::Buyable;
    const char* missing =
        _costType == CurrencyTypes::HardCurrency ? "Store/Message_NotEnoughHCTitle" : "Store/Message_NotEnoughSCTitle";
    _offerActionTitleText->setText(localised(canBuy ? question() : missing));
    _offerConfirmationCanBuy->setActive(canBuy);
    _offerConfirmationCannotBuy->setActive(!canBuy);
}

void StoreOfferLogic::ResetOfferInformation() {
    if (!_offerConfirmationObj->isSelfActive()) return;
    _offerConfirmationObj->setActive(false);
    _offerUnlockedObj->setActive(true);
}

// What the player does

void StoreOfferLogic::OnOfferClick() {
    const int balance = GameData::Currencies()->get(_costType)->CurrentAmount();
    _offerState = balance < _cost ? StoreOfferState::NotCashEnough : StoreOfferState::Buyable;
    ConfigureConfirmationGroup();
    _offerUnlockedObj->setActive(false);
    _offerConfirmationObj->setActive(true);
    _storeViewLogic->OnOfferClick(*this);
    AudioManager::Instance()->PlaySFX(_offerState == StoreOfferState::Buyable ? AudioEventsType::ButtonSelectHospital
                                                                              : AudioEventsType::ButtonCancel);
}

void StoreOfferLogic::OnAcceptOfferClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    if (_offerState == StoreOfferState::Buyable)
        accept();
    else
        _storeViewLogic->ContentLogic()->SetStoreTabFromType(
            _costType == CurrencyTypes::SoftCurrency ? StoreTabsType::Consumables : StoreTabsType::Currencies);
    ResetOfferInformation();
}

void StoreOfferLogic::accept() { _storeViewLogic->OnAcceptOfferClick(*this); }

void StoreOfferLogic::OnDeclineOfferClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    ResetOfferInformation();
    AnalyticsManager::UIElementClicked(reportPrefix() + "_001");
}

void StoreOfferLogic::OnInfoButtonPressed() {
    AnalyticsManager::UIElementClicked("STDP_006");
    const auto model = std::make_shared<StoreRoomInformationSceneModel>();
    model->departmentType = _row->DEPARTMENTTYPE;
    SceneTransitionManager::Instance()->AddSceneAsync(model);
}

void StoreOfferLogic::OnPrerequisitesButtonPressed() {
    AnalyticsManager::UIElementClicked("STDP_007");
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    const auto model = std::make_shared<DepartmentPrerequisitesSceneModel>();
    model->CurrentDepartmentConfigData = _currentDepartmentData;
    model->DepartmentInstanceToCheck = _ownedAmount + 1;
    model->PrerequisiteValidator = _prerequisitesValidator;
    SceneTransitionManager::Instance()->AddSceneAsync(model);
}

}  // namespace game
