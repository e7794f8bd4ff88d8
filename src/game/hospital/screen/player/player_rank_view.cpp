/*
 * Moves the reputation bar from the last known value to the profile's and holds back a new level's
 * pop-up until the bar is full. RefreshAppareance sorts a change into a loss, a gain or a level
 * reached, and each starts a tween that feeds UpdateCurrentLevelProgress. A reached level leaves
 * its request in _announcement, which announceLevel runs when the tween ends, when another change
 * arrives or when the waiting pop-up is taken. Outside an operation the request becomes a queued
 * model, which is later shown or handed over.
 */
#include "game/hospital/screen/player/player_rank_view.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/models/rank_pop_up_model.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<PlayerRankView> registered;

// The share of the bar to fill: 150 of 200 gives 0.75. The lower bound of 1 avoids a division by
// zero when a row requires nothing.
float part(float value, const PlayerLevelEntriesData& next) {
    return value / static_cast<float>(std::max(1, next.Levelreputationrequirement));
}

}  // namespace

void PlayerRankView::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_useBigLogo, _inTallyScreen, _rankAnimator, _animationDelay, _animationLenght,
                                    _smallRankAnimator, _smallAnimationLenght, _rankImage, _levelText, _innerLevelText,
                                    _levelSlider, _secondaryLevelSlider, _negativeSlider, _maxLevelLabel));
}

// Looks one level ahead. At level 4 and rank 2, a rank 3 that requires level 5 counts, and one
// that requires level 6 doesn't.
bool PlayerRankView::NextLevelBringsRank(const PlayerRankAndLevel& now) {
    return std::ranges::any_of(DataManager::Instance()->PlayerRankDataMap, [&](const auto& entry) {
        return entry.second->Ranklevelrequirement <= now.Level + 1 && entry.first > now.Rank;
    });
}

void PlayerRankView::Init() {
    _lastRequestDisplayedRankUp = false;
    InitializeBarValues();
}

// The record is shared with the profile and changes with it, while the reputation is a copy. That
// copy is where the next animation starts, so it must not be renewed before RefreshAppareance has
// used it.
void PlayerRankView::InitializeBarValues() {
    const auto profiles = ProfileManager::Instance();
    _currentPlayerRankAndLevel = profiles->LocalProfileData->PlayerRankAndLevel;
    _currentReputation = profiles->GetReputation();
}

// ---- As it is ----

void PlayerRankView::SetCurrentPlayerLevelAndRank(int rankModifier) {
    // The modifier changes only the logo. The level and the bar still follow the profile.
    const int rank = _currentPlayerRankAndLevel->Rank + rankModifier;
    if (const auto row = DataManager::Instance()->PlayerRankDataMap.get(rank))
        showPicture(*_rankImage, {_useBigLogo ? row->Rankbigassetpath : row->Rankassetpath});
    else
        GameLog::LogError("There is no rank logo assigned for Rank {}!", rank);
    _levelText->setText(formatAmount(_currentPlayerRankAndLevel->Level));

    const auto profiles = ProfileManager::Instance();
    if (profiles->PlayerIsAtMaxLevel()) return showFullBars();
    const Level next = DataManager::Instance()->PlayerLevelDataMap.get(_currentPlayerRankAndLevel->Level + 1);
    if (next) UpdateCurrentLevelProgress(static_cast<float>(profiles->GetReputation()), *next);
}

void PlayerRankView::showFullBars() {
    _levelSlider->setValue(1);
    if (_secondaryLevelSlider) _secondaryLevelSlider->setValue(1);
    if (_negativeSlider) _negativeSlider->setValue(0);
    UpdateProgressText(nullptr);
}

// A second bar counts only while its own object is active; otherwise the main bar moves.
Slider& PlayerRankView::movingBar() const {
    const bool hasSecond = _secondaryLevelSlider && _secondaryLevelSlider->object().isSelfActive();
    return hasSecond ? *_secondaryLevelSlider : *_levelSlider;
}

void PlayerRankView::UpdateCurrentLevelProgress(float value, const PlayerLevelEntriesData& next) {
    movingBar().setValue(part(value, next));
    UpdateProgressText(&next);
}

// Shows the profile's reputation, not the tween's value, so the number is final while the bar
// still moves. Null stands for the highest level.
void PlayerRankView::UpdateProgressText(const PlayerLevelEntriesData* next) {
    if (!_innerLevelText) return;
    _innerLevelText->setText(next ? formatAmount(ProfileManager::Instance()->GetReputation()) + "/" +
                                        formatAmount(next->Levelreputationrequirement)
                                  : localised(_maxLevelLabel));
}

// ---- Changes ----

void PlayerRankView::RefreshAppareance(int newAmount, float delayPreScreen) {
    // One change may follow another while the bar still moves.
    announceLevel();
    // Must come after announceLevel(), because cancelling also clears the announcement and the
    // pop-up would be lost.
    CancelAnimation();
    _lastRequestDisplayedRankUp = false;
    const auto profiles = ProfileManager::Instance();
    // What is left of an earlier gain can be enough for the next level.
    const bool isSettled = _currentPlayerRankAndLevel == profiles->LocalProfileData->PlayerRankAndLevel &&
                           _currentReputation == profiles->GetReputation() &&
                           _currentReputation < profiles->GetReputationNeededForRankUp();
    if (isSettled || profiles->PlayerIsAtMaxLevel()) return SetCurrentPlayerLevelAndRank(0);
    AnimatedPlayerProgression(newAmount, delayPreScreen);
}

// With 80 now and 100 required, a change of 10 is a gain, while 20 or more reaches the level. A
// loss returns early and so skips the small animation.
void PlayerRankView::AnimatedPlayerProgression(int newAmount, float delayPreScreen) {
    const Level next = DataManager::Instance()->PlayerLevelDataMap.get(_currentPlayerRankAndLevel->Level + 1);
    if (!next) return;
    if (newAmount < 0) return loseReputation(newAmount, next, delayPreScreen);
    if (_currentReputation + newAmount >= next->Levelreputationrequirement)
        reachLevel(next, delayPreScreen);
    else
        gainReputation(next, delayPreScreen);
    showSmallAnimation();
}

void PlayerRankView::loseReputation(int newAmount, const Level& next, float delay) {
    if (_negativeSlider) {
        _negativeSlider->object().setActive(true);
        _negativeSlider->setValue(part(static_cast<float>(_currentReputation), *next));
        _levelSlider->setValue(part(static_cast<float>(_currentReputation), *next));
    }
    // The target stops at zero: losing 50 from 30 runs from 30 to 0.
    animate(_currentReputation, std::max(_currentReputation + newAmount, 0), next, delay);
}

void PlayerRankView::gainReputation(const Level& next, float delay) {
    if (_secondaryLevelSlider) _secondaryLevelSlider->object().setActive(true);
    showBefore(next);
    // The target is read from the profile, which must therefore already hold the gain.
    animate(_currentReputation, ProfileManager::Instance()->GetReputation(), next, delay,
            [this] { SetCurrentPlayerLevelAndRank(0); });
}

void PlayerRankView::reachLevel(const Level& next, float delay) {
    _lastRequestDisplayedRankUp = true;
    showBefore(next);
    // Asked now because the record is shared: once the profile has risen to its new level, the
    // same question would look one level too far.
    const bool rankedUp = NextLevelBringsRank(*_currentPlayerRankAndLevel);
    _announcement = [this, rankedUp] { RequestRankUpPopUp(rankedUp, _inTallyScreen, 0); };
    // The bar first runs to the full requirement. By the end the profile should have its new
    // level, so the redraw shows that level and fillFromStart() looks up the one after it.
    animate(_currentReputation, next->Levelreputationrequirement, next, delay, [this] {
        announceLevel();
        SetCurrentPlayerLevelAndRank(0);
        fillFromStart();
    });
}

void PlayerRankView::announceLevel() {
    // Emptied before the call, so each request is made at most once however many paths lead here.
    const auto announce = std::exchange(_announcement, nullptr);
    if (!announce) return;
    announce();
    // A new level begins with nothing from before.
    if (_secondaryLevelSlider) _levelSlider->setValue(0);
}

void PlayerRankView::fillFromStart() {
    const Level next = DataManager::Instance()->PlayerLevelDataMap.get(_currentPlayerRankAndLevel->Level + 1);
    // At the highest level there is no next row, and the full bars stay as they are.
    if (!next) return;
    _levelSlider->setValue(0);
    animate(0, ProfileManager::Instance()->GetReputation(), next, _animationDelay);
}

void PlayerRankView::ForceRefreshAppareanceFromStartNextRank(int rankModifier) {
    SetCurrentPlayerLevelAndRank(rankModifier);
    if (!ProfileManager::Instance()->PlayerIsAtMaxLevel()) fillFromStart();
}

void PlayerRankView::showBefore(const Level& next) {
    if (!_secondaryLevelSlider) return;
    _secondaryLevelSlider->setValue(part(static_cast<float>(_currentReputation), *next));
    _levelSlider->setValue(part(static_cast<float>(_currentReputation), *next));
}

void PlayerRankView::animate(int from, int to, const Level& next, float delay, std::function<void()> onEnd) {
    // The tween's callback holds its own pointer to the row, which keeps the row alive until the
    // tween is done.
    Tweens::get().start(object(), static_cast<float>(from), static_cast<float>(to), _animationLenght,
                        [this, next](float value) { UpdateCurrentLevelProgress(value, *next); },
                        {.delay = delay, .onEnd = std::move(onEnd)});
}

void PlayerRankView::CancelAnimation() {
    Tweens::get().cancelAllOf(object());
    _announcement = nullptr;
}

void PlayerRankView::showSmallAnimation() {
    if (!_smallRankAnimator) return;
    _smallRankAnimator->setActive(true);
    start(hideAfter(_smallRankAnimator, _smallAnimationLenght));
}

Routine PlayerRankView::hideAfter(Ref<SceneObject> effect, float delay) {
    co_await seconds(delay);
    // The effect may be gone after the wait.
    if (effect) effect->setActive(false);
}

void PlayerRankView::ExecuteRankUpIconAnimation() {
    if (_rankAnimator) _rankAnimator->setEnabled(true);
}

// ---- The pop-up of a new level ----

void PlayerRankView::RequestRankUpPopUp(bool rankedUP, bool fromTallyScreen, float delayPreScreen) {
    if (delayPreScreen > 0) {
        // The model is built after the delay, so it carries the values of that moment.
        start(showPopUpAfter(delayPreScreen, rankedUP, fromTallyScreen));
        return;
    }
    const auto model = popUpModel(rankedUP, fromTallyScreen);
    if (SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() == SceneIndexEnum::OperationScene)
        PopUpManager::Instance()->ShowPopUp(model);
    else
        _queuedRankUpModel = model;
}

Routine PlayerRankView::showPopUpAfter(float delay, bool rankedUP, bool fromTallyScreen) {
    co_await seconds(delay);
    PopUpManager::Instance()->ShowPopUp(popUpModel(rankedUP, fromTallyScreen));
}

std::shared_ptr<RankPopUpModel> PlayerRankView::popUpModel(bool rankedUP, bool fromTallyScreen) {
    const auto model = std::make_shared<RankPopUpModel>();
    model->CurrentPlayerRankAndLevel = _currentPlayerRankAndLevel;
    // This is the copy from the last InitializeBarValues(), not the profile's present reputation.
    model->CurrentReputation = _currentReputation;
    model->HasRankUp = rankedUP;
    model->FromTallyScreen = fromTallyScreen;
    return model;
}

std::shared_ptr<RankPopUpModel> PlayerRankView::takeQueuedRankUpPopUp() {
    // A level whose bar still moves is announced first, so that outside an operation its pop-up is
    // in the queue to be handed over.
    announceLevel();
    return std::exchange(_queuedRankUpModel, nullptr);
}

bool PlayerRankView::checkForQueuedRankUpPopUp() {
    // Taking the model out of the queue first keeps it from being shown twice.
    const auto model = std::exchange(_queuedRankUpModel, nullptr);
    if (model) PopUpManager::Instance()->ShowPopUp(model);
    return model != nullptr;
}

}  // namespace game
