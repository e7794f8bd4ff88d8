/*
 * Leads the player through the publisher's promotions after the hospital has opened, each step
 * started by the outcome of the one before. Once a certain mission was killed, the daily bonus is
 * requested first; its end leads to the welcome offer and from there to a splash screen. Before
 * that, the run goes straight to the splash screen. The bonus, the offer and the first splash
 * screen wait in `OncePlayerIsFreeFor`. `_isInFirstInit` stays set until a splash screen has ended
 * or the list has been tried in vain, while `PromotionsOfThisRun` keeps what must outlast this
 * component.
 */
#include "game/hospital/screen/offers/hospital_promotions.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/bridge/free_screen.h"
#include "game/backend/bridge/splash_screen.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/core/coroutine_runner.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/popup_offer_model.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

const Registered<PromotionsOfThisRun> registeredRun;
const Registered<HospitalPromotions> registered;

PromotionsOfThisRun& thisRun() { return *PromotionsOfThisRun::Instance(); }

/// Nothing is shown without its row in the table.
RowPtr<GeneralDataData> ruleFor(GeneralDataEntriesId id) { return DataManager::Instance()->GeneralDataMap.get(id); }

// A missing row counts as a level not reached, so removing the row turns the promotion off.
bool hasLevelFor(GeneralDataEntriesId id) {
    const auto row = ruleFor(id);
    return row && profile().PlayerRankAndLevel->Level >= row->Intvalue;
}

const std::vector<std::string>& splashScreens() {
    return Initialization::Instance()->TarvoConfig().startupSplashScreens;
}

}  // namespace

void HospitalPromotions::describe(Fields& fields) { fields("_sceneController", _sceneController); }

void HospitalPromotions::ShowStartUpPromotions() {
    // Comes before the requests, so that no answer can arrive while nobody listens.
    SuscribeToTarvoSDKEvents();
    CallInitialSplashScreens();
    const auto gifts = TarvoEventsListener::Instance();
    if (gifts->ReceivedNotificationReward()) CoroutineUtils::Start(Requests::RemotePushSplashScreen());
    if (gifts->ReceivedDeeplinkReward()) CoroutineUtils::Start(Requests::DeeplinkSplashScreen(true));
}

void HospitalPromotions::SuscribeToTarvoSDKEvents() {
    DailyBonus::OnClosed.add(this, &HospitalPromotions::OnDailyBonusClosed);
    DailyBonus::OnAvailable.add(this, &HospitalPromotions::OnDailyBonusAvailable);
    DailyBonus::OnNotAvailabe.add(this, &HospitalPromotions::OnDailyBonusNotAvailble);
    DailyBonus::OnError.add(this, &HospitalPromotions::OnDailyBonusError);
    Tarvo::Instance()->OnDailyBonusOpen.add(this, &HospitalPromotions::OnDailyBonusOpen);
    SplashScreen::OnClosed.add(this, &HospitalPromotions::OnSplashScreenFlowEnd);
    SplashScreen::OnError.add(this, &HospitalPromotions::OnSplashScreenFlowEnd);
    SplashScreen::OnNotAvailabe.add(this, &HospitalPromotions::OnSplashScreenNotAvailable);
}

void HospitalPromotions::UnsuscribeFromTarvoSDKEvents() {
    // Must name the same events as `SuscribeToTarvoSDKEvents`: one added there and forgotten here
    // would keep its subscription.
    for (auto* event :
         {&DailyBonus::OnClosed, &DailyBonus::OnAvailable, &DailyBonus::OnNotAvailabe, &DailyBonus::OnError,
          &SplashScreen::OnClosed, &SplashScreen::OnError, &SplashScreen::OnNotAvailabe})
        event->removeAllOf(this);
    Tarvo::Instance()->OnDailyBonusOpen.removeAllOf(this);
}

void HospitalPromotions::CallInitialSplashScreens() {
    const auto mission = ruleFor(GeneralDataEntriesId::MissionToShowDailyBonus);
    if (!mission) return;
    if (!MissionManager::Instance()->MissionHasBeenKilled(mission->Stringvalue))
        return OncePlayerIsFreeFor(Unasked::Sale, &HospitalPromotions::RequestSplashScreen);
    GameLog::Log("Requesting the daily bonus");
    // Cleared before the request, so that the answer may open the bonus by itself and its end may
    // lead to the welcome offer.
    _fromDailyBonusClosed = false;
    DailyBonus::Request();
}

// The daily bonus

void HospitalPromotions::SetDailyBonusAccess() const {
    _sceneController->HudLogic()->ToggleButton(HospitalTopBarButtons::DAILYBONUS, thisRun().showDailyBonusAccess);
}

void HospitalPromotions::OnDailyBonusAvailable() {
    thisRun().showDailyBonusAccess = true;
    SetDailyBonusAccess();
    // After a close, news of a further bonus only brings the button back; the screen doesn't open
    // unasked a second time.
    if (!_fromDailyBonusClosed) OncePlayerIsFreeFor(Unasked::Offer, &HospitalPromotions::ShowDailyBonus);
}

// Checks again because the wait may have been long: meanwhile the bonus may have been closed or
// have become unavailable.
void HospitalPromotions::ShowDailyBonus() {
    // The player may have found the button first.
    if (!_fromDailyBonusClosed && thisRun().showDailyBonusAccess) Requests::DailyBonusScreen();
}

void HospitalPromotions::OnDailyBonusNotAvailble() {
    thisRun().showDailyBonusAccess = false;
    SetDailyBonusAccess();
    OnDailyBonusFlowEnd();
}

void HospitalPromotions::OnDailyBonusError() {
    // Who has asked for the goods must know that they are still to be had, and what is in the way.
    if (std::exchange(_isBonusOpen, false)) {
        const auto profiles = ProfileManager::Instance();
        // The save tells the two causes apart: if the profile can be written, the message names
        // the connection, otherwise the full disk.
        if (profiles->SaveProfile())
            PopUpManager::Instance()->ShowMessage("General/Connection_Error", "General/Connection_Error_Subtitle");
        else
            profiles->TellOfFullDisk();
    }
    OnDailyBonusFlowEnd();
}

void HospitalPromotions::OnDailyBonusClosed() {
    _isBonusOpen = false;
    // Has to be read before the next line sets the flag, or the offer would never be due. At a
    // second close the flag is already set, so the offer isn't scheduled twice.
    const bool isOfferDue = _isInFirstInit && !_fromDailyBonusClosed;
    _fromDailyBonusClosed = true;
    // Asks whether another bonus waits. As the flag is set by now, the answer only updates the
    // button.
    DailyBonus::Request();
    if (isOfferDue) OncePlayerIsFreeFor(Unasked::Sale, &HospitalPromotions::ShowWelcomeOfferPopUp);
}

// Also reached by the answer to the request that follows a close. The close has scheduled the
// welcome offer already, so the flag keeps it from coming twice.
void HospitalPromotions::OnDailyBonusFlowEnd() {
    if (_isInFirstInit && !_fromDailyBonusClosed)
        OncePlayerIsFreeFor(Unasked::Sale, &HospitalPromotions::ShowWelcomeOfferPopUp);
}

void HospitalPromotions::OncePlayerIsFreeFor(Unasked what, void (HospitalPromotions::*offer)()) {
    // The routine takes its values as parameters, not as captures: the lambda object is gone after
    // this statement, while the routine still runs and would read captures that no longer exist.
    start([](HospitalPromotions* self, Unasked what, auto next) -> Routine {
        // The room is checked after each wait, since the player may have chosen one in the
        // meantime; then the wait starts anew.
        do co_await untilPlayerIsFreeFor(what);
        while (self->isRoomChosen());
        (self->*next)();
    }(this, what, offer));
}

bool HospitalPromotions::isRoomChosen() const {
    const auto rooms = _sceneController->GridLogic();
    // Index 0 is a room too; a negative index means that none is chosen. Without a grid no room
    // can be chosen either.
    return rooms && rooms->CurrentSelectedIndex() >= 0;
}

// The welcome offer

void HospitalPromotions::ShowWelcomeOfferPopUp() {
    GameLog::Log("POPUPOFFER: On after onDailyBonusFlowEnd screen end, show popup offer if the rules allow it");
    const auto events = MissionEventManager::Instance();
    // Ends the run here, without going on to a splash screen.
    if (GodBoxManager::CurrentGodBoxID() != GodBoxID::None || (events && events->IsInEventWorld())) return;
    if (!ruleFor(GeneralDataEntriesId::PlayerLevelToDisplayPopupOffer)) return;
    // A player who can't get the offer goes on to the splash screen at once; the others get there
    // when they leave the offer.
    if (!canShowWelcomeOffer()) return RequestSplashScreen();
    const auto offer = std::make_shared<PopupOfferModel>();
    offer->HospitalController = _sceneController;
    offer->titleTextKey = "Offer/Offer_PopUp_Title";
    // The offer may close when this component no longer exists, so the reference is tested before
    // use.
    offer->OnBackTransitionAction = [self = Ref(this)] {
        if (self) self->OncePlayerIsFreeFor(Unasked::Sale, &HospitalPromotions::RequestSplashScreen);
    };
    SceneTransitionManager::Instance()->AddSceneAsync(offer, Closes::Last);
}

bool HospitalPromotions::canShowWelcomeOffer() const {
    // The publisher may have withdrawn the pair since.
    const bool isAnyOffered = !DataManager::Instance()->PopupOfferEntriesDataList.empty();
    const auto& offer = profile().PopupOfferData;
    // One of the two goods still to be bought is enough: with the consumable bought and the staff
    // not, the offer still shows.
    return hasLevelFor(GeneralDataEntriesId::PlayerLevelToDisplayPopupOffer) && isAnyOffered && offer &&
           !(offer->boughtConsumable && offer->boughtStaff);
}

// Splash screens

void HospitalPromotions::RequestSplashScreen() {
    if (!_isInFirstInit || thisRun().noValidSplashScreens || splashScreens().empty()) return;
    if (!hasLevelFor(GeneralDataEntriesId::PlayerLevelToDisplaySplashScreen)) return;
    const int count = static_cast<int>(splashScreens().size());
    int& next = profile().NextStartupSplashScreen;
    // The list comes from the configuration and may have become shorter. With 3 screens, a kept 5
    // becomes 2, the last one, and the next turn is (2 + 1) % 3 = 0.
    const int index = std::clamp(next, 0, count - 1);
    // `next` refers to the profile's own field, so later requests go on in the list where this one
    // stopped.
    next = (index + 1) % count;
    Tarvo::Instance()->RequestSplashScreen(splashScreens()[static_cast<std::size_t>(index)]);
}

void HospitalPromotions::OnSplashScreenNotAvailable() {
    // What the player asks for later says nothing about these.
    if (!_isInFirstInit) return;
    // Each vain answer asks for the next screen until as many have failed as the list holds. With
    // 3 screens the third such answer sets the flag, and no more are requested until the game
    // closes.
    if (!thisRun().noValidSplashScreens) {
        RequestSplashScreen();
        if (++_splashScreenTries < static_cast<int>(splashScreens().size())) return;
        thisRun().noValidSplashScreens = true;
    }
    _isInFirstInit = false;
}

}  // namespace game
