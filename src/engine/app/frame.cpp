/*
 * Moves the parts of the engine through one frame in a fixed order, leaving out those that don't
 * exist. Time and input come first, so that the steps of components, routines, tweens and
 * animators work with this frame's values. Late steps follow when all of these have moved, and
 * destructions end the frame, after its picture.
 */
#include "engine/app/frame.h"

#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/scene/animator.h"
#include "engine/scene/routine.h"
#include "engine/scene/tweens.h"
#include "engine/scene/world.h"
#include "engine/ui/ui.h"

namespace engine {
namespace {

/// Tests and benchmarks make only the parts that they need.
template <class Part, class... Arguments>
void runIfMade(void (Part::*step)(Arguments...), Arguments... arguments) {
    if (Part::exists()) (Part::get().*step)(arguments...);
}

}  // namespace

void beginFrame(double seconds) {
    runIfMade(&Clock::advance, seconds);
    runIfMade(&Http::update);
    runIfMade(&World::advanceLoads);
    // `Arguments` is deduced from the method and from the value, and both must agree; without the
    // cast this wouldn't compile.
    runIfMade(&Input::beginFrame, static_cast<float>(seconds));
    runIfMade(&Ui::handleInput);
    runIfMade(&World::runStarts);
    runIfMade(&World::runFrameSteps);
    runIfMade(&Routines::runFrame);
    runIfMade(&Tweens::update);
    runIfMade(&Animators::update);
    runIfMade(&World::runLateSteps);
    runIfMade(&AudioOutput::update);
}

void endFrame() {
    runIfMade(&Routines::runEndOfFrame);
    runIfMade(&World::runDestructions);
}

}  // namespace engine
