#pragma once

#include "engine/render/texture_field.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"
#include "game/data/types/operation_types.h"
#include "game/surgery/tools/helper_type.h"

#include <glm/vec2.hpp>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace engine {
class Place;
}

namespace game {

/// The hand that shows a new player how to use a guide.
struct WoundTutorialObject {
    HelperType helperType = HelperType::None;
    /// "Drag" has two: one for taking out, one for putting back. So has "Tumor": one goes all around, and one waits
    /// where the cut goes on.
    std::vector<Ref<Place>> helperTransforms;

    void describe(Fields& fields);
};

/// The edges of an open wound, where a stitch is to join them.
struct WoundLips {
    glm::vec2 one, other;
};

/// Helpers are the guides on the operation's screen: lines, marks, arrows and hands that show where and how to use the
/// tool.
///
/// One kind is active at a time. It hides while the player does the right thing, and comes back when nothing right has
/// happened for a while. What the tool follows, such as a line, stays faintly in sight while it is hidden. Positions
/// are those of the screen, relative to its centre.
class WoundHelpersLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    // Which guide is active
    void activeHelper(HelperType type);
    void deactiveHelper();
    void showHelper(HelperType type, bool show, bool dontShowTutorial);
    /// Shows the active guide again after a wrong choice of tool, which passes true.
    void hideHelper(bool hide);
    void touchCorrectAction();
    /// How much of the work under the finger is done.
    void tellProgress(float share);
    /// The active guide blinks.
    void pointOut();
    HelperType currentHelper() const { return _currentHelperType; }
    void showTutorial();
    /// Hands stay out of sight until the player holds a tool that can do what they show.
    void letHandsWait(bool areWaiting);
    bool isActive() const { return _currentHelperType != HelperType::None; }
    bool isShown() const { return isActive() && !_hidden; }
    /// How far something has to move down so that it doesn't hide what is to be taken next.
    glm::vec2 wayOffMarks(Place& cover) const;
    /// A hand shows the gesture.
    bool showsHand() const;

    // Where the guides lie. More than there are marks are left out.
    /// 0 `stitchHelpers` mean the usual number. The middle of what is cleaned may lie beside that of the cut.
    void setCutPosition(glm::vec2 pixelStart, glm::vec2 pixelEnd, float antisepticAreaWidth, int stitchHelpers,
                        std::optional<glm::vec2> antisepticMiddle = {});
    /// What is still to be cut, from the place where the scalpel goes on.
    void setCutLine(glm::vec2 pixelStart, glm::vec2 pixelEnd);
    float distanceToCutLine(glm::vec2 place) const;
    /// Spreads marks along the line, but for those that have their stitch. When all have one, marks show where most is
    /// left to do: `closedAt` tells from 0 to 1 how far a place is closed.
    void setStitchPositions(const std::vector<glm::vec2>& pixelLine, int stitchHelpers,
                            const std::vector<glm::vec2>& sewnAt = {},
                            const std::function<float(glm::vec2 place)>& closedAt = {});
    /// Marks just there, across a straight wound that leads this way. Each reaches the skin on both sides.
    void setStitchPlaces(const std::vector<WoundLips>& places, glm::vec2 way);
    /// The rings are as large as the scene wants them, unless `size` says otherwise. Each may show the tool that its
    /// place waits for.
    void setPolypsPositions(const std::vector<glm::vec2>& positions, std::optional<glm::vec2> size = {},
                            const std::vector<OperationToolEntries>& tools = {});
    /// The field marks them itself, such as by chalk, and only the hand points there.
    void hideRings(bool areHidden);
    void setDragPositions(const std::vector<glm::vec2>& positions);
    /// The dot to take a thing by lies off the thing's middle, which may be its face.
    glm::vec2 wayToDragDot() const;
    void setDotPositions(const std::vector<glm::vec2>& positions);
    void setDragDirections(const std::vector<glm::vec2>& startPositions, const std::vector<glm::vec2>& endPositions);
    void setDeformDirections(const std::vector<glm::vec2>& startPositions, const std::vector<glm::vec2>& endPositions);
    /// The ring lies around the lump.
    void setTumorPosition(glm::vec2 positions, glm::vec2 size);
    /// The ring shows only what is left to cut. The places lie along the lump's outline.
    void setTumorCut(const std::vector<glm::vec2>& cut, const std::vector<glm::vec2>& left);
    /// The effects show for a second.
    void setAndShowScrewEffects(const std::vector<glm::vec2>& positions);
    void setDragState(FactureState state) { _dragState = state; }

    OperationTypes operationType = OperationTypes::Max;

private:
    void showMarks(HelperType type, bool isShown, float alpha = 1);
    /// Shows as many marks of the active guide as there are now.
    void refresh(HelperType type);
    void ShowTutorial(HelperType type, bool show);
    void ShowDragTutorial(bool show);
    void showHand(HelperType type, std::size_t hand, bool show) const;
    /// None if the scene has no such hand.
    Place* handOf(HelperType type, std::size_t hand) const;
    Routine blink();

    Ref<Place> cutLine, cutRightBorder, cutLeftBorder, antisepticArea, tumor;
    std::vector<Ref<Place>> tumorDashes, stitches, polyps, drag, dragDirection, deformDirection, screwEffects, dot;
    /// The least length of a stitch's mark.
    float stitchLength = 84;
    /// The size of the rings around polyps and other spots.
    glm::vec2 polypSize{120};
    /// Much larger ones look like this, so that their strokes are no thicker.
    std::shared_ptr<Texture> polypRing, largeRing;
    int stitchesNormalCut = 3;
    float showAgainTime = 3;
    std::vector<WoundTutorialObject> _tutorialObjects;

    HelperType _currentHelperType = HelperType::None;
    bool _hidden = true;
    float _showAgainTimer = 0;
    /// Since the guide was activated.
    float _progress = 0;
    int _activeStitches = 0, _activePolyps = 0, _activeDrags = 0, _activeDots = 0;
    std::size_t _tumorHand = 0;
    bool _areHandsWaiting = false;
    FactureState _dragState = FactureState::None;
    float _waitTimer = 0;
    RoutineHandle _blinking;
};

}  // namespace game
