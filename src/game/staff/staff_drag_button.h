#pragma once

#include "engine/base/hold.h"
#include "engine/ui/button.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

class StaffSlotController;

/// A button with somebody of the staff on it, whom a finger can also pick up and put to work: out of the tray, or from
/// one place to another. Who is let go away from all places goes home; a place that can't have them sends nobody away.
/// In a list that scrolls, drags along it stay the list's.
class StaffDragButton : public Button {
public:
    void describe(Fields& fields) override;

    bool followsDrags() const override;
    void pressed(const Pointer& pointer) override;
    void released(const Pointer& pointer) override;
    void dragBegins(const Pointer& pointer) override;
    void drags(const Pointer& pointer) override;
    void dragEnds(const Pointer& pointer) override;
    void disabled() override;

private:
    Ref<StaffSlotController> slot() const;
    bool isFromTray() const;
    /// The scrolling list that the button lies in; null when there is none, or all of it is in view.
    Ref<Control> listBelow() const;
    /// The places in rooms that the finger may mean, the nearest first; none over the tray.
    std::vector<Ref<StaffSlotController>> placesAt(glm::vec2 pixel) const;
    /// Whether the place is free, fits the member, and is in another room.
    bool canMoveTo(const StaffSlotController& place) const;
    void aimAt(const Ref<StaffSlotController>& place);
    void letGo();
    void freeGestures();

    std::string _carriedTemplate;

    /// The list that this drag scrolls, instead of picking somebody up.
    Ref<Control> _scrolled;
    Ref<SceneObject> _carried;
    Ref<StaffSlotController> _target;
    /// The hospital keeps still under the finger.
    Hold _gestures;
};

}  // namespace game
