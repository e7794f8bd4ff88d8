/*
 * Builds the screen that tells what a box can hold and how likely it is. `InitSequence` takes the
 * box's row from the model, sets the headings and creates one collection for each rate that
 * `GachaRates` yields; a collection in turn creates its pictures of items and portraits of staff.
 * The model is kept until `OnDispose`, which uses it to tell whoever opened the screen that it has
 * closed.
 */
#include "game/store/store_gacha_information_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/staff_tables.h"
#include "game/store/gacha_rates.h"
#include "game/ui/tooltip_staff_presenter.h"

namespace game {
namespace {

const Registered<TooltipItemPresenter> registeredItem;
const Registered<TooltipItemCollectionPresenter> registeredCollection;
const Registered<StoreGachaInformationController> registered;

}  // namespace

// ---- One thing ----

void TooltipItemPresenter::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_imagePresenter, _amountPresenter));
}

void TooltipItemPresenter::Initialize(const std::string& picture, int amount) {
    showPicture(*_imagePresenter, {picture});
    _amountPresenter->setText(formatAmount(amount));
}

// ---- A collection ----

void TooltipItemCollectionPresenter::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_percentageText, _percentageGradient, _itemPresenterParent, _itemPresenter, _staffPresenter));
}

void TooltipItemCollectionPresenter::Initialize(const std::string& collectionID, double percentage, bool hasPerk) {
    // Rate and gradient are set before the collection is looked up, so an unknown ID still shows
    // its percentage, with nothing beneath it.
    _percentageText->setText(GachaRates::text(percentage));
    _percentageGradient->setEnabled(hasPerk);
    const auto data = DataManager::Instance();
    const auto collection = data->GachaItemCollectionData.get(collectionID);
    if (!collection) return;
    const auto add = [this](const std::string& name) -> SceneObject& {
        return World::get().instantiate(name, _itemPresenterParent.get());
    };
    // Pictures and amounts are parallel lists: picture 0 goes with amount 0. Too few amounts make
    // `at` throw, while surplus ones are ignored.
    for (std::size_t i = 0; i < collection->Itemimagepaths.size(); ++i)
        add(_itemPresenter)
            .require<TooltipItemPresenter>()
            .Initialize(collection->Itemimagepaths[i], collection->Itemamount.at(i));
    // One rank serves the whole collection. If the row's value yields none, or yields `NONE`, the
    // portraits keep the look they were created with, as their `Initialize` isn't called.
    const auto rank = enumValue<CustomStaffRank>(collection->Customstaffrank);
    for (const std::string& id : collection->Stafftoshow) {
        const auto staff = data->StaffConfigurationDataMap.get(id);
        // An ID that the staff table doesn't know is left out, and the others still appear.
        if (!staff) continue;
        auto& portrait = add(_staffPresenter).require<TooltipStaffPresenter>();
        showPicture(*portrait.ImagePresenter, {staff->Staffcollectioniconname, staff->Staffcollectioniconabpackage});
        if (rank && rank != CustomStaffRank::NONE) portrait.Initialize(*rank);
    }
}

// ---- The screen ----

void StoreGachaInformationController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_screenTitle, _screenDescription, _screenRates, _gachaContentParent, _itemPresenter));
}

Routine StoreGachaInformationController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _sceneModel = model;
    // Set before the model's type is checked: with a model of another kind the screen stays
    // without content, and a second call doesn't try again.
    _isInitialized = true;
    const auto information = std::dynamic_pointer_cast<StoreGachaScrolleableInformationModel>(model);
    if (!information) co_return;
    // The model has to bring a tooltip, since it is read without a check. `information` keeps the
    // model alive while the collections are made.
    const GachaTooltipData& box = *information->tooltip;
    _screenTitle->setKey(box.Slottooltiptitlekey);
    _screenDescription->setKey(box.Slottooltipdesckey);
    _screenRates->setKey("Store/Tooltip_Rate_Title");
    // The number of rates decides how many collections appear. IDs and golden marks are read at
    // the same index, so both lists must be at least as long, or `at` throws. The gradient needs a
    // golden mark and luck together: a mark of 1 with a luck of 0 stays plain.
    const std::vector<double> rates = GachaRates::of(box);
    for (std::size_t i = 0; i < rates.size(); ++i)
        World::get()
            .instantiate(_itemPresenter, _gachaContentParent.get())
            .require<TooltipItemCollectionPresenter>()
            .Initialize(box.Gachaitemcollectionids.at(i), rates[i], box.Isgolden.at(i) > 0 && GachaRates::luck() > 0);
}

Routine StoreGachaInformationController::OnDispose() {
    // The base class finishes first, so `onClosed` runs when its part of the closing is done. A
    // model of another type, or one without a callback, is passed over.
    co_await PanelController::OnDispose();
    const auto information = std::dynamic_pointer_cast<StoreGachaScrolleableInformationModel>(_sceneModel);
    if (information && information->onClosed) information->onClosed();
}

}  // namespace game
