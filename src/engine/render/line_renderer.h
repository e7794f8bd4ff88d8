#pragma once

#include "engine/render/visual.h"

#include <glm/vec3.hpp>

#include <vector>

namespace engine {

/// A line through points of the world, with round ends, that always shows its full width.
class LineRenderer : public Visual, private WorldDrawing {
public:
    void describe(Fields& fields) override;
    void show(RenderList& list) override;

    /// In the world, wherever the object stands.
    std::vector<glm::vec3> points;
    float startWidth = 0.1f, endWidth = 0.1f;
    Color color = Color::white();
    int order = 0;

private:
    void draw(UiBatch& batch, const CameraView& camera) override;
};

}  // namespace engine
