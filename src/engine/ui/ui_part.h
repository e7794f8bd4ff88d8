#pragma once

#include "engine/ui/place.h"

namespace engine {

/// Base of every component of a screen: it has a place, and says how much room it would like there.
class UiPart : public Component {
public:
    void created() override { place(); }
    void enabled() override { contentChanged(); }
    void disabled() override { contentChanged(); }

    /// Where it is. An object that has no place yet gets one that fills its parent.
    Place& place();

    virtual Wish wishedWidth() { return {}; }
    virtual Wish wishedHeight(float /*width*/) { return {}; }

protected:
    /// To be called after changes that may need another size or another drawing.
    void contentChanged();

private:
    Place* place_ = nullptr;
};

}  // namespace engine
