/*
 * Writes down the user interface as lines of text. `sights` goes through the canvases for labels
 * and controls, then adds the marks, the guides of an operation and the time, and nearly all lines
 * are put together by `sight`. Inside, pixels count from the bottom, as the hit test takes them;
 * only the written lines count from the top. `Mark::pixel` is still counted from the bottom.
 */
#include "tests/driver/sights.h"

#include "engine/app/window.h"
#include "engine/base/date_time.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/surgery/tools/wound_helpers_logic.h"
#include "game/ui/button_highlight_controller.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

using namespace engine;

namespace {

// Line breaks in the text become spaces, because a line is one record. The height is turned over
// here: in a window 720 high, a pixel at y 700 is written as 20.
std::string sight(const char* kind, glm::vec2 pixel, const char* state, const SceneObject& object,
                  std::string text = "") {
    std::ranges::replace(text, '\n', ' ');
    const auto height = static_cast<float>(Window::get().size().y);
    return fmt::format("{}\t{:.0f}\t{:.0f}\t{}\t{}\t{}\n", kind, pixel.x, height - pixel.y, state, ownPath(object),
                       text);
}

// The far edges are outside: in a window 1280 wide, x 1279 is in it and x 1280 is not.
bool isInWindow(glm::vec2 pixel) {
    const glm::vec2 window = Window::get().size();
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x < window.x && pixel.y < window.y;
}

// A shortened label is "cut" whatever its font size. Otherwise a label of size 40 counts as
// "shrunk" once its layout falls below 28.
const char* stateOf(Text& label, const Canvas& canvas) {
    constexpr float hardToRead = 0.7f;
    const TextLayout& layout = label.layout(canvas.pixelsPerUnit());
    if (layout.shortened) return "cut";
    return layout.fontSize < hardToRead * label.size() ? "shrunk" : "whole";
}

// The first reason that applies is told, so a grey control outside the window is "grey". The hit
// test comes last, when the place is known to be in the window; "covered" means that it found
// another control or none.
const char* stateOf(const Control& control, glm::vec2 middle) {
    if (!control.canBePressed()) return "grey";
    if (!isInWindow(middle)) return "outside";
    if (!EventSystem::active()) return "blocked";
    return Ui::get().hitTest(middle).control.get() == &control ? "free" : "covered";
}

std::string labelsAndControls(Canvas& canvas, std::set<const Control*>& told) {
    std::string lines;
    // Goes through a copy, so that the items stay valid even if a call in the loop refreshes the
    // canvas again.
    for (const Canvas::Item& item : std::vector(canvas.refresh())) {
        const SceneObject& object = item.graphic->object();
        const auto pixel = canvas.pixelOf(object.position());
        if (!pixel) continue;
        if (auto* label = dynamic_cast<Text*>(item.graphic.get()); label && item.alpha > 0 && !label->text().empty())
            lines += sight("text", *pixel, stateOf(*label, canvas), object, label->text());
        const Control* control = item.control.get();
        // Several graphics can belong to one control, and the set lets only the first of them
        // report it. A graphic without a pixel was skipped before this, so it doesn't use up the
        // control's turn.
        if (!control || !told.insert(control).second) continue;
        if (const auto middle = canvas.pixelOf(control->object().position()))
            lines += sight("control", *middle, stateOf(*control, *middle), control->object());
    }
    return lines;
}

/// What an operation points out on the patient, not what it only lets shine through while it is being followed. The
/// text has the corners of each, so that it can be followed.
std::string guides() {
    std::string lines;
    World::get().forEachComponent([&](Component& each) {
        const auto* helpers = dynamic_cast<const game::WoundHelpersLogic*>(&each);
        if (!helpers || !helpers->isShown()) return;
        const auto* canvas = each.object().componentAbove<Canvas>();
        for (const auto& guide : each.object().children()) {
            const auto middle = guide->isActive() ? canvas->pixelOf(guide->position()) : std::nullopt;
            if (!middle) continue;
            // Pairs of x and y, turned over as in `sight`. A corner that has no pixel is left out,
            // so there can be fewer pairs than corners.
            std::string corners;
            for (const glm::vec3& corner : Place::of(*guide).corners())
                if (const auto pixel = canvas->pixelOf(corner))
                    corners +=
                        fmt::format("{:.0f} {:.0f} ", pixel->x, static_cast<float>(Window::get().size().y) - pixel->y);
            lines += sight("guide", *middle, "", *guide, corners);
        }
    });
    return lines;
}

}  // namespace

std::string ownPath(const SceneObject& object) {
    // A room's number ends the path, so nothing above the room is added.
    if (const auto* place = object.component<game::DepartmentContainerLogic>())
        return fmt::format("Room{}", place->RoomNumber());
    if (!object.parent()) return object.name;
    // Counts the active namesakes before this object: with two of them, a "Button" in "Menu"
    // becomes "Menu/Button#3", while the first has no number. Switching a sibling on or off can
    // thus change the path.
    int before = 0;
    for (const auto& sibling : object.parent()->children()) {
        if (sibling.get() == &object) break;
        before += sibling->name == object.name && sibling->isSelfActive();
    }
    return ownPath(*object.parent()) + "/" + object.name + (before ? fmt::format("#{}", before + 1) : "");
}

std::vector<Mark> marks() {
    std::vector<Mark> found;
    World::get().forEachComponent([&](Component& each) {
        const auto* guide = dynamic_cast<const game::ButtonHighlightController*>(&each);
        if (!guide || !guide->HighlightObject() || !guide->HighlightObject()->isActive()) return;
        const auto* canvas = guide->object().componentAbove<Canvas>();
        const auto place = canvas ? canvas->pixelOf(guide->object().position()) : std::nullopt;
        if (!place) return;
        // The control found must also be on the guide's own canvas. If one on another canvas lies
        // in front, the mark stays in the list, but without a control.
        const auto control = isInWindow(*place) ? Ui::get().hitTest(*place).control : nullptr;
        const bool isFree = control && control->canBePressed() && control->object().componentAbove<Canvas>() == canvas;
        found.push_back({&guide->object(), *place, isFree ? control.get() : nullptr});
    });
    return found;
}

std::string sights() {
    std::string lines;
    // Shared by all canvases, so that no control is told twice.
    std::set<const Control*> told;
    for (Canvas* canvas : Canvas::all()) lines += labelsAndControls(*canvas, told);
    for (const Mark& mark : marks())
        lines += sight("mark", mark.pixel, mark.control ? "free" : "covered", *mark.object);
    return lines + guides() +
           fmt::format("time\t0\t0\t{}\t\t{}\n", DateTime::utcNow().toString(), World::get().activeScene().name);
}
