#include "game/ui/audio_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<AudioManager> registered;

}  // namespace

void AudioManager::PlaySFX(AudioEventsType, bool, AudioEventsType, bool, bool) {}
bool AudioManager::IsPlayingSFX(AudioEventsType) const { return false; }
void AudioManager::StopCurrentSFX() {}

}  // namespace game
