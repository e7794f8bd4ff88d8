#pragma once

#include "engine/base/enums.h"

namespace game {

/// Helpers are the guides on the patient: marks that show where and how to use a tool.
NAMED_ENUM(HelperType, Cut, Antiseptic, Shave, Stitch, Polyp, Tumor, Drag, DragDirection, DeformDirection, Dot, None)

/// The steps of mending a bone, which also tell what is being dragged.
NAMED_ENUM(FactureState, RemoveBones, WaitTray, FixingBones, AddingMetalPlate, WaitScrews, None)

}  // namespace game
