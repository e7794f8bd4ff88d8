/*
 * Makes a voice usable as a scene component: it registers the type, names the voice's settings as
 * fields and can start it on enabling.
 */
#include "engine/audio/audio_source.h"

#include "engine/audio/clip_field.h"
#include "engine/scene/component_types.h"

namespace engine {

static const Registered<AudioSource> registered;

void AudioSource::describe(Fields& fields) {
    fields("clip", clip);
    fields("volume", volume);
    fields("loop", loop);
    fields("mixer", mixer);
    fields("group", group);
    fields("playOnEnable", playOnEnable);
}

void AudioSource::enabled() {
    if (playOnEnable) play();
}

}  // namespace engine
