/*
 * Lays out the tree of places in two passes: wishes are gathered from below, then sizes are handed
 * down from above. A change marks its place and those above it and drops their remembered wishes;
 * nothing is computed until someone asks for a size or a point. That question starts at the
 * topmost place, which takes the size it prefers. Each place then gives its room to those below,
 * through its container or by their anchors. Widths are settled before heights, because the height
 * of content can depend on its width.
 */
#include "engine/ui/place.h"

#include "engine/base/guarded.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"
#include "engine/ui/container.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

const Registered<Place> registeredPlace;
// Animations go through the setters, so that an animated size marks the layout as any other change
// does.
const AnimatedProperty animatedPosition("anchoredPosition", &Place::setPosition);
const AnimatedProperty animatedSize("size", &Place::setSize);

// Set during a pass. Whoever asks for a size meanwhile gets the one that stands at that moment,
// and starts no second pass inside the first.
bool isLayingOut = false;
struct LayingOut {
    LayingOut() { isLayingOut = true; }
    // Cleared by the destructor, so that a pass left by an exception doesn't block later ones.
    ~LayingOut() { isLayingOut = false; }
};

Place* placeAbove(const SceneObject& object) {
    return object.parent() ? object.parent()->componentAbove<Place>() : nullptr;
}

Place& topPlace(Place& place) {
    Place* top = &place;
    while (Place* above = placeAbove(top->object())) top = above;
    return *top;
}

std::vector<UiPart*> partsOf(const SceneObject& object) {
    std::vector<UiPart*> parts;
    for (const auto& component : object.components())
        if (auto* part = dynamic_cast<UiPart*>(component.get()); part && part->isEnabled()) parts.push_back(part);
    return parts;
}

void widen(Wish& wish, const Wish& other, float margins = 0) {
    wish.least = std::max(wish.least, other.least + margins);
    wish.preferred = std::max(wish.preferred, other.preferred + margins);
}

/// What the object's own content likes; without a container, all that is below lies on top of each other.
template <class WishOfPart, class WishOfPlace>
Wish contentWish(const SceneObject& object, const WishOfPart& ofPart, const WishOfPlace& ofPlace) {
    // Takes the largest wish of all, not their sum: contents of 80 and 120 lying on each other
    // need 120. Where there is a container, the places below are not asked here.
    Wish wish;
    for (UiPart* part : partsOf(object)) guarded(SceneObject::typeNameOf(*part), [&] { widen(wish, ofPart(*part)); });
    if (!Container::of(object))
        forEachPlaceBelow(object, [&](Place& below, bool) {
            if (!below.ignoresLayout()) widen(wish, ofPlace(below));
        });
    // What doesn't fit is cut off, or can be scrolled to.
    if (const auto* place = object.component<Place>(); place && place->clips()) wish.least = 0;
    return wish;
}

}  // namespace

glm::vec2 pointOf(Anchor anchor) {
    const int index = static_cast<int>(anchor);
    // Relies on the order of the names, row by row from the top: Right has index 5, so column 2
    // and row 1, which gives (1, 0.5).
    return {static_cast<float>(index % 3) / 2, 1 - static_cast<float>(index / 3) / 2};
}

Place& Place::of(SceneObject& object) {
    auto* place = object.component<Place>();
    return place ? *place : object.add<Place>();
}

void Place::describe(Fields& fields) {
    fields("anchor", anchors_);
    fields("pivot", pivot_);
    fields("position", position_);
    fields("size", size_);
    fields("margins", margins_);
    fields("aspect", aspect_);
    fields("clip", clips_);
    fields("minSize", minSize_);
    fields("grow", grow_);
    fields("ignoreLayout", ignoresLayout_);
}

// ---- Asking for the result ----

glm::vec2 Place::size() {
    layOutNow();
    return laidOutSize_;
}

Rect Place::rect() {
    const glm::vec2 extent = size();
    return {-extent.x / 2, -extent.y / 2, extent.x, extent.y};
}

std::array<glm::vec3, 4> Place::corners() {
    const Rect area = rect();
    const auto corner = [&](float x, float y) { return object().toWorldPoint({x, y, 0}); };
    return {corner(area.x, area.y), corner(area.right(), area.y), corner(area.right(), area.top()),
            corner(area.x, area.top())};
}

glm::vec2 Place::toLocal(const glm::vec3& world) {
    layOutNow();
    return object().toLocalPoint(world);
}

std::optional<glm::vec2> Place::pointOn(const Ray& sight) {
    layOutNow();
    const glm::vec3 origin = object().toLocalPoint(sight.origin), next = object().toLocalPoint(sight.at(1));
    // The object's plane is z = 0 in its own coordinates. `next` lies one step along the ray, so
    // `distance` counts such steps: from z 10 to z 8 it is -10 / -2 = 5.
    const float distance = -origin.z / (next.z - origin.z);
    // Edge-on, or behind the eye.
    if (!std::isfinite(distance) || distance < 0) return std::nullopt;
    return glm::vec2(origin + (next - origin) * distance);
}

void Place::layOutNow() {
    if (isLayingOut) return;
    Place& top = topPlace(*this);
    // Asking the top is enough, as a change below marks each place on the way up.
    if (!top.needsLayout_) return;
    const LayingOut guard;
    const float width = top.wishedWidth().preferred;
    top.arrange({width, top.wishedHeight(width).preferred});
}

// ---- Changes ----

void Place::contentChanged() {
    for (Place* at = this; at; at = placeAbove(at->object())) {
        // Marked and without wishes, this place has already passed the news on. One that was
        // measured after being marked goes on, because the wishes above may be built on its old
        // one.
        if (at->needsLayout_ && !at->wishedWidth_ && !at->wishedHeight_) return;
        at->needsLayout_ = true;
        at->wishedWidth_.reset();
        at->wishedHeight_.reset();
    }
}

void Place::changedAround() {
    Place* above = placeAbove(object());
    if (above) above->contentChanged();
    // After a move in the tree, the former parent also has to close the gap. It is known from the
    // last layout, as the tree no longer leads there.
    if (laidOutIn_ && laidOutIn_.get() != above) laidOutIn_->contentChanged();
}

void Place::setPosition(glm::vec2 position) {
    position_ = position;
    // Needs no new layout: the offset is added to the spot that the last layout found, and the
    // neighbours don't depend on it.
    object().setLocalPosition({home_ + position_, object().localPosition().z});
}

void Place::setSize(glm::vec2 size) {
    if (size_ == GivenSize{size.x, size.y}) return;
    size_ = {size.x, size.y};
    contentChanged();
}

void Place::setWidth(float width) {
    if (size_.width == width) return;
    size_.width = width;
    contentChanged();
}

void Place::setHeight(float height) {
    if (size_.height == height) return;
    size_.height = height;
    contentChanged();
}

Anchors Place::anchors() const {
    if (anchors_) return *anchors_;
    Anchors anchors;
    // An axis with a given size is centred, the other stretches: `[200, null]` is held at the
    // middle of the width and over the full height.
    if (size_.width) anchors.low.x = anchors.high.x = 0.5f;
    if (size_.height) anchors.low.y = anchors.high.y = 0.5f;
    return anchors;
}

void Place::setAnchor(const Anchors& anchors) {
    if (anchors_ == anchors) return;
    anchors_ = anchors;
    contentChanged();
}

void Place::setClips(bool clips) {
    if (clips_ == clips) return;
    clips_ = clips;
    // Both directions depend on it: a clipping place can be squeezed to nothing, and lets what is
    // below be larger than itself.
    contentChanged();
}

// ---- Layout ----

Wish Place::wishedWidth() {
    if (wishedWidth_) return *wishedWidth_;
    Wish wish;
    // A given width goes before one derived from height and aspect, and that before the content.
    // `minSize` can raise each of them.
    if (size_.width)
        wish = {*size_.width, *size_.width};
    else if (aspect_ > 0 && size_.height)
        wish = {*size_.height * aspect_, *size_.height * aspect_};
    else
        wish = contentWish(
            object(), [](UiPart& part) { return part.wishedWidth(); },
            [](Place& below) {
                Wish inner = below.wishedWidth();
                widen(inner, inner, below.margins_.sum().x);
                return inner;
            });
    widen(wish, {minSize_.x, minSize_.x});
    wishedWidth_ = wish;
    return wish;
}

Wish Place::wishedHeight(float width) {
    // One height is remembered, together with the width it was asked for; another width measures
    // again.
    if (wishedHeight_ && wishedHeightFor_ == width) return *wishedHeight_;
    Wish wish;
    if (size_.height)
        wish = {*size_.height, *size_.height};
    else if (aspect_ > 0)
        wish = {width / aspect_, width / aspect_};
    else
        wish = contentWish(
            object(), [&](UiPart& part) { return part.wishedHeight(width); },
            [&](Place& below) {
                const glm::vec2 margins = below.margins_.sum();
                const Anchors held = below.anchors();
                // Has to foresee the width that the place below will get. Stretched over a width
                // of 300 with margins of 10 on both sides, it is asked for its height at 280.
                const float room = held.high.x > held.low.x ? width * (held.high.x - held.low.x) - margins.x
                                                            : below.wishedWidth().within(width);
                Wish inner = below.wishedHeight(room);
                widen(inner, inner, margins.y);
                return inner;
            });
    widen(wish, {minSize_.y, minSize_.y});
    wishedHeight_ = wish;
    wishedHeightFor_ = width;
    return wish;
}

void Place::arrange(glm::vec2 size) {
    // With the same size and no mark, everything below stands as it is, and the whole branch is
    // skipped.
    if (size == laidOutSize_ && !needsLayout_) return;
    laidOutSize_ = size;
    ++layouts_;
    Container* container = Container::of(object());
    // The container goes first and sees to the direct children. The loop after it places by anchor
    // those that ignore the layout and those under objects without a place, or all of them if
    // there is no container.
    if (container) guarded(SceneObject::typeNameOf(*container), [&] { container->arrange(size); });
    forEachPlaceBelow(object(), [&](Place& below, bool isChild) {
        if (!container || !isChild || below.ignoresLayout_) below.putByAnchor(size, clips_);
        below.laidOutIn_ = this;
    });
    needsLayout_ = false;
}

void Place::put(const Rect& part, glm::vec2 room) {
    // The part counts from the room's bottom left corner, but positions count from middle to
    // middle. In a room 400 wide, a part at 10.4 that is 100 wide stands at 10 + (100 - 400) / 2 =
    // -140.
    arrange(part.size());
    // Whole units keep edges and letters crisp.
    home_ = glm::round(part.position()) + (part.size() - room) / 2.f;
    object().setLocalPosition({home_ + position_, object().localPosition().z});
}

void Place::putByAnchor(glm::vec2 room, bool mayBeLarger) {
    const Anchors held = anchors();
    // Each axis is judged by itself: TopEdge stretches in x and is held at a point in y.
    const glm::bvec2 stretches = glm::greaterThan(held.high, held.low);
    const glm::vec2 span = room * (held.high - held.low) - margins_.sum();

    const glm::vec2 limit = mayBeLarger ? glm::vec2(std::numeric_limits<float>::infinity()) : room;

    glm::vec2 size;
    size.x = stretches.x && !size_.width ? span.x : wishedWidth().within(limit.x);
    // Keeps the derived height within the span: in 400 by 100 with an aspect of 2, the width
    // becomes 200, and the height that follows is 100.
    if (aspect_ > 0 && stretches.y && !size_.width) size.x = std::min(stretches.x ? size.x : room.x, span.y * aspect_);
    size.y = stretches.y && !size_.height && aspect_ <= 0 ? span.y : wishedHeight(size.x).within(limit.y);
    // The least size wins over the room, even if the object then reaches beyond it.
    size = glm::max(size, minSize_);

    glm::vec2 corner;
    // A stretched axis lines up within what the margins leave. In a room of 300 with margins of 20
    // and 40 the span is 240; something 100 wide with a pivot of 0.5 starts at 20 + 120 - 50 = 90.
    // Held at a point, margins don't move it.
    for (int axis = 0; axis < 2; ++axis) {
        const float pivot = pivot_ ? (*pivot_)[axis] : stretches[axis] ? 0.5f : held.low[axis];
        corner[axis] = room[axis] * held.low[axis] - pivot * size[axis];
        if (stretches[axis]) corner[axis] += margins_.low()[axis] + pivot * span[axis];
    }
    put({corner.x, corner.y, size.x, size.y}, room);
}

// ---- Reading ----

void FieldCodec<Edges>::read(const Json& json, Edges& value, FieldContext& context) {
    if (json.is_number()) {
        const float all = json.get<float>();
        value = {all, all, all, all};
        return;
    }
    glm::vec4 edges;
    FieldCodec<glm::vec4>::read(json, edges, context);
    value = {edges.x, edges.y, edges.z, edges.w};
}

void FieldCodec<Anchors>::read(const Json& json, Anchors& value, FieldContext& context) {
    static const std::map<std::string, Anchors> parts{{"Stretch", {{0, 0}, {1, 1}}},
                                                      {"TopEdge", {{0, 1}, {1, 1}}},
                                                      {"BottomEdge", {{0, 0}, {1, 0}}},
                                                      {"LeftEdge", {{0, 0}, {0, 1}}},
                                                      {"RightEdge", {{1, 0}, {1, 1}}}};
    if (json.is_array()) {
        glm::vec4 numbers;
        FieldCodec<glm::vec4>::read(json, numbers, context);
        value = {{numbers.x, numbers.y}, {numbers.z, numbers.w}};
    } else if (const auto found = parts.find(json.get<std::string>()); found != parts.end()) {
        value = found->second;
    } else {
        // Any other name is read as one of the nine points, where low and high are the same and
        // nothing stretches.
        Anchor point{};
        FieldCodec<Anchor>::read(json, point, context);
        value = point;
    }
}

void FieldCodec<GivenSize>::read(const Json& json, GivenSize& value, FieldContext& context) {
    // Both entries have to be there; `null` leaves that axis to the content.
    if (!json.is_array() || json.size() != 2) throw ContentError("takes [width, height]");
    FieldCodec<std::optional<float>>::read(json[0], value.width, context);
    FieldCodec<std::optional<float>>::read(json[1], value.height, context);
}

}  // namespace engine
