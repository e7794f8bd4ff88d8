#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/audio_events_type.h"
#include "game/data/types/guidance_types.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
}

namespace game {

class BriefSceneController;
class QteElementBase;
class SurgeryController;

NAMED_ENUM(QteStates, FadeIn, Countdown, Playing, FadeOut, Stopped)

/// What moves, sounds and is said at one moment of a complication.
struct QteMoment {
    struct Animation {
        Ref<Animator> animator;
        std::string state;

        void describe(Fields& fields);
    };
    std::vector<Animation> animations;
    AudioEventsType sfx = AudioEventsType::None;

    void describe(Fields& fields);
    void play() const;
};

/// One press or pull. Several parts may use the same element of the screen.
struct QtePart {
    Ref<QteElementBase> qte;
    /// Seconds until the next part begins, for easy, medium and hard surgeries.
    std::vector<float> timePerDifficulty;
    QteMoment atEnd;
    /// The next part follows this many seconds after the player has answered.
    float endAnimationTime = 0;
    std::string endCorrectMessage, endFailedMessage;
    GodBoxID startGodBox = GodBoxID::None;

    void describe(Fields& fields);
};

/// A QTE (`Qte`) is a complication in an operation. A block is one scene of it: taps and pulls at the right moment, one
/// after the other.
class QteBlock : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Its turn has come. Before the first block of a complication, the player gets a countdown.
    void init(SurgeryController& sc, BriefSceneController& sceneController, bool isFirstQte);
    void pause() { _paused = true; }
    void resume();
    /// For a designer's button: leaves out what is still to come.
    void onTestButtonPress();
    QteStates State() const { return _state; }
    bool Paused() const { return _paused; }

    // For its elements
    /// 0 is easy, 1 medium, 2 hard.
    int difficulty = 0;
    Color circleStartColor, circleEndColor;
    /// The part of the time after which a circle changes its colour.
    float circleColorChangeThreshold = 0.66f;
    void onEndQte(int qteNumber, bool correctClick);
    /// Tells who does nothing right what to do.
    void remind(const std::string& message);
    void InflictLifeDamange();
    void ShowOnTimeFeedback();
    void ShowTooEarlyBadFeedback();
    void ShowTooLateBadFeedback();

private:
    void startPlaying();
    void startNextPart();
    /// Whoever touches the patient or a thing and changes nothing by it is shown where to press or pull.
    void answerVainTouches();
    void startFadeOut();
    bool showGuide(GodBoxID id);
    Routine fadeIn();
    Routine fadeOut();
    Routine fade(float from, float to);

    QteMoment atStart, atEnd;
    /// The complication is over, and its last part went well or didn't.
    QteMoment atRecovery, atSetback;
    std::string startMessage, endMessage;
    float startWaitTime = 2, endWaitTime = 2;
    std::vector<QtePart> qteParts;

    QteStates _state = QteStates::FadeIn;
    Ref<SurgeryController> _surgeryController;
    Ref<BriefSceneController> _sceneController;
    bool _isFirstQte = false;
    int _currentQteStep = -1;
    float _timerForNextStep = 0;
    /// What the player is asked for now, if anything.
    Ref<QteElementBase> _asked;
    /// The finger came down for it, and has had no effect yet.
    bool _isTouchVain = false;
    bool _paused = false;
    bool _wasLastRight = false;
    std::vector<Ref<QteElementBase>> _uniqueQte;
};

}  // namespace game
