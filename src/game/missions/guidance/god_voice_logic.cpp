/*
 * Fills one bubble from a hint's row and keeps it beside what it speaks of. initGodVoice sets the
 * text, size, arrow and offset; from then on lateStep has followSpeaker work out the position
 * again, from the speaker's place, that offset and a shift that keeps the bubble in view. A click
 * goes to the controller, which calls closeGodVoice in return and takes the bubble back into its
 * pool.
 */
#include "game/missions/guidance/god_voice_logic.h"

#include "engine/render/camera.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/types/department_type.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/guidance/god_voice_controler_logic.h"

#include <cmath>

namespace game {
namespace {

const Registered<GodVoiceLogic> registered;

/// A row may leave out both numbers.
glm::vec2 pairOf(const std::vector<float>& numbers, float missing) {
    // A single number counts as none, and those after the second are ignored. Callers pass the
    // neutral value for what is missing: 1 for a scale, 0 for an offset.
    return numbers.size() < 2 ? glm::vec2(missing) : glm::vec2(numbers[0], numbers[1]);
}

}  // namespace

void GodVoiceLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(arrows, closeButton, text, verticalOffset, horizontalOffset, animator, myRect,
                                    containerRect, departmentsHeightOffset));
    fields.method("closeButtonClick", this, &GodVoiceLogic::closeButtonClick);
}

// Bubbles are reused, so each scale has to start from this first size. After a hint with scale 2,
// one with 1.5 gets 1.5 times the base and not 3 times.
void GodVoiceLogic::created() { _baseSize = containerRect->size(); }

void GodVoiceLogic::initGodVoice(Ref<GodVoiceControlerLogic> controller, Ref<HospitalMainViewController> hospital,
                                 RowPtr<GodVoiceDataEntriesData> row) {
    _controler = controller;
    _sceneController = hospital;
    _godVoicedata = std::move(row);
    // The order counts: followSpeaker needs the size that showText sets and the offset that
    // showArrow sets.
    showText();
    showArrow();
    followSpeaker();
    animator->setTrigger("Show");
    _isactive = true;
}

void GodVoiceLogic::showText() {
    text->setKey(_godVoicedata->Voicetext);
    closeButton->setActive(_godVoicedata->Canbeclosed);
    containerRect->setSize(_baseSize * pairOf(_godVoicedata->Scale, 1));
}

void GodVoiceLogic::showArrow() {
    struct Side {
        std::size_t arrow;
        glm::vec2 offset;
    };
    const auto side = [this]() -> Side {
        const auto vertical = static_cast<float>(verticalOffset), horizontal = static_cast<float>(horizontalOffset);
        switch (_godVoicedata->GODVOICEDIRECTION) {
            // The direction tells where the bubble stands as seen from the speaker, so the arrow
            // sits on the opposite edge: Up raises the bubble by verticalOffset and shows arrow 2,
            // the one below the text.
            case GodVoiceDirection::Up: return {2, {0, vertical}};
            case GodVoiceDirection::Down: return {0, {0, -vertical}};
            case GodVoiceDirection::Right: return {3, {horizontal, 0}};
            case GodVoiceDirection::Left: return {1, {-horizontal, 0}};
        }
        // For a value outside the four, this index matches no arrow: all are hidden, and only the
        // row's own Offset moves the bubble.
        return {arrows.size(), {0, 0}};
    }();
    for (std::size_t i = 0; i < arrows.size(); ++i) arrows[i]->setActive(i == side.arrow);
    _offset = side.offset + pairOf(_godVoicedata->Offset, 0);
}

// The place id is tried as a department type first. If it names none, or the player has no such
// room, the room number in Godvoiceplacevalue decides; the result may be null.
Ref<DepartmentContainerLogic> GodVoiceLogic::roomToPointTo() const {
    const auto rooms = _sceneController->GridLogic();
    // Players build their rooms where they like.
    if (const auto type = enumValue<DepartmentType>(_godVoicedata->Godvoiceplaceid))
        if (const auto room = rooms->GetFirstDepartmentOfType(*type)) return room;
    return rooms->containerAt(DepartmentGridLogic::GetGridFromRoomNumber(_godVoicedata->Godvoiceplacevalue));
}

glm::vec2 GodVoiceLogic::placeOfSpeaker() const {
    if (_godVoicedata->GODVOICEPLACEFAMILY == GodVoicePlaceFamily::Menus)
        return _sceneController->getMenuPos(_godVoicedata->Godvoiceplaceid);
    const auto container = roomToPointTo();
    if (!container) return {0, 0};
    const glm::vec3 above = container->object().position() + glm::vec3(0, departmentsHeightOffset, 0);
    const glm::vec2 inPicture =
        _sceneController->GridLogic()->InputCamera()->object().require<Camera>().worldToViewport(above);
    // The viewport runs from 0 to 1, the canvas from its centre. On a canvas 1920 wide, 0.75
    // becomes (0.75 - 0.5) * 1920 = 480 to the right.
    return (inPicture - 0.5f) * Place::of(_controler->object()).size();
}

void GodVoiceLogic::followSpeaker() {
    const glm::vec2 speaker = placeOfSpeaker(), wanted = speaker + _offset;
    const glm::vec2 shift = wayOntoScreen(speaker, wanted);
    myRect->setPosition(wanted + shift);
    // The arrow slides along its edge, back to what it points to.
    constexpr float corner = 40;
    // A bubble 300 wide lets its arrow slide 150 - 40 = 110 either way. If the bubble was pushed
    // 70 to the left, the arrow goes 70 to the right and still points to the speaker. Below a
    // width of 80 the reach is 0.
    const glm::vec2 reach = glm::max(containerRect->size() / 2.f - corner, 0.f);
    const glm::vec2 back = glm::clamp(-shift, -reach, reach);
    // Even arrows lie above and below the text and slide sideways; odd ones lie at its sides and
    // slide up and down.
    for (std::size_t i = 0; i < arrows.size(); ++i)
        Place::of(*arrows[i]).setPosition(i % 2 == 0 ? glm::vec2(back.x, 0) : glm::vec2(0, back.y));
}

glm::vec2 GodVoiceLogic::wayOntoScreen(glm::vec2 speaker, glm::vec2 wanted) const {
    constexpr float edge = 16;
    const glm::vec2 screen = Place::of(_controler->object()).size() / 2.f;
    // It leaves the screen with its room.
    if (std::abs(speaker.x) > screen.x || std::abs(speaker.y) > screen.y) return {0, 0};
    // With half a screen of 960 and a bubble 300 wide, the centre may lie up to 960 - 150 - 16 =
    // 794 from the middle, so a wanted 850 yields a shift of -56. A bubble too large for the
    // screen gets 0 and is centred.
    const glm::vec2 room = glm::max(screen - containerRect->size() / 2.f - edge, 0.f);
    return glm::clamp(wanted, -room, room) - wanted;
}

void GodVoiceLogic::lateStep() {
    if (_isactive) followSpeaker();
}

void GodVoiceLogic::closeGodVoice(bool fastClose) {
    if (object().isActive()) animator->setTrigger(fastClose ? "FastHide" : "Hide");
    // From here on the bubble stays where it is and ignores clicks, even while its hiding
    // animation still plays.
    _isactive = false;
}

void GodVoiceLogic::closeButtonClick() {
    if (_isactive) _controler->forceCloseGodVoice(_godVoicedata->Entryid);
}

void GodVoiceLogic::setShown(bool isShown) {
    // Without this return, a repeated call would start the Show animation again on a bubble that
    // is already visible.
    if (object().isSelfActive() == isShown) return;
    object().setActive(isShown);
    if (!isShown) return;
    followSpeaker();
    // An animator begins anew each time.
    animator->setTrigger("Show");
}

}  // namespace game
