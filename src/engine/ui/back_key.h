#pragma once

#include "engine/base/hold.h"
#include "engine/scene/action.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {

/// Keeps the back key from the rest of the game while it is on the screen, for what lies over everything.
///
///     "BackKey": {"onPress": {"target": ".", "call": "Close"}}
class BackKey : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override;
    void frameStep() override;

private:
    /// In the order in which they opened; only the last one answers.
    static inline std::vector<Ref<BackKey>> all_;

    std::vector<Action> actions_;
    Hold hold_;
};

}  // namespace engine
