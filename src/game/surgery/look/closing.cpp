#include "game/surgery/look/closing.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/world.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/look/plaster.h"
#include "game/surgery/look/surgery_hand.h"
#include "game/surgery/look/yarn.h"
#include "game/ui/audio_manager.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>

namespace game {

using glm::vec2, glm::vec3;

namespace {

const Registered<Closing> registered;

constexpr float secondsToMeet = 0.75f, secondsOfStitch = 0.07f, secondsToPlaster = 0.1f, secondsOfPride = 1.9f;
constexpr int stitchesOfSeam = 11;
/// The share of the way from which on the lips hide what lies inside.
constexpr float hidden = 0.4f;
/// Half of the strip that is free of fur, so that one sees the stitches.
constexpr float bareSeam = 0.115f;

float groundAt(float x, float y) { return -0.09f * x * x - 0.18f * y * y; }

}  // namespace

void Closing::describe(Fields& fields) {
    fields("skin", skin_);
    fields("closedShape", closedShape_);
    fields("inside", inside_);
    fields("half", half_);
    fields("covered", covered_);
    fields("after", after_);
    fields("plaster", plaster_);
}

float Closing::secondsInAll() {
    return secondsToMeet + stitchesOfSeam * secondsOfStitch + secondsToPlaster + secondsOfPride;
}

void Closing::close(const Camera& eye) {
    if (auto* hand = World::get().find<SurgeryHand>()) hand->leave();
    start(closeAndSew(&eye));
}

Routine Closing::closeAndSew(Ref<const Camera> eye) {
    if (after_ > 0) co_await seconds(after_);
    co_await bringLipsTogether();
    const Ref<Fur> fur = skin_->object().component<Fur>();
    const float end = half_.x * 1.01f;
    if (fur) fur->shave(object().toWorldPoint({-end, 0, 0}), object().toWorldPoint({end, 0, 0}), bareSeam);
    for (int i = 0; i < stitchesOfSeam; ++i) {
        sew(end * (2 * static_cast<float>(i) / (stitchesOfSeam - 1) - 1), *eye);
        co_await seconds(secondsOfStitch);
    }
    plaster_->land(secondsToPlaster, fur, [this] {
        for (SceneObject* stitch : stitchesOn(object()))
            if (std::abs(stitch->localPosition().x) < covered_) stitch->setActive(false);
    });
}

Routine Closing::bringLipsTogether() {
    const glm::mat4 toSeam = glm::inverse(object().toWorld()) * skin_->object().toWorld(), back = glm::inverse(toSeam);
    Mesh& mesh = skin_->mesh();
    const std::vector<vec3> open = mesh.vertices();
    std::vector<vec3> ways = open;
    for (std::size_t i = 0; i < ways.size(); ++i)
        ways[i] = (closedShape_ ? closedShape_->vertices()[i]
                                : vec3(back * glm::vec4(closed(vec3(toSeam * glm::vec4(open[i], 1))), 1))) -
                  open[i];
    bool showsInside = true;
    for (float time = 0; time < secondsToMeet;) {
        time += Clock::get().delta();
        const float part = std::min(time / secondsToMeet, 1.f), share = eased(Easing::cubicInOut, part);
        std::vector<vec3> now = open;
        for (std::size_t i = 0; i < now.size(); ++i) now[i] += ways[i] * share;
        mesh.setVertices(std::move(now));
        mesh.recalculateNormals();
        if (part > hidden && std::exchange(showsInside, false)) hideInside();
        co_await nextFrame();
    }
}

vec3 Closing::closed(const vec3& open) const {
    const float along = open.x / (1.04f * half_.x), away = std::abs(open.y),
                wide = 1.06f * half_.y * std::sqrt(std::max(0.f, 1 - along * along));
    // All that lies within the opening folds away below the seam.
    if (away < wide) {
        const float deep = 0.05f + 0.35f * glm::smoothstep(0.f, 1.f, (wide - away) / wide);
        return {open.x, 0, std::min(open.z, groundAt(open.x, 0)) - deep};
    }
    const float pull = wide * std::exp(-(away - wide) / 0.42f) * glm::smoothstep(1.f, 0.72f, away), left = away - pull;
    // The thick lip is gone; only a small pucker remains.
    const float above = (open.z - groundAt(open.x, away)) * glm::smoothstep(0.02f, 0.20f, left),
                pucker = wide > 0 ? 0.016f * std::exp(-std::pow((left - 0.035f) / 0.025f, 2.f)) : 0;
    return {open.x, std::copysign(left, open.y), groundAt(open.x, left) + above + pucker};
}

void Closing::hideInside() {
    for (const Ref<SceneObject>& each : inside_) each->setActive(false);
    for (const auto& child : skin_->object().children()) child->setActive(false);
}

float Closing::heightAt(float x) const { return closedShape_ ? 0 : groundAt(x, 0); }

void Closing::sew(float x, const Camera& eye) {
    constexpr float reach = 0.085f, lean = 0.018f, above = 0.02f;
    const float height = heightAt(x) + above;
    sewYarn(object(), {x - lean, reach, height}, {x + lean, -reach, height}, eye);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
}

}  // namespace game
