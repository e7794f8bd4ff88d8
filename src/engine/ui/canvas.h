#pragma once

#include "engine/render/camera.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"

#include <memory>
#include <utility>
#include <vector>

namespace engine {

/// Where a canvas shows, from below to above: as a thing in space, in the picture of one camera, over everything.
NAMED_ENUM(CanvasMode, World, Camera, Screen)

/// The root of a screen, pop-up or panel.
///
///     {"name": "Canvas", "Canvas": {"sortOrder": 20}, "children": [...]}
///
/// - `sortOrder`: higher ones lie on top; of equal ones, the later made.
/// - `mode`: "Screen" has at least 1280 × 720 units, whatever the window's size. "World" is as large as its `Place`
///   says and stands where its object does, such as the signs on the rooms of the hospital. "Camera" fills the picture
///   of its `camera`, below what cameras of a higher depth show.
class Canvas : public UiPart, private WorldDrawing {
public:
    void describe(Fields& fields) override;
    void created() override;
    void destroyed() override;
    void movedInTree() override { bottom_ = nullptr; }

    int sortOrder() const { return sortOrder_; }
    void setSortOrder(int order) { sortOrder_ = order; }
    /// A canvas on another one stands where that does.
    CanvasMode mode() const { return bottom().mode_; }
    void setMode(CanvasMode mode);
    /// Shows it in this camera's picture.
    void setCamera(Ref<Camera> camera);
    /// Pixels of the window to a unit.
    float pixelsPerUnit() const { return pixelsPerUnit_; }
    /// Pixels to a unit for a canvas that fills a picture of so many pixels.
    static float pixelsPerUnitIn(glm::vec2 picture);

    /// Every running canvas, the lowest first: what lies over another in the picture comes after it.
    static std::vector<Canvas*> all();

    /// What shows on the canvas, lowest first.
    struct Item {
        Ref<Graphic> graphic;
        /// The control that it belongs to, if any.
        Ref<Control> control;
        float alpha;
        std::optional<Rect> clip;
        bool takesTouches;
    };
    /// Fits it to the window, lays it out, and brings its list of items up to date.
    const std::vector<Item>& refresh();
    void show(RenderList& list);
    bool takesTouches() const;
    /// The line of sight through a place of the window; none while no camera shows the canvas.
    std::optional<Ray> sightThrough(glm::vec2 pixel) const;
    /// Where the window shows a place in the canvas's world, in pixels; none while no camera shows the canvas.
    std::optional<glm::vec2> pixelOf(const glm::vec3& place) const;
    /// The camera in whose picture fingers find the canvas; none on the screen, and while no camera shows it.
    const Camera* viewer() const;

private:
    struct Height;
    Height height() const;
    /// The canvas that this one lies on, if any, else itself.
    const Canvas& bottom() const;
    void drawOnWindow();
    void draw(UiBatch& batch, const CameraView& camera) override;
    struct Inherited;
    void fit();
    void fitToWindow();
    void fitToCamera();
    /// How much sharper a graphic must be drawn that stands enlarged on a canvas in the world.
    float enlargement(const Graphic& graphic) const;
    void drawItems(UiBatch& batch, float pixelsPerUnit) const;
    void collect(SceneObject& object, Inherited inherited);
    unsigned stampOfItems() const;

    CanvasMode mode_ = CanvasMode::Screen;
    Ref<Camera> camera_;
    int sortOrder_ = 0;
    float pixelsPerUnit_ = 1;
    std::vector<Item> items_;
    /// From the middle of the bottom canvas to the farthest corner of an item, in the world.
    float reach_ = 0;
    mutable const Canvas* bottom_ = nullptr;
    unsigned seenLayouts_ = 0, stamp_ = 0;
    /// The opacity that the groups below this canvas leave it, and whether they let it take touches.
    std::pair<float, bool> seenGroups_{1, true};
    /// Holds what it drew last, for as long as nothing changes.
    std::unique_ptr<UiBatch> batch_;
    bool isDrawn_ = false;
    glm::vec2 drawnSize_{0};
};

/// Lets fingers reach a canvas. Every canvas has one, which can be switched off on its own.
class TouchReceiver : public Component {};

/// Fades and blocks everything from its object down: `alpha`, `interactable`, `blocksRaycasts`.
class CanvasGroup : public UiPart {
public:
    void describe(Fields& fields) override;

    float alpha() const { return alpha_; }
    void setAlpha(float alpha);
    bool isInteractable() const { return interactable_; }
    void setInteractable(bool interactable) { interactable_ = interactable; }
    bool blocksRaycasts() const { return blocksRaycasts_; }
    void setBlocksRaycasts(bool blocks);

private:
    float alpha_ = 1;
    bool interactable_ = true, blocksRaycasts_ = true;
};

}  // namespace engine
