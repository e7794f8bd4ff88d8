#include "game/store/store_scroll_view_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "engine/ui/scroll_view.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_controller.h"
#include "game/store/store_offer_logic.h"

#include <algorithm>
#include <tuple>

namespace game {
namespace {

const Registered<StoreScrollViewLogic> registered;

/// Whoever is asked to build the laboratory, or was, can do so.
void unlockResearch(LocalProfileData& profile) {
    const auto mission = MissionManager::Instance()->MissionStatus.get("ResearchDepartment01");
    if (mission && (mission->missionState == MissionStates::InList || mission->missionState == MissionStates::Killed))
        profile.DepartmentLock(DepartmentType::RESEARCH_DEPT, false);
}

}  // namespace

void StoreScrollViewLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_offersParentObject, _offerElement));
}

void StoreScrollViewLogic::Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreContentLogic> contentLogic) {
    _storeModel = model;
    _contentLogic = contentLogic;
    for (const auto& offer : _offerElementsList) offer->ResetOfferInformation();
    if (_offerElementsList.empty()) makeOffers();
    const auto wanted = std::ranges::find(_offerElementsList, model->offerToFocus,
                                          [](const Ref<StoreOfferLogic>& offer) { return offer->object().name; });
    if (wanted == _offerElementsList.end()) return;
    model->offerToFocus.clear();
    start(FocusOnOffer(*wanted));
}

Routine StoreScrollViewLogic::FocusOnOffer(Ref<StoreOfferLogic> offer) {
    offer->HighlightOffer(true);
    // The offers have their places only then.
    co_await nextFrame();
    object().require<ScrollView>().show(offer->object().require<Place>());
}

void StoreScrollViewLogic::makeOffers() {
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    unlockResearch(profile);
    for (const auto& [id, row] : DataManager::Instance()->StoreOfferDepartmentsEntriesDataMap) {
        if (profile.IsDepartmentLocked(row->DEPARTMENTTYPE)) continue;
        addOffer(id).Init(row, this);
    }
    DepartmentSortByPrerequisites();
}

StoreOfferLogic& StoreScrollViewLogic::addOffer(const std::string& id) { return addOffer(id, _offerElement); }

StoreOfferLogic& StoreScrollViewLogic::addOffer(const std::string& id, const std::string& card, SceneObject* parent) {
    SceneObject& made = World::get().instantiate(card, parent ? parent : _offersParentObject.get());
    made.name = id;
    _offerElementsList.emplace_back(&made.require<StoreOfferLogic>());
    return *_offerElementsList.back();
}

void StoreScrollViewLogic::DepartmentSortByPrerequisites() {
    std::ranges::stable_sort(_offerElementsList, {}, [](const Ref<StoreOfferLogic>& offer) {
        const StoreOfferState state = offer->OfferState();
        return std::tuple(state == StoreOfferState::StockCapReached, state == StoreOfferState::NotReputationEnough,
                          offer->Cost());
    });
    for (std::size_t i = 0; i < _offerElementsList.size(); ++i)
        _offerElementsList[i]->object().setSiblingIndex(static_cast<int>(i));
}

void StoreScrollViewLogic::OnOfferClick(const StoreOfferLogic& offerSelected) {
    for (const auto& offer : _offerElementsList)
        if (offer.get() != &offerSelected) offer->ResetOfferInformation();
    object().require<ScrollView>().show(Place::of(offerSelected.object()));
}

void StoreScrollViewLogic::OnAcceptOfferClick(const StoreOfferLogic& offer) {
    if (!SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    const auto hospital = _storeModel->hospitalController;
    if (!hospital) return GameLog::LogError("Store Model doesn't have a reference to scene controller!!");
    hospital->Limits()->SetSelectionState(offer.DepartmentToBuild());
    _contentLogic->SceneController()->OnBackTransitionFromOffer();
    AnalyticsManager::UIElementClicked("STDP_002");
}

}  // namespace game
