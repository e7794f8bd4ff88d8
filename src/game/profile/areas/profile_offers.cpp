/*
 * Keeps count of rewarded videos, times the requests to like, share and rate, and works out which
 * timed offer is on. The three kinds of videos follow one pattern: the first video of a series
 * sets the end of a pause, later ones only raise the count, and asking for the cooldown after that
 * end sets the count back to 0. Requests store the moment from which they may show. The offer is
 * derived from the clock and the tables alone, and its record is replaced only when the turn
 * changes or an offer is forced.
 */
#include "game/profile/areas/profile_offers.h"

#include "game/core/connection/time_manager.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/profile/profile_manager.h"

#include <cmath>

namespace game {
namespace {

const TarvoGameConfig& config() { return Initialization::Instance()->TarvoConfig(); }

// The count comes by reference because this question also starts the next series. Until it is
// asked after the end, the count stays where it was and the matching availability check can go on
// answering no, so ask for the cooldown first. An end that was never set lies in the past and
// gives zero.
TimeSpan restOfPause(int& watchedAmount, DateTime end) {
    const DateTime time = now();
    if (time < end) return end - time;
    watchedAmount = 0;
    return {};
}

// What is stored is the end of the wait, although the fields passed in are named after its start:
// a delay of 24 hours set at noon stores noon of the next day. Without a row in the table, both
// values stay as they were.
void wait(GeneralDataEntriesId delayInHours, std::int64_t& endTicks, bool& hasStarted) {
    const auto delay = DataManager::Instance()->GeneralDataMap.get(delayInHours);
    if (!delay) return;
    endTicks = (now() + TimeSpan::fromHours(delay->Floatvalue)).ticks();
    hasStarted = true;
}

RowPtr<GeneralDataData> neededValue(GeneralDataEntriesId id) {
    const auto row = DataManager::Instance()->GeneralDataMap.get(id);
    if (!row) GameLog::LogError("{} entry doesn's exist in GeneralDataMap!", enumName(id));
    return row;
}

}  // namespace

// Rewarded videos

void ProfileOffers::SaveVideoAdsInstance() {
    // Only the first video of a series sets the end. With a lapse of 4 hours, videos at 10:00 and
    // 12:00 both leave it at 14:00.
    if (VideoAdsCurrentWatchedAmount == 0) {
        VideoAdsWatchedStartLapseTicks = now().ticks();
        _videoAdsCooldownEnding = now() + TimeSpan::fromHours(config().hourLapse);
    }
    ++VideoAdsCurrentWatchedAmount;
}

bool ProfileOffers::IsVideoAdAvailable() const { return VideoAdsCurrentWatchedAmount < config().maxAds; }

TimeSpan ProfileOffers::GetVideoAdsCooldown() {
    return restOfPause(VideoAdsCurrentWatchedAmount, _videoAdsCooldownEnding);
}

void ProfileOffers::CurrentVideoCountLog() const {
    GameLog::Log("_videoAdsCurrentWatchedAmount: {}, configMaxAds: {}", VideoAdsCurrentWatchedAmount, config().maxAds);
}

void ProfileOffers::SaveBillboardVideoAdsStart() { BillboardAdsStartLapseTicks = now().ticks(); }

void ProfileOffers::SaveBillboardVideoAdsFinish() {
    // The pause runs from the start of the first video, not from its finish, so
    // SaveBillboardVideoAdsStart must have been called before. Start ticks of 0 would give a pause
    // that is long over.
    if (BillboardVideoAdsCurrentWatchedAmount == 0)
        BillboardVideoAdsCooldownEnding =
            DateTime(BillboardAdsStartLapseTicks, DateTimeKind::Utc) + TimeSpan::fromHours(config().gachaHourLapse);
    ++BillboardVideoAdsCurrentWatchedAmount;
}

bool ProfileOffers::IsBillboardVideoAdAvailable() const {
    return BillboardVideoAdsCurrentWatchedAmount < config().maxGachaAds;
}

TimeSpan ProfileOffers::GetBillboardVideoAdsCooldown() {
    return restOfPause(BillboardVideoAdsCurrentWatchedAmount, BillboardVideoAdsCooldownEnding);
}

void ProfileOffers::SaveBreakRoomVideoAdStart() { BreakRoomAdsStartLapseTicks = now().ticks(); }

void ProfileOffers::SaveBreakRoomVideoAdFinish() {
    // As for the billboard, the pause is measured from the ticks that SaveBreakRoomVideoAdStart
    // has left.
    if (BreakRoomAdsCurrentWatchedAmount == 0)
        BreakRoomAdsCooldownEnding = DateTime(BreakRoomAdsStartLapseTicks, DateTimeKind::Utc) +
                                     TimeSpan::fromHours(config().breakRoomAdsHourLapse);
    ++BreakRoomAdsCurrentWatchedAmount;
}

bool ProfileOffers::IsBreakRoomVideoAdAvailable() const {
    return BreakRoomAdsCurrentWatchedAmount < config().maxBreakRoomAds;
}

TimeSpan ProfileOffers::GetBreakRoomVideoAdsCooldown() {
    return restOfPause(BreakRoomAdsCurrentWatchedAmount, BreakRoomAdsCooldownEnding);
}

void ProfileOffers::restoreVideoPauses() {
    _videoAdsCooldownEnding = DateTime(VideoAdsWatchedStartLapseTicks) + TimeSpan::fromHours(config().hourLapse);
    const DateTime billboardEnd = DateTime(BillboardAdsStartLapseTicks) + TimeSpan::fromHours(config().gachaHourLapse);
    // A billboard video that was started but never finished has left its ticks behind. Without a
    // counted video these must not turn into a pause, so the end is emptied.
    BillboardVideoAdsCooldownEnding = BillboardVideoAdsCurrentWatchedAmount < 1 ? DateTime() : billboardEnd;
}

// Requests

void ProfileOffers::StartWaitForFacebookLikePopUp() {
    // Leaves a running wait alone, so it can be called repeatedly without pushing the request
    // back. The Reset method begins the wait anew whatever the state.
    if (!FacebookLikePopupAccepted && !FacebookLikePopupTimerStarted) ResetWaitforFacebookLikePopUp();
}

void ProfileOffers::ResetWaitforFacebookLikePopUp() {
    wait(GeneralDataEntriesId::DelayBetweenFacebookLikePopup, FacebookLikePopupStartLapseTicks,
         FacebookLikePopupTimerStarted);
}

void ProfileOffers::StartWaitForWhatsComingUpPopUp() {
    if (!WhatsComingUpPopupTimerStarted) ResetWaitforWhatsComingUpPopUp();
}

void ProfileOffers::ResetWaitforWhatsComingUpPopUp() {
    wait(GeneralDataEntriesId::DelayBetweenWhatsComingUpPopup, WhatsComingUpPopupStartLapseTicks,
         WhatsComingUpPopupTimerStarted);
}

void ProfileOffers::setRateUsPopUpShown(bool declinedToRate) {
    RateUsLastShownTimeTicks = now().ticks();
    RateUsDeclinedToRate = declinedToRate;
}

void ProfileOffers::SaveSocialSignInShown(bool value) {
    SocialSignInShown = value;
    GameLog::Log("Saving Social Sign In Shown: {}", value);
    ProfileManager::Instance()->SaveProfile();
}

void ProfileOffers::OnFacebookShare() {
    // The order matters: the check may set the count to 0, and the next line then takes this share
    // as the first of a new day. After shares on Monday at 10:00 and 11:00 the count is 2; one on
    // Tuesday at 10:30 resets it, stores the new start and ends at 1.
    if (DailyShareAmount != 0) CheckFacebookShareStartTimeLapse();
    if (DailyShareAmount == 0) FirstDailyShareTimeTicks = now().ticks();
    ++DailyShareAmount;
}

void ProfileOffers::CheckFacebookShareStartTimeLapse() {
    // Measured from the first share, so later ones don't prolong the day. Exactly 24 hours is
    // already enough.
    if (now() - DateTime(FirstDailyShareTimeTicks) >= TimeSpan::fromHours(24)) DailyShareAmount = 0;
}

// The offer that pops up

void ProfileOffers::updatePopupOffer(int _debugCustomOffer) {
    // Each row is looked up only if the one before was found. One missing row thus logs one error,
    // and a length that isn't null means that the other two are there as well.
    const auto changeTime = neededValue(GeneralDataEntriesId::ChangeDayTime);
    const auto startDate = changeTime ? neededValue(GeneralDataEntriesId::PopupOfferStartDate) : nullptr;
    const auto length = startDate ? neededValue(GeneralDataEntriesId::PopupOfferLengthInDays) : nullptr;
    if (!length) return;
    const auto& offers = DataManager::Instance()->PopupOfferEntriesDataList;
    if (offers.empty()) {
        GameLog::Log("Not offers in the list to show");
        return;
    }
    const auto firstStart = DateTime::parse(startDate->Stringvalue + " " + changeTime->Stringvalue);
    if (!firstStart) {
        GameLog::LogError("The offers start at no time: {} {}", startDate->Stringvalue, changeTime->Stringvalue);
        return;
    }
    constexpr float shortestDays = 0.01f;
    // Written as a negated comparison so that NaN is turned away too. The lower bound, a little
    // over 14 minutes, also keeps the division below away from zero and the number of turns within
    // an int.
    if (!(length->Floatvalue >= shortestDays)) {
        GameLog::LogError("An offer can't last {} days", length->Floatvalue);
        return;
    }

    // Before the first start the turns are counted backwards from -1.
    const int count = static_cast<int>(offers.size());
    const double days = (now() - *firstStart).totalDays();
    // The cast cuts towards zero. With 3 offers of 2 days each, day 5 gives turn 2, index 2 and
    // cycle 2, which runs from day 4 to day 6. One day before the first start gives turn 0, index
    // 2 and cycle -1, which runs from day -2 to the start itself.
    const int turns = static_cast<int>(days / length->Floatvalue);
    const bool isForced = _debugCustomOffer >= 0 && _debugCustomOffer < count;
    const int index = isForced ? _debugCustomOffer : days < 0 ? turns % count + count - 1 : turns % count;
    const int cycle = days < 0 ? turns - 1 : turns;

    const std::string& offerId = offers[static_cast<std::size_t>(index)]->Offerid;
    // The offer that is already on keeps its record, and with it what the record holds beyond
    // these fields. The id is compared besides the index because the table's rows may have changed
    // since the record was made.
    if (!isForced && PopupOfferData && PopupOfferData->offerNumber == index && PopupOfferData->offerId == offerId &&
        PopupOfferData->currentCycle == cycle)
        return;
    const auto offer = std::make_shared<ProfilePopupOfferData>();
    offer->offerNumber = index;
    offer->offerId = offerId;
    offer->currentCycle = cycle;
    // Counted from the first start, not from now, so an offer first seen halfway through its turn
    // still ends on time.
    const DateTime start = *firstStart + TimeSpan::fromDays(cycle * static_cast<double>(length->Floatvalue));
    offer->startTimeTicks = start.ticks();
    offer->endTimeTicks = (start + TimeSpan::fromDays(length->Floatvalue)).ticks();
    PopupOfferData = offer;
}

// Answers zero as long as no offer has been worked out, and doesn't make the first one:
// updatePopupOffer has to be called for that.
TimeSpan ProfileOffers::getRemainingOfferTime() {
    if (!PopupOfferData) return {};
    if (DateTime(PopupOfferData->endTimeTicks) < now()) updatePopupOffer();
    return DateTime(PopupOfferData->endTimeTicks) - now();
}

}  // namespace game
