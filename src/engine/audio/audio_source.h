#pragma once

#include "engine/audio/voice.h"
#include "engine/scene/component.h"

namespace engine {

/// A voice that belongs to a scene object and falls silent with it.
class AudioSource : public Component, public Voice {
public:
    bool playOnEnable = false;

    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override { stop(); }
};

}  // namespace engine
