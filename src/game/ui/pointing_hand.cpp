#include "game/ui/pointing_hand.h"

#include "engine/app/window.h"
#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/place.h"
#include "engine/ui/scroll_view.h"
#include "game/core/extensions.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {
namespace {

const Registered<PointingHand> registered;

/// How far it draws back between two taps, and how much room it needs beside the control.
constexpr float drawsBackBy = 13, roomForHand = 100;
/// Controls that are nearer to the window's left or right edge stand in a column there.
constexpr float atEdge = 60;
/// Its size on signs of the house, which are smaller than other controls.
constexpr float sizeOnSigns = 0.72f;
/// Where the fingertip is in the picture, as a part of its size from the middle.
constexpr glm::vec2 fingertip{-0.135f, 0.43f};

/// From 0, drawn back, to 1, touching.
float tapAt(double seconds) {
    constexpr float touches = 0.32f, round = 1.1f;
    const auto time = static_cast<float>(std::fmod(seconds, round));
    return time < touches ? eased(Easing::quadOut, time / touches)
                          : 1 - eased(Easing::sineInOut, (time - touches) / (round - touches));
}

glm::vec2 turnedBy(glm::vec2 way, float degrees) {
    const float angle = glm::radians(degrees);
    return {way.x * std::cos(angle) - way.y * std::sin(angle), way.x * std::sin(angle) + way.y * std::cos(angle)};
}

}  // namespace

void PointingHand::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_glove, _shadow, _eye, _comesFromAbove));
}

void PointingHand::enabled() {
    _canvas = object().component<Canvas>();
    const auto* screen = object().parent()->componentAbove<Canvas>();
    if (_canvas && screen) _canvas->setSortOrder(screen->sortOrder() + (screen->mode() == CanvasMode::World ? 2 : 0));
    _shownAt = Clock::get().gameTime();
}

bool PointingHand::isTopmost() const {
    for (Canvas* canvas : Canvas::all() | std::views::reverse)
        if (const auto* hand = canvas->object().component<PointingHand>(); hand && !hand->isClipped())
            return hand == this;
    return false;
}

bool PointingHand::isClipped() const {
    const glm::vec3 middle = object().parent()->position();
    for (SceneObject* above = object().parent(); above; above = above->parent())
        if (auto* place = above->component<Place>();
            place && place->clips() && !place->rect().contains(place->toLocal(middle)))
            return true;
    return false;
}

PointingHand::Side PointingHand::sideFor(const Rect& marked, glm::vec2 window, float reach) const {
    constexpr float narrow = 130, topBar = 90;
    const bool hasRight = window.x - marked.right() > reach, hasLeft = marked.x > reach,
               hasAbove = window.y - marked.top() > reach;
    const bool isInCorner = marked.width < narrow && std::min(marked.x, window.x - marked.right()) < atEdge &&
                            window.y - marked.top() > topBar;
    const Side besides = hasRight ? Side::Right : hasLeft ? Side::Left : Side::Above;
    if (_comesFromAbove && hasAbove) return Side::Above;
    if (isInCorner) return besides;
    // In a list, a card's neighbours are at its sides, and those of a row above and below.
    constexpr float row = 4;
    const bool isInList = object().componentAbove<ScrollView>();
    if (isInList && marked.width > row * marked.height) return besides;
    if (_canvas->mode() == CanvasMode::World) {
        // While the player chooses a place of the house, a bar lies along the window's lower edge.
        constexpr float bar = 70, flatter = 0.6f;
        const float below = marked.y - bar;
        if (below > flatter * reach) return below > reach ? Side::Below : Side::Corner;
    } else if (marked.y > reach) {
        return Side::Below;
    }
    return hasAbove && isInList ? Side::Above : besides;
}

void PointingHand::lateStep() {
    const bool isShown = _canvas && isTopmost();
    setShown(_eye, isShown);
    if (!isShown) return;
    Place& mark = Place::of(*object().parent());
    const auto corners = mark.corners();
    const auto low = _canvas->pixelOf(corners[0]), high = _canvas->pixelOf(corners[2]);
    if (!low || !high) return;
    const glm::vec2 window = Window::currentSize();
    const float pixels = Canvas::pixelsPerUnitIn(window);
    const Rect marked{low->x / pixels, low->y / pixels, (high->x - low->x) / pixels, (high->y - low->y) / pixels};
    const bool isOnSign = _canvas->mode() == CanvasMode::World;
    const float size = isOnSign ? sizeOnSigns : 1, unit = marked.width / std::max(mark.size().x, 1.f);
    // Words below a control stand in its middle; those below one in the left corner begin at its side.
    const bool isInLeftCorner = marked.right() < 2 * atEdge;
    const float besideMiddle = isInLeftCorner ? -mark.size().x / 6 : std::min(mark.size().x / 3, 70.f);
    tapOn(mark.size() / 2.f, sideFor(marked, window / pixels, roomForHand * size * unit), besideMiddle, size);
    if (isOnSign) comeNearerToEye();
}

void PointingHand::tapOn(glm::vec2 half, Side side, float besideMiddle, float size) const {
    glm::vec2 tip{0}, back{0};
    float angle = 0;
    switch (side) {
        case Side::Right: tip = {half.x, 0}, back = {1, 0}, angle = 68; break;
        case Side::Left: tip = {-half.x, 0}, back = {-1, 0}, angle = -68; break;
        case Side::Below: tip = {besideMiddle, -half.y}, back = {0, -1}, angle = 22; break;
        case Side::Corner: tip = {half.x - 7, 7 - half.y}, back = {0.8f, -0.6f}, angle = 53; break;
        case Side::Above: tip = {besideMiddle, half.y}, back = {0, 1}, angle = 158; break;
    }
    const bool isMirrored = side == Side::Left;
    const glm::vec2 finger = fingertip * _glove->size() * glm::vec2(isMirrored ? -1 : 1, 1);
    const float distance = drawsBackBy * (1 - tapAt(Clock::get().gameTime() - _shownAt));
    const glm::vec2 middle = tip + size * (back * distance - turnedBy(finger, angle));
    for (const auto& picture : {_glove, _shadow}) {
        picture->setPosition(middle - glm::vec2(0, picture == _shadow ? 5 * size : 0));
        picture->object().setLocalAngles({0, 0, angle});
        picture->object().setLocalScale({isMirrored ? -size : size, size, 1});
    }
}

void PointingHand::comeNearerToEye() const {
    // The lawn comes towards the eye: only what is right before that lies over it.
    constexpr float left = 1;
    const glm::vec3 eye = Camera::main()->object().position(), place = object().position();
    const float nearer = left / std::max(glm::distance(eye, place), left);
    _eye->setPosition(eye + (place - eye) * nearer);
    _eye->setLocalScale(glm::vec3(nearer));
}

}  // namespace game
