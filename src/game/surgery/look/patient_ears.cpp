#include "engine/render/mesh_field.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

/// The patient's own ears, beside a face that all patients share. Not everybody has the whiskers below them.
class PatientEars : public Component {
public:
    void describe(Fields& fields) override {
        fields("whiskers", whiskers_);
        fields("isCrown", isCrown_);
    }
    void created() override {
        const PatientCoat coat = PatientCoat::current();
        if (coat.ears.empty()) return object().setActive(false);
        object().require<MeshRenderer>().setMesh(
            contentMesh((isCrown_ ? "meshes/crown_" : "meshes/ears_") + coat.ears + ".mesh"));
        if (!coat.hasWhiskers) whiskers_->setActive(false);
    }

private:
    Ref<SceneObject> whiskers_;
    /// They come out of the fur around an opened head.
    bool isCrown_ = false;
};

const Registered<PatientEars> registered;

}  // namespace
}  // namespace game
