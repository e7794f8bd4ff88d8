#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where on the patient an op-block works: `Head` is the face, `Skull` what lies under the forehead, and `Cloud` what
/// hangs over that. `Brambles` and `Wires` are a belly that arrives with them in its fur. `Shared` ones, such as
/// shaving, work wherever the operation's others do. The healed patient also wears something on its `Hip` or its
/// `Shin`, or `Nowhere`.
NAMED_ENUM(OperatedPlace, Belly, Head, Ear, Skull, Cloud, Paw, Leg, Tail, Brambles, Wires, Shared, Hip, Shin, Nowhere)

}  // namespace game
