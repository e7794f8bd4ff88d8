#pragma once

#include "engine/base/enums.h"

namespace game {

/// What kind of animal a patient is.
NAMED_ENUM(AnimalType, Dog, Cat, Special, None)

/// A patient's coat.
NAMED_ENUM(FurType, BlondeShort, BrownShort, OrangeShort, BengalGrey, RomanBlonde, RomanBrown, RomanOrange, WhiteMid,
           BlackShort, WhiteShort, Calico, None)

/// The numbers and text keys that random patients are made from.
NAMED_ENUM(PatientsConfigId, dogNameKeyCount, catNameKeyCount, ownerNameKeyCount, dogFlavorKeyCount, catFlavorKeyCount,
           dogMaxAge, catMaxAge, catNameKeyFormat, dogNameKeyFormat, catFlavorKeyFormat, dogFlavorKeyFormat,
           ownerNameKeyFormat, Max)

/// The lists that random names come from.
NAMED_ENUM(PatientsRandomNameType, CatNames, DogNames, OwnerNames, Max)

}  // namespace game
