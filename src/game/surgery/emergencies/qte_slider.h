#pragma once

#include "engine/base/enums.h"
#include "game/surgery/emergencies/qte_element_base.h"

#include <vector>

namespace engine {
class Slider;
}

namespace game {

NAMED_ENUM(QteSliderStates, Idle, SlideTime, End)

/// Something to pull in time during a complication (`Qte`). One steady pull is enough, and so is a slow one to the end;
/// a tap further along the way doesn't count.
class QteSlider : public QteElementBase {
public:
    void describe(Fields& fields) override;

    void init(QteBlock& qteB, int difficulty) override;
    void startQte(int qteNumber) override;
    void internalUpdate(float dt) override;
    void pointOut() override;

private:
    void onChangeSliderValue(float value);
    void show(bool isShown);
    void end(bool isRight);

    /// The animation that stands still while the player pulls, and runs when that is done.
    std::string buttonSliderAnim = "QTE_Desfibrillator_SliderFill";
    Ref<Slider> slider;
    /// Tells how much time is left.
    Ref<SceneObject> feedback, feedbackGlow;
    Ref<Animator> feedbackAnimator;
    std::vector<Ref<SceneObject>> extraFeedback;
    float maxSliderClickSeparation = 0.1f;

    QteSliderStates _state = QteSliderStates::Idle;
    float _lastSliderValue = 0;
    int _lastSliderChangeFrame = 0, _frameCounter = 0;
    float _timeToMove = 4, _stateTimer = 0;
};

}  // namespace game
