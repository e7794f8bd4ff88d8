#include "engine/render/visual.h"

namespace engine {
namespace {

std::vector<Visual*>& running() {
    static std::vector<Visual*> visuals;
    return visuals;
}

}  // namespace

void Visual::enabled() { running().push_back(this); }
void Visual::disabled() { std::erase(running(), this); }

void Visual::showAll(RenderList& list) {
    for (Visual* visual : running()) visual->show(list);
}

}  // namespace engine
