/*
 * Plays feedback words from small pools of animated copies, together with a picture for the bad
 * ones. The pools are filled in created(), and a word without an animator keeps an empty pool and
 * is passed over. A short word clears away the other short ones, runs for the length of its clip
 * and switches itself off. The endless bad word has no routine while it loops: it is known only by
 * its index in doingEndlessAnim, and the short words leave the picture on while that index is set.
 */
#include "game/surgery/score/feedback_logic.h"

#include "engine/audio/audio_source.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/core/game_log.h"

#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<FeedbackLogic> registered;

constexpr double endOfRound = 0.9;

}  // namespace

void FeedbackLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(poolAmount, genericGoodQTEContent, genericBadQTEContent, onTimeQTEContent,
                                    tooEarlyQTEContent, tooLateQTEContent, badTextureObj, _goodSound));
}

std::vector<FeedbackLogic::QTEAnimationObject*> FeedbackLogic::all() {
    return {&genericGoodQTEContent, &genericBadQTEContent, &onTimeQTEContent, &tooEarlyQTEContent, &tooLateQTEContent};
}

void FeedbackLogic::created() {
    for (QTEAnimationObject* feedback : all()) initialize(*feedback);
    badTextureObj->setActive(false);
}

void FeedbackLogic::initialize(QTEAnimationObject& feedback) {
    if (!feedback.animator) return GameLog::LogWarning("Unable to initialize. Animator is null");
    SceneObject& source = feedback.animator->object();
    source.setActive(false);
    // The source itself is copy 0, so a poolAmount of 1 gives a pool of two.
    feedback.animatorsPool.push_back({feedback.animator, {}});
    for (int i = 1; i <= poolAmount; ++i) {
        SceneObject& copy = World::get().copy(source, source.parent());
        copy.name = source.name + "_" + std::to_string(i);
        feedback.animatorsPool.push_back({copy.component<Animator>(), {}});
    }
}

void FeedbackLogic::enabled() {
    bool isEndless = false;
    for (QTEAnimationObject* feedback : all()) {
        // An index of -1 matches no copy and switches the whole pool off.
        for (int i = 0; const auto& copy : feedback->animatorsPool)
            copy.animator->object().setActive(i++ == feedback->doingEndlessAnim);
        isEndless |= feedback->doingEndlessAnim >= 0;
    }
    badTextureObj->setActive(isEndless);
}

// Needs a filled pool, which the callers check. It moves on only if the current copy still shows,
// and wraps around: in a pool of two, a busy copy 1 leads back to copy 0. The old routine is
// stopped first, or it would switch the restarted copy off too early.
FeedbackLogic::QTEAnimationObject::Copy& FeedbackLogic::restartNextCopy(QTEAnimationObject& feedback) {
    auto& pool = feedback.animatorsPool;
    if (pool[feedback.animatorIndex].animator->object().isSelfActive())
        feedback.animatorIndex = (feedback.animatorIndex + 1) % pool.size();
    auto& copy = pool[feedback.animatorIndex];
    copy.playing.stop();
    copy.animator->object().setActive(false);
    copy.animator->object().setActive(true);
    return copy;
}

void FeedbackLogic::play(QTEAnimationObject& feedback, std::function<void()> onReady) {
    if (feedback.animatorsPool.empty()) return;
    takeAwayWords();
    auto& last = feedback.animatorsPool[feedback.animatorIndex];
    const bool wasEndless = std::exchange(feedback.doingEndlessAnim, -1) >= 0;
    auto& copy = restartNextCopy(feedback);
    // The endless copy may finish its round beside the new word. In a pool of one both are the
    // same copy, and finishLoop would then hide the word that has just begun.
    if (wasEndless && &last != &copy) last.playing = start(finishLoop(last.animator));
    copy.playing = start(showFor(copy.animator, copy.animator->lengthOf(feedback.animationClip), std::move(onReady)));
}

void FeedbackLogic::takeAwayWords() {
    bool isEndless = false;
    for (QTEAnimationObject* feedback : all()) {
        for (auto& copy : feedback->animatorsPool) {
            // The endless copy has no running routine, so it is spared here.
            if (!copy.playing.isRunning()) continue;
            copy.playing.stop();
            copy.animator->object().setActive(false);
        }
        isEndless |= feedback->doingEndlessAnim >= 0;
    }
    badTextureObj->setActive(isEndless);
}

void FeedbackLogic::ShowGoodFeedback() {
    ShowSilentGoodFeedback();
    _goodSound->play();
}

void FeedbackLogic::playBad(QTEAnimationObject& feedback) {
    play(feedback, [this] {
        if (genericBadQTEContent.doingEndlessAnim < 0) badTextureObj->setActive(false);
    });
    // Comes after play(), as takeAwayWords() in there may have hidden the picture.
    badTextureObj->setActive(true);
}

void FeedbackLogic::ShowEndlessBadFeedback() {
    badTextureObj->setActive(true);
    if (genericBadQTEContent.doingEndlessAnim >= 0 || genericBadQTEContent.animatorsPool.empty()) return;
    restartNextCopy(genericBadQTEContent);
    genericBadQTEContent.doingEndlessAnim = static_cast<int>(genericBadQTEContent.animatorIndex);
}

void FeedbackLogic::RestEndlessBadFeedback() {
    const int endless = genericBadQTEContent.doingEndlessAnim;
    if (endless < 0) return;
    // The word and the picture each wait for their own animator. The index stays set, so enabled()
    // shows this copy again.
    start(finishLoop(genericBadQTEContent.animatorsPool[static_cast<std::size_t>(endless)].animator));
    start(finishLoop(badTextureObj->component<Animator>()));
}

Routine FeedbackLogic::showFor(Ref<Animator> animator, double length, std::function<void()> onReady) {
    co_await seconds(length);
    if (onReady) onReady();
    animator->object().setActive(false);
}

Routine FeedbackLogic::finishLoop(Ref<Animator> animator) {
    // The whole part counts finished rounds: 2.4 waits on, 2.93 ends.
    co_await until([animator] { return std::fmod(animator->normalisedTime(), 1) >= endOfRound; });
    animator->object().setActive(false);
}

}  // namespace game
