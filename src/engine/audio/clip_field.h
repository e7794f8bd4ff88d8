#pragma once

#include "engine/audio/sound_clip.h"
#include "engine/scene/fields.h"

namespace engine {

/// The sound of this name among the content files, such as "sounds/click.ogg"; held in memory while somebody uses it.
std::shared_ptr<const SoundClip> contentClip(const std::string& name);

/// Scene files name a clip by its content file.
template <>
struct FieldCodec<std::shared_ptr<const SoundClip>> {
    static void read(const Json& json, std::shared_ptr<const SoundClip>& value, FieldContext&) {
        value = contentClip(json.get<std::string>());
    }
    static void copy(const std::shared_ptr<const SoundClip>& from, std::shared_ptr<const SoundClip>& to,
                     const Copies&) {
        to = from;
    }
};

}  // namespace engine
