#pragma once

#include "engine/base/enums.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <utility>
#include <vector>

namespace engine {
class CanvasGroup;
}

namespace game {

class DepartmentEditStaffLogic;
class DepartmentObjectLogic;

/// What a room asks of the player who puts people to work.
NAMED_ENUM(RoomNeed, Nothing, People, Rest, RestedPeople, TiredPeople)

/// How many places of a room are free, and how many people in it are at full energy or too tired to work.
struct RoomTeam {
    int free = 0, rested = 0, tired = 0;
};
/// What matters most, and for how many.
std::pair<RoomNeed, int> needOf(DepartmentType type, const RoomTeam& team);

/// While people are put to work, and the places of a room are too small to be read, one sign tells what the room needs.
/// A touch on it brings the view near. Places to which the guide points stay in sight.
class RoomNeedsSign : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override;
    void frameStep() override;

    void onTouch();
    /// Brings the view to the card of somebody who works there, and opens its menu.
    void leadTo(int staffId);

private:
    std::pair<RoomNeed, int> findNeed() const;
    void refresh();
    void show(RoomNeed need, int number) const;
    /// The view may reach beyond the house's wall by this share of the picture.
    Routine comeNear(float beyondWall = 0);
    /// And opens the tray where somebody is wanted.
    Routine comeToFreePlace();
    Routine comeToCardOf(int staffId);

    Ref<DepartmentEditStaffLogic> _places;
    /// Dims the room behind its places.
    Ref<SceneObject> _shade;
    /// The sign hides these.
    std::vector<Ref<CanvasGroup>> _hidden;
    Ref<SceneObject> _sign;
    /// Its looks, by `RoomNeed`. "Badge" in them stays small on the screen; its "Count" shows the number.
    std::vector<Ref<SceneObject>> _looks;
    /// The camera's z when it has come near.
    float _nearZ = 0;
    Interval _nextLook{0.25f};
    RoutineHandle _coming;
};

/// Dims a free site meanwhile, as nobody can work there.
class FreeSiteShade : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    Ref<DepartmentObjectLogic> _department;
    Ref<SceneObject> _shade;
    Interval _nextLook{0.25f};
};

}  // namespace game
