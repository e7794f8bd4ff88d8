/*
 * Runs one shelf of the store: it has the derived class make the cards, scrolls to the one that
 * matters and passes a purchase on to its card. Init() must come first, since the other steps read
 * the model and the content logic that it stores. The model carries two ids from outside into
 * Init(), the offer to focus on and the one last bought, and both are used up there.
 */
#include "game/store/store_scroll_view_logic.h"

#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "engine/ui/scroll_view.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_offer_logic.h"
#include "platform/crash_reporter.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

/// What the player comes for stands in the middle, among what is like it; a card that is tapped only off the edge.
constexpr float besideWanted = 10000, besideTapped = 24;

/// How reports name the shelves, by `StoreTabsType`.
constexpr std::array codeOfShelf{"STDP", "STCN", "STRC", "STCR"};

}  // namespace

void StoreScrollViewLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_viewType, _offersParentObject, _offerElement));
}

void StoreScrollViewLogic::Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreContentLogic> contentLogic) {
    _storeModel = model;
    _contentLogic = contentLogic;
    for (const auto& offer : _offerElementsList) {
        offer->ResetOfferInformation();
        offer->HideInfoButton();
    }
    // The flag is set in the same step, so makeOffers() runs once. It has to come before the
    // searches below, which would find nothing on an empty shelf.
    if (!std::exchange(_isInitialized, true)) makeOffers();
    // Taking the id out of the model makes the shelf return to that card once, not at each later
    // call.
    const auto bought = offerOf(std::exchange(model->lastBought, ""));
    // A wanted offer outranks the one last bought. If it isn't on this shelf, its id stays in the
    // model, where another shelf can still find it.
    if (FocusOnOffer(model->offerToFocus, true))
        model->offerToFocus.clear();
    else if (bought)
        start(scrollTo(bought));
}

void StoreScrollViewLogic::addOffer(const std::string& id, const std::string& card) {
    SceneObject& made = World::get().instantiate(card, _offersParentObject.get());
    made.name = id;
    _offerElementsList.emplace_back(&made.require<StoreOfferLogic>());
    _offerElementsList.back()->Init(_viewType, id, this);
}

Ref<StoreOfferLogic> StoreScrollViewLogic::offerOf(const std::string& id) const {
    const auto offer = std::ranges::find(_offerElementsList, id, [](const auto& each) { return each->OfferId(); });
    return offer == _offerElementsList.end() ? nullptr : *offer;
}

bool StoreScrollViewLogic::FocusOnOffer(const std::string& offerToFocusId, bool shouldFocus) {
    const auto wanted = offerOf(offerToFocusId);
    if (!wanted) return false;
    // With shouldFocus false only the mark goes; the shelf scrolls there all the same.
    wanted->HighlightOffer(shouldFocus);
    start(scrollTo(wanted));
    return true;
}

Routine StoreScrollViewLogic::scrollTo(Ref<StoreOfferLogic> offer) {
    // New offers have their places only then.
    co_await nextFrame();
    object().require<ScrollView>().show(Place::of(offer->object()), besideWanted);
}

// What the player does

void StoreScrollViewLogic::OnOfferClick(const StoreOfferLogic& offerSelected) {
    // The tapped card is left out, or it would lose what the tap has just opened.
    for (const auto& offer : _offerElementsList)
        if (offer.get() != &offerSelected) offer->ResetOfferInformation();
    object().require<ScrollView>().show(Place::of(offerSelected.object()), besideTapped);
}

void StoreScrollViewLogic::OnAcceptOfferClick(StoreOfferLogic& offer) {
    // During a transition the tap is dropped before anything is noted or changed.
    if (!SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    noteForCrashReports(offer);
    // Set before buy(), so it names what the player wanted, whether or not the purchase comes
    // through.
    _storeModel->lastBought = offer.OfferId();
    _contentLogic->ToggleTabs(false);
    // Gives the tabs back at the end of this method, whichever way buy() ends. The content is
    // checked because the store may be gone by then.
    const Hold tabs([content = _contentLogic] {
        if (content) content->ToggleTabs(true);
    });
    offer.buy();
    report(StoreReport::Accepted);
}

void StoreScrollViewLogic::noteForCrashReports(const StoreOfferLogic& offer) const {
    using platform::CrashReporter;
    CrashReporter::SetKeyValue("Event", "StoreScrollViewLogic");
    CrashReporter::SetKeyValue("PlayerLevel", std::to_string(profile().PlayerRankAndLevel->Level));
    CrashReporter::SetKeyValue("Entry", offer.OfferId());
    CrashReporter::SetKeyValue("Cost", std::to_string(offer.Cost()));
    GameLog::Log("Click on offer id {}, tab {}", offer.OfferId(), enumName(_viewType));
}

void StoreScrollViewLogic::report(StoreReport what) const {
    // A tab of value 2 with Accepted, which is 2 as well, gives "STRC_002". A tab beyond the four
    // codes makes at() throw.
    AnalyticsManager::UIElementClicked(
        fmt::format("{}_{:03}", codeOfShelf.at(static_cast<std::size_t>(_viewType)), static_cast<int>(what)));
}

void StoreScrollViewLogic::refreshSpecialOfferButtons() const {
    if (IsStoreInHospital()) _storeModel->hospitalController->HudLogic()->refreshSpecialOfferButtonState();
}

}  // namespace game
