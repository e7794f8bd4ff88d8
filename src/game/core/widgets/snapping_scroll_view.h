#pragma once

#include "engine/scene/tweens.h"
#include "engine/ui/scroll_view.h"
#include "game/core/game.h"

namespace game {

/// Shows one page of a row at a time. A swipe, or `NextScreen` and `PreviousScreen`, leads to another one.
class SnappingScrollView : public ScrollView {
public:
    void describe(Fields& fields) override;

    int pageCount() const;
    void NextScreen() { GoToScreen(_currentPage + 1); }
    void PreviousScreen() { GoToScreen(_currentPage - 1); }
    /// For a page that doesn't exist, goes to the nearest one that does.
    void GoToScreen(int page);
    Event<int> OnPageChange;

    void pressed(const Pointer& pointer) override;
    void dragEnds(const Pointer& pointer) override;

private:
    int _currentPage = 0;
    TweenHandle _move;
};

}  // namespace game
