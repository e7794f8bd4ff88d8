#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class BriefSceneController;
class FeedbackLogic;
class LifeLabelLogic;

/// The screen of a complication (`Qte`): its life points are those of the surgery, whose clock stands still.
class OperationQteHudLogic : public Component {
public:
    void describe(Fields& fields) override;

    void InitLife(BriefSceneController& briefController);
    void setTime(float time);
    void setBlackOutAlpha(float alpha);
    /// Takes a life point, and answers whether life ran out.
    bool InflictLifeDamage();
    int GetRemainingLifePoints() const;
    void AddToErrorCount();
    void RefreshLife(BriefSceneController& briefController);
    /// The surgery's time is about to run out, and has run out.
    void startTimeOut();
    void finishTime();
    Ref<LifeLabelLogic> lifeLabel() const { return _lifeLabelLogic; }

    void ShowOnTimeFeedback();
    void ShowTooEarlyBadFeedback();
    void ShowTooLateBadFeedback();

    void showPauseScreen();

private:
    Ref<Image> blackOutImage;
    Ref<LifeLabelLogic> _lifeLabelLogic;
    Ref<Text> _surgeryTimerText;
    Ref<Animator> _lifeAnimator;
    Ref<FeedbackLogic> _feedbackLogic;
    Ref<BriefSceneController> _sceneController;
};

}  // namespace game
