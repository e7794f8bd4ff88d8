#pragma once

#include "engine/scene/event.h"
#include "engine/ui/control.h"

#include <limits>

namespace engine {

class Image;

/// Shows a value as the length of a bar; with `interactable` on, players set it by finger.
///
/// - `value`, `min`, `max`; `wholeNumbers`.
/// - `bar`: the image that is filled up to the value; `handle`: the object that moves along.
/// - `longestStride`: given, players pull the handle along from wherever they take hold, instead of putting it below
///   their finger; however quick that is, it goes no further than this in a frame.
class Slider : public Control {
public:
    void describe(Fields& fields) override;
    void created() override;

    float value() const { return value_; }
    /// Raises `onChange` when the value is another one.
    virtual void setValue(float value);
    void setRange(float min, float max);
    Event<float> onChange;

    void pressed(const Pointer& pointer) override;
    bool followsDrags() const override { return isInteractable(); }
    void dragBegins(const Pointer& pointer) override { drags(pointer); }
    void drags(const Pointer& pointer) override;

protected:
    /// Fills the bar and moves the handle, and nothing else.
    void showValue(float value);

private:
    /// The value below the finger.
    float valueAt(const Pointer& pointer);

    static constexpr float anyStride = std::numeric_limits<float>::infinity();

    float value_ = 0, min_ = 0, max_ = 1, longestStride_ = anyStride;
    /// The value below the finger that the handle has followed so far.
    float followed_ = 0;
    bool wholeNumbers_ = false;
    Ref<Image> bar_;
    Ref<Place> handle_;
};

}  // namespace engine
