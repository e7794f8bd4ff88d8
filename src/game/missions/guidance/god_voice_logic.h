#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"

#include <glm/vec2.hpp>

#include <vector>

namespace engine {
class Animator;
class Place;
class Text;
}  // namespace engine

namespace game {

class DepartmentContainerLogic;
class GodVoiceControlerLogic;
class HospitalMainViewController;
struct GodVoiceDataEntriesData;

/// A `GodVoice` is a hint: a bubble whose arrow points to a room of the hospital, with which it moves, or to a menu.
class GodVoiceLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void lateStep() override;

    void initGodVoice(Ref<GodVoiceControlerLogic> controller, Ref<HospitalMainViewController> hospital,
                      RowPtr<GodVoiceDataEntriesData> row);
    void closeGodVoice(bool fastClose);
    void closeButtonClick();
    /// Hides the bubble for a while, or brings it back.
    void setShown(bool isShown);

private:
    void showText();
    void showArrow();
    Ref<DepartmentContainerLogic> roomToPointTo() const;
    glm::vec2 placeOfSpeaker() const;
    void followSpeaker();
    glm::vec2 wayOntoScreen(glm::vec2 speaker, glm::vec2 wanted) const;

    /// The arrows above, right of, below and left of the text.
    std::vector<Ref<SceneObject>> arrows;
    Ref<SceneObject> closeButton;
    Ref<Text> text;
    int verticalOffset = 0, horizontalOffset = 0;
    Ref<Animator> animator;
    Ref<Place> myRect, containerRect;
    /// How far above a room's origin the hint points, in the world's units.
    float departmentsHeightOffset = 3.84f;

    Ref<GodVoiceControlerLogic> _controler;
    RowPtr<GodVoiceDataEntriesData> _godVoicedata;
    Ref<HospitalMainViewController> _sceneController;
    /// From what the hint points to (the speaker) to the bubble, in the canvas's units.
    glm::vec2 _offset{0};
    glm::vec2 _baseSize{0};
    bool _isactive = false;
};

}  // namespace game
