#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
}

namespace game {

/// Puts a figure (the common item) on one of a tutorial's pages when the player sees them for the first time.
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
    /// The common item's animation, if there is one, comes after those of the tutorial's own pages.
    void init(Ref<TutorialCommonItemHandler> common);
    void play(int page);

private:
    /// One animator for each page.
    std::vector<Ref<Animator>> _tutorialAnimators;
};

}  // namespace game
