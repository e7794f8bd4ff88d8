#include "engine/render/visual.h"

namespace engine {
namespace {

std::vector<Visual*>& runningVisuals() {
    static std::vector<Visual*> visuals;
    return visuals;
}

}  // namespace

void Visual::enabled() { runningVisuals().push_back(this); }
void Visual::disabled() { std::erase(runningVisuals(), this); }

std::vector<Visual*> Visual::all() { return runningVisuals(); }

void Visual::showAll(RenderList& list) {
    for (Visual* visual : runningVisuals()) visual->show(list);
}

}  // namespace engine
