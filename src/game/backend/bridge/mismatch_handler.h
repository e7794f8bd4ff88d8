#pragma once

#include "engine/scene/component.h"
#include "game/backend/sdk/tarvo_records.h"

namespace game {

/// Sees to it, once after every start, that the profile agrees with the publisher's books; and tells the player when
/// the publisher refuses something.
class MismatchHandler : public Component {
public:
    void created() override;

private:
    Routine HandleProfileConsistency();
};

}  // namespace game
