#pragma once

#include "engine/base/ray.h"
#include "engine/base/rect.h"
#include "engine/scene/fields.h"

#include <algorithm>
#include <array>
#include <optional>

namespace engine {

/// The nine points of a rectangle: where things are held or lined up.
NAMED_ENUM(Anchor, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

/// The point as a part of width and height, from the bottom left.
glm::vec2 pointOf(Anchor anchor);

/// Distances from the four edges. Scene files write `12` for all, or `[left, top, right, bottom]`.
struct Edges {
    float left = 0, top = 0, right = 0, bottom = 0;

    glm::vec2 low() const { return {left, bottom}; }
    glm::vec2 sum() const { return {left + right, top + bottom}; }
    friend bool operator==(const Edges&, const Edges&) = default;
};

/// The part of the parent that an object holds on to, in fractions of its size. Scene files write one of the nine
/// anchors, "Stretch", an edge ("TopEdge", "BottomEdge", "LeftEdge", "RightEdge": as long as the parent's edge), or
/// `[lowX, lowY, highX, highY]`.
struct Anchors {
    glm::vec2 low{0}, high{1};

    Anchors() = default;
    Anchors(Anchor point) : low(pointOf(point)), high(low) {}
    Anchors(glm::vec2 lowest, glm::vec2 highest) : low(lowest), high(highest) {}
    friend bool operator==(const Anchors&, const Anchors&) = default;
};

/// Width and height, of which either may be left to the content: `[200, null]`.
struct GivenSize {
    std::optional<float> width, height;
    friend bool operator==(const GivenSize&, const GivenSize&) = default;
};

/// The room that something needs along one axis, and the room that it would like.
struct Wish {
    float least = 0, preferred = 0;

    /// What it takes of the room that there is.
    float within(float room) const { return std::max(least, std::min(preferred, room)); }
};

/// Where an object of a screen is, and how large. Every widget has one; one that the scene file does not mention
/// fills its parent.
///
///     "Place": {"anchor": "TopRight", "position": [-20, -16], "size": [200, 44]}
///
/// - `anchor`: the point or part of the parent that the object holds on to. Without it, the object stretches over
///   its parent, but is centred where it has a size.
/// - `pivot`: the point of the object that is put there; the same as the anchor, unless given (`[0.5, 0.5]`).
/// - `position`: moves it from there; x to the right, y up.
/// - `size`: `[width, height]`. What is `null` or missing is as large as the content (text, row, column) likes.
/// - `margins`: distance from the edges of the part that it stretches over.
/// - `aspect`: width to height, kept while the size changes.
/// - `clip`: nothing below shows outside of it.
///
/// In a Row, Column or Grid the container decides; there count
/// - `size`, and `minSize` for what may be squeezed no further,
/// - `grow`: its share of the room that is left over,
/// - `ignoreLayout`: placed by its anchor all the same.
///
/// The object's own origin is the middle of its rectangle: it turns and grows around that.
class Place : public Component {
public:
    /// The object's place; it gets one that fills its parent when it has none.
    static Place& of(SceneObject& object);

    void describe(Fields& fields) override;
    void enabled() override { changedAround(); }
    void disabled() override { changedAround(); }
    void movedInTree() override { changedAround(); }

    /// The size after the newest layout, which is brought up to date for the answer.
    glm::vec2 size();
    float width() { return size().x; }
    float height() { return size().y; }
    /// In the object's own coordinates, whose origin is the middle.
    Rect rect();
    /// The corners in the world from the bottom left on, against the clock. On a screen canvas these are pixels.
    std::array<glm::vec3, 4> corners();
    /// From the world into coordinates that count from this object's middle.
    glm::vec2 toLocal(const glm::vec3& world);
    /// Where a line of sight meets the plane in which the object lies, in the same coordinates.
    std::optional<glm::vec2> pointOn(const Ray& sight);

    const glm::vec2& position() const { return position_; }
    void setPosition(glm::vec2 position);
    void setSize(glm::vec2 size);
    void setWidth(float width);
    void setHeight(float height);
    Anchors anchors() const;
    void setAnchor(const Anchors& anchors);
    float grow() const { return grow_; }
    bool ignoresLayout() const { return ignoresLayout_; }
    bool clips() const { return clips_; }
    void setClips(bool clips);

    /// Lays out what has changed on this object's canvas. Only positions in the world need it; sizes do it themselves.
    void layOutNow();

    // For containers and canvases
    /// The content, or something below, may want another size.
    void contentChanged();
    /// Counts the layouts in which something here or below has changed.
    unsigned layouts() const { return layouts_; }
    Wish wishedWidth();
    Wish wishedHeight(float width);
    bool hasWidth() const { return size_.width.has_value(); }
    bool hasHeight() const { return size_.height.has_value(); }
    /// Takes this size and lays out what is below.
    void arrange(glm::vec2 size);
    /// Takes a part of the parent's room, which counts from the bottom left corner.
    void put(const Rect& part, glm::vec2 room);

private:
    void changedAround();
    /// Finds its part of the parent's room by its anchor. A parent that clips lets it be larger than itself.
    void putByAnchor(glm::vec2 room, bool mayBeLarger);

    // As the scene file has them
    std::optional<Anchors> anchors_;
    std::optional<glm::vec2> pivot_;
    glm::vec2 position_{0}, minSize_{0};
    GivenSize size_;
    Edges margins_;
    float aspect_ = 0, grow_ = 0;
    bool ignoresLayout_ = false, clips_ = false;

    // As laid out
    glm::vec2 laidOutSize_{0}, home_{0};
    bool needsLayout_ = true;
    unsigned layouts_ = 0;
    Ref<Place> laidOutIn_;
    std::optional<Wish> wishedWidth_, wishedHeight_;
    float wishedHeightFor_ = 0;
};

/// Calls `visit(place, isChild)` on the places below an object. Objects without a place are passed through: what is
/// below them lies in this object, but is no child of it.
template <class Visit>
void forEachPlaceBelow(const SceneObject& object, const Visit& visit, bool isChild = true) {
    for (const auto& child : object.children()) {
        if (!child->isSelfActive()) continue;
        if (Place* place = child->component<Place>())
            visit(*place, isChild);
        else
            forEachPlaceBelow(*child, visit, false);
    }
}

template <>
struct FieldCodec<Edges> {
    static void read(const Json& json, Edges& value, FieldContext& context);
    static void copy(const Edges& from, Edges& to, const Copies&) { to = from; }
};
template <>
struct FieldCodec<Anchors> {
    static void read(const Json& json, Anchors& value, FieldContext& context);
    static void copy(const Anchors& from, Anchors& to, const Copies&) { to = from; }
};
template <>
struct FieldCodec<GivenSize> {
    static void read(const Json& json, GivenSize& value, FieldContext& context);
    static void copy(const GivenSize& from, GivenSize& to, const Copies&) { to = from; }
};
template <>
struct FieldCodec<Ref<Place>> {
    static void read(const Json& json, Ref<Place>& value, FieldContext& context) {
        context.link(json.get<std::string>(), [&value](SceneObject& at) { value = &Place::of(at); });
    }
    static void copy(const Ref<Place>& from, Ref<Place>& to, const Copies& copies) {
        const auto copied = copies.find(from.get());
        to = copied == copies.end() ? from : Ref<Place>(static_cast<Place*>(copied->second));
    }
};

}  // namespace engine
