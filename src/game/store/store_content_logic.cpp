/*
 * Switches the store between its tabs and sets up a tab's shelf when it is shown. A toggle that
 * goes on leads through `SetStoreTab` to `SetContentAsActive`, which passes the shared model to
 * the shelf. Code that wants a certain offer marks it in that model with `tabAfter` first and then
 * shows the tab. Toggles and shelves are matched by their index alone, and `Init` has to run
 * before the rest, which relies on the model.
 */
#include "game/store/store_content_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/toggle.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/web_request_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_controller.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

const Registered<StoreContentLogic> registered;

// Names for the click reports, by `StoreTabsType`: the tab with value 0 reports STOR_002.
// `SetStoreTab` reads them with `at`, which throws past the end, so a new tab needs an entry here
// too.
constexpr std::array elementOfTab{"STOR_002", "STOR_003", "STOR_004", "STOR_005"};

}  // namespace

void StoreContentLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_storeTabsToggleList, _storeTabsContentList));
}

void StoreContentLogic::Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreController> controller) {
    // Only logged; the set-up goes on. A toggle without a shelf then shows an empty store, since
    // the lookup yields null for it.
    if (_storeTabsToggleList.size() != _storeTabsContentList.size())
        GameLog::LogError("Store tabs and content mismatch!!");
    _currentStoreModel = model;
    _sceneController = controller;
    _lastTabType = model->storeInitTab;
    // Opening on Departments with no offer named counts as looking around. Any other first tab, or
    // a named offer, is an aim and holds back most of the guide's explanations.
    _hasAim = _lastTabType != StoreTabsType::Departments || !model->offerToFocus.empty();
    for (std::size_t i = 0; i < _storeTabsToggleList.size(); ++i) {
        const auto tab = static_cast<StoreTabsType>(i);
        // Set before the listener is added, so that this first setting doesn't pass through
        // `SetStoreTab` with its sound and click report. The content is shown once, after the
        // loop.
        _storeTabsToggleList[i]->setIsOn(tab == _lastTabType);
        _storeTabsToggleList[i]->object().setActive(isTabOffered(tab));
        _storeTabsToggleList[i]->onChange.add(this, [this, tab](bool isOn) {
            if (isOn) SetStoreTab(tab);
        });
    }
    SetContentAsActive(_lastTabType);
}

bool StoreContentLogic::isTabOffered(StoreTabsType tab) const {
    const StoreSceneModel& model = *_currentStoreModel;
    if (!model.disableOtherTabs && !model.disableOtherTabsButConsumables)
        return tab != StoreTabsType::Departments || !MissionEventManager::Instance()->IsInEventWorld();
    // Opened on Recruitment with `disableOtherTabsButConsumables`, the store offers Recruitment,
    // Currencies and Consumables; with `disableOtherTabs` alone, just the first two. Currencies
    // stays in both cases.
    return tab == model.storeInitTab || tab == StoreTabsType::Currencies ||
           (tab == StoreTabsType::Consumables && model.disableOtherTabsButConsumables);
}

void StoreContentLogic::ToggleTabs(bool toggle) {
    for (const auto& tab : _storeTabsToggleList) tab->setInteractable(toggle);
}

void StoreContentLogic::showTabBar() const {
    // Asks for the toggle's own state, not `isActive`: the bar is the toggles' parent, and once
    // hidden it could otherwise keep itself hidden.
    const auto shows = [](const auto& tab) { return tab->object().isSelfActive(); };
    _storeTabsToggleList.front()->object().parent()->setActive(std::ranges::any_of(_storeTabsToggleList, shows));
}

Ref<StoreScrollViewLogic> StoreContentLogic::GetScrollViewLogicWithTabType(StoreTabsType storeTabsType) const {
    const auto place = static_cast<std::size_t>(storeTabsType);
    return place < _storeTabsContentList.size() ? _storeTabsContentList[place] : nullptr;
}

void StoreContentLogic::SetStoreTab(StoreTabsType tabType) {
    // Stores the new tab and compares the old one in a single step. Choosing the tab that is
    // already open ends here, without sound, report or a new set-up.
    if (std::exchange(_lastTabType, tabType) == tabType) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_F);
    SetContentAsActive(tabType);
    AnalyticsManager::UIElementClicked(elementOfTab.at(static_cast<std::size_t>(tabType)));
}

// Hides the shelves before it looks for the right one, so a tab without a shelf leaves none
// visible. The shelf's `Init` runs at each showing, not just the first, and so sees what has been
// marked in the model since. The network check is started only if none is running, however quickly
// the player changes tabs.
void StoreContentLogic::SetContentAsActive(StoreTabsType tab) {
    for (const auto& each : _storeTabsContentList) each->object().setActive(false);
    const auto shelf = GetScrollViewLogicWithTabType(tab);
    if (!shelf) return;
    shelf->object().setActive(true);
    shelf->Init(_currentStoreModel, this);
    if (tab == StoreTabsType::Recruitment && !_hasAim)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::DepartmentSkinGacha);
    // Rooms are built and paid for in the hospital; all else is the publisher's.
    if (tab != StoreTabsType::Departments && !_connectionCheck.isRunning())
        _connectionCheck = start(CheckNetworkConnectionRoutine());
}

void StoreContentLogic::FireTabsGodBoxes() {
    // True only if the tab's button can be seen and the manager accepts the request. The caller's
    // `||` relies on this: a refused explanation of Departments lets Recruitment have its turn.
    const auto explains = [this](StoreTabsType tab, GodBoxID id, GodBoxWishes wishes = {}) {
        const bool isOffered = _storeTabsToggleList.at(static_cast<std::size_t>(tab))->object().isActive();
        return isOffered && GodBoxManager::RequestGodBoxDisplay(id, std::move(wishes));
    };
    if (_hasAim) {
        if (_lastTabType == StoreTabsType::Recruitment)
            explains(StoreTabsType::Recruitment, GodBoxID::RecruitmentGodBox);
        return;
    }
    // One a visit
    if (explains(StoreTabsType::Departments, GodBoxID::DepartmentContentUnlocker) ||
        explains(StoreTabsType::Recruitment, GodBoxID::RecruitmentGodBox))
        return;
    // Runs when the guide's box closes, by which time the store may be gone; hence the check of
    // `self`. The offer is marked before the tab is shown, because showing it reads the model.
    const auto showBuilders = [self = Ref(this)] {
        if (self) self->show(self->tabAfter([](auto& store) { store.SeekMoreOf(ConsumableType::BuilderConsumable); }));
    };
    explains(StoreTabsType::Consumables, GodBoxID::BuilderConsumableSplash, {.onCloseAction = showBuilders});
}

Routine StoreContentLogic::CheckNetworkConnectionRoutine() {
    // The store has to be there before a message can lie over it.
    co_await SceneTransitionManager::untilPlaying();
    co_await WebRequestManager::Instance()->connectionTest();
    if (!WebRequestManager::Instance()->ServerIsOffline()) co_return;
    const auto message = std::make_shared<InternetNotConnectedPopUpModel>();
    message->buttonDeniedTextKey = "Store/Leave";
    // The message is closed first, since `OnBackTransitionFromOffer` closes just the store's
    // scene. The store is checked because it may be gone when the player answers.
    message->onDeclineAction = [store = _sceneController] {
        PopUpManager::Instance()->CloseCurrentPopUp();
        if (store) store->OnBackTransitionFromOffer();
    };
    message->onReconnectAction = [] { Tarvo::Instance()->RequestRewardVideo(Constants::QORV_STORE, ""); };
    PopUpManager::Instance()->ShowPopUp(message);
}

// The order matters: `DeactivateObjectsByMainThread` comes after the toggles have been switched,
// because it ends by deciding from them whether the tab bar shows.
void StoreContentLogic::SetStoreTabFromType(StoreTabsType tab) {
    const auto& wanted = _storeTabsToggleList.at(static_cast<std::size_t>(tab));
    for (const auto& toggle : _storeTabsToggleList) toggle->object().setActive(toggle == wanted);
    show(tab);
    _sceneController->DeactivateObjectsByMainThread();
}

void StoreContentLogic::show(StoreTabsType tab) {
    const auto& toggle = _storeTabsToggleList.at(static_cast<std::size_t>(tab));
    // A toggle that is already on wouldn't report a change, so its content is set up again
    // directly; otherwise a newly marked offer on the open tab would go unnoticed. A toggle that
    // is off does the work through its listener.
    toggle->isOn() ? SetContentAsActive(tab) : toggle->setIsOn(true);
}

StoreTabsType StoreContentLogic::tabAfter(const std::function<void(StoreSceneModel&)>& seek) {
    // The tab with which the store was opened still decides which others there are.
    const StoreTabsType opened = _currentStoreModel->storeInitTab;
    // `seek` answers by writing to `storeInitTab`. If the store was opened on Recruitment and
    // `seek` writes Currencies, Currencies is returned and the model says Recruitment again.
    // Whatever else `seek` marks stays in the model for the shelf.
    seek(*_currentStoreModel);
    return std::exchange(_currentStoreModel->storeInitTab, opened);
}

void StoreContentLogic::ShowMoneyFor(GameBundle::Price price) {
    SetStoreTabFromType(tabAfter([price](StoreSceneModel& store) { store.SeekMoneyFor(price); }));
}

}  // namespace game
