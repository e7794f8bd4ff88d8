#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/ui/guide_lesson.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Control;
}

namespace game {

struct GodBoxDataData;

/// What the one who asks for an explanation adds to it.
struct GodBoxWishes {
    /// Runs when the explanation has closed. The control is then pressed only if the lesson has `presses`.
    std::function<void()> onCloseAction = {};
    std::function<void()> onOpenAction = {};
    /// Unless empty, the explanation shows only if it belongs to this mission.
    std::string entryMission = {};
    /// What the explanation shows, such as a member of the staff.
    std::any customData = {};
};

struct GodBoxSceneModel : SceneModel {
    GodBoxSceneModel() : SceneModel(SceneIndexEnum::GodBoxesScene) {}

    RowPtr<GodBoxDataData> GodBoxData;
    std::function<void()> OnOpenAction, OnCloseAction;
    std::any CustomData;
    /// While these are held, other explanations wait and the marks on controls are hidden.
    Hold speech, silence;
};

/// A `GodBox` is the guide's explanation of a control. She gives each once in a player's life, and presses the control
/// with the player.
///
/// The guide waits for a good moment: the control's screen is there, and no message or other explanation is in the way.
/// When the player goes elsewhere, the explanation is left for the next time.
class GodBoxManager : public Singleton<GodBoxManager> {
public:
    void frameStep() override;

    /// Answers whether the explanation shows, now or in a moment; also true for what the table doesn't have.
    static bool RequestGodBoxDisplay(GodBoxID id, GodBoxWishes wishes);
    static bool RequestGodBoxDisplay(GodBoxID id, std::function<void()> onCloseAction = {}) {
        return RequestGodBoxDisplay(id, GodBoxWishes{.onCloseAction = std::move(onCloseAction)});
    }
    static bool CanExecuteGodBox(GodBoxID id, const std::string& entryMission = "");
    /// Shows the explanation now, whatever the rules say.
    void DisplayGodBox(const RowPtr<GodBoxDataData>& godboxData, GodBoxWishes wishes = {});
    /// Takes back the explanation of the rush button: the room is ready, and there is nothing left to rush.
    static void RequestGodBoxRefresh();
    /// The same for any explanation that no longer holds; the screen below stays open.
    static void withdraw(GodBoxID id);

    /// What is being explained, or is about to be.
    static GodBoxID CurrentGodBoxID();
    static bool isGodBoxOpen() { return CurrentGodBoxID() != GodBoxID::None; }

    /// Gives the guide her lessons. She explains nothing before she has them.
    void teach(GuideLessons lessons, GuideMissions missions);
    /// The player has touched what was explained. Once the dialog is gone, its control is pressed.
    void finish(Ref<SceneController> dialog, std::shared_ptr<GodBoxSceneModel> model, Ref<Control> control);

private:
    struct Request {
        GodBoxID id{};
        GodBoxWishes wishes = {};
        double calmSeconds = 0, secondsElsewhere = 0;
    };

    bool canShow(GodBoxID id, const std::string& entryMission) const;
    bool HasFulfilledConditionsPreviously(const GodBoxDataData& row) const;
    bool HasFulfilledCustomConditions(GodBoxID id) const;
    const GuideLesson& lessonOf(GodBoxID id) const;
    Routine closeAndPress(Ref<SceneController> dialog, std::shared_ptr<GodBoxSceneModel> model, Ref<Control> control);
    Routine closeUnheard();

    GuideLessons _lessons;
    GuideMissions _missions;
    std::vector<Request> _requests;
    Held _speech;
    GodBoxID _spoken = GodBoxID::None;
};

}  // namespace game
