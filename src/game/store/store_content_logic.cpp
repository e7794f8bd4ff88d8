#include "game/store/store_content_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/toggle.h"
#include "game/events/mission_event_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_controller.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/ui/audio_manager.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

const Registered<StoreContentLogic> registered;

constexpr std::array elementOfTab{"STOR_002", "STOR_003", "STOR_004", "STOR_005"};

}  // namespace

void StoreContentLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_storeTabsToggleList, _storeTabsContentList));
}

void StoreContentLogic::Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreController> controller) {
    _currentStoreModel = model;
    _sceneController = controller;
    _lastTabType = model->storeInitTab;
    for (std::size_t i = 0; i < _storeTabsToggleList.size(); ++i) {
        const auto tab = static_cast<StoreTabsType>(i);
        _storeTabsToggleList[i]->setIsOn(tab == _lastTabType);
        _storeTabsToggleList[i]->object().setActive(isTabOffered(tab));
    }
    for (const auto& toggle : _storeTabsToggleList) toggle->onChange.add(this, &StoreContentLogic::OnTabChange);
    SetContentAsActive(_lastTabType);
}

bool StoreContentLogic::isTabOffered(StoreTabsType tab) const {
    const StoreSceneModel& model = *_currentStoreModel;
    if (!model.disableOtherTabs && !model.disableOtherTabsButConsumables)
        return tab != StoreTabsType::Departments || !MissionEventManager::Instance()->IsInEventWorld();
    return tab == model.storeInitTab || tab == StoreTabsType::Currencies ||
           (tab == StoreTabsType::Consumables && model.disableOtherTabsButConsumables);
}

void StoreContentLogic::OnTabChange(bool isOn) {
    const auto chosen = std::ranges::find_if(_storeTabsToggleList, &Toggle::isOn, &Ref<Toggle>::get);
    if (!isOn || chosen == _storeTabsToggleList.end()) return;
    const auto place = static_cast<std::size_t>(chosen - _storeTabsToggleList.begin());
    if (std::exchange(_lastTabType, static_cast<StoreTabsType>(place)) == static_cast<StoreTabsType>(place)) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_F);
    SetContentAsActive(_lastTabType);
    AnalyticsManager::UIElementClicked(elementOfTab.at(place));
}

void StoreContentLogic::SetContentAsActive(StoreTabsType tab) {
    for (const auto& content : _storeTabsContentList) content->setActive(false);
    const auto& content = _storeTabsContentList.at(static_cast<std::size_t>(tab));
    content->setActive(true);
    if (auto* offers = content->component<StoreScrollViewLogic>()) offers->Init(_currentStoreModel, this);
}

void StoreContentLogic::SetStoreTabFromType(StoreTabsType tab) {
    const auto& wanted = _storeTabsToggleList.at(static_cast<std::size_t>(tab));
    for (const auto& toggle : _storeTabsToggleList) toggle->object().setActive(toggle == wanted);
    wanted->setIsOn(true);
}

}  // namespace game
