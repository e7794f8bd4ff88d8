#pragma once

#include "engine/base/hold.h"
#include "engine/ui/button.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

class StaffSlotController;

/// The button of somebody in the tray, whom a finger can also carry to a free place in a room. Drags along the tray
/// stay the tray's while it scrolls.
class StaffDragButton : public Button {
public:
    void describe(Fields& fields) override;

    bool followsDrags() const override { return true; }
    void pressed(const Pointer& pointer) override;
    void released(const Pointer& pointer) override;
    void dragBegins(const Pointer& pointer) override;
    void drags(const Pointer& pointer) override;
    void dragEnds(const Pointer& pointer) override;
    void disabled() override;

private:
    Ref<StaffSlotController> slot() const;
    /// The scrolling list that the button lies in; null when there is none, or all of it is in view.
    Ref<Control> listBelow() const;
    /// The places in rooms that the finger may mean, the nearest first; none over the tray.
    std::vector<Ref<StaffSlotController>> placesAt(glm::vec2 pixel) const;
    /// Whether the place is free, and fits the member.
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
