#pragma once

#include "engine/render/visual.h"

namespace engine {

/// The sky behind a scene, and the light that it gives.
///
///     "SkyBackground": {"top": "#8fd3f7", "bottom": "#d8f2ff"}
class SkyBackground : public Visual {
public:
    void describe(Fields& fields) override;
    void show(RenderList& list) override;

    Sky sky;
    Light light;
};

/// Lights a small scene that is seen from near, with soft shadows: its object stands where the light falls, the lamp
/// hangs beside or above. It takes the place of the sun; without it a scene draws faster.
///
///     {"name": "Patient", "Lamp": {"from": [-2, 8, -2], "reach": 3, "shadowReach": 4}}
class Lamp : public Visual {
public:
    void describe(Fields& fields) override;
    void show(RenderList& list) override;

    /// `target` is the object's place.
    LampLight light;
};

}  // namespace engine
