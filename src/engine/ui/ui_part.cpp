/*
 * Looks up a part's place on first use, keeps it, and tells it of changes once the part was
 * created.
 */
#include "engine/ui/ui_part.h"

namespace engine {

Place& UiPart::place() {
    if (!place_) place_ = &Place::of(object());
    return *place_;
}

void UiPart::contentChanged() {
    if (wasCreated()) place().contentChanged();
}

}  // namespace engine
