/*
 * Fills one tab of the store with an item per skin and keeps those items for as long as the tab
 * lives. The tab's type decides which table is read: hospital skins, or department skins of the
 * matching category. The first Init makes the items, and later ones only refresh them, so opening
 * a tab again creates no duplicates.
 */
#include "game/hospital/screen/skins/skin_store_scroll_view_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "engine/ui/scroll_view.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/skins/department_skin_item_controller.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"

namespace game {
namespace {

const Registered<SkinStoreScrollViewLogic> registered;

SkinStoreTabsType tabOf(DepartmentSkinCategory category) {
    switch (category) {
        case DepartmentSkinCategory::PATIENTS: return SkinStoreTabsType::Patient;
        case DepartmentSkinCategory::CASH_GENERATOR: return SkinStoreTabsType::CashGenerator;
        case DepartmentSkinCategory::CASH_LIMITER: return SkinStoreTabsType::CashLimiter;
    }
    // A category outside the three gives Max, which matches none of the three department tabs.
    return SkinStoreTabsType::Max;
}

}  // namespace

void SkinStoreScrollViewLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_viewType, _offersParentObject, _offerElement));
}

void SkinStoreScrollViewLogic::Init(Ref<SkinSceneController> contentLogic) {
    _contentLogic = contentLogic;
    // The list itself tells whether the items were made, so a tab that found no skins looks in the
    // tables again next time.
    if (_instancedOfferObjects.empty())
        SetOffers();
    else
        ResetElementsOffers();
}

void SkinStoreScrollViewLogic::SetOffers() {
    const auto tables = DataManager::Instance();
    if (_viewType == SkinStoreTabsType::Hospital) {
        for (const auto& [id, row] : tables->SkinDataDataMap)
            makeItem(id).require<SkinItemController>().Init(row, _contentLogic);
        return;
    }
    for (const auto& [id, row] : tables->SkinDepartmentDataMap)
        if (tabOf(row->DEPARTMENTSKINCATEGORY) == _viewType)
            makeItem(id).require<DepartmentSkinItemController>().Init(row, _contentLogic);
}

SceneObject& SkinStoreScrollViewLogic::makeItem(const std::string& name) {
    SceneObject& made = World::get().instantiate(_offerElement, _offersParentObject.get());
    made.name = name;
    _instancedOfferObjects.emplace_back(&made.require<SkinItemController>());
    return made;
}

void SkinStoreScrollViewLogic::ResetElementsOffers() {
    for (const auto& item : _instancedOfferObjects) item->RefreshDisplay();
}

// The selected item isn't marked here, only scrolled into view with a margin of 24. With null, or
// an item of another tab, all are unselected and nothing scrolls.
void SkinStoreScrollViewLogic::UnselectAllElements(const SkinItemController* theSelectedItem) {
    constexpr float besideSelected = 24;
    for (const auto& item : _instancedOfferObjects)
        if (item.get() != theSelectedItem)
            item->setIsSelected(false);
        else
            object().require<ScrollView>().show(Place::of(item->object()), besideSelected);
}

}  // namespace game
