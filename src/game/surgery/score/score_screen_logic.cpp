/*
 * Fills the score screen from a finished surgery's record, counts its points up and leads on to
 * the next screen. ShowScoreScreen() stores the record first, because the steps after it and a
 * later skip read from it. Counting runs in the tweener, while a timer here holds _inAnimation
 * until the player may go on. The hospital button first asks ExecuteAnimationSkip(), which writes
 * the final amounts at once, and leaves only if there was nothing to skip.
 */
#include "game/surgery/score/score_screen_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/data/story_ids.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_surgery_data.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/look/patient_picture.h"
#include "game/surgery/score/surgery_score.h"
#include "game/ui/audio_manager.h"
#include "game/ui/custom_tweener_manager.h"

namespace game {
namespace {

const Registered<ScoreScreenLogic> registered;

void showAll(const std::vector<Ref<SceneObject>>& objects, bool isShown) {
    for (const auto& each : objects) each->setActive(isShown);
}

}  // namespace

void ScoreScreenLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_scoreAnimator, scoreScreenObj, scoreScreenCanvas, playAgainButtonObj, hrmValue, timeValue,
                        mistakesValue, hrmFinalValue, timeFinalValue, mistakesFinalValue, scoringValue,
                        scoringFinalValue, reputationValue, reputationVFXValue, _currentTimeText, _playerNameTitle,
                        difficultyText, _difficultyValueText, _playerNameText, _successParticleSystemParent,
                        _failureParticleSystemParent, _successBanner, _failureBanner, _healedPatient, _playerRankView,
                        _difficultyTitle, _consumableInsuranceObj, _consumableCampaignObj, _reputationBoostTextEffect,
                        _bgMusic, _elementsToDeactivate, _playSurgeryCompletedSFX, _textAnimationDuration,
                        _textInitialDelay, _timePointsDelay, _lifePointsDelay, _errorPointsDelay, _scoringPointsDelay,
                        _finalScorePointsDelay, _reputationPointsDelay, _finalInteractionDelay));
    fields.method("OnGoToHospital", this, &ScoreScreenLogic::OnGoToHospital);
    fields.method("OnPlayAgainButton", this, &ScoreScreenLogic::OnPlayAgainButton);
}

void ScoreScreenLogic::frameStep() {
    // The local time is written anew in each frame in which the screen shows.
    if (_currentTimeText && CanvasActive()) _currentTimeText->setText(DateTime::utcNow().toLocal().format("HH:mm"));
}

void ScoreScreenLogic::Init(BriefSceneController& sceneController) {
    _sceneController = &sceneController;
    for (const auto& rule : _elementsToDeactivate) rule.TryToDeactivate();
    ToggleMenu(false);
}

bool ScoreScreenLogic::CanvasActive() const { return scoreScreenObj->isActive(); }

// Switching on reads the record, so _surgeryData must be set by then. Init() only switches off and
// needs none.
void ScoreScreenLogic::ToggleMenu(bool enable) {
    scoreScreenObj->setActive(enable);
    scoreScreenCanvas->setEnabled(enable);
    if (enable) _scoreAnimator->setBool("OperationFailed", _surgeryData->failed);
}

// The result

void ScoreScreenLogic::ShowScoreScreen(std::shared_ptr<const ProfileSurgeryData> surgeryData,
                                       const SurgeryOutcome& outcome) {
    _surgeryData = std::move(surgeryData);
    const auto audio = AudioManager::Instance();
    // An abandoned surgery has its music stopped before the score's own begins.
    if (outcome.isAbandoned) audio->StopCurrentMusic(false);
    audio->PlayMusic(_bgMusic, true, true, true);
    _mustShowUnlockedScreen = outcome.hasUnlockedContent;
    playAgainButtonObj->setActive(outcome.isGrindingSurgery);
    ToggleMenu(true);
    showAmounts();
    countUp(outcome);
    showBadges(outcome);
    if (_playSurgeryCompletedSFX) audio->PlaySFX(AudioEventsType::SurgeryCompleted);

    // The picture of the patient wears plasters where the surgery has healed something, as told by
    // the scene controller, so Init() must have run.
    _healedPatient->wearPlasters(_sceneController->healedPlaces());
    _successBanner->setActive(outcome.won);
    _failureBanner->setActive(!outcome.won);
    showAll(_successParticleSystemParent, outcome.won);
    showAll(_failureParticleSystemParent, !outcome.won);
    // The start of the time that checkForTutorialStepEvent() reports when the player leaves.
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void ScoreScreenLogic::showAmounts() {
    // Whoever skips the first story operates before anybody has asked for a name.
    const std::string& player = ProfileManager::Instance()->LocalProfileData->PlayerName;
    _playerNameText->setText(player.empty() ? "" : formatText(localised(_playerNameTitle), {player}));
    hrmValue->setText(std::to_string(_surgeryData->finishLifePoints));
    // Part seconds are cut off, as they are for the time points: 83.9 shows as 83.
    timeValue->setText(std::to_string(static_cast<int>(_surgeryData->timeLeft)));
    mistakesValue->setText(std::to_string(_surgeryData->errors));

    std::string name;
    // Without a row for this difficulty the name stays empty, and only the title and the factor
    // show.
    if (const auto row = DataManager::Instance()->DifficultyDataMap.get(_surgeryData->difficulty))
        name = localised(row->Difficultynamekey);
    difficultyText->setText(localised(_difficultyTitle) + ": " + name);
    _difficultyValueText->setText(" x" + std::to_string(_surgeryData->difficulty));
}

// Sets the order of the counting by delays, all measured from now. With an initial delay, a
// duration and further delays of 1 second each, the time points start at 2 seconds, and the life
// points and the rest at 3. A lost surgery leaves mistakes and scores at 0.
void ScoreScreenLogic::countUp(const SurgeryOutcome& outcome) {
    const float first = _textInitialDelay, second = first + _textAnimationDuration;
    for (const auto& label : {mistakesFinalValue, scoringValue, scoringFinalValue}) label->setText("0");
    count(timeFinalValue, _surgeryData->timeFinalScore, first + _timePointsDelay);
    count(hrmFinalValue, _surgeryData->lifePointsFinalScore, second + _lifePointsDelay);
    if (outcome.won) {
        // The record holds the mistakes as a positive amount, and the screen shows them as a
        // deduction: 100 becomes -100.
        count(mistakesFinalValue, -_surgeryData->mistakesFinalScore, second + _errorPointsDelay);
        count(scoringValue, _surgeryData->initialScore, second + _scoringPointsDelay);
        count(scoringFinalValue, _surgeryData->finalScore, second + _finalScorePointsDelay);
    }
    count(reputationValue, _surgeryData->reputationFinal, second + _reputationPointsDelay);

    if (reputationVFXValue)
        reputationVFXValue->setText("+" + formatAmount(outcome.won ? _surgeryData->reputationFinal : 0));
    // Nobody waits for zeros.
    const float whole = outcome.won ? second + _finalInteractionDelay : 0;
    _playerRankView->RefreshAppareance(_surgeryData->reputationFinal, whole);
    // Set before the timer starts, so that a wait of 0 seconds can't end first and then have its
    // result overwritten.
    _inAnimation = true;
    _animationTimer = start(GlobalScoreAnimationTimer(whole));
}

void ScoreScreenLogic::count(const Ref<Text>& label, int value, float delay) {
    // Shows 0 during the delay, before the tween writes its first number.
    label->setText("0");
    CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(*label, value, _textAnimationDuration, delay,
                                                                  AudioEventsType::ScoreRollup);
}

void ScoreScreenLogic::showBadges(const SurgeryOutcome& outcome) {
    const auto consumables = ConsumableManager::Instance();
    // The colour and outline follow the effect that is active now, whereas the two badges follow
    // the outcome. The campaign badge also needs a win; the insurance badge doesn't.
    const bool isBoosted = consumables->IsCampaignEffectActive();
    if (isBoosted) reputationValue->setColor(consumables->ReputationBoostTextColor());
    _reputationBoostTextEffect->setEnabled(isBoosted);
    _consumableCampaignObj->setActive(outcome.campaignActive && outcome.won);
    _consumableInsuranceObj->setActive(outcome.insuranceActive);
}

Routine ScoreScreenLogic::GlobalScoreAnimationTimer(float delay) {
    // Once this has passed, a press leaves the screen, unless a new level is still awaited.
    co_await seconds(delay);
    _inAnimation = false;
}

bool ScoreScreenLogic::ExecuteAnimationSkip() {
    // The flag is cleared in any case, so the next press finds no counting left. An awaited level
    // also counts as something to skip, even when the numbers have long arrived.
    if (!std::exchange(_inAnimation, false) && !_playerRankView->isLevelAwaited()) return false;
    _animationTimer.stop();
    _scoreAnimator->setTrigger("ForceEnd");
    // The tweens have to stop before the labels are set, or they would write over the final
    // amounts.
    CustomTweenerManager::Instance()->StopAllAnimations();
    timeFinalValue->setText(formatAmount(_surgeryData->timeFinalScore));
    hrmFinalValue->setText(formatAmount(_surgeryData->lifePointsFinalScore));
    // A lost surgery's record still holds points for its mistakes, but the label has to stay at 0
    // as countUp() left it. The other amounts are 0 in such a record and can be written without a
    // check.
    if (!_surgeryData->failed) mistakesFinalValue->setText(formatAmount(-_surgeryData->mistakesFinalScore));
    scoringValue->setText(formatAmount(_surgeryData->initialScore));
    scoringFinalValue->setText(formatAmount(_surgeryData->finalScore));
    reputationValue->setText(formatAmount(_surgeryData->reputationFinal));

    _playerRankView->announceLevel();
    _playerRankView->CancelAnimation();
    _playerRankView->SetCurrentPlayerLevelAndRank(0);
    return true;
}

// The way on

void ScoreScreenLogic::OnGoToHospital() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    if (ExecuteAnimationSkip()) return;
    AnalyticsManager::UIElementClicked("SCOR_001");
    // Newly unlocked content has its own screen, which the scene controller opens. On this way
    // neither the tutorial step is reported nor leave() called.
    if (_mustShowUnlockedScreen) {
        ToggleMenu(false);
        return _sceneController->ShowUnlockRewardsScreen();
    }
    checkForTutorialStepEvent();
    leave();
    HospitalMainViewController::GoToHospital();
}

void ScoreScreenLogic::OnPlayAgainButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    // Only an awaited level holds this button back. Counting that still runs is simply cut off by
    // leave(), so one press is enough to play again.
    if (_playerRankView->isLevelAwaited()) {
        ExecuteAnimationSkip();
        return;
    }
    leave();
    SceneTransitionManager::Instance()->ResetScene();
}

// Both ways out of the scene come through here, so that no tween goes on writing to labels of a
// scene that is about to go.
void ScoreScreenLogic::leave() {
    CustomTweenerManager::Instance()->StopAllAnimations();
    AudioManager::Instance()->StopCurrentMusic(true);
}

void ScoreScreenLogic::checkForTutorialStepEvent() {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    // The time spent on this screen, from ShowScoreScreen() to the press. It is reported for two
    // story missions; any other mission sends nothing.
    const TimeSpan elapsed = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    const std::string& mission = _sceneController->GetOperationEntryId();
    if (mission == StoryIds::firstStitches)
        AnalyticsManager::GeneralTutorialStepTarvo("006", "StitchScore", "005", "StitchSurgery", elapsed);
    else if (mission == StoryIds::firstPolyps)
        AnalyticsManager::GeneralTutorialStepTarvo("017", "PolypScore", "016", "LevelUp", elapsed);
}

}  // namespace game
