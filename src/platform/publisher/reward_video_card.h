#pragma once

#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace engine {
class Slider;
class Text;
class VideoPlayer;
}  // namespace engine

namespace platform {

/// A video that is watched for a reward (an `Ad`): here a short film with a countdown, which can be closed early.
class RewardVideoCard : public engine::Component {
public:
    void describe(engine::Fields& fields) override;
    void created() override;
    void frameStep() override;
    void Close();

private:
    void end(bool wasWatched);

    engine::Ref<engine::VideoPlayer> _film;
    float _seconds = 5;
    float _passed = 0;
    engine::Ref<engine::Text> _countdown;
    engine::Ref<engine::Slider> _bar;
};

}  // namespace platform
