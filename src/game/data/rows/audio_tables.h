#pragma once

#include "game/core/game.h"
#include "game/data/types/audio_event_area_type.h"
#include "game/data/types/audio_events_type.h"

#include <string>

namespace engine {
class Fields;
}

namespace game {

/// The clip of a sound event.
struct AudioConfigurationEntriesData {
    AudioEventsType AUDIOEVENTSTYPE{};
    std::string Audioassetname;
    std::string Assetbundlename;
    AudioEventAreaType AUDIOEVENTAREATYPE{};
    float Secondstowaitbetweenplays = 0;

    void describe(Fields& fields);
};

/// A bundle of sounds to fetch at the start.
struct AudioABConfigurationData {
    AudioEventAreaType AUDIOEVENTAREATYPE{};
    std::string Assetbundlename;
    std::string Audioassetentry;

    void describe(Fields& fields);
};

}  // namespace game
