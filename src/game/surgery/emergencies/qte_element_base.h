#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <string>

namespace engine {
class Animator;
}

namespace game {

class QteBlock;

/// Something that the player has to press or pull at the right moment of a complication (`Qte`). Its block moves it on.
class QteElementBase : public Component {
public:
    void describe(Fields& fields) override;

    virtual void init(QteBlock& qteB, int difficulty);
    /// The element is asked for now, as this part of the block.
    virtual void startQte(int qteNumber);
    virtual void internalUpdate(float /*dt*/) {}
    /// It hops, to be seen by a player who tries elsewhere.
    virtual void pointOut();

protected:
    /// One of the numbers that rule complications, named "...Easy", "...Medium" or "...Hard".
    static float tunableFor(const std::string& name, int difficulty);
    static float tunable(const std::string& name);

    /// Shows whether the player got it right; off until then.
    Ref<Animator> myAnimator;
    Ref<Animator> buttonAnimator;
    Ref<QteBlock> _qteBlock;
    int _qteNumber = 0;

private:
    glm::vec3 _scale{1};
};

}  // namespace game
