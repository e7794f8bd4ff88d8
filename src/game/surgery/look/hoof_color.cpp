#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

/// Horn that has the colour of the patient's hooves.
class HoofColor : public Component {
public:
    void created() override { object().require<MeshRenderer>().material(0).color = PatientCoat::current().hoof; }
};

const Registered<HoofColor> registered;

}  // namespace
}  // namespace game
