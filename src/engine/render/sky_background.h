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

}  // namespace engine
