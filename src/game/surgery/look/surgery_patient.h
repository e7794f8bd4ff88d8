#pragma once

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// The pet that sleeps on the operating table under its cloth, in the coat of the patient.
///
///     "SurgeryPatient": {"body": "Body", "drape": "Drape", "toys": "../Toys"}
///
/// `coat` is for one that is always the same. Of the `toys`, the one that is named like the kind of animal lies beside
/// it.
class SurgeryPatient : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    Ref<MeshRenderer> body_, drape_;
    Ref<SceneObject> toys_;
    std::string coat_;
    float time_ = 0;
};

}  // namespace game
