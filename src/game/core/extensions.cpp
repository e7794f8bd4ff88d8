/*
 * Holds the helpers that need full component or scroll view types: one for quiet destruction, one
 * for scrolling to an item.
 */
#include "game/core/extensions.h"

#include "engine/ui/scroll_view.h"

namespace game {

void destroyAtRest(SceneObject& theObject) {
    // Covers the components of objects further down as well, before anything is destroyed.
    for (Component* component : theObject.componentsBelow<Component>()) component->stopRoutines();
    theObject.destroy();
}

void SnapTo(ScrollView& scrollRect, Place& target) {
    if (!scrollRect.content()) return;
    Place& content = *scrollRect.content();
    // The corners read below must come from the current layout, for instance after items were
    // added.
    content.layOutNow();
    constexpr std::size_t topLeft = 3;
    // Both corners are taken into the content's own coordinates, so their difference is the offset
    // of the item within it.
    scrollRect.setContentPosition(content.toLocal(content.corners()[topLeft]) -
                                  content.toLocal(target.corners()[topLeft]));
}

}  // namespace game
