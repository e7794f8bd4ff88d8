#pragma once

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/surgery/look/operated_place.h"
#include "game/surgery/look/patient_coat.h"

#include <set>
#include <vector>

namespace game {

/// The pet that sleeps on the operating table under its cloth, in the coat of the patient.
///
///     "SurgeryPatient": {"body": "Body", "face": "Face", "drape": "Drape", "toys": "../Toys"}
///
/// Its cloth has a window over the belly, until `prepareFor` says where else it is operated on. Below `plasters` stand
/// those for its limbs and the cloth for its head, each named like the place. `inWindow` has what the window over the
/// belly shows, named like the place, too. A `blanket` has no window.
///
/// `coat` is for one that is always the same. Of the `toys`, the one that is named like the kind of animal lies beside
/// it.
class SurgeryPatient : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    void prepareFor(const std::set<OperatedPlace>& places);
    /// Until it is uncovered, its cloth has no window.
    void coverUp() { showThroughCloth(OperatedPlace::Nowhere); }
    void uncover() { showThroughCloth(seen_); }
    /// After an operation, a plaster lies on what the window of its cloth shows.
    void closeWounds(const std::vector<OperatedPlace>& places);

    // What an emergency does to it
    void sleepCalmly() { showFace("face_"); }
    void sleepUneasily() { showFace("uneasy_"); }
    /// Squeezes and turns all of it, until it may rest again.
    void move(const glm::vec3& scale, const glm::quat& rotation);
    void rest();
    /// Places on its body.
    const std::vector<glm::vec3>& skin() const { return body_->sharedMesh()->vertices(); }

private:
    void showThroughCloth(OperatedPlace place);
    void showFace(const std::string& kind);
    PatientCoat coat() const;

    Ref<MeshRenderer> body_, face_, drape_, blanket_;
    Ref<SceneObject> toys_, plasters_, inWindow_;
    std::string coat_;
    /// Where the cloth has its window, and what that shows: none at all, or what still lies in the fur.
    OperatedPlace window_ = OperatedPlace::Belly, seen_ = OperatedPlace::Belly;
    float time_ = 0;
    glm::vec3 squeezed_{1};
};

}  // namespace game
