#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Text;
}

namespace game {

/// An amount of the player's that counts to its new value, and shows for a moment what was spent.
class AmountCounter : public Component {
public:
    void describe(Fields& fields) override;
    /// What was spent is old news by the time that the counter shows again.
    void disabled() override { HideSpent(); }

    void Show(int amount);
    /// `difference` is the change that led to the amount; nothing more is shown of a gain.
    void CountTo(int amount, int difference);
    void HideSpent();

private:
    Routine showSpent(int amount);

    Ref<Text> _valueText;
    /// Seconds that the count takes.
    float _textAnimationDuration = 1;
    /// What was spent. It comes up with an animation whose length is also how long it stays.
    Ref<SceneObject> _spent;
    Ref<Text> _spentText;
    RoutineHandle _spentRoutine;
    /// What has just come in, and until when it counts as part of the next change.
    double _gain = 0, _gainEnds = 0;
};

}  // namespace game
