#pragma once

#include "engine/render/visual.h"
#include "game/core/game.h"
#include "game/hospital/look/animated_population_config.h"

#include <glm/vec3.hpp>

#include <memory>
#include <string>

namespace engine {
class ComingTexture;
}

namespace game {

struct ToySheet;

/// Somebody or something that lives in the hospital, in true size, standing on the object's place.
///
///     "Toy": {"name": "cat", "loop": "sleep", "movement": {"waitTimeRange": [1, 3]}}
///
/// The files in content/toys/ tell who there is and in which loops. One without the wanted loop shows in its usual one.
class Toy : public Visual, private WorldDrawing {
public:
    /// Puts somebody at a place of the parent's.
    static Toy& addTo(SceneObject& parent, const std::string& toy, const std::string& loop, const glm::vec3& place);

    void describe(Fields& fields) override;
    void created() override;
    void show(RenderList& list) override;

    /// Changes the toy and its loop. What showed before stays until the pictures have come from the disk.
    void set(std::string newName, std::string newLoop);
    void setLoop(std::string newLoop) { set(name, std::move(newLoop)); }

    std::string name, loop;
    AnimatedPopulationConfig movement;
    float opacity = 1;

private:
    struct Look {
        const ToySheet* sheet = nullptr;
        std::shared_ptr<ComingTexture> pictures;
    };

    void draw(UiBatch& batch, const CameraView& camera) override;

    Look now_, next_;
    /// Seconds by which this toy's loop is shifted, so that toys of one kind don't move in step.
    float delay_ = 0;
};

}  // namespace game
