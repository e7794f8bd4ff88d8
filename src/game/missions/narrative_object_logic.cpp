/*
 * Sets the stage for one row of a narrative: the room, the speaker's portrait, the light behind it
 * and the pet. SetData settles the room first and then the two sides, with index 1 for the right
 * and 0 otherwise. It remembers who stands on each side, which decides who stays as a listener and
 * whether the speaker's entrance is played. A change of room forgets both people.
 */
#include "game/missions/narrative_object_logic.h"

#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "game/core/assets/pictures.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/patient_tables.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<NarrativeObjectLogic> registered;

std::string portraitOf(const NarrativeDataEntriesData& row) {
    const auto person = DataManager::Instance()->NarrativeCharacterAssetMap.get(row.NARRATIVECHARACTERS);
    // Somebody without a row in the table gets an empty name, which makes show hide the image.
    if (!person) return "";
    switch (row.NARRATIVECHARACTERMOOD) {
        case NarrativeCharacterMood::Happy: return person->Happymoodasset;
        case NarrativeCharacterMood::Sad: return person->Sadmoodasset;
        case NarrativeCharacterMood::Angry: return person->Angrymoodasset;
        case NarrativeCharacterMood::Surprised: return person->Surprisedmoodasset;
        case NarrativeCharacterMood::WithPet: return person->Withpetmoodasset;
        case NarrativeCharacterMood::Depressed: return person->Depressedmoodasset;
        default: return person->Normalmoodasset;
    }
}

/// Empty for somebody who comes alone.
std::string petOf(const NarrativeDataEntriesData& row) {
    if (row.NARRATIVECHARACTERPET == NarrativeCharacterPet::None) return "";
    const auto pets = DataManager::Instance()->PetAssetMap.get(row.NARRATIVECHARACTERS);
    // One character can have several pet rows, so the row's pet picks among them. Without a match
    // the result is empty and the pet's image is hidden.
    const auto pet = std::ranges::find_if(
        pets, [&](const auto& each) { return each->NARRATIVECHARACTERPET == row.NARRATIVECHARACTERPET; });
    return pet == pets.end() ? "" : (*pet)->Petasset;
}

void show(Image& image, const std::string& picture) {
    image.object().setActive(!picture.empty());
    showPicture(image, {picture});
}

}  // namespace

void NarrativeObjectLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_room, _rooms, _lights, _lightImages, _charImages, _petImages, _listenerColor));
}

std::string NarrativeObjectLogic::GetCharacterLocKeyName(const NarrativeDataEntriesData& row) {
    const auto person = DataManager::Instance()->NarrativeCharacterAssetMap.get(row.NARRATIVECHARACTERS);
    return person ? person->Namelocalizedkey : "";
}

void NarrativeObjectLogic::SetData(const NarrativeDataEntriesData& row) {
    // Has to come before the sides are filled: a new room clears both people and hides their
    // portraits, which would wipe out a speaker set earlier.
    showRoom(row.NARRATIVEBACKGOUNDTYPE);
    const std::size_t side = row.NARRATIVESCENEDIRECTION == NarrativeSceneDirection::Right ? 1 : 0, other = 1 - side;
    // Nobody listens to themselves.
    if (_people[other] == row.NARRATIVECHARACTERS) {
        _people[other].reset();
        _charImages[other]->object().setActive(false);
    }
    // Compared before the next line overwrites it. A side that showRoom has just cleared holds
    // nobody and so differs from any speaker, which makes the entrance play again in a new room.
    const bool isNew = _people[side] != row.NARRATIVECHARACTERS;
    _people[side] = row.NARRATIVECHARACTERS;
    show(*_charImages[side], portraitOf(row));
    _charImages[side]->setColor(Color::white());
    _charImages[other]->setColor(_listenerColor);
    _lightImages[side]->object().setActive(true);
    _lightImages[other]->object().setActive(false);
    show(*_petImages[side], petOf(row));
    _petImages[other]->object().setActive(false);
    if (isNew) PlayAnimation(_charImages[side]->object(), "Enters");
}

void NarrativeObjectLogic::showRoom(NarrativeBackgoundType room) {
    // Nothing has been shown at first, so the first call builds a room whatever its type.
    if (_shownRoom == room) return;
    _shownRoom = room;
    // A type beyond the list falls back to the first room: with 4 templates, type 5 shows room 0.
    // The light uses the same index, so _lights needs an entry for each template.
    const std::size_t place = static_cast<std::size_t>(room) < _rooms.size() ? static_cast<std::size_t>(room) : 0;
    _room->destroyAllChildren();
    World::get().instantiate(_rooms[place], _room.get());
    for (const auto& light : _lightImages) light->setColor(_lights.at(place));
    for (std::size_t side = 0; side < _people.size(); ++side) {
        _people[side].reset();
        _charImages[side]->object().setActive(false);
    }
}

}  // namespace game
