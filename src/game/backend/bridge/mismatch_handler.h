#pragma once

#include "engine/scene/component.h"
#include "game/backend/sdk/tarvo_records.h"

namespace game {

/// Sees to it, once after every start, that the profile agrees with the publisher's books and that no box stays closed;
/// and thanks the player for following a link with a gift.
class MismatchHandler : public Component {
public:
    void created() override;

private:
    Routine HandleProfileConsistency();
};

}  // namespace game
