#pragma once

#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/data/rows/narrative_tables.h"

#include <string>

namespace engine {
class Animator;
class Camera;
class Image;
}  // namespace engine

namespace game {

/// A narrative object is a stage of the story: a room, the person who speaks in it, and the pet that they have along.
/// The templates that build on `NarrativeStage` are the rooms.
class NarrativeObjectLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Puts the row's speaker on their side, with the face of their mood. The other side is empty.
    void SetData(const NarrativeDataEntriesData& row);
    /// Moves the camera in front of the speaker.
    void takeCamera(Ref<Camera> camera);
    /// The speaker comes in, and the camera nearer.
    void PlayAnimation() const;
    /// The key of the speaker's name; empty for somebody without a name.
    static std::string GetCharacterLocKeyName(const NarrativeDataEntriesData& row);

private:
    /// What there is once for the left, and once for the right.
    struct Side {
        Ref<SceneObject> cameraPivot;
        /// Holds the three pictures, and the light behind them.
        Ref<SceneObject> speaker;
        Ref<Image> charImage, faceImage, petImage;
        void describe(Fields& fields);
    };

    const Side& speakersSide() const { return _isOnRight ? _right : _left; }
    void keepLowerEdge() const;

    Side _left, _right;
    Ref<Animator> _animController;
    /// The camera's field of view in degrees, from the top to the bottom of a 16:9 picture.
    float _targetFov = 30;

    bool _isOnRight = false;
    Ref<Camera> _camera;
};

}  // namespace game
