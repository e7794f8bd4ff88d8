#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class BriefSceneController;
class SurgeryController;

NAMED_ENUM(QteStates, FadeIn, Countdown, Playing, FadeOut, Stopped)

/// One scene of an emergency: taps and pulls at the right moment.
class QteBlock : public Component {
public:
    void describe(Fields& fields) override;

    /// Its turn has come. Before the first block of an emergency, the player gets a countdown.
    void init(SurgeryController& sc, BriefSceneController& sceneController, bool isFirstQte);
    void pause() { _paused = true; }
    void resume();
    QteStates State() const { return _state; }
    bool Paused() const { return _paused; }

private:
    QteStates _state = QteStates::FadeIn;
    bool _paused = false;
};

}  // namespace game
