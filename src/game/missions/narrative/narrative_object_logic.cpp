/*
 * Dresses a stage for one row of the story and holds the camera on its speaker. SetData() chooses
 * the side and fills in the pictures of body, face and pet; takeCamera() then hangs the shared
 * camera on that side's pivot, so it has to come second. From then on each frame corrects the
 * camera's height, which keeps the lower edge of the view in place when the window changes shape.
 */
#include "game/missions/narrative/narrative_object_logic.h"

#include "engine/render/camera.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "game/core/assets/pictures.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/patient_tables.h"

#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<NarrativeObjectLogic> registered;

constexpr const char* charactersFolder = "Narrative/CharactersV2/";
constexpr const char* petsFolder = "Narrative/Pets/";

/// The names of a person's picture, and of the face that lies over it.
struct Portrait {
    std::string body, face = {};
};

// An unknown character gives empty names, which hide both pictures. A mood without a case shows
// the body alone, and `WithPet` swaps the body for another picture and has no face.
Portrait portraitOf(const NarrativeDataEntriesData& row) {
    const auto person = DataManager::Instance()->NarrativeCharacterAssetMap.get(row.NARRATIVECHARACTERS);
    if (!person) return {};
    const std::string& body = person->Normalmoodasset;
    switch (row.NARRATIVECHARACTERMOOD) {
        case NarrativeCharacterMood::Happy: return {body, person->Happymoodasset};
        case NarrativeCharacterMood::Sad: return {body, person->Sadmoodasset};
        case NarrativeCharacterMood::Angry: return {body, person->Angrymoodasset};
        case NarrativeCharacterMood::Surprised: return {body, person->Surprisedmoodasset};
        case NarrativeCharacterMood::Depressed: return {body, person->Depressedmoodasset};
        case NarrativeCharacterMood::WithPet: return {person->Withpetmoodasset};
        default: return {body};
    }
}

/// None for somebody who comes alone.
RowPtr<PetAssetsData> petOf(const NarrativeDataEntriesData& row) {
    if (row.NARRATIVECHARACTERPET == NarrativeCharacterPet::None) return nullptr;
    const auto pets = DataManager::Instance()->PetAssetMap.get(row.NARRATIVECHARACTERS);
    // A character can have several pets in the table; the first of the row's kind is taken.
    const auto pet = std::ranges::find_if(
        pets, [&](const auto& each) { return each->NARRATIVECHARACTERPET == row.NARRATIVECHARACTERPET; });
    return pet == pets.end() ? nullptr : *pet;
}

/// The image hides where the table names no picture.
void showFromFolder(Image& image, const std::string& folder, const std::string& name) {
    const bool isNamed = !name.empty() && name != "none";
    // The image is switched on again as well as off, since a stage is used for several rows and
    // may have hidden it for the one before.
    image.object().setActive(isNamed);
    if (isNamed) showPicture(image, {folder + name});
}

}  // namespace

void NarrativeObjectLogic::Side::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(cameraPivot, speaker, charImage, faceImage, petImage));
}

void NarrativeObjectLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_left, _right, _animController, _targetFov));
}

std::string NarrativeObjectLogic::GetCharacterLocKeyName(const NarrativeDataEntriesData& row) {
    const auto person = DataManager::Instance()->NarrativeCharacterAssetMap.get(row.NARRATIVECHARACTERS);
    return person ? person->Namelocalizedkey : "";
}

void NarrativeObjectLogic::SetData(const NarrativeDataEntriesData& row) {
    // Everything but `Right` counts as left, so a row without a direction is logged and still gets
    // a speaker.
    _isOnRight = row.NARRATIVESCENEDIRECTION == NarrativeSceneDirection::Right;
    if (!_isOnRight && row.NARRATIVESCENEDIRECTION != NarrativeSceneDirection::Left)
        GameLog::LogError("Narrative direction not set!");
    _left.speaker->setActive(!_isOnRight);
    _right.speaker->setActive(_isOnRight);

    // speakersSide() goes by `_isOnRight`, which must be set by now.
    const Side& side = speakersSide();
    const auto [body, face] = portraitOf(row);
    showFromFolder(*side.charImage, charactersFolder, body);
    showFromFolder(*side.faceImage, charactersFolder, face);
    const auto pet = petOf(row);
    showFromFolder(*side.petImage, petsFolder, pet ? pet->Petasset : "");
    // With fewer than two numbers the pet stays where it stands.
    if (pet && pet->Petposition.size() >= 2)
        Place::of(side.petImage->object()).setPosition({pet->Petposition[0], pet->Petposition[1]});
}

void NarrativeObjectLogic::PlayAnimation() const { _animController->setTrigger("Play"); }

// The camera

void NarrativeObjectLogic::takeCamera(Ref<Camera> camera) {
    _camera = camera;
    camera->object().setParent(speakersSide().cameraPivot.get());
    // A pivot faces the audience, as the people do.
    camera->object().setLocalAngles({0, 180, 0});
    camera->fieldOfView = _targetFov;
    // Done at once, so that the first picture is right without waiting for a frame step.
    keepLowerEdge();
}

void NarrativeObjectLogic::frameStep() {
    if (_camera) keepLowerEdge();
}

// Portraits end behind the box of words, so what a taller window shows besides has to be above them.
void NarrativeObjectLogic::keepLowerEdge() const {
    // The camera rises by as much as half the view's height has grown at the speaker's distance.
    // With 30 degrees the tangent of half the angle is about 0.268; at a slope of 0.5 and a
    // distance of 10 the camera goes up by about 2.32. At a slope of 0.268 it stays at 0.
    const float distance = std::abs(speakersSide().cameraPivot->localPosition().z);
    const float widening = _camera->slope() - std::tan(glm::radians(_targetFov) / 2);
    _camera->object().setLocalPosition({0, widening * distance, 0});
}

}  // namespace game
