#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where on the patient an op-block works. The belly and the head are seen without a plaster.
NAMED_ENUM(OperatedPlace, Belly, Head, Ear, Paw, Tail)

}  // namespace game
