#include "game/store/store_offer_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/assets/pictures.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/data/naming.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/screen/departments/prerequisites_scene_models.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_manager.h"
#include "game/missions/passive_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_controller.h"
#include "game/store/store_room_information_controller.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"
#include "platform/crash_reporter.h"

#include <algorithm>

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
                        _offerIsSaleOldPriceText, _offerLockedMaxInstanceText, _offerHighlightObj, _borderStickerImage,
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
    showGoods(*row, {row->Iconname, row->Iconbundle}, localised(row->Desckey));
    _currentDepartmentData = DataManager::Instance()->RoomsTypeDataMap.get(row->DEPARTMENTTYPE);
    if (_currentDepartmentData)
        showNextDepartment();
    else
        _offerState = StoreOfferState::NotAvailable;
    if (_ownedAmount > 0) HighlightOffer(false);
    showState();
    for (const auto& guide : _guides) guide->Initialize(enumName(row->DEPARTMENTTYPE));
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void StoreOfferLogic::showGoods(const StoreOfferRow& row, const NamedAsset& picture, const std::string& description) {
    _offerNameText->setText(localised(row.Titlekey));
    _offerDescriptionText->setText(description);
    showPictureOrNothing(*_offerImage, picture);
    if (const auto color = parseColor(row.Offercardcolorbackground)) _offerBackgroundImg->setColor(*color);
    if (const auto color = parseColor(row.Offercardcolorborder)) _offerBackgroundImg->setBottomColor(*color);
    showStickers(row.Stickerstodisplay);
    showHighlight(row.Ftuemissionstohighlight, row.Ftuemissionsidtohighlight);
}

void StoreOfferLogic::showHighlight(const std::vector<int>& storySteps, const std::vector<std::string>& missions) {
    const auto isActive = [](const std::string& mission) {
        return mission != "NONE" && (MissionManager::Instance()->isMissionActive(mission) ||
                                     PassiveMissionManager::Instance()->isMissionActive(mission));
    };
    const int step = ProfileManager::Instance()->LocalProfileData->MainNarrativeThread;
    HighlightOffer(std::ranges::count(storySteps, step) > 0 || std::ranges::any_of(missions, isActive));
}

void StoreOfferLogic::HighlightOffer(bool shouldHighlight) { _offerHighlightObj->setActive(shouldHighlight); }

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
    StorePrice price = bundle ? StorePrice::of(*bundle) : StorePrice();
    price.toPay = DepartmentGridLogic::GetDepartmentCost(type, _ownedAmount);
    showPrice(price);
    _prerequisitesValidator->InitPrerequisitesData(*_currentDepartmentData, _ownedAmount + 1);
    if (!_prerequisitesValidator->AreAllPrerequisitesDone()) _offerState = StoreOfferState::NotReputationEnough;
}

void StoreOfferLogic::showPrice(const StorePrice& price) {
    _price = price;
    _offerPriceText->setText(priceText(price.toPay));
    _offerAcceptPriceText->setText(priceText(price.toPay));
    for (const auto& icon : _currencyImages) {
        icon->setPicture(signOf(price.currency));
        icon->object().setActive(price.toPay > 0);
    }
    const bool isReduced = price.discount() > 0;
    _offerIsSaleOldPriceText->object().setActive(isReduced);
    if (!isReduced) return;
    _offerIsSaleOldPriceText->setText(formatAmount(price.full));
    _promoStickerLabel->setText(fmt::format("-{}%", price.percentOff()));
    _promoStickerContainer->setActive(true);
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

void StoreOfferLogic::flyToCounter(AttractorType type) {
    _storeViewLogic->ContentLogic()->SceneController()->PlayUiVfx(object(), type, false);
}

void StoreOfferLogic::showStickers(const std::vector<std::string>& stickers) {
    _promoStickerContainer->setActive(false);
    _borderStickerImage->object().setActive(false);
    for (const std::string& id : stickers) {
        const auto sticker = DataManager::Instance()->StoreOfferStickerEntriesDataMap.get(id);
        if (!sticker) continue;
        const auto color = parseColor(sticker->Stickerbgcolor);
        if (sticker->STOREOFFERSTICKERTYPE == StoreOfferStickerType::BORDER) {
            if (color) _borderStickerImage->setBorderColor(*color);
            _borderStickerImage->object().setActive(true);
            continue;
        }
        _promoStickerLabel->setText(localised(sticker->Labelkey));
        if (color) _promoStickerImage->setColor(*color);
        _promoStickerContainer->setActive(true);
    }
}

void StoreOfferLogic::ConfigureConfirmationGroup() {
    const bool canBuy = _offerState == StoreOfferState::Buyable;
    const char* missing = _price.currency == CurrencyTypes::HardCurrency ? "Store/Message_NotEnoughHCTitle"
                                                                         : "Store/Message_NotEnoughSCTitle";
    _offerActionTitleText->setText(localised(canBuy ? question() : missing));
    _offerConfirmationCanBuy->setActive(canBuy);
    _offerConfirmationCannotBuy->setActive(!canBuy);
}

void StoreOfferLogic::ResetOfferInformation() {
    if (!_offerConfirmationObj->isSelfActive()) return;
    _offerConfirmationObj->setActive(false);
    _offerUnlockedObj->setActive(true);
    HighlightOffer(false);
}

// What the player does

void StoreOfferLogic::OnOfferClick() {
    openQuestion();
    AudioManager::Instance()->PlaySFX(_offerState == StoreOfferState::Buyable ? AudioEventsType::ButtonSelectHospital
                                                                              : AudioEventsType::ButtonCancel);
}

void StoreOfferLogic::openQuestion() {
    if (_offerState == StoreOfferState::NotAvailable) return;
    _offerState = _price.canBePaid() ? StoreOfferState::Buyable : StoreOfferState::NotCashEnough;
    ConfigureConfirmationGroup();
    _offerUnlockedObj->setActive(false);
    _offerConfirmationObj->setActive(true);
    _storeViewLogic->OnOfferClick(*this);
}

void StoreOfferLogic::OnAcceptOfferClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    if (_offerState == StoreOfferState::Buyable) {
        noteForReports();
        accept();
    } else {
        _storeViewLogic->ContentLogic()->LeadToMoreOf(_price.currency);
    }
    ResetOfferInformation();
}

void StoreOfferLogic::noteForReports() const {
    using platform::CrashReporter;
    CrashReporter::SetKeyValue("Event", "StoreScrollViewLogic");
    CrashReporter::SetKeyValue("PlayerLevel",
                               std::to_string(ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level));
    CrashReporter::SetKeyValue("Entry", object().name);
    CrashReporter::SetKeyValue("Cost", std::to_string(Cost()));
    GameLog::Log("Click on offer id {}, tab {}", object().name, enumName(_storeViewLogic->ContentLogic()->ShownTab()));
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
