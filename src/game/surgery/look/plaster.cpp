#include "game/surgery/look/plaster.h"

#include "engine/audio/audio_source.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/scene_object.h"
#include "game/surgery/look/fur.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<Plaster> registered;

constexpr float secondsToLand = 0.42f, height = 0.6f, startSize = 1.4f;
/// The part of the way down at which it hides the skin, before yarn and fur could reach through it.
constexpr float covered = 0.85f;
/// Fur is pressed down a little beyond the edge, or its tips would cover that.
constexpr float pressedBeyond = 0.03f;

}  // namespace

void Plaster::describe(Fields& fields) {
    fields("half", half_);
    fields("middle", middle_);
    fields("turn", turn_);
}

void Plaster::land(float delay, Ref<Fur> fur, std::function<void()> onCovered) {
    time_ = -delay;
    hasCovered_ = false;
    fur_ = fur;
    onCovered_ = std::move(onCovered);
    object().setActive(true);
    frameStep();
}

void Plaster::frameStep() {
    const bool isWaiting = time_ < 0;
    const float part = std::clamp(time_ / secondsToLand, 0.f, 1.f), way = eased(Easing::backOut, part);
    const float size = std::lerp(startSize, 1.f, std::min(way, 1.f));
    // It gives way when it lands: it gets wider, as far on all sides, but no lower.
    const float squeezed = std::max(way - 1, 0.f);
    object().setLocalPosition({0, 0, height * std::max(1 - way, 0.f)});
    object().setLocalScale(isWaiting ? glm::vec3(0)
                                     : glm::vec3(size + squeezed * half_.y / half_.x, size + squeezed, size));
    if (way >= covered && !std::exchange(hasCovered_, true)) cover();
    time_ += Clock::get().delta();
}

void Plaster::cover() {
    const glm::vec3 middle(middle_, 0, 0);
    const float turn = glm::radians(turn_);
    const glm::vec3 way = (half_.x - half_.y) * glm::vec3(std::cos(turn), std::sin(turn), 0);
    const SceneObject& skin = *object().parent();
    if (fur_) fur_->flatten(skin.toWorldPoint(middle - way), skin.toWorldPoint(middle + way), half_.y + pressedBeyond);
    VFXManager::Instance()->PlayWorldVFX(VFXId::StepHealed, skin.toWorldPoint(middle));
    if (auto* sound = object().component<AudioSource>()) sound->play();
    if (onCovered_) onCovered_();
}

}  // namespace game
