#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>

namespace engine {
class Text;
}

namespace game {

class BriefSceneController;

/// The life points that a surgery has left, and the mistakes made in it.
class LifeLabelLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// `lowLifeAction` runs once, `endLifeAction` when nothing is left.
    void Init(BriefSceneController& controller, std::function<void()> updateAction, std::function<void()> endLifeAction,
              std::function<void()> lowLifeAction);
    /// Adds the life points of the cooling blanket (`Hypothermy`), once in a surgery.
    void RefreshLifePoints(BriefSceneController& controller);
    /// Takes a life point, counts a mistake, and answers whether life ran out.
    bool damageLife();
    void increaseErrorCount() { ++_errors; }
    int getRemainingLife() const { return _currentLife; }
    int getErrors() const { return _errors; }
    void forceCurrentLife(int life);
    void forceErrorCount(int count) { _errors = count; }
    void CheckForLowife();
    void Finish();

private:
    void showLife();

    Ref<Text> _textLabel, _textLabelShadow;
    int _lifeToReachWarningState = 1;

    bool _isInitialized = false;
    std::function<void()> _updatLifeAction, _endLifeAction, _lowLifeAction;
    int _currentLife = 0, _errors = 0;
    bool _hypotermicBonusApplied = false;
};

}  // namespace game
