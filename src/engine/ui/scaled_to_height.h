#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Shows an object as large as its parent's height allows: drawn for one height, it keeps its proportions in any other.
/// Its width is what that leaves of the parent's.
///
///     "ScaledToHeight": {"height": 648}
class ScaledToHeight : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override { fit(); }
    void frameStep() override { fit(); }

private:
    void fit();

    float height_ = 720;
};

}  // namespace engine
