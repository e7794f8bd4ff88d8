/*
 * Counts real seconds against the length of the card and reports to the publisher how it ended.
 * The passed time alone decides that a video was watched, whatever the film itself does; closing
 * the card goes the same way out, but as unwatched.
 */
#include "platform/publisher/reward_video_card.h"

#include "engine/assets/content.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"
#include "platform/publisher/publisher.h"

#include <cmath>

namespace platform {
namespace {

const engine::Registered<RewardVideoCard> registered;

}  // namespace

void RewardVideoCard::describe(engine::Fields& fields) {
    fields("_film", _film);
    fields("_seconds", _seconds);
    fields("_countdown", _countdown);
    fields("_bar", _bar);
    fields.method("Close", this, &RewardVideoCard::Close);
}

void RewardVideoCard::created() {
    constexpr const char* file = "video/Advert.mp4";
    // Without the film the card still counts down, and can still end as watched.
    if (!engine::Content::get().has(file)) return;
    _film->setSource(engine::Content::get().path(file).string());
    _film->play();
}

void RewardVideoCard::frameStep() {
    _passed += engine::Clock::get().unscaledDelta();
    // Rounded up, so that 4.2 of 5 seconds passed show 1, not 0. The lower bound keeps a long last
    // frame from showing a negative count.
    _countdown->setText(std::to_string(static_cast<int>(std::ceil(std::max(_seconds - _passed, 0.f)))));
    _bar->setValue(_passed / _seconds);
    if (_passed >= _seconds) end(true);
}

void RewardVideoCard::Close() { end(false); }

void RewardVideoCard::end(bool wasWatched) {
    object().destroy();
    Publisher::get().endVideo(wasWatched);
}

}  // namespace platform
