#pragma once

#include "engine/base/enums.h"

namespace game {

/// Who speaks in the story.
NAMED_ENUM(NarrativeCharacters, Nurse, Paramedic, PrWoman, Surgeon, Mentor, Lawyer, Doctor, Marla, Corin, MaskedMan,
           MaskedManInjured, Pippin, Tovin, Wren, Odette, Sabine, Max)

/// Which of their pets a character has along.
NAMED_ENUM(NarrativeCharacterPet, None, Slot1, Slot2, Slot3, Max)

/// How a character feels.
NAMED_ENUM(NarrativeCharacterMood, Happy, Normal, Sad, Angry, Surprised, WithPet, Depressed, Max)

/// Where a scene of the story plays.
NAMED_ENUM(NarrativeBackgoundType, Hallway, Surgery, Ward, SurgeryDark, Hospice, Max)

/// The side on which a character stands.
NAMED_ENUM(NarrativeSceneDirection, Left, Right, Max)

}  // namespace game
