/*
 * Stretches a mesh after a thing that is pulled away, then lets it snap back. `started` keeps the
 * rest shape and the thing's place; `lateStep` follows the thing until `letGo` starts the clock,
 * and from then on only plays the way back. Both phases bend the mesh through `reachFor`.
 */
#include "game/surgery/look/sticky.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/fields.h"
#include "game/ui/audio_manager.h"

#include <glm/glm.hpp>

#include <algorithm>

namespace game {

using glm::vec3;

namespace {

const Registered<Sticky> registered;

constexpr float secondsToSnapBack = 0.5f;
/// How much thinner limbs get in their middle with each metre.
constexpr float thinning = 9;

}  // namespace

void Sticky::describe(Fields& fields) {
    fields("thing", thing_);
    fields("hands", hands_);
    fields("holds", holds_);
    fields("isReeledIn", isReeledIn_);
}

void Sticky::started() {
    rest_ = object().require<MeshRenderer>().sharedMesh()->vertices();
    start_ = object().toLocalPoint(thing_->position());
}

void Sticky::lateStep() {
    if (time_ < 0) {
        const vec3 way = object().toLocalPoint(thing_->position()) - start_;
        // A thing that is switched off is let go too, however near it is.
        if (glm::length(way) <= holds_ && thing_->isActive()) return reachFor(way);
        letGo(way);
    }
    time_ = std::min(time_ + Clock::get().delta(), secondsToSnapBack);
    if (isReeledIn_) object().setLocalScale(vec3(1 - eased(Easing::quadIn, time_ / secondsToSnapBack)));
    // Runs in the very frame of letting go, starting from where the limbs were lost.
    reachFor(lost_ * (1 - eased(Easing::elasticOut, time_ / secondsToSnapBack)));
}

void Sticky::letGo(const vec3& way) {
    time_ = 0;
    lost_ = way;
    hands_->setActive(false);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ReleaseTumor);
}

void Sticky::reachFor(const vec3& way) {
    // Spares the work on the mesh while nothing moves.
    if (way == reached_) return;
    reached_ = way;
    Mesh& mesh = object().require<MeshRenderer>().mesh();
    const std::vector<glm::vec4>& limbs = mesh.channel("limbs");
    // Starts from the rest shape each time, so that stretching doesn't add up.
    std::vector<vec3> vertices = rest_;
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        const float part = limbs[i].w;
        if (part <= 0) continue;
        const vec3 middle(limbs[i]);
        // Both ends of a limb keep their width. Halfway along, with a way of 0.6, it is 1 / (1 + 9
        // * 0.25 * 0.6), or about 0.43.
        const float thin = 1 / (1 + thinning * part * (1 - part) * glm::length(way));
        vertices[i] = middle + (vertices[i] - middle) * thin + way * part;
    }
    mesh.setVertices(std::move(vertices));
    mesh.recalculateNormals();
}

}  // namespace game
