#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class AudioSource;
}  // namespace engine

namespace game {

/// The words and pictures that jump up when the player did something right or wrong. Each takes the place of the last.
/// They have copies, as one that goes on for long comes to its end beside the next.
class FeedbackLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    /// What still showed when the screen was left is over.
    void enabled() override;

    void ShowGoodFeedback();
    /// The same for what has already been heard.
    void ShowSilentGoodFeedback() { play(genericGoodQTEContent); }
    void ShowBadFeedback() { playBad(genericBadQTEContent); }
    void ShowOnTimeFeedback() { play(onTimeQTEContent); }
    void ShowTooEarlyBadFeedback() { playBad(tooEarlyQTEContent); }
    void ShowTooLateBadFeedback() { playBad(tooLateQTEContent); }
    /// Goes on until the next bad feedback.
    void ShowEndlessBadFeedback();
    /// All is done, and it rests until the next operation.
    void RestEndlessBadFeedback();

private:
    struct QTEAnimationObject {
        /// The animator's state that shows the feedback.
        std::string animationClip = "Show";
        Ref<Animator> animator;

        struct Copy {
            Ref<Animator> animator;
            RoutineHandle playing;
        };
        std::vector<Copy> animatorsPool;
        std::size_t animatorIndex = 0;
        /// The copy that goes on until the next feedback; -1 for none.
        int doingEndlessAnim = -1;

        DESCRIBE(animationClip, animator)
    };

    void initialize(QTEAnimationObject& feedback);
    std::vector<QTEAnimationObject*> all();
    QTEAnimationObject::Copy& restartNextCopy(QTEAnimationObject& feedback);
    void play(QTEAnimationObject& feedback, std::function<void()> onReady = {});
    /// All that would be gone soon.
    void takeAwayWords();
    void playBad(QTEAnimationObject& feedback);
    Routine showFor(Ref<Animator> animator, double length, std::function<void()> onReady);
    /// Lets the round that is running come to its end.
    Routine finishLoop(Ref<Animator> animator);

    int poolAmount = 1;
    QTEAnimationObject genericGoodQTEContent, genericBadQTEContent, onTimeQTEContent, tooEarlyQTEContent,
        tooLateQTEContent;
    Ref<SceneObject> badTextureObj;
    /// Its own, as the tool falls silent at the same moment.
    Ref<AudioSource> _goodSound;
};

}  // namespace game
