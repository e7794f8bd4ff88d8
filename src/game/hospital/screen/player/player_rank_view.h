#pragma once

#include "engine/scene/component.h"
#include "game/data/player_rank_and_level.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class Animator;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

struct PlayerLevelEntriesData;
struct RankPopUpModel;

/// The player's rank and level, with the reputation on its way to the next one.
///
/// To give reputation, first update the profile, then call `RefreshAppareance`, then have the profile reach its new
/// level (`savePlayerRankAndLevel`), and last call `InitializeBarValues`.
class PlayerRankView : public Component {
public:
    void describe(Fields& fields) override;

    void Init();
    /// Takes what the profile has now as the start of the next animation.
    void InitializeBarValues();
    /// Shows a change of reputation that the profile has already had. A new level's pop-up waits for the end of the
    /// animation.
    void RefreshAppareance(int newAmount, float delayPreScreen);
    /// Fills the bar from its start. `rankModifier` shows a higher rank than the player's.
    void ForceRefreshAppareanceFromStartNextRank(int rankModifier = 0);
    /// Shows the level and the rank as they are now.
    void SetCurrentPlayerLevelAndRank(int rankModifier);

    /// In an operation the pop-up comes at once, elsewhere when the hospital asks for it. With a delay (in seconds) it
    /// comes after that, wherever the player is.
    void RequestRankUpPopUp(bool rankedUP, bool fromTallyScreen, float delayPreScreen);
    /// Answers whether a pop-up was waiting.
    bool checkForQueuedRankUpPopUp();
    /// Hands the waiting pop-up to whoever takes the hospital off the screen before it was shown; none when none waits.
    std::shared_ptr<RankPopUpModel> takeQueuedRankUpPopUp();

    /// The pop-up of a new level still waits for the end of the animation.
    bool isLevelAwaited() const { return _announcement != nullptr; }
    /// Requests the pop-up of a new level now, without waiting for the animation.
    void announceLevel();

    void ExecuteRankUpIconAnimation();
    void CancelAnimation();
    static bool NextLevelBringsRank(const PlayerRankAndLevel& now);
    float AnimationLenght() const { return _animationLenght; }
    /// The last change led to a new level.
    bool LastRequestDisplayedRankUp() const { return _lastRequestDisplayedRankUp; }

private:
    using Level = std::shared_ptr<const PlayerLevelEntriesData>;

    void AnimatedPlayerProgression(int newAmount, float delayPreScreen);
    void loseReputation(int newAmount, const Level& next, float delay);
    void gainReputation(const Level& next, float delay);
    void reachLevel(const Level& next, float delay);
    void fillFromStart();
    /// Moves the bar between two amounts of reputation.
    void animate(int from, int to, const Level& next, float delay, std::function<void()> onEnd = {});
    void showBefore(const Level& next);
    void showSmallAnimation();

    Slider& movingBar() const;
    void UpdateCurrentLevelProgress(float value, const PlayerLevelEntriesData& next);
    void UpdateProgressText(const PlayerLevelEntriesData* next);
    void showFullBars();
    std::shared_ptr<RankPopUpModel> popUpModel(bool rankedUP, bool fromTallyScreen);
    Routine showPopUpAfter(float delay, bool rankedUP, bool fromTallyScreen);
    Routine hideAfter(Ref<SceneObject> effect, float delay);

    bool _useBigLogo = false;
    /// The view stands on the score screen (the tally) of an operation.
    bool _inTallyScreen = false;
    Ref<Animator> _rankAnimator;
    float _animationDelay = 0;
    float _animationLenght = 1;
    Ref<SceneObject> _smallRankAnimator;
    float _smallAnimationLenght = 0.5f;
    Ref<Image> _rankImage;
    Ref<Text> _levelText;
    Ref<Text> _innerLevelText;
    Ref<Slider> _levelSlider;
    /// A second bar. Where there is one, it moves while the main bar keeps the old value.
    Ref<Slider> _secondaryLevelSlider;
    /// Lies behind the main bar and keeps the value from before a loss.
    Ref<Slider> _negativeSlider;
    std::string _maxLevelLabel = "General/Max_Reputation";

    /// The profile's own record, not a copy.
    std::shared_ptr<PlayerRankAndLevel> _currentPlayerRankAndLevel;
    int _currentReputation = 0;
    bool _lastRequestDisplayedRankUp = false;
    std::shared_ptr<RankPopUpModel> _queuedRankUpModel;
    /// Requests the pop-up of a level whose animation still runs.
    std::function<void()> _announcement;
};

}  // namespace game
