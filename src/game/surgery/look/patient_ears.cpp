#include "engine/render/mesh_field.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

/// The patient's own ears, beside a face that all patients share.
class PatientEars : public Component {
public:
    void created() override {
        const std::string ears = PatientCoat::current().ears;
        if (ears.empty()) return object().setActive(false);
        object().require<MeshRenderer>().setMesh(contentMesh("meshes/ears_" + ears + ".mesh"));
    }
};

const Registered<PatientEars> registered;

}  // namespace
}  // namespace game
