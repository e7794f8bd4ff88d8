#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where on the patient an op-block works: `Head` is the face, `Skull` what lies under the forehead, and `Cloud` what
/// hangs over that. `Shared` ones, such as shaving, work wherever the operation's others do. The healed patient also
/// wears something on its `Hip` or its `Shin`, or `Nowhere`.
NAMED_ENUM(OperatedPlace, Belly, Head, Ear, Skull, Cloud, Paw, Leg, Tail, Shared, Hip, Shin, Nowhere)

}  // namespace game
