/*
 * Keeps the running visuals in one list, in the order they were enabled, and walks it to fill a
 * render list.
 */
#include "engine/render/visual.h"

#include "engine/base/guarded.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

std::vector<Visual*>& runningVisuals() {
    static std::vector<Visual*> visuals;
    return visuals;
}

}  // namespace

void Visual::enabled() { runningVisuals().push_back(this); }
void Visual::disabled() { std::erase(runningVisuals(), this); }

// Returns a copy, so visuals may switch on or off while a caller walks it.
std::vector<Visual*> Visual::all() { return runningVisuals(); }

void Visual::showAll(RenderList& list) {
    for (Visual* visual : runningVisuals()) guarded(SceneObject::typeNameOf(*visual), [&] { visual->show(list); });
}

}  // namespace engine
