#pragma once

#include "engine/base/rect.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Canvas;
class Place;
}  // namespace engine

namespace game {

/// The hand that taps on the edge of what the guide marks. It comes from where it hides the least, and lies on a canvas
/// of its own: over the mark's neighbours, and under the panels over them. Of several, only the topmost shows.
class PointingHand : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void lateStep() override;

private:
    /// `Corner` is the lower right one, where the hand lies flat and needs less room below.
    enum class Side { Right, Left, Below, Corner, Above };

    bool isTopmost() const;
    bool isClipped() const;
    Side sideFor(const Rect& marked, glm::vec2 window, float reach) const;
    /// `half` is that of the mark. Above and below, it comes so far beside the middle.
    void tapOn(glm::vec2 half, Side side, float besideMiddle, float size) const;
    /// Signs of the house are in the world, where things stand in front of them.
    void comeNearerToEye() const;

    /// Turned pictures of the hand; the shadow lies straight below, however they are turned.
    Ref<Place> _glove, _shadow;
    /// Holds both; on a sign it is moved towards the camera's eye.
    Ref<SceneObject> _eye;
    /// For controls over a card, which the hand would hide from below.
    bool _comesFromAbove = false;
    Ref<Canvas> _canvas;
    double _shownAt = 0;
};

}  // namespace game
