#pragma once

#include "engine/base/random.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/visual.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <memory>
#include <vector>

namespace game {

/// The lather of the antiseptic. It grows on the skin where the applicator rubs, and bursts when all is clean.
/// Its object lies in the skin's space, which looks along z.
class Foam : public Visual {
public:
    Foam();

    void lateStep() override;
    void show(RenderList& list) override;

    /// The applicator rubs at a place of the object's space, whose surface looks along `normal`.
    void add(const glm::vec3& place, const glm::vec3& normal);
    /// From one end to the other.
    void burst();

private:
    struct Bubble {
        glm::vec3 place;
        /// Lather is flat.
        float radius, height;
        double born, gone = 1e9;
        std::uint32_t firstVertex;
    };
    void addBubble(const glm::vec3& place, float radius, bool isLather, double born);
    void clear();

    std::vector<Bubble> bubbles_, lather_;
    std::vector<glm::vec3> normals_;
    std::vector<Color> colors_;
    std::vector<std::uint32_t> triangles_;
    std::shared_ptr<Mesh> mesh_;
    Material look_;
    Random random_;
    double quietFrom_ = 0;
    bool isBursting_ = false;
};

}  // namespace game
