/*
 * Keeps a row of pages resting on whole page positions. Buttons and finished drags both end in
 * GoToScreen, which picks the page and replaces the running tween; a new press cancels that tween,
 * so that it doesn't pull against the finger.
 */
#include "game/core/widgets/snapping_scroll_view.h"

#include "engine/scene/component_types.h"
#include "engine/ui/place.h"

#include <algorithm>

namespace game {
namespace {

const Registered<SnappingScrollView> registered;

constexpr double secondsToPage = 0.25;
/// The part of a page that a finger has to go.
constexpr float swipe = 0.12f;

}  // namespace

void SnappingScrollView::describe(Fields& fields) {
    ScrollView::describe(fields);
    fields.method("NextScreen", this, &SnappingScrollView::NextScreen);
    fields.method("PreviousScreen", this, &SnappingScrollView::PreviousScreen);
}

int SnappingScrollView::pageCount() const {
    return content() ? static_cast<int>(content()->object().children().size()) : 0;
}

void SnappingScrollView::GoToScreen(int page) {
    // The inner max keeps the clamp's range valid without pages: the page is then 0.
    const int before = std::exchange(_currentPage, std::clamp(page, 0, std::max(0, pageCount() - 1)));
    const float target = -static_cast<float>(_currentPage) * Place::of(object()).width();
    _move.cancel();
    _move = Tweens::get().start(object(), contentPosition().x, target, secondsToPage,
                                [this](float x) { setContentPosition({x, 0}); }, {.easing = Easing::quadOut});
    // Raised as the glide starts, not when it ends; a drag too short to change the page glides
    // back without an event.
    if (_currentPage != before) OnPageChange.raise(_currentPage);
}

void SnappingScrollView::pressed(const Pointer& pointer) {
    _move.cancel();
    ScrollView::pressed(pointer);
}

void SnappingScrollView::dragEnds(const Pointer& pointer) {
    ScrollView::dragEnds(pointer);
    stop();
    // With a width of 400, a drag of 60 to the left gives -0.15 and leads to the next page; one of
    // 40 gives -0.1 and the page stays.
    const float way = (pointAt(pointer.position) - pointAt(pointer.start)).x / Place::of(object()).width();
    GoToScreen(_currentPage + (way < -swipe ? 1 : way > swipe ? -1 : 0));
}

}  // namespace game
