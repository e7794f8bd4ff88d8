#pragma once

#include "engine/base/hold.h"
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
    /// Leaves out an amount that the player has but hasn't seen yet. The counter adds it when the hold ends, or
    /// when some of it is spent.
    [[nodiscard]] Hold KeepBack(int amount);
    /// The same for an amount that the player is about to get.
    [[nodiscard]] Hold KeepBackWhatComes(int amount);

private:
    Routine showSpent(int amount);

    Hold holdBack(int amount);
    int known() const;
    void countToKnown();

    Ref<Text> _valueText;
    /// Seconds that the count takes.
    float _textAnimationDuration = 1;
    /// What was spent. It comes up with an animation whose length is also how long it stays.
    Ref<SceneObject> _spent;
    Ref<Text> _spentText;
    RoutineHandle _spentRoutine;
    int _amount = 0, _keptBack = 0;
    /// How much of what is kept back hasn't come yet.
    int _awaited = 0;
};

}  // namespace game
