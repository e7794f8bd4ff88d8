#pragma once

#include "engine/audio/clip_field.h"
#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <memory>
#include <vector>

namespace engine {
class Animator;
class Canvas;
class Text;
class TextOutline;
}  // namespace engine

namespace game {

class BriefSceneController;
class PatientPicture;
class PlayerRankView;
struct ProfileSurgeryData;
struct SurgeryOutcome;

/// The result of a surgery: its points count up, one after the other. The first press on the button ends the counting,
/// the next one leaves. A lost surgery has nothing to count.
class ScoreScreenLogic : public Component {
public:
    void describe(Fields& fields) override;

    void frameStep() override;

    void Init(BriefSceneController& sceneController);
    void ShowScoreScreen(std::shared_ptr<const ProfileSurgeryData> surgeryData, const SurgeryOutcome& outcome);
    void ToggleMenu(bool enable);
    Ref<PlayerRankView> GetPlayerRankView() const { return _playerRankView; }
    /// The score is shown, from the end of the surgery on.
    bool CanvasActive() const;

    void OnGoToHospital();
    void OnPlayAgainButton();
    /// Ends the counting and shows a new level right away. Answers whether there was anything to skip.
    bool ExecuteAnimationSkip();

private:
    void showAmounts();
    void countUp(const SurgeryOutcome& outcome);
    void count(const Ref<Text>& label, int value, float delay);
    void showBadges(const SurgeryOutcome& outcome);
    Routine GlobalScoreAnimationTimer(float delay);
    void checkForTutorialStepEvent();
    void leave();

    Ref<Animator> _scoreAnimator;
    Ref<SceneObject> scoreScreenObj;
    Ref<Canvas> scoreScreenCanvas;
    Ref<SceneObject> playAgainButtonObj;
    Ref<Text> hrmValue, timeValue, mistakesValue;
    Ref<Text> hrmFinalValue, timeFinalValue, mistakesFinalValue;
    Ref<Text> scoringValue, scoringFinalValue, reputationValue;
    Ref<Text> difficultyText, _difficultyValueText, _playerNameText;
    /// The reputation that is won, at once and whole, and the time of day. Both may be missing.
    Ref<Text> reputationVFXValue, _currentTimeText;
    std::vector<Ref<SceneObject>> _successParticleSystemParent, _failureParticleSystemParent;
    Ref<SceneObject> _successBanner, _failureBanner;
    Ref<PatientPicture> _healedPatient;
    Ref<PlayerRankView> _playerRankView;
    /// Keys of texts. The player's name takes the place of {0} in `_playerNameTitle`.
    std::string _difficultyTitle, _playerNameTitle;
    Ref<SceneObject> _consumableInsuranceObj, _consumableCampaignObj;
    Ref<TextOutline> _reputationBoostTextEffect;
    std::shared_ptr<const SoundClip> _bgMusic;
    std::vector<ElementsToDeactivateByMainThread> _elementsToDeactivate;
    bool _playSurgeryCompletedSFX = true;

    float _textAnimationDuration = 1, _textInitialDelay = 1;
    float _timePointsDelay = 1, _lifePointsDelay = 1, _errorPointsDelay = 1, _scoringPointsDelay = 1;
    float _finalScorePointsDelay = 1, _reputationPointsDelay = 1, _finalInteractionDelay = 1;

    Ref<BriefSceneController> _sceneController;
    std::shared_ptr<const ProfileSurgeryData> _surgeryData;
    bool _mustShowUnlockedScreen = false, _inAnimation = false;
    RoutineHandle _animationTimer;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
