/*
 * Moves the hospital's camera so that a mark on a world canvas lies in the part of the picture
 * that bars and tray leave free. At intervals, while the camera rests and no finger is down,
 * frameStep compares the mark and the tray's state with those it last served, and acts only on a
 * difference.
 */
#include "game/missions/guidance/guided_view.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/ui/canvas.h"
#include "engine/ui/place.h"
#include "game/core/input/input_camera.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <vector>

namespace game {
namespace {

const Registered<GuidedView> registered;

/// What the bars at the screen's edges, and the staff tray, leave of the picture.
constexpr Rect freePart{0.02f, 0.1f, 0.96f, 0.8f}, partOverTray{0.02f, 0.27f, 0.96f, 0.63f};

/// Null also for several at once, of which the player may choose any.
Ref<const ButtonHighlightController> markInHouse() {
    auto marks = ButtonHighlightController::all();
    std::erase_if(marks, [](const ButtonHighlightController* mark) {
        if (!mark->HighlightObject() || !mark->HighlightObject()->isActive()) return true;
        const auto* canvas = mark->object().componentAbove<Canvas>();
        return !canvas || canvas->mode() != CanvasMode::World;
    });
    return marks.size() == 1 ? marks.front() : nullptr;
}

}  // namespace

void GuidedView::frameStep() {
    const auto& hospital = object().require<HospitalMainViewController>();
    const auto camera = hospital.GridLogic()->InputCamera();
    if (!_nextLook.isDue() || !camera->MovementEnabled || camera->isMoving() || !Input::get().touches().empty()) return;
    const auto marked = markInHouse();
    const bool isTrayOpen = hospital.StaffTrayManager()->isOpen();
    if (marked == _shown && isTrayOpen == _wasTrayOpen) return;
    // Null is remembered too, so a mark that vanishes and returns moves the view once more.
    _shown = marked;
    _wasTrayOpen = isTrayOpen;
    if (!marked) return;
    const auto corners = Place::of(*marked->HighlightObject()).corners();
    // The open tray raises the lower bound from 0.1 to 0.27; the upper one stays at 0.9, as 0.1 +
    // 0.8 and 0.27 + 0.63 agree.
    camera->KeepInside(corners[0], corners[2], isTrayOpen ? partOverTray : freePart);
}

}  // namespace game
