#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

/// The nose of a face that all patients share has the colour of their own.
class NoseColor : public Component {
public:
    void created() override { object().require<MeshRenderer>().material(0).color = PatientCoat::current().nose; }
};

const Registered<NoseColor> registered;

}  // namespace
}  // namespace game
