#include "engine/ui/back_key.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<BackKey> registered;

}  // namespace

void BackKey::describe(Fields& fields) { fields("onPress", actions_); }

void BackKey::enabled() { hold_ = Input::get().takeBackKey(); }

void BackKey::frameStep() {
    if (Input::get().isTakenBackPressed()) runAll(actions_);
}

}  // namespace engine
