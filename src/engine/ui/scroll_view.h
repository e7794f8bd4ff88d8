#pragma once

#include "engine/scene/event.h"
#include "engine/ui/container.h"
#include "engine/ui/control.h"

namespace engine {

/// Shows a part of something larger, and follows the finger. What is outside does not show.
///
/// - `content`: the object below that moves; it is as large as its own content, at least as large as the view.
/// - `horizontal`, `vertical`: the directions in which it moves.
class ScrollView : public Control {
public:
    void describe(Fields& fields) override;
    void created() override;
    void lateStep() override;

    const Ref<Place>& content() const { return content_; }
    /// Where the content stands against the start (top left) of the view: y grows while one scrolls down.
    glm::vec2 contentPosition() const;
    void setContentPosition(glm::vec2 position);
    /// Scrolls as little as shows the whole object, and as much `around` it as there is room for.
    void show(Place& place, float around = 0);
    void stop() { velocity_ = {0, 0}; }
    /// Whether a finger is dragging the content.
    bool isHeld() const { return isHeld_; }

    bool followsDrags() const override { return true; }
    void pressed(const Pointer&) override { stop(); }
    void dragBegins(const Pointer& pointer) override;
    void drags(const Pointer& pointer) override;
    void dragEnds(const Pointer& pointer) override;
    bool scrolls(float steps) override;

private:
    /// How far the content can scroll, in units of the canvas.
    glm::vec2 reach();
    void moveTo(glm::vec2 position);

    Ref<Place> content_;
    bool horizontal_ = false, vertical_ = true;
    bool isHeld_ = false;
    float restingSeconds_ = 0;
    glm::vec2 velocity_{0};
};

}  // namespace engine
