/*
 * Fills a pop-up that offers a video for a boost, and turns it into a countdown while that boost
 * runs. The boost is looked up by the id and level in the model; `showBoost` writes its labels,
 * and `RefreshPresentation` chooses between the running view and the base class's offer. The
 * manager's start and end events repeat both, so the views swap while the pop-up is open.
 */
#include "game/store/videos/video_ad_rewarded_game_boost_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/conventions/durations.h"

#include <cmath>
#include <stdexcept>

namespace game {
namespace {

const Registered<VideoAdRewardedGameBoostPopUpController> registered;

}  // namespace

void VideoAdRewardedGameBoostPopUpController::describe(Fields& fields) {
    RewardVideoPopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_boostActiveButtonGroup, _boostTimeLabel, _boostEffectLabel, _boostProgress));
}

void VideoAdRewardedGameBoostPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _sceneModel = std::dynamic_pointer_cast<VideoAdRewardedGameBoostPopUpModel>(model);
    if (!_sceneModel) throw std::invalid_argument("the pop-up for a boost needs its own model");
    // Comes before the base class's `Init`, so that a `RefreshPresentation` during it would
    // already know whether the boost runs.
    showBoost();
    RewardVideoPopUpController::Init(std::move(model));
    const auto boosts = GameBoostsManager::Instance();
    boosts->OnGameBoostStart.add(this, &VideoAdRewardedGameBoostPopUpController::onBoostUpdate);
    boosts->OnGameBoostEnd.add(this, &VideoAdRewardedGameBoostPopUpController::onBoostUpdate);
}

void VideoAdRewardedGameBoostPopUpController::ShowRewardVideoAd() {
    Tarvo::Instance()->PlayVideo(Constants::QORV_HOSPITAL_VENDING, "");
}

bool VideoAdRewardedGameBoostPopUpController::isBoostRunning() const {
    return _currentBoost && !_currentBoost->IsTempInstance() && _currentBoost->IsValid();
}

void VideoAdRewardedGameBoostPopUpController::showBoost() {
    _currentBoost =
        GameBoostsManager::Instance()->GetGameBoostById(_sceneModel->GameBoostId, _sceneModel->GameBoostLevel);
    if (!_currentBoost) return;
    _boostProgress->object().setActive(isBoostRunning());
    // A multiplier of 0.25 reads 25%; it is rounded to the nearest whole number, not cut off.
    _boostEffectLabel->setText(std::to_string(std::lrint(_currentBoost->localEffectMultiplier() * 100)) + "%");
    // Without this, an earlier countdown could go on writing to the same label beside the new one.
    _timer.stop();
    if (isBoostRunning())
        _timer = start(UpdateTimer());
    else
        _boostTimeLabel->setText(Constants::formatTime(TimeSpan::fromMinutes(_currentBoost->localTimeSpan()), true));
}

Routine VideoAdRewardedGameBoostPopUpController::UpdateTimer() {
    // The slider counts in minutes: of a 30-minute boost with 7 minutes 30 seconds left, it shows
    // 7.5 out of 30.
    _boostProgress->setRange(0, _currentBoost->localTimeSpan());
    for (; isBoostRunning(); co_await seconds(1)) {
        const TimeSpan left = _currentBoost->timeRemaining();
        _boostTimeLabel->setText(Constants::formatTime(left, true));
        _boostProgress->setValue(static_cast<float>(left.totalMinutes()));
    }
}

void VideoAdRewardedGameBoostPopUpController::RefreshPresentation() {
    _boostActiveButtonGroup->setActive(isBoostRunning());
    if (!isBoostRunning()) return RewardVideoPopUpController::RefreshPresentation();
    // The base class's routine must not go on under the running view, whose groups are all hidden
    // next.
    _presentation.stop();
    showOnly(nullptr);
}

void VideoAdRewardedGameBoostPopUpController::onBoostUpdate(const std::shared_ptr<GameBoostStatus>& boost) {
    // Boosts are matched by id alone; `showBoost` then looks up the right level again.
    if (!_currentBoost || boost->boostId != _currentBoost->boostId) return;
    showBoost();
    RefreshPresentation();
}

}  // namespace game
