#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class BriefSceneController;
class LifeLabelLogic;

/// The screen of an emergency: its life is that of the surgery, whose clock stands still.
class OperationQteHudLogic : public Component {
public:
    void describe(Fields& fields) override;

    void InitLife(BriefSceneController& briefController);
    void setTime(float time);
    void setBlackOutAlpha(float alpha);
    Ref<LifeLabelLogic> lifeLabel() const { return _lifeLabelLogic; }

private:
    Ref<LifeLabelLogic> _lifeLabelLogic;
};

}  // namespace game
