/*
 * Fills the screens that tell what a box can hold. `InitSequence` takes the box's row from the
 * model, works out the chances and calls `showCollection` for each collection. The simple screen
 * then lists the prizes one by one, each with the chance, while the scrolling one adds a row that
 * shows the chance once and lists its prizes inside. Both get their prizes from
 * `possiblePrizesOf`. The lists of collections, chances and golden flags in the row of a box
 * belong together by index.
 */
#include "game/store/boxes/store_gacha_information_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/store/boxes/gacha_rates.h"
#include "game/ui/tooltip_staff_presenter.h"

namespace game {
namespace {

const Registered<TooltipItemPresenter> registeredItem;
const Registered<TooltipItemCollectionPresenter> registeredCollection;
const Registered<StoreGachaInformationController> registered;
const Registered<StoreGachaScrolleableInformationController> registeredRows;

/// A person, or so many of a thing.
struct PossiblePrize {
    NamedAsset picture;
    // Empty for a person, who isn't counted.
    std::optional<int> amount;
};

std::vector<PossiblePrize> possiblePrizesOf(const GachaItemCollectionData& collection) {
    std::vector<PossiblePrize> prizes;
    if (collection.Isstaff) {
        // Ids without a row in the staff table are skipped, so fewer portraits than ids may
        // appear.
        for (const std::string& id : collection.Stafftoshow)
            if (const auto staff = DataManager::Instance()->StaffConfigurationDataMap.get(id))
                prizes.push_back({{staff->Staffcollectioniconname, staff->Staffcollectioniconabpackage}, std::nullopt});
        return prizes;
    }
    // Pictures and amounts belong together by index. `at` throws if there are fewer amounts than
    // pictures.
    for (std::size_t i = 0; i < collection.Itemimagepaths.size(); ++i)
        prizes.push_back({{collection.Itemimagepaths[i]}, collection.Itemamount.at(i)});
    return prizes;
}

}  // namespace

// ---- One thing ----

void TooltipItemPresenter::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_imagePresenter, _amountPresenter, _percentagePresenter));
}

void TooltipItemPresenter::Initialize(std::optional<int> amount, std::optional<double> percentage, bool hasPerks) {
    // Either label may be missing from a layout. An absent value empties the label, so no text of
    // the template shows through.
    if (_amountPresenter) _amountPresenter->setText(amount ? formatAmount(*amount) : "");
    if (!_percentagePresenter) return;
    _percentagePresenter->setText(percentage ? GachaRates::text(*percentage) : "");
    // The gradient marks a chance that perks have raised. It sits on the same object as the label
    // and is optional.
    if (auto* gradient = _percentagePresenter->object().component<TextGradient>()) gradient->setEnabled(hasPerks);
}

// ---- A collection ----

void TooltipItemCollectionPresenter::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_percentageText, _percentageGradient, _itemPresenterParent, _itemPresenter, _staffPresenter));
}

void TooltipItemCollectionPresenter::Initialize(const std::string& collectionID, double percentage, bool hasPerk) {
    // The chance is written before the collection is looked up, so a row with an unknown id shows
    // its chance but no prizes.
    _percentageText->setText(GachaRates::text(percentage));
    _percentageGradient->setEnabled(hasPerk);
    const auto collection = DataManager::Instance()->GachaItemCollectionData.get(collectionID);
    if (!collection) return;
    // Empty if the text names no rank; the portraits then keep the look of their template, as they
    // do for `NONE`.
    const auto rank = enumValue<CustomStaffRank>(collection->Customstaffrank);
    for (const PossiblePrize& prize : possiblePrizesOf(*collection)) {
        SceneObject& entry = World::get().instantiate(collection->Isstaff ? _staffPresenter : _itemPresenter,
                                                      _itemPresenterParent.get());
        // The component tells which template was used. Portraits have neither amount nor chance,
        // so they are done here.
        if (auto* portrait = entry.component<TooltipStaffPresenter>()) {
            showPicture(*portrait->ImagePresenter, prize.picture);
            if (rank && rank != CustomStaffRank::NONE) portrait->Initialize(*rank);
            continue;
        }
        auto& item = entry.require<TooltipItemPresenter>();
        showPicture(*item.ImagePresenter(), prize.picture);
        // No chance for the single thing, because the row already shows the one for the whole
        // collection.
        item.Initialize(prize.amount, std::nullopt, hasPerk);
    }
}

// ---- The screen ----

void StoreGachaInformationController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_screenTitle, _screenDescription, _screenRates, _gachaContentParent, _itemPresenter));
}

Routine StoreGachaInformationController::InitSequence(SceneModelPtr model) {
    // A second call would list the prizes twice.
    if (_isInitialized) co_return;
    // Kept for `OnDispose`, which finds the `onClosed` callback in it.
    _sceneModel = model;
    _isInitialized = true;
    const auto information = std::dynamic_pointer_cast<StoreGachaScrolleableInformationModel>(model);
    // Any other model leaves the screen with its texts unset and its list empty.
    if (!information) co_return;
    const GachaTooltipData& box = *information->tooltip;
    _screenTitle->setKey(box.Slottooltiptitlekey);
    _screenDescription->setKey(box.Slottooltipdesckey);
    _screenRates->setKey("Store/Tooltip_Rate_Title");
    const std::vector<double> rates = GachaRates::of(box);
    // A chance is marked as raised if its collection is golden and the perks give some luck. `at`
    // throws if the lists of the row are shorter than the chances.
    for (std::size_t i = 0; i < rates.size(); ++i)
        showCollection(box.Gachaitemcollectionids.at(i), rates[i], box.Isgolden.at(i) > 0 && GachaRates::luck() > 0);
}

// Makes a copy of the template in the list. Which component it must carry depends on the
// `showCollection` that calls this.
SceneObject& StoreGachaInformationController::addPresenter() const {
    return World::get().instantiate(_itemPresenter, _gachaContentParent.get());
}

void StoreGachaInformationController::showCollection(const std::string& collectionID, double percentage, bool hasPerk) {
    const auto collection = DataManager::Instance()->GachaItemCollectionData.get(collectionID);
    if (!collection) return;
    // Each prize gets the chance of the whole collection: at 5 percent, three prizes show 5% each.
    for (const PossiblePrize& prize : possiblePrizesOf(*collection)) {
        auto& item = addPresenter().require<TooltipItemPresenter>();
        showPicture(*item.ImagePresenter(), prize.picture);
        item.Initialize(prize.amount, percentage, hasPerk);
    }
}

void StoreGachaScrolleableInformationController::showCollection(const std::string& collectionID, double percentage,
                                                                bool hasPerk) {
    addPresenter().require<TooltipItemCollectionPresenter>().Initialize(collectionID, percentage, hasPerk);
}

Routine StoreGachaInformationController::OnDispose() {
    // The panel is disposed of first, so whoever waits for `onClosed` finds that work done.
    co_await PanelController::OnDispose();
    const auto information = std::dynamic_pointer_cast<StoreGachaScrolleableInformationModel>(_sceneModel);
    if (information && information->onClosed) information->onClosed();
}

}  // namespace game
