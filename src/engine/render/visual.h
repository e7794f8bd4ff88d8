#pragma once

#include "engine/render/render_list.h"
#include "engine/scene/component.h"

namespace engine {

/// A component that has a part in the picture of the world while it runs. Subclasses with hooks of their own call
/// these.
class Visual : public Component {
public:
    void enabled() override;
    void disabled() override;

    /// Adds what the component shows to the frame.
    virtual void show(RenderList& list) = 0;

    /// All visuals that are running.
    static std::vector<Visual*> all();
    /// Lists everything that shows now.
    static void showAll(RenderList& list);
};

}  // namespace engine
