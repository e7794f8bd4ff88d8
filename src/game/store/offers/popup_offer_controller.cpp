/*
 * Shows the pair of offers that the profile holds, along with the time left for it. InitSequence
 * takes the title from the model and fills both halves; frameStep then compares the profile's pair
 * and time with what was shown last, so that a new pair replaces the old one while the panel is
 * open. The halves do the selling: this class hands each of them an offer id and the shared record
 * of the pair.
 */
#include "game/store/offers/popup_offer_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/data/data_manager.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"
#include "game/store/offers/popup_offer_item.h"

#include <utility>

namespace game {
namespace {

const Registered<PopupOfferController> registered;

}  // namespace

void PopupOfferController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_titleText, _timeText, offerItems, _timeLevelOfDetail));
}

Routine PopupOfferController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _popupOfferModel = std::dynamic_pointer_cast<PopupOfferModel>(model);
    if (_popupOfferModel && !_popupOfferModel->titleTextKey.empty()) _titleText->setKey(_popupOfferModel->titleTextKey);
    _lastTimeRemaining = profile().getRemainingOfferTime();
    setOfferConfiguration();
    // Only the pair that comes by itself has a model.
    if (!_popupOfferModel)
        for (const auto& item : offerItems) item->sellAtOnce();
    co_await PanelController::InitSequence(std::move(model));
}

void PopupOfferController::setOfferConfiguration() {
    // Remembered before the checks below, so that a pair which can't be shown isn't tried again in
    // every frame.
    _shownOffer = profile().PopupOfferData;
    const auto& pairs = DataManager::Instance()->PopupOfferEntriesDataList;
    // The number is an index into the list: with 5 pairs, 0 to 4 pass. For anything else the
    // halves stay as they were.
    if (!_shownOffer || _shownOffer->offerNumber < 0 || _shownOffer->offerNumber >= static_cast<int>(pairs.size()))
        return;
    const auto& pair = pairs[static_cast<std::size_t>(_shownOffer->offerNumber)];
    offerItems.at(0)->init(pair->Staffofferid, _shownOffer);
    offerItems.at(1)->init(pair->Consumableofferid, _shownOffer);
}

void PopupOfferController::frameStep() {
    PanelController::frameStep();
    if (!_isInitialized) return;
    const TimeSpan left = profile().getRemainingOfferTime();
    const TimeSpan before = std::exchange(_lastTimeRemaining, left);
    // This compares pointers, not contents: a purchase noted in the same record doesn't set up the
    // halves again.
    if (profile().PopupOfferData != _shownOffer) setOfferConfiguration();
    // The text is written when the seconds change, not in every frame. The test for an empty text
    // covers the first frame, whose time may equal the one that InitSequence stored.
    if (left.seconds() != before.seconds() || _timeText->text().empty())
        _timeText->setText(Constants::formatTimeCustom(left, _timeLevelOfDetail));
}

void PopupOfferController::OnFocus() {
    // What has just been bought was shown beside the player's notes, and the store hides the hospital's counters.
    if (const auto below = hospital()) {
        below->PlayerHudLogic()->ToggleTrainingCardsInfoOnly(false);
        below->PlayerHudLogic()->ToggleHospitalInfo(true);
    }
    PanelController::OnFocus();
}

void PopupOfferController::OnBackTransition() {
    PanelController::OnBackTransition();
    // The action is taken out of the model before it is called, so it runs once even if it leads
    // back here.
    if (_popupOfferModel && _popupOfferModel->OnBackTransitionAction)
        std::exchange(_popupOfferModel->OnBackTransitionAction, nullptr)();
}

}  // namespace game
