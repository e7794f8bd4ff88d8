#pragma once

#include "engine/ui/text.h"
#include "game/core/singleton.h"
#include "game/data/types/audio_events_type.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Lets labels count to a new number or type a text out. A label runs one animation at a time.
class CustomTweenerManager : public Singleton<CustomTweenerManager> {
public:
    void describe(Fields& fields) override;

    /// Shows the text character by character; `interTextDuration` sets the pace, and `duration` need only be above 0.
    void ExecuteTextAnimation(Text& target, const std::string& targetText, float duration);
    /// Counts from the number that the label shows; `rollupSFX` ticks as it does. The times are in seconds.
    void ExecuteNumericTextAnimation(Text& target, int targetText, float duration, float delay = 0,
                                     AudioEventsType rollupSFX = AudioEventsType::None);
    void ExecuteTextSkip(Text& target, const std::string& finalText);
    void StopAnimations(Text& target);
    void StopAllAnimations();
    /// Whether any label is animated, this one or another.
    bool HasAnimationInExecution(const Text& target) const;

    static std::string StripTags(std::string_view input);

private:
    struct Animation {
        Ref<Text> label;
        RoutineHandle routine;
    };

    void begin(Text& target, Routine animation);
    Routine typeOut(Ref<Text> target, std::string text);
    void tick(AudioEventsType sound);
    Routine count(Ref<Text> target, int end, float duration, float delay, AudioEventsType rollupSFX);

    std::vector<Animation> _textAnimations;
    double _nextTick = 0;
    /// Seconds from one typed character to the next.
    float interTextDuration = 0.01f;
    bool textAnimationInExecution = false;
    bool numericAnimationInExecution = false;
};

}  // namespace game
