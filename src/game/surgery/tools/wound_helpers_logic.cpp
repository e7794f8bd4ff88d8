/*
 * Places, shows and hides the guides that lie over a wound. The setters move marks from pools that
 * the scene provides and note how many are in use; showMarks then switches on that many from the
 * front of the pool. activeHelper chooses the kind, touchCorrectAction hides it while the work
 * goes well, and frameStep brings it back after showAgainTime without such a call. While a guide
 * is hidden, refresh leaves the kinds that the tool follows faintly in sight. Things to drag,
 * their arrows and the arrows for deforming share one count, _activeDrags, so the setter called
 * last decides for them.
 */
#include "game/surgery/tools/wound_helpers_logic.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "game/core/conventions/lines.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace game {
namespace {

const Registered<WoundHelpersLogic> registered;

constexpr float secondsOfScrews = 1, secondsOfBlink = 0.1f;
constexpr int blinks = 3;
/// How much is seen of a guide while the tool follows it.
constexpr float alphaOfFollowed = 0.5f;
/// How far a stitch's mark reaches beyond each lip of the wound.
constexpr float stitchOnSkin = 20;
/// As a part of the ring's own size.
constexpr float radiusOfRing = 0.46f;
/// The rest of a ring's dash is the gap to the next.
constexpr float partOfDash = 0.8f;

using Pool = std::vector<Ref<Place>>;

// Null elements are passed over, so the scene may leave out a mark.
void show(const Ref<Place>& element, bool isShown) {
    if (element) element->object().setActive(isShown);
}

// Switches the rest of the pool off as well, so no mark stays behind when the count shrinks. A
// count of 0 hides the pool.
void showFirst(const Pool& pool, int count) {
    for (std::size_t i = 0; i < pool.size(); ++i) show(pool[i], static_cast<int>(i) < count);
}

/// Hands that point to the left are mirrored, not upside down.
void turn(Place& element, glm::vec2 direction) {
    // A direction of (-1, 0) gives 180 degrees, which alone would stand the picture on its head;
    // the height of -1 below turns it back up. The scale is overwritten here, so an element that
    // is turned can't keep a scale of its own.
    element.object().setLocalAngles({0, 0, glm::degrees(std::atan2(direction.y, direction.x))});
    element.object().setLocalScale({1, direction.x < 0 ? -1 : 1, 1});
}

/// How many of the pool are in use.
int put(const Pool& pool, const std::vector<glm::vec2>& positions) {
    // Positions beyond the pool's size are dropped. Marks beyond the count stay where they were,
    // and the caller has to see to it that they are hidden.
    const std::size_t count = std::min(pool.size(), positions.size());
    for (std::size_t i = 0; i < count; ++i) pool[i]->setPosition(positions[i]);
    return static_cast<int>(count);
}

// A place where a stitch could go, before it is known which of them get a mark from the pool.
struct StitchMark {
    /// Where it lies, and the wound's way there.
    glm::vec2 place, way;
    // Set when a stitch that is already there lies nearest to this mark.
    bool isSewn = false;
};

/// At even distances from each other and from the line's ends.
std::vector<StitchMark> spreadAlong(const std::vector<glm::vec2>& line, int count) {
    // The line needs two points or more, because line[segment + 1] is read without a check;
    // setStitchPositions sees to that.
    const auto lengthOf = [&](std::size_t segment) { return glm::distance(line[segment], line[segment + 1]); };
    float total = 0;
    for (std::size_t i = 0; i + 1 < line.size(); ++i) total += lengthOf(i);
    const float spacing = total / static_cast<float>(count + 1);
    // Both carry over from mark to mark, so the line is walked just once.
    std::size_t segment = 0;
    float onSegment = 0;
    std::vector<StitchMark> marks;
    for (int i = 0; i < count; ++i) {
        // What goes beyond a segment is carried into the next. The walk stops at the last segment,
        // so a rounding error in the sum can't lead past the line's end.
        onSegment += spacing;
        while (segment + 2 < line.size() && onSegment > lengthOf(segment)) onSegment -= lengthOf(segment++);
        const glm::vec2 way = line[segment + 1] - line[segment];
        // Two equal points make a segment without length. The mark then lies on the point itself
        // instead of being divided by zero.
        const float length = lengthOf(segment);
        marks.push_back({line[segment] + (length > 0 ? way / length * onSegment : glm::vec2(0)), way});
    }
    return marks;
}

}  // namespace

void WoundTutorialObject::describe(Fields& fields) { describeMembers(fields, MEMBERS(helperType, helperTransforms)); }

void WoundHelpersLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(cutLine, cutRightBorder, cutLeftBorder, antisepticArea, tumor, stitches, polyps, drag,
                            dragDirection, deformDirection, screwEffects, dot, stitchLength, polypSize, polypRing,
                            largeRing, tumorDashes, stitchesNormalCut, showAgainTime, _tutorialObjects));
}

void WoundHelpersLogic::frameStep() {
    const float dt = Clock::get().delta();
    // Runs whichever guide is active. The effects are switched off in the one frame in which the
    // timer passes zero.
    if (_waitTimer > 0) {
        _waitTimer -= dt;
        if (_waitTimer <= 0) showFirst(screwEffects, 0);
    }
    // Time counts only while an active guide is hidden, so one that is in sight is left alone.
    if (_currentHelperType == HelperType::None || !_hidden) return;
    _showAgainTimer += dt;
    if (_showAgainTimer < showAgainTime) return;
    // Here the hand may come back along with the marks, unlike in activeHelper.
    showHelper(_currentHelperType, true, false);
    _showAgainTimer = 0;
}

// Which guide is active

void WoundHelpersLogic::activeHelper(HelperType type) {
    // The old guide has to be hidden before the type changes, because showHelper does nothing once
    // the type is None. The new one comes without its hand, which showTutorial or a later return
    // in frameStep brings.
    _progress = 0;
    _blinking.stop();
    showHelper(_currentHelperType, false, false);
    // Shaving has no marks here, so it counts as having no guide: isActive is false and no timer
    // runs.
    _currentHelperType = type == HelperType::Shave ? HelperType::None : type;
    showHelper(_currentHelperType, true, true);
}

void WoundHelpersLogic::deactiveHelper() { activeHelper(HelperType::None); }

// Does nothing while no guide is active, whatever type is passed. Dragging goes its own way,
// because its hand depends on the drag state. _hidden is what frameStep and refresh go by, so
// marks that are switched without this method don't count as shown.
void WoundHelpersLogic::showHelper(HelperType type, bool isShown, bool dontShowTutorial) {
    if (_currentHelperType == HelperType::None) return;
    showMarks(type, isShown);
    const bool withHand = isShown && !dontShowTutorial;
    if (type == HelperType::Drag)
        ShowDragTutorial(withHand);
    else
        ShowTutorial(type, withHand);
    _hidden = !isShown;
}

// The alpha belongs to the group around the guides, not to a single mark. As it is set on each
// call, a plain show or hide also ends the faint look that refresh gives.
void WoundHelpersLogic::showMarks(HelperType type, bool isShown, float alpha) {
    if (auto* all = object().component<CanvasGroup>()) all->setAlpha(alpha);
    // When hiding, the count becomes 0, so the whole pool goes and not just the marks in use.
    const auto first = [isShown](int count) { return isShown ? count : 0; };
    switch (type) {
        case HelperType::Cut:
            for (const auto& part : {cutLine, cutRightBorder, cutLeftBorder}) show(part, isShown);
            break;
        case HelperType::Antiseptic: show(antisepticArea, isShown); break;
        case HelperType::Stitch: showFirst(stitches, first(_activeStitches)); break;
        case HelperType::Polyp: showFirst(polyps, first(_activePolyps)); break;
        case HelperType::Tumor: show(tumor, isShown); break;
        case HelperType::Drag: showFirst(drag, first(_activeDrags)); break;
        // The things and their arrows are shown together, by the same count.
        case HelperType::DragDirection:
            showFirst(drag, first(_activeDrags));
            showFirst(dragDirection, first(_activeDrags));
            break;
        case HelperType::DeformDirection: showFirst(deformDirection, first(_activeDrags)); break;
        case HelperType::Dot: showFirst(dot, first(_activeDots)); break;
        case HelperType::Shave:
        case HelperType::None: break;
    }
}

// Setters call this with their own kind. If another kind is active, the marks have been moved but
// stay out of sight until theirs is activated.
void WoundHelpersLogic::refresh(HelperType type) {
    if (_currentHelperType != type) return;
    if (!_hidden) return showMarks(type, true);
    // A tool is led along these, so they stay at half alpha while hidden. Other kinds, such as
    // things to drag, stay away completely.
    const bool isFollowed =
        type == HelperType::Cut || type == HelperType::Stitch || type == HelperType::Tumor || type == HelperType::Dot;
    // Once the progress has reached 1 there is nothing left to follow, and the faint guide goes
    // too.
    if (isFollowed) showMarks(type, _progress < 1, alphaOfFollowed);
}

// False changes nothing. With true the marks come back at full strength, but the hand is put away.
void WoundHelpersLogic::hideHelper(bool hide) {
    if (hide) showHelper(_currentHelperType, true, true);
}

// Can be called in each frame of good work: the timer starts again even if the guide is hidden
// already, which is what keeps it away.
void WoundHelpersLogic::touchCorrectAction() {
    _showAgainTimer = 0;
    _blinking.stop();
    if (_hidden) return;
    showHelper(_currentHelperType, false, false);
    // By now _hidden is true, so this brings the followed kinds back faintly after the full hide
    // above.
    refresh(_currentHelperType);
}

// Changes what is seen only while a followed guide is hidden; one that is shown stays at full
// strength.
void WoundHelpersLogic::tellProgress(float share) {
    _progress = share;
    refresh(_currentHelperType);
}

// The handle is kept so that activeHelper and touchCorrectAction can stop the blinking halfway.
void WoundHelpersLogic::pointOut() { _blinking = start(blink()); }

// Even turns hide and odd ones show: 3 blinks are 6 turns of 0.1 seconds. The last turn is odd, so
// the guide ends up in sight.
Routine WoundHelpersLogic::blink() {
    for (int i = 0; i < 2 * blinks; ++i) {
        showHelper(_currentHelperType, i % 2 != 0, true);
        co_await seconds(secondsOfBlink);
    }
}

// Matters only while things to drag are marked; otherwise the way is zero. The sum in `down` is
// added to each mark's place, as if the cover had already moved that far.
glm::vec2 WoundHelpersLogic::wayOffMarks(Place& cover) const {
    const bool areTaken = _currentHelperType == HelperType::Drag || _currentHelperType == HelperType::DragDirection;
    float down = 0;
    for (int i = 0; areTaken && i < _activeDrags; ++i) {
        Place& mark = *drag[static_cast<std::size_t>(i)];
        // The room is half the cover and one whole mark, which leaves half a mark free between
        // their edges. With a cover 200 high, a mark 40 high and 50 above the cover's middle, the
        // room is 140, so the cover goes down by 90.
        const glm::vec2 way = cover.toLocal(mark.object().position()) + glm::vec2(0, down),
                        room = cover.size() * 0.5f + mark.size();
        if (std::abs(way.x) < room.x && std::abs(way.y) < room.y) down += room.y - way.y;
    }
    return {0, -down};
}

// Where the guides lie

void WoundHelpersLogic::setCutPosition(glm::vec2 pixelStart, glm::vec2 pixelEnd, float antisepticAreaWidth,
                                       int stitchHelpers, std::optional<glm::vec2> antisepticMiddle) {
    // Cut, cleaning area and stitches all follow from the same two ends. A way of (100, 15) leaves
    // the area level, since 15 is less than a fifth of 100, while one of (100, 30) turns it.
    const glm::vec2 middle = (pixelStart + pixelEnd) * 0.5f, way = pixelEnd - pixelStart;
    setCutLine(pixelStart, pixelEnd);
    antisepticArea->setPosition(antisepticMiddle.value_or(middle));
    // A cut of 200 with a width of 60 gets an area of 260 by 120.
    antisepticArea->setSize({glm::length(way) + antisepticAreaWidth, 2 * antisepticAreaWidth});
    // A frame that is only a little askew looks like a mistake.
    turn(*antisepticArea, std::abs(way.y) < 0.2f * std::abs(way.x) ? glm::vec2(way.x, 0) : way);
    setStitchPositions({pixelStart, pixelEnd}, stitchHelpers);
}

void WoundHelpersLogic::setCutLine(glm::vec2 pixelStart, glm::vec2 pixelEnd) {
    // The right border marks the start and the left one the end. distanceToCutLine reads the cut
    // back from them, so they have to move together with the line.
    cutLine->setPosition((pixelStart + pixelEnd) * 0.5f);
    cutLine->setWidth(glm::distance(pixelStart, pixelEnd));
    cutRightBorder->setPosition(pixelStart);
    cutLeftBorder->setPosition(pixelEnd);
    for (const auto& part : {cutLine, cutRightBorder, cutLeftBorder}) turn(*part, pixelEnd - pixelStart);
}

// Measures against what is still to be cut, as the last setCutLine left it; no other copy of the
// ends is kept.
float WoundHelpersLogic::distanceToCutLine(glm::vec2 place) const {
    return glm::distance(place,
                         Constants::closestPointOnLine(cutRightBorder->position(), cutLeftBorder->position(), place));
}

void WoundHelpersLogic::setStitchPositions(const std::vector<glm::vec2>& pixelLine, int stitchHelpers,
                                           const std::vector<glm::vec2>& sewnAt,
                                           const std::function<float(glm::vec2 place)>& closedAt) {
    // Never more than the pool holds, so the index into `stitches` further down stays valid.
    const int count =
        std::min(stitchHelpers == 0 ? stitchesNormalCut : stitchHelpers, static_cast<int>(stitches.size()));
    _activeStitches = 0;
    if (count < 1 || pixelLine.size() < 2) return;
    std::vector<StitchMark> marks = spreadAlong(pixelLine, count);
    // Each stitch claims the mark nearest to it. Two stitches close together may claim the same
    // one, which leaves another mark open.
    for (const glm::vec2 stitch : sewnAt)
        std::ranges::min_element(marks, {}, [&](const StitchMark& mark) {
            return glm::distance(mark.place, stitch);
        })->isSewn = true;
    // As long as one mark has no stitch, only such marks stay.
    if (!std::ranges::all_of(marks, &StitchMark::isSewn)) {
        std::erase_if(marks, &StitchMark::isSewn);
    } else if (closedAt) {
        // All have a stitch, so those stay that are at most halfway between the most open place
        // and fully closed. If the most open is at 0.4, the limit is 0.7: a mark at 0.6 stays and
        // one at 0.9 goes. Without `closedAt` all of them stay.
        const auto closed = [&](const StitchMark& mark) { return closedAt(mark.place); };
        const float mostOpen = closed(std::ranges::min(marks, {}, closed));
        std::erase_if(marks, [&](const StitchMark& mark) { return closed(mark) > (mostOpen + 1) / 2; });
    }
    for (const StitchMark& mark : marks) {
        Place& element = *stitches[static_cast<std::size_t>(_activeStitches++)];
        element.setPosition(mark.place);
        // Sets the usual length again, which setStitchPlaces may have stretched.
        element.setHeight(stitchLength);
        turn(element, mark.way);
    }
    refresh(HelperType::Stitch);
}

void WoundHelpersLogic::setStitchPlaces(const std::vector<WoundLips>& places, glm::vec2 way) {
    std::vector<glm::vec2> middles;
    for (const WoundLips& lips : places) middles.push_back((lips.one + lips.other) * 0.5f);
    // The old count is kept for the comparison at the end: marks that merely move need no new
    // show, and a guide that is hidden or faint stays as it is.
    const int before = std::exchange(_activeStitches, put(stitches, middles));
    for (std::size_t i = 0; i < static_cast<std::size_t>(_activeStitches); ++i) {
        const float opening = glm::distance(places[i].one, places[i].other);
        // With a stitchLength of 84, an opening of 30 would need 70 and gets 84, while one of 60
        // gets 100.
        stitches[i]->setHeight(std::max(stitchLength, opening + 2 * stitchOnSkin));
        turn(*stitches[i], way);
    }
    if (_activeStitches != before) refresh(HelperType::Stitch);
}

void WoundHelpersLogic::setPolypsPositions(const std::vector<glm::vec2>& positions, std::optional<glm::vec2> size,
                                           const std::vector<OperationToolEntries>& tools) {
    _activePolyps = put(polyps, positions);
    // Goes through the whole pool, not just the marks in use, so no size or tool sign from an
    // earlier call stays on a spare mark.
    for (std::size_t i = 0; i < polyps.size(); ++i) {
        const glm::vec2 own = size.value_or(polypSize);
        polyps[i]->setSize(own);
        // With a polypSize of 120, rings wider than 180 take the large picture.
        if (auto* ring = polyps[i]->object().component<Image>())
            ring->setTexture(own.x > 1.5f * polypSize.x ? largeRing : polypRing);
        // The signs are found by name: a child is shown if it is called like the tool's enum
        // value. Without a tool for this place they are all switched off.
        if (const SceneObject* signs = polyps[i]->object().find("Tools"))
            for (const auto& sign : signs->children())
                sign->setActive(i < tools.size() && sign->name == enumName(tools[i]));
    }
    refresh(HelperType::Polyp);
}

// Only the picture is switched off. The mark's object stays active, and with it what hangs below,
// such as the tool signs. This holds until the next call, as showing marks doesn't touch it.
void WoundHelpersLogic::hideRings(bool areHidden) {
    for (const auto& each : polyps)
        if (auto* ring = each->object().component<Image>()) ring->setEnabled(!areHidden);
}

// An empty list makes the count 0, so a guide in sight loses its marks while the kind stays
// active.
void WoundHelpersLogic::setDragPositions(const std::vector<glm::vec2>& positions) {
    _activeDrags = put(drag, positions);
    refresh(HelperType::Drag);
}

void WoundHelpersLogic::setDotPositions(const std::vector<glm::vec2>& positions) {
    _activeDots = put(dot, positions);
    refresh(HelperType::Dot);
}

// The first mark speaks for the whole pool, which must not be empty. A mark without a dot gives no
// offset.
glm::vec2 WoundHelpersLogic::wayToDragDot() const {
    const SceneObject* mark = drag.front()->object().find("Dot");
    return mark ? mark->require<Place>().position() : glm::vec2(0);
}

// There must be an end for each start. For the kind that shows both, setDragPositions should get
// as many places, because marks and arrows share the count.
void WoundHelpersLogic::setDragDirections(const std::vector<glm::vec2>& startPositions,
                                          const std::vector<glm::vec2>& endPositions) {
    std::vector<glm::vec2> middles;
    for (std::size_t i = 0; i < startPositions.size(); ++i)
        middles.push_back((startPositions[i] + endPositions[i]) * 0.5f);
    _activeDrags = put(dragDirection, middles);
    for (std::size_t i = 0; i < static_cast<std::size_t>(_activeDrags); ++i) {
        dragDirection[i]->setWidth(glm::distance(startPositions[i], endPositions[i]));
        turn(*dragDirection[i], endPositions[i] - startPositions[i]);
    }
}

// The arrow lies at the start and only points to the end. Its length stays as it is, unlike that
// of the arrows for dragging.
void WoundHelpersLogic::setDeformDirections(const std::vector<glm::vec2>& startPositions,
                                            const std::vector<glm::vec2>& endPositions) {
    _activeDrags = put(deformDirection, startPositions);
    for (std::size_t i = 0; i < static_cast<std::size_t>(_activeDrags); ++i)
        turn(*deformDirection[i], endPositions[i] - startPositions[i]);
}

void WoundHelpersLogic::setTumorPosition(glm::vec2 positions, glm::vec2 size) {
    tumor->setPosition(positions);
    tumor->setSize(size);
    // A new ring is whole again, so the hand that goes all around is the right one.
    _tumorHand = 0;
    // One part is one dash with its gap; with 12 dashes, part 3 is a quarter of the way around. A
    // size that isn't square makes an ellipse.
    const auto onRing = [&](float part) {
        const float angle = part / static_cast<float>(tumorDashes.size()) * glm::two_pi<float>();
        return glm::vec2(std::cos(angle), std::sin(angle)) * size * radiusOfRing;
    };
    for (std::size_t i = 0; i < tumorDashes.size(); ++i) {
        const auto middle = static_cast<float>(i) + 0.5f;
        // The dash with index 2 reaches from part 2.1 to 2.9, which leaves 0.2 of a part to the
        // next. Places are relative to the ring's middle.
        const glm::vec2 from = onRing(middle - partOfDash / 2), to = onRing(middle + partOfDash / 2);
        tumorDashes[i]->setPosition((from + to) * 0.5f);
        tumorDashes[i]->setWidth(glm::distance(from, to));
        turn(*tumorDashes[i], to - from);
    }
    // Brings back dashes that setTumorCut has hidden.
    showFirst(tumorDashes, static_cast<int>(tumorDashes.size()));
}

void WoundHelpersLogic::setTumorCut(const std::vector<glm::vec2>& cut, const std::vector<glm::vec2>& left) {
    // The searches below are dereferenced at once and need at least one dash.
    if (tumorDashes.empty()) return;
    // Dashes lie relative to the ring, the outline's places don't, so the ring's position is
    // added. An empty list counts as endlessly far away.
    const auto distanceTo = [&](const std::vector<glm::vec2>& places, const Place& dash) {
        float nearest = std::numeric_limits<float>::max();
        for (const glm::vec2 place : places)
            nearest = std::min(nearest, glm::distance(place, tumor->position() + dash.position()));
        return nearest;
    };
    // A dash stays if what is left lies as near as what is cut. With nothing cut yet, all of them
    // stay.
    for (const auto& dash : tumorDashes) show(dash, distanceTo(left, *dash) <= distanceTo(cut, *dash));
    // However little is left, a dash lies beside it.
    for (const glm::vec2 place : left)
        show(*std::ranges::min_element(tumorDashes, {}, [&](const auto& dash) { return distanceTo({place}, *dash); }),
             true);
    _tumorHand = 1;
    // The cut goes on next to where it is.
    const auto goesOn = [&](const auto& dash) {
        // Hidden dashes count as endlessly far, so the hand goes to one that is still in sight.
        return dash->object().isActive() ? distanceTo(cut, *dash) : std::numeric_limits<float>::max();
    };
    const glm::vec2 next = (*std::ranges::min_element(tumorDashes, {}, goesOn))->position();
    if (Place* hand = handOf(HelperType::Tumor, _tumorHand)) hand->setPosition(next);
}

// Apart from the active guide; frameStep ends it. Another call within the second starts the time
// anew.
void WoundHelpersLogic::setAndShowScrewEffects(const std::vector<glm::vec2>& positions) {
    showFirst(screwEffects, put(screwEffects, positions));
    _waitTimer = secondsOfScrews;
}

// The hands that show a new player how

void WoundHelpersLogic::showTutorial() {
    // Switches on the hand alone; the marks and the timer stay as they are.
    if (_currentHelperType == HelperType::None) return;
    if (_currentHelperType == HelperType::Drag)
        ShowDragTutorial(true);
    else
        ShowTutorial(_currentHelperType, true);
}

void WoundHelpersLogic::ShowTutorial(HelperType type, bool isShown) {
    const int gesture = static_cast<int>(type);
    // Only showing is held back for a gesture that the profile knows from this operation. Hiding
    // has to go on, or a hand could stay in sight.
    if (isShown && ProfileManager::Instance()->LocalProfileData->IsToolAlreadyUsed(gesture, operationType)) return;
    switch (type) {
        case HelperType::Cut:
        case HelperType::Antiseptic:
        case HelperType::Stitch:
        case HelperType::Polyp:
        case HelperType::Tumor: break;
        default: return;
    }
    showHand(type, type == HelperType::Tumor ? _tumorHand : 0, isShown);
    MissionManager::Instance()->RegisterToolUsage(gesture);
}

void WoundHelpersLogic::ShowDragTutorial(bool isShown) {
    // What is dragged may have changed since a hand was shown.
    if (!isShown)
        for (const std::size_t hand : {0, 1}) showHand(HelperType::Drag, hand, false);
    // In these states there is nothing to drag. It comes after the hiding above, so a hand left
    // from the step before still goes.
    if (_dragState == FactureState::WaitTray || _dragState == FactureState::WaitScrews ||
        _dragState == FactureState::None)
        return;
    const int gesture = static_cast<int>(_dragState);
    // BoneFracture::endState stores the same number in the profile when the step is done.
    if (ProfileManager::Instance()->LocalProfileData->IsDragToolAlreadyUsed(gesture, operationType)) return;
    MissionManager::Instance()->RegisterDragToolUsage(gesture);
    // Pieces and plate are both put back, so they share the second hand.
    if (isShown) showHand(HelperType::Drag, _dragState == FactureState::RemoveBones ? 0 : 1, true);
}

void WoundHelpersLogic::showHand(HelperType type, std::size_t hand, bool isShown) const {
    if (Place* place = handOf(type, hand)) place->object().setActive(isShown);
}

Place* WoundHelpersLogic::handOf(HelperType type, std::size_t hand) const {
    const auto entry = std::ranges::find(_tutorialObjects, type, &WoundTutorialObject::helperType);
    // Both checks come before the entry is read: a kind that isn't listed, or has fewer hands,
    // gives null.
    const bool isThere = entry != _tutorialObjects.end() && hand < entry->helperTransforms.size();
    return isThere ? entry->helperTransforms[hand].get() : nullptr;
}

// Works by alpha and leaves the active flags alone, so hands can be shown and hidden as usual
// meanwhile. One that is active appears as soon as the waiting ends.
void WoundHelpersLogic::letHandsWait(bool areWaiting) {
    if (std::exchange(_areHandsWaiting, areWaiting) == areWaiting) return;
    for (const WoundTutorialObject& gesture : _tutorialObjects)
        for (const auto& hand : gesture.helperTransforms)
            if (auto* picture = hand->object().componentBelow<CanvasGroup>()) picture->setAlpha(areWaiting ? 0 : 1);
}

// A hand that is active but still waits can't be seen and doesn't count.
bool WoundHelpersLogic::showsHand() const {
    return !_areHandsWaiting && std::ranges::any_of(_tutorialObjects, [](const WoundTutorialObject& gesture) {
        return std::ranges::any_of(gesture.helperTransforms,
                                   [](const auto& hand) { return hand && hand->object().isActive(); });
    });
}

}  // namespace game
