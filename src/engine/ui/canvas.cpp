/*
 * Fits canvases to the window or a camera, gathers what shows on them and draws it. refresh is the
 * centre: it lays the canvas out and rebuilds items_ only when something has changed. show calls
 * it before adding the canvas to the render list, and drawOnWindow or draw later reads that list
 * of items. A nested canvas takes its mode and camera from the outermost one, which bottom() finds
 * and caches. made() holds the canvases from which all() works out the order in the picture.
 */
#include "engine/ui/canvas.h"

#include "engine/app/window.h"
#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/render/camera.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"

#include <glm/gtc/matrix_transform.hpp>

#include <cmath>

namespace engine {
namespace {

const Registered<Canvas> registeredCanvas;
const Registered<CanvasGroup> registeredCanvasGroup;
const Registered<TouchReceiver> registeredTouchReceiver;
const AnimatedProperty animatedAlpha("alpha", &CanvasGroup::setAlpha);

constexpr glm::vec2 leastSize{1280, 720};
/// Of the label and the picture on a control that does not answer.
constexpr float greyOpacity = 0.6f;

/// In the order in which they were made.
std::vector<Canvas*>& made() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

/// The upright rectangle around a place, in the world.
Rect worldRect(Place& place) {
    // The limits start the wrong way round, so the first corner replaces both. A turned place gets
    // a larger rectangle than its own area.
    glm::vec2 low{std::numeric_limits<float>::max()}, high{std::numeric_limits<float>::lowest()};
    for (const glm::vec3& corner : place.corners()) {
        low = glm::min(low, glm::vec2(corner));
        high = glm::max(high, glm::vec2(corner));
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

constexpr float sharpnessStep = 1.25f;

/// Rounded up, so that texts are not set anew all the time while the camera comes nearer.
float inSteps(float sharpness) {
    // The steps are powers of 1.25: 1.1 becomes 1.25, and 1.3 becomes 1.5625. The logarithm needs
    // a value above zero.
    return std::pow(sharpnessStep, std::ceil(std::log(sharpness) / std::log(sharpnessStep)));
}

// The second column of the matrix is the object's upward axis in the world, and its length is the
// vertical scale.
float heightOfUnit(const SceneObject& object) { return glm::length(glm::vec3(object.toWorld()[1])); }

}  // namespace

void Canvas::describe(Fields& fields) {
    fields("mode", mode_);
    fields("camera", camera_);
    fields("sortOrder", sortOrder_);
}

void Canvas::created() {
    UiPart::created();
    // The new canvas may stand between an existing one and the bottom that it has cached, so all
    // of them must search again.
    for (Canvas* each : made()) each->bottom_ = nullptr;
    made().push_back(this);
    if (!object().component<TouchReceiver>()) object().add<TouchReceiver>();
    fit();
}

void Canvas::destroyed() { std::erase(made(), this); }

void Canvas::setMode(CanvasMode mode) {
    mode_ = mode;
    contentChanged();
}

void Canvas::setCamera(Ref<Camera> camera) {
    camera_ = camera;
    setMode(CanvasMode::Camera);
}

// Asks the nearest canvas above for its own bottom, so a nest of any depth ends at the outermost
// one. The answer is kept until the object moves in the tree or another canvas is made.
const Canvas& Canvas::bottom() const {
    if (bottom_) return *bottom_;
    const auto* below = object().parent() ? object().parent()->componentAbove<Canvas>() : nullptr;
    return *(bottom_ = below ? &below->bottom() : this);
}

/// How high a canvas lies in the picture, compared member by member, as the renderer draws it.
struct Canvas::Height {
    /// The world lies below all screens.
    bool isOnScreen = false;
    int screenOrder = 0;
    bool isOverScreen = false;
    float cameraDepth = 0;
    int sortOrder = 0;
    float nearness = 0;

    // Compares in the order of declaration, so moving a member changes which canvas lies on top.
    friend auto operator<=>(const Height&, const Height&) = default;
};

Canvas::Height Canvas::height() const {
    if (mode() == CanvasMode::Screen) return {.isOnScreen = true, .screenOrder = sortOrder_};
    Height height{.sortOrder = sortOrder_};
    if (const Camera* camera = viewer()) {
        // With the same number such a camera lies above a Screen canvas, with a lower one below
        // it: overScreens 10 comes after sortOrder 10 but before sortOrder 11.
        height.isOnScreen = height.isOverScreen = camera->overScreens.has_value();
        height.screenOrder = camera->overScreens.value_or(0);
        height.cameraDepth = camera->depth;
        const SceneObject& eye = camera->object();
        // The distance along the camera's third axis, negated so that nearer sorts higher: 3 units
        // away gives -3, which lies above -5. Canvases on the same bottom tie here.
        height.nearness = -glm::dot(bottom().object().position() - eye.position(), glm::vec3(eye.toWorld()[2]));
    }
    return height;
}

std::vector<Canvas*> Canvas::all() {
    std::vector<std::pair<Height, Canvas*>> running;
    for (Canvas* each : made())
        if (each->isRunning()) running.emplace_back(each->height(), each);
    // A stable sort keeps canvases of equal height in the order in which they were made, so the
    // later one lies on top.
    std::ranges::stable_sort(running, std::less(), &std::pair<Height, Canvas*>::first);
    std::vector<Canvas*> canvases;
    for (const auto& [height, canvas] : running) canvases.push_back(canvas);
    return canvases;
}

bool Canvas::takesTouches() const {
    const auto* receiver = object().component<TouchReceiver>();
    return receiver && receiver->isRunning();
}

// A Camera canvas uses the camera of its bottom, a World canvas the main one. A camera that isn't
// running or doesn't see this object's layer counts as none.
const Camera* Canvas::viewer() const {
    if (mode() == CanvasMode::Screen) return nullptr;
    const Camera* camera = mode() == CanvasMode::Camera ? bottom().camera_.get() : Camera::main();
    return camera && camera->isRunning() && camera->sees(object().layer) ? camera : nullptr;
}

std::optional<Ray> Canvas::sightThrough(glm::vec2 pixel) const {
    // A canvas on the screen has window pixels as its world units, so the ray starts just before
    // it and goes straight in.
    if (mode() == CanvasMode::Screen) return Ray{{pixel, -1}, {0, 0, 1}};
    const Camera* camera = viewer();
    return camera ? std::optional(camera->rayThrough(pixel)) : std::nullopt;
}

std::optional<glm::vec2> Canvas::pixelOf(const glm::vec3& place) const {
    if (mode() == CanvasMode::Screen) return glm::vec2(place);
    const Camera* camera = viewer();
    return camera ? std::optional(glm::vec2(camera->worldToScreen(place))) : std::nullopt;
}

void Canvas::fit() {
    // A nested canvas is not fitted by itself. One in the world matches neither case below and
    // keeps its own size.
    if (&bottom() != this) return;
    if (mode_ == CanvasMode::Screen) fitToWindow();
    if (mode_ == CanvasMode::Camera && camera_) fitToCamera();
}

// The smaller ratio keeps both sides at or above the least size: 2560 × 1080 gives the lesser of 2
// and 1.5, and at 1.5 the canvas is about 1707 × 720 units.
float Canvas::pixelsPerUnitIn(glm::vec2 picture) { return std::min(picture.x / leastSize.x, picture.y / leastSize.y); }

void Canvas::fitToWindow() {
    const glm::vec2 window = Window::currentSize();
    pixelsPerUnit_ = pixelsPerUnitIn(window);
    place().setSize(window / pixelsPerUnit_);
    object().setLocalPosition({window / 2.f, 0});
    object().setLocalRotation({1, 0, 0, 0});
    // Size times scale is the window in pixels again, so that one unit of the world is one pixel.
    // sightThrough and pixelOf rely on this.
    object().setLocalScale(glm::vec3(pixelsPerUnit_));
}

void Canvas::fitToCamera() {
    const glm::vec2 picture = camera_->pixelSize();
    const float pixels = pixelsPerUnitIn(picture);
    place().setSize(picture / pixels);
    // As near as the camera can see without trouble.
    object().setPosition(camera_->viewportToWorld({0.5f, 0.5f, 2 * camera_->nearClipPlane}));
    object().setRotation(camera_->object().rotation());
    // Must follow the new position, on which the camera's pixels per unit depend. If a world unit
    // covers 100 pixels there and a canvas unit should cover 1.5, the scale is 0.015.
    object().setLocalScale(glm::vec3(pixels / camera_->view().pixelsPerUnit(object().position())));
}

// ---- What shows ----

struct Canvas::Inherited {
    Ref<Control> control;
    float alpha = 1;
    std::optional<Rect> clip;
    bool takesTouches = true;

    // Opacities multiply, so 0.5 within 0.5 leaves 0.25. Once a group refuses touches, no group
    // further down can allow them again.
    void add(const CanvasGroup& group) {
        alpha *= group.alpha();
        takesTouches = takesTouches && group.blocksRaycasts();
    }
};

const std::vector<Canvas::Item>& Canvas::refresh() {
    fit();
    place().layOutNow();
    // Groups tell only the canvas that they lie on of their changes.
    Inherited inherited;
    // Starts at the parent, because collect adds the groups on the canvas's own object. Starting
    // at the object itself would count those twice.
    for (const SceneObject* at = object().parent(); at; at = at->parent())
        if (const auto* group = at->component<CanvasGroup>(); group && group->isRunning()) inherited.add(*group);
    const std::pair fromBelow{inherited.alpha, inherited.takesTouches};
    // The stamp is worked out from the old list here. If nothing differs, isDrawn_ also stays set,
    // and the last drawing can be used again.
    if (place().layouts() == seenLayouts_ && stampOfItems() == stamp_ && fromBelow == seenGroups_) return items_;

    seenGroups_ = fromBelow;
    items_.clear();
    collect(object(), inherited);
    // For show, which hands it over with the bottom's position as the extent of what is drawn.
    // Canvases on the screen don't need it.
    reach_ = 0;
    if (mode() != CanvasMode::Screen)
        for (const Item& item : items_)
            for (const glm::vec3& corner : item.graphic->place().corners())
                reach_ = std::max(reach_, glm::distance(corner, bottom().object().position()));
    seenLayouts_ = place().layouts();
    // Taken again because the list is new; keeping the earlier stamp would force another rebuild
    // on the next call.
    stamp_ = stampOfItems();
    isDrawn_ = false;
    return items_;
}

// Only equality with the stored stamp matters, so the sum may wrap around.
unsigned Canvas::stampOfItems() const {
    unsigned stamp = 0;
    for (const Item& item : items_) {
        if (!item.graphic) continue;
        stamp += item.graphic->version() + item.graphic->object().placeVersion();
        // While a control settles, the frame number makes the stamp change from frame to frame, so
        // the canvas is drawn anew until the movement ends.
        if (item.control && item.control->isSettling()) stamp += static_cast<unsigned>(Clock::get().frame());
    }
    return stamp;
}

// Stops at inactive objects and at other canvases, which gather their own items. `inherited` is a
// copy, so what one branch adds doesn't reach its siblings.
void Canvas::collect(SceneObject& at, Inherited inherited) {
    if (!at.isActive() || (&at != &object() && at.component<Canvas>())) return;
    std::vector<Graphic*> graphics;
    for (const auto& component : at.components()) {
        auto* part = dynamic_cast<UiPart*>(component.get());
        if (!part || !part->isRunning()) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(part))
            graphics.push_back(graphic);
        else if (auto* control = dynamic_cast<Control*>(part))
            inherited.control = control;
        else if (const auto* group = dynamic_cast<CanvasGroup*>(part))
            inherited.add(*group);
    }
    // Added only after all components were seen, so that a control or group applies to the
    // graphics of its object even when it is listed after them.
    for (Graphic* graphic : graphics)
        items_.push_back({graphic, inherited.control, inherited.alpha, inherited.clip, inherited.takesTouches});

    // Comes after the object's own graphics, so a clipping place cuts only its children. Nested
    // areas are narrowed to what they have in common.
    if (auto* place = at.component<Place>(); place && place->clips()) {
        const Rect area = worldRect(*place);
        inherited.clip = inherited.clip ? intersection(*inherited.clip, area) : area;
    }
    for (const auto& child : at.children()) collect(*child, inherited);
}

void Canvas::show(RenderList& list) {
    // Has to come first, since the drawing queued below reads items_ later without refreshing it.
    refresh();
    if (mode() == CanvasMode::Screen)
        list.screens.push_back({sortOrder_, [this] { drawOnWindow(); }});
    else if (!items_.empty())
        list.flats.push_back({this, bottom().object().position(), reach_, object().layer, sortOrder_});
}

void Canvas::drawOnWindow() {
    const glm::vec2 window = Window::get().size();
    // isDrawn_ is set only once a batch exists, so testing it first keeps the null batch of the
    // first call from being used.
    if (isDrawn_ && drawnSize_ == window && batch_->drawAgain()) return;
    if (!batch_) batch_ = std::make_unique<UiBatch>();
    batch_->begin(UiBatch::screen(window));
    drawItems(*batch_, bottom().pixelsPerUnit_);
    batch_->end();
    isDrawn_ = true;
    drawnSize_ = window;
}

void Canvas::draw(UiBatch& batch, const CameraView& camera) {
    // Other cameras may draw flats as well, but a Camera canvas belongs in the picture of its own
    // camera only.
    if (mode() == CanvasMode::Camera && bottom().camera_.get() != camera.camera) return;
    // Pixels per world unit times world units per canvas unit: 100 × 0.015 is 1.5, which inSteps
    // raises to 1.5625.
    const float exact = camera.pixelsPerUnit(object().position()) * heightOfUnit(object());
    if (exact <= 0) return;
    drawItems(batch, inSteps(exact));
    // The batch is the caller's, so the state of the last item must not pass on to what is drawn
    // next.
    batch.setClip(std::nullopt);
    batch.setOpacity(1);
    batch.setGrayscale(0);
}

float Canvas::enlargement(const Graphic& graphic) const {
    if (mode() != CanvasMode::World) return 1;
    const float growth = heightOfUnit(graphic.object()) / heightOfUnit(object());
    // Up to one step of growth is ignored. A graphic at twice the canvas's scale is drawn about
    // 2.44 times as sharp, the next power of 1.25.
    return growth > sharpnessStep ? inSteps(growth) : 1;
}

void Canvas::drawItems(UiBatch& batch, float pixelsPerUnit) const {
    for (const Item& item : items_) {
        if (item.alpha <= 0) continue;
        Graphic& graphic = *item.graphic;
        const Control* control = item.control.get();
        const bool isGrey = control && control->isGrey();
        // Only graphics below the control's object are dimmed; its own turn grey but keep their
        // opacity. An item at 0.5 on a grey control is drawn at 0.3.
        const bool isOnControl = control && &graphic.object() != &control->object();

        glm::mat4 toWorld = graphic.object().toWorld();
        if (const float scale = control ? control->currentScale() : 1; scale != 1) {
            const glm::vec3 middle = control->object().position();
            // Read from the right: the control's position moves to the origin, everything is
            // scaled, and it moves back. All graphics of a control thus grow around the same
            // point.
            toWorld =
                glm::translate(glm::scale(glm::translate(glm::mat4(1), middle), glm::vec3(scale)), -middle) * toWorld;
        }
        // The first column carries the control's scale, so the shift counts in the control's own
        // units along its own sideways axis.
        if (const float shift = control ? control->currentShift() : 0; shift != 0)
            toWorld = glm::translate(glm::mat4(1), glm::vec3(control->object().toWorld()[0]) * shift) * toWorld;
        batch.setTransform(toWorld);
        batch.setClip(item.clip);
        batch.setOpacity(item.alpha * (isGrey && isOnControl ? greyOpacity : 1));
        batch.setGrayscale(isGrey ? 1 : graphic.grayscale());
        guarded(SceneObject::typeNameOf(graphic),
                [&] { graphic.draw(batch, graphic.place().rect(), pixelsPerUnit * enlargement(graphic)); });
    }
}

// ---- CanvasGroup ----

void CanvasGroup::describe(Fields& fields) {
    fields("alpha", alpha_);
    fields("interactable", interactable_);
    fields("blocksRaycasts", blocksRaycasts_);
}

void CanvasGroup::setAlpha(float alpha) {
    // Writing the same value again, as an animation may do, must not report a change and so cause
    // needless work.
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    contentChanged();
}

void CanvasGroup::setBlocksRaycasts(bool blocks) {
    if (blocksRaycasts_ == blocks) return;
    blocksRaycasts_ = blocks;
    contentChanged();
}

}  // namespace engine
