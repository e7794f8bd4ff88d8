#pragma once

#include "engine/base/enums.h"

namespace game {

/// The surgical tools. `MAX` is none.
NAMED_ENUM(OperationToolEntries, NEEDLE_THREAD, LASER, APPLICATOR, SCALPEL, RAZOR, FORCEPS, MAX, SUCTION = 100)

/// One of the messages that an op-block's row lists, counted from 1.
NAMED_ENUM(SpecialMessages, None, SMessage1, SMessage2, SMessage3, SMessage4, SMessage5, SMessage6, SMessage7,
           SMessage8, SMessage9, SMessage10, SMessage11, SMessage12, SMessage13, SMessage14, SMessage15, SMessage16,
           SMessage17, SMessage18, SMessage19, SMessage20)

/// What makes the scalpel sound different.
NAMED_ENUM(SpecialSFXState, None, TumorRemoval)

}  // namespace game
