/*
 * Loads clips by content name and shares them by their path on disk; the weak pointers let a clip
 * go with its last user.
 */
#include "engine/audio/clip_field.h"

#include "engine/assets/content.h"

namespace engine {

std::shared_ptr<const SoundClip> contentClip(const std::string& name) {
    static std::map<std::filesystem::path, std::weak_ptr<const SoundClip>> loaded;
    const std::filesystem::path file = Content::get().path(name);
    std::weak_ptr<const SoundClip>& known = loaded[file];
    if (auto clip = known.lock()) return clip;
    auto clip = SoundClip::load(file);
    known = clip;
    return clip;
}

}  // namespace engine
