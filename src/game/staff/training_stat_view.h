#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/staff/staff_training.h"

#include <vector>

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

/// One stat of somebody: its level, what the next one brings, and the one thing that the player can do about it.
class TrainingStatView : public Component {
public:
    void describe(Fields& fields) override;

    void setDescription(const std::string& key);
    /// `energyBase` is the person's energy without training, which dedication adds to. Nobody trains at work.
    void show(const StaffTraining& training, TrainingItemTypes stat, float energyBase, bool isBusy);
    /// Celebrates a new level.
    Routine playEvent();

    Ref<Button> TrainingButton() const { return _trainingButton; }

private:
    void showAction(const Ref<SceneObject>& action);

    Ref<Text> _infoDesc, _levelLabel, _currentBoost, _nextBoost, _requiredPoints, _requiredCurrency;
    Ref<Text> _getMoreCashButtonIcon;
    /// The colours of the notes and of the price, by whether the player has them.
    Color _enoughColor = Color::white(), _notEnoughColor{1, 0, 0, 1};
    Ref<Slider> _points;
    Ref<Image> _pointsBar;
    Ref<Button> _trainingButton;
    Ref<SceneObject> _getMoreCardsButton, _getMoreCashButton, _maxMarker;
    std::vector<Ref<SceneObject>> _objsToDeactivateOnMax;
    Ref<SceneObject> _eventParticles;
    /// Seconds that the particles show.
    float _eventParticlesTime = 2;
};

}  // namespace game
