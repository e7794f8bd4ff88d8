#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// The frame of a room in the front of the house. Rooms have their own looks, but share the colour of the house.
class HouseFront : public Component {
public:
    void created() override;
    void paint(const Color& color);
};

/// Sits on the walls of the house, and gives the colour of its front.
class HouseFrontColor : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    Color color = Color::white();
};

}  // namespace game
