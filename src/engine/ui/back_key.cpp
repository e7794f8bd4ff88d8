/*
 * Takes the back key while the component is enabled and runs its actions on a press, provided that
 * it was the last to open. enabled and disabled keep the shared list that frameStep consults.
 */
#include "engine/ui/back_key.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<BackKey> registered;

}  // namespace

void BackKey::describe(Fields& fields) { fields("onPress", actions_); }

void BackKey::enabled() {
    hold_ = Input::get().takeBackKey();
    all_.emplace_back(this);
}

void BackKey::disabled() {
    hold_ = {};
    // Empty references go too, since one left at the end would keep the others from answering.
    std::erase_if(all_, [this](const Ref<BackKey>& each) { return !each || each.get() == this; });
}

void BackKey::frameStep() {
    if (Input::get().isTakenBackPressed() && all_.back().get() == this) runAll(actions_);
}

}  // namespace engine
