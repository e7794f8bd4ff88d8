/*
 * Opens a skin mesh bit by bit as the things that hold it move away. started() keeps the closed
 * shape and where each holder was; frameStep() runs a clock for each holder that has left and adds
 * up what their shapes move. It starts from the closed shape each time, so nothing piles up over
 * the frames.
 */
#include "game/surgery/look/held_skin.h"

#include "engine/base/clock.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<HeldSkin> registered;

constexpr float secondsToOpen = 0.6f;
/// What is only pulled still holds.
constexpr float gone = 0.2f;

}  // namespace

void HeldSkin::describe(Fields& fields) {
    fields("holders", holders_);
    fields("without", without_);
    fields.check([this] {
        const std::size_t corners = object().require<MeshRenderer>().sharedMesh()->vertices().size();
        const auto fits = [&](const auto& shape) { return shape->vertices().size() == corners; };
        // frameStep() uses one index for holders and shapes, and one for all their vertices, so
        // unequal counts must be refused here.
        if (without_.size() != holders_.size() || !std::ranges::all_of(without_, fits))
            throw ContentError(object().path() + " needs a shape of its own for each holder");
    });
}

void HeldSkin::started() {
    held_ = object().require<MeshRenderer>().sharedMesh()->vertices();
    for (const auto& holder : holders_) states_.push_back({holder->position()});
}

void HeldSkin::frameStep() {
    bool hasMoved = false;
    for (std::size_t i = 0; i < states_.size(); ++i) {
        Holder& holder = states_[i];
        if (holder.seconds >= secondsToOpen) continue;
        // Once its clock runs, a holder counts as gone, even if it comes back.
        if (holder.seconds == 0 && glm::distance(holders_[i]->position(), holder.start) < gone) continue;
        holder.seconds += Clock::get().delta();
        hasMoved = true;
    }
    if (!hasMoved) return;
    std::vector<glm::vec3> now = held_;
    for (std::size_t i = 0; i < states_.size(); ++i) {
        // Holders whose time is up still count, or their part would snap shut.
        if (states_[i].seconds == 0) continue;
        const float part = eased(Easing::backOut, std::min(states_[i].seconds / secondsToOpen, 1.f));
        const std::vector<glm::vec3>& open = without_[i]->vertices();
        for (std::size_t at = 0; at < now.size(); ++at) now[at] += (open[at] - held_[at]) * part;
    }
    Mesh& mesh = object().require<MeshRenderer>().mesh();
    mesh.setVertices(std::move(now));
    mesh.recalculateNormals();
}

}  // namespace game
