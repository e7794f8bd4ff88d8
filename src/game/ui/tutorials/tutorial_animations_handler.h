#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
}

namespace game {

/// Somebody who joins a tutorial's pages when the player sees them for the first time.
class TutorialCommonItemHandler : public Component {
public:
    void describe(Fields& fields) override;
    void show();
    Ref<Animator> animator() const { return _tutorialAnimator; }

private:
    Ref<SceneObject> _tutorialSlotsContainer;
    std::string _tutorialCommonObject;
    Ref<Animator> _tutorialAnimator;
};

/// Lets the picture of one page play at a time.
class TutorialAnimationsHandler : public Component {
public:
    void describe(Fields& fields) override;
    /// Who joins plays last.
    void init(Ref<TutorialCommonItemHandler> common);
    void play(int page);

private:
    /// By page.
    std::vector<Ref<Animator>> _tutorialAnimators;
};

}  // namespace game
