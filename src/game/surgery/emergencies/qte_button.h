#pragma once

#include "game/data/types/audio_events_type.h"
#include "game/surgery/emergencies/qte_element_base.h"

namespace engine {
class Image;
}

namespace game {

NAMED_ENUM(QteButtonStates, Idle, ReduceCircle, ClickTime, End)

/// A tap in a complication (`Qte`): a ring shrinks around the place to press; once it is there, the player has a moment
/// to do so.
class QteButton : public QteElementBase {
public:
    void describe(Fields& fields) override;

    void init(QteBlock& qteB, int difficulty) override;
    void startQte(int qteNumber) override;
    void internalUpdate(float dt) override;
    void onClickButton();

private:
    void reduceCircle(float part);
    void hideAll();
    void end(bool isRight);

    Ref<SceneObject> ClickColliderObject;
    Ref<Image> circle, innerCircle;
    Ref<SceneObject> perfectCircle, glow;
    float circleMaxScale = 1.4f, circleMinScale = 0.5f;
    AudioEventsType sfx = AudioEventsType::None;

    /// Seconds that the ring shrinks, and that the player then has to press.
    float _reduceCircleTime = 2, _clickTime = 0.5f;
    QteButtonStates _state = QteButtonStates::Idle;
    float _timer = 0;
};

}  // namespace game
